#include "Classes/account/player.h"
#include "Classes/ui/effects/flip_node.h"
#include "Classes/ui/effects/streak_effect_sprite.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/mission_state_spr.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/ui/texts/count_down.h"
#include "Classes/ui/texts/prompt_box.h"
#include "Classes/ui/texts/rich_text_format_label.h"
#include "Classes/ui/texts/scroll_bulletin_wrapper.h"
#include "Classes/ui/texts/underline_label.h"
#include "Classes/ui/values/currency_info_layer.h"
#include "Classes/ui/values/icon_component.h"
#include "Classes/ui/values/percent_bar.h"
#include "Classes/ui/values/power_ball.h"
#include "Classes/ui/values/purse.h"
#include "engine/motion/actions.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct WidgetsTest : UiTest {
  template <class T>
  T* put(T* widget, Point place) {
    lay(*scene, {{widget, at(place.x, place.y)}});
    play(.1f);
    return widget;
  }
  static std::string textIn(const Node* node) {
    std::string all;
    for (const auto& child : node->getChildren())
      if (auto* label = dynamic_cast<Label*>(child.get())) all += label->getString();
    return all;
  }
};

// --- Values

struct Bag : Purse {
  long long getAura() const override { return 70; }
} bag;
const Provider<Purse> registration([]() -> Purse* { return &bag; });

TEST_F(WidgetsTest, LargeAmountsAreShortAndIconsExplainThem) {
  auto* ingots = put(QZGoldIngotComponent::create(), {50, 50});
  player().setPoints(1234);
  for (auto [amount, text] : {std::pair{100000LL, "100000"},
                              {100001, "10万 "},
                              {150000, "15万 "},
                              {100000000, "10000万 "},
                              {250000000, "2亿 "},
                              {-1, "123"}}) {
    ingots->updateInfo(amount);
    EXPECT_EQ(textIn(ingots), text);
  }
  for (auto [amount, text] : {std::pair{12.34f, "12.3"}, {150000.f, "15万 "}, {-1.f, "123.4"}}) {
    ingots->updateInfoWithFloatType(amount);
    EXPECT_EQ(textIn(ingots), text);
  }
  auto* aura = put(QZAuraComponent::create(), {200, 50});
  aura->updateInfo(-1);
  EXPECT_EQ(textIn(aura), "70");
  EXPECT_EQ(aura->getContentSize().width, 18 + 6 + aura->getChildren()[1]->getContentSize().width);

  const auto info = [&] { return dynamic_cast<QZCurrencyInfoLayer*>(scene->getChildren().back().get()); };
  tap({230, 50});  // a tap on the number
  EXPECT_FALSE(info());
  for (const auto& [isOverdue, height] : {std::pair{false, 139.f}, {true, 109.f}}) {
    player().setIsPointOverdue(isOverdue);  // the player's points aren't known then
    tap({205, 50});
    ASSERT_TRUE(info());
    EXPECT_EQ(info()->viewSize().height, height);
    tap({10, 300});
    EXPECT_FALSE(info()) << "a tap elsewhere closes it";
  }
  QZPlayer::purgePlayer();
}

TEST_F(WidgetsTest, BarsAndBallsShowTheirValue) {
  auto* bar = put(QZPercentBar::createWithSpriteBg({200, 13}), {100, 100});
  const Node* front = bar->getChildren()[1];
  for (auto [percent, width] : {std::pair{.01f, 4.f}, {.5f, 100.f}, {3.f, 200.f}}) {
    bar->setPercent(percent);
    EXPECT_EQ(front->getContentSize().width, width);
  }
  bar->setPercent(0);
  EXPECT_FALSE(front->isVisible());
  EXPECT_FALSE(QZPercentBar::createWithNodeBg({200, 13}, nullptr));

  auto* ball = put(QZPowerBall::createWithColorStr("blue"), {200, 100});
  const auto& inside = ball->getChildren()[0]->getChildren();
  const struct {
    float value;
    bool liquid, surface;
    float y, scale;
  } kLevels[] = {{0, false, false, 0, 0},
                 {5, true, true, 40.75f, 1},
                 {2.5f, true, true, 20.375f, std::sqrt(.75f)},
                 {10, true, false, 81.5f, 0},
                 {12, true, false, 81.5f, 0}};
  for (const auto& row : kLevels) {
    ball->updateSpiritPowerBall(row.value, 10);
    EXPECT_EQ(inside[0]->isVisible(), row.liquid);
    EXPECT_EQ(inside[1]->isVisible(), row.surface);
    EXPECT_FLOAT_EQ(inside[1]->getPositionY(), row.y);
    EXPECT_FLOAT_EQ(inside[1]->getScale(), row.scale);
  }
  put(QZPowerBall::createWithColorStr("pink"), {300, 100});  // an unknown colour: black, without pictures for it
}

// --- Texts

TEST_F(WidgetsTest, MarkupSetsStylesAndOtherBracketsAreText) {
  const struct {
    const char *text, *pieces;  // for each piece: the red part of its colour, its size, and its line
  } kTexts[] = {{"abc", "abc/80/14/0 "},
                {"", ""},
                {"a<br>b<br><br>c", "a/80/14/0 b/80/14/1 c/80/14/2 "},
                {"a<style=\"color:\"235,0,23\"\">b<br>c</style>d", "a/80/14/0 b/235/14/0 c/235/14/1 d/80/14/1 "},
                {"<style=\"size:\"20\" stroke:\"1,2,3\" color:\"9\"\">b", "b/9/20/0 "},
                {"1 < 2", "1 /80/14/0 < 2/80/14/0 "},
                {"a<b>c</b><br>d", "a/80/14/0 <b>c/80/14/0 </b>/80/14/0 d/80/14/1 "},
                {"<<br>x", "</80/14/0 x/80/14/1 "},
                {"<style=\"color:\"7", "<style=\"color:\"7/80/14/0 "}};
  auto* label = put(QZRichTextFormatLabel::create("", kFont, 14, kBrown), {50, 50});
  for (const auto& row : kTexts) {
    label->setString(row.text);
    std::string pieces;
    float y = label->getContentSize().height;
    int line = -1;
    for (const auto& child : label->getChildren()) {
      auto& piece = static_cast<Label&>(*child);
      if (piece.getPositionX() == 0 && piece.getPositionY() < std::exchange(y, piece.getPositionY())) ++line;
      pieces += piece.getString() + '/' + std::to_string(piece.getColor().r) + '/' +
                std::to_string(int(piece.getFontSize())) + '/' + std::to_string(line) + ' ';
    }
    EXPECT_EQ(pieces, row.pieces);
  }
  std::string hostile;  // a long text without valid markup
  for (int i = 0; i < 3000; ++i) hostile += "<x";
  label->setString(hostile + "<br>");
  EXPECT_EQ(label->getChildren().size(), 3000u);

  label->setString("a<br>b<br><br>c");
  const auto& lines = label->getChildren();
  const float height = lines[0]->getContentSize().height;
  EXPECT_FLOAT_EQ(lines[0]->getPositionY() - lines[1]->getPositionY(), height);
  EXPECT_FLOAT_EQ(lines[1]->getPositionY() - lines[2]->getPositionY(), height + 6);
  EXPECT_FLOAT_EQ(label->getContentSize().height, 3 * height + 6);
}

TEST_F(WidgetsTest, OnlyTouchableLinksReact) {
  for (bool touchable : {false, true}) {
    int taps = 0;
    auto* link = put(QZUnderlineLabel::create({"南天门", std::string(kFont), 12, {}, {}, touchable}), {100, 100});
    link->setTouchCallBack([&](Object*) { ++taps; });
    link->setString("<南天门>");
    tap(Point{100 + link->getContentSize().width - 3, 108});
    EXPECT_EQ(taps, touchable);
    link->removeFromParent();
  }
}

TEST_F(WidgetsTest, AnAnnouncementRunsThreeTimes) {
  struct : QZScrollBulletinWrapperDelegate {
    using QZScrollBulletinWrapperDelegate::messageHasBeenDismissed;
    void messageHasBeenDismissed(QZScrollBulletinWrapper* wrapper) override { wrapper->hide(); }
  } owner;
  EXPECT_FALSE(QZScrollBulletinWrapper::create({19, 40}, "", 15));
  const Ref<QZScrollBulletinWrapper> news = QZScrollBulletinWrapper::create({210, 30}, "frm_single_substrate.png", 15);
  news->setWrapperDelegate(&owner);
  for (int turn : {1, 2}) {  // the second time after it was removed while sliding in
    put(news.get(), {100, 200});
    news->showUpWithMessage("短讯");
    news->showMessage("不");
    play(.2f);
    if (turn == 1) news->removeFromParent();
  }
  play(.4f);
  EXPECT_EQ(news->getMessage(), "短讯");
  play(1.5f + 3 * 4 - .2f);  // 200 points, at 50 points per second
  EXPECT_TRUE(news->getBulletinView()->isVisible());
  play(.4f);
  EXPECT_FALSE(news->getBulletinView()->isVisible());
  play(.5f);
  EXPECT_FALSE(news->getParent());
}

// --- Effects and marks

TEST_F(WidgetsTest, ACardTurnsOnce) {
  std::string taps;
  const auto side = [&](int tag) {
    return button(tag, "item_common_bg.png", "btn_text_confirm.png",
                  [&taps](Object* item) { taps += std::to_string(dynamic_cast<Node*>(item)->getTag()); });
  };
  auto* card = put(QZFlipNode::create(side(1), side(2)), {100, 100});
  tap({100, 100});
  EXPECT_TRUE(card->flip());
  play(.1f);
  EXPECT_FALSE(card->flip());
  play(.2f);
  tap({90, 100});
  EXPECT_TRUE(card->flip());
  play(.3f);
  tap({100, 100});
  card->setEnabled(false);
  tap({100, 100});
  EXPECT_EQ(taps, "121");
  EXPECT_FALSE(QZFlipNode::create(nullptr, Node::create()));
}

TEST_F(WidgetsTest, ATrailFollowsAFlyingPicture) {
  const Ref<Node> streak = put(QZStreakEffectSprite::create({.imageFile = "streak/frm_hp_ball.png",
                                                             .streakTexture = "streak/frm_hp_ball_streak.png",
                                                             .position = {50, 50},
                                                             .action = act::moveBy(.5f, {100, 0}),
                                                             .headDelay = .2f,
                                                             .lifeTime = 1}),
                               {0, 0});
  play(.5f);
  for (const auto& part : streak->getChildren()) EXPECT_GT(part->getPositionX(), 100);
  play(.5f);
  EXPECT_FALSE(streak->getParent());
}

TEST_F(WidgetsTest, SignsShowTheStateOfMissions) {
  struct Mission : MissionState {
    int getMissionType() const override { return type; }
    int getState() const override { return state; }
    int type = 0, state = 0;
  };
  const Ref<Mission> mission = fresh<Mission>();
  auto* sign = put(QZMissionStateSpr::create(mission), {100, 100});
  const struct {
    int type, state;
    const char* shown;
  } kCases[] = {{1, 1, "icon_question_town_mark.png"},
                {1, 2, ""},
                {1, 3, "icon_exclamation_town_mark.png"},
                {0x81, 1, "icon_question_guild_mark.png"},
                {0x80, 3, "icon_exclamation_guild_mark.png"}};
  for (const auto& row : kCases) {
    mission->type = row.type;
    mission->state = row.state;
    sign->updateState();
    std::string shown;
    for (const auto& mark : sign->getChildren())
      if (mark->isVisible()) shown += static_cast<Sprite*>(mark.get())->getSpriteFrame()->getName();
    EXPECT_EQ(shown, row.shown);
  }
}

TEST_F(WidgetsTest, ARedPointDisappearsAfterATouch) {
  auto* warnings = QZWarnMaskManager::sharedManager();
  const auto make = [&](float x) {
    return put(button(1, "btn_common_green_m.png", "btn_text_confirm.png",
                      [](Object* item) { post(QZ_EVENT_WARN_CONTAINER_TOUCHED, static_cast<Node*>(item)); }),
               {x, 100});
  };
  const Node *menu = make(100), *first = make(200), *second = make(300), *other = make(400);
  const auto marked = [&] {
    std::string all;
    for (const Node* node : {menu, first, second, other}) {
      int points = 0;
      for (const auto& child : node->getChildren()) points += dynamic_cast<Sprite*>(child.get()) != nullptr;
      all += std::to_string(points);
    }
    return all;
  };
  for (const Node* node : {first, second}) warnings->addContainer(1, const_cast<Node*>(node), const_cast<Node*>(menu));
  warnings->addContainer(2, const_cast<Node*>(other));
  for (int i : {1, 1}) warnings->showWarn(i);
  EXPECT_EQ(marked(), "1110");
  tap({100, 100});
  EXPECT_EQ(marked(), "1110") << "what is in it is still new";
  tap({200, 100});
  EXPECT_EQ(marked(), "1010");
  tap({300, 100});
  EXPECT_EQ(marked(), "0000");
  warnings->showWarn(2);
  const auto open = [&] {
    QZSingleButton* inside = make(250);
    warnings->addInside(2, inside);
    warnings->seen(2);
    return inside;
  };
  open()->removeFromParent();
  frame();
  warnings->showWarn(1), warnings->seen(1);
  EXPECT_EQ(marked(), "0001") << "the board was open, but nobody has touched its new part";
  open();
  tap({250, 100});
  EXPECT_EQ(marked(), "0000");
  warnings->showWarn(2);
  warnings->cleanContainerMap();
  tap({400, 100});
  EXPECT_EQ(marked(), "0001");
  QZWarnMaskManager::purgeSharedManager();
}

TEST_F(WidgetsTest, ACountdownUsesTheServersClock) {
  double time = 1000;
  setWallClock([&] { return time; });
  qzUpdateServerTimeStamp(5000);
  Label* label = put(text("", {12}), {100, 100});
  std::string heard;
  const auto seconds = [](time_t left) { return std::to_string(left); };
  countDown(*label, 5100, seconds, [&] { heard += "old "; });
  countDown(*label, 5003, seconds, [&] { heard += "over "; });
  EXPECT_EQ(label->getString(), "3");
  for (int i = 0; i < 5; ++i) {
    time += 1;
    play(1.1f);
    heard += label->getString() + ' ';
  }
  EXPECT_EQ(heard, "2 1 over 0 0 0 ");
  qzInitServerTimeStamp();
  setWallClock(nullptr);
}

// --- Text fields

TEST_F(WidgetsTest, ATextFieldShowsItsHint) {
  auto* box = put(PromptBox::create({150, 34}, kHeroName), {200, 100});
  const auto type = [&](std::string_view words) {
    box->open();
    while (!box->getString().empty()) keyboard().erase();
    keyboard().type(words);
    keyboard().close();
  };
  EXPECT_EQ(box->getString(), "请输入昵称");
  EXPECT_EQ(box->ask(), "");
  box->suggest("青云子");
  EXPECT_EQ(box->ask(), "青云子");
  type("石头x");
  EXPECT_EQ(box->ask(), "");
  EXPECT_EQ(box->getString(), "青云子");
  type("小石头");
  box->suggest("玄风客");
  EXPECT_EQ(box->ask(), "小石头");
  type("");
  EXPECT_EQ(box->ask(), "玄风客") << "who types nothing gets the name that was there";
}

}  // namespace
