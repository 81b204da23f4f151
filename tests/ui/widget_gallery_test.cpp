#include "Classes/ui/effects/flip_node.h"
#include "Classes/ui/effects/streak_effect_sprite.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/detachable_list_table.h"
#include "Classes/ui/lists/list_view.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/marks/mission_state_spr.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/ui/pages/loop_page_view.h"
#include "Classes/ui/pages/loop_table.h"
#include "Classes/ui/texts/rich_text_format_label.h"
#include "Classes/ui/texts/scroll_bulletin_wrapper.h"
#include "Classes/ui/texts/underline_label.h"
#include "Classes/ui/values/icon_component.h"
#include "Classes/ui/values/percent_bar.h"
#include "Classes/ui/values/power_ball.h"
#include "engine/motion/actions.h"
#include "tests/ui/lists/stage.h"

using namespace ui;

namespace {

// Shows the small parts of screens, to look at the pictures:  PICTURES=/tmp ./test widgetgallery
struct WidgetGalleryTest : UiTest {
  WidgetGalleryTest() { lay(*scene, {{QZBackgroundSpr::create(), at(kCentre)}}); }
};

TEST_F(WidgetGalleryTest, Values) {
  auto* ingots = QZGoldIngotComponent::create();
  auto* points = QZPointComponent::create();
  auto* aura = QZAuraComponent::create();
  ingots->updateInfoWithFloatType(123.4f);
  points->updateInfo(150000);
  aura->updateInfo(250000000);
  lay(*scene, {{ingots, at(30, 290)}, {points, at(130, 290)}, {aura, at(230, 290)}});
  float y = 260;
  for (float percent : {0.f, .01f, .4f, 1.f}) {
    auto* bar =
        QZPercentBar::createWithNodeBg({105, 13}, patch("lab_percent_bg_ver2.png", {107, 15}), "lab_exp_fg_ver2.png");
    bar->setPercent(percent);
    lay(*scene, {{bar, at(90, y)}});
    y -= 18;
  }
  float x = 60;
  for (const char* color : {"blue", "grey", "purple", "red", "yellow"}) {
    auto* ball = QZPowerBall::createWithColorStr(color);
    ball->updateSpiritPowerBall(x / 420, 1);
    lay(*scene, {{ball, at(x - 35, 60)}});
    x += 90;
  }
  play(1);
}

TEST_F(WidgetGalleryTest, Texts) {
  auto* rich = QZRichTextFormatLabel::create(
      "完成任务可以获得<style=\"color:\"235,0,23\"\">300点券</style>，<br>"
      "以及<style=\"size:\"20\" color:\"255,220,0\" stroke:\"80,37,5\"\">仙剑 +12</style>！<br><br>3 < 5，<好>",
      kFont, 14, kBrown);
  auto* link = QZUnderlineLabel::create({"<南天门>", std::string(kFont), 12, {255, 0, 0}, {255, 0, 0}, true});
  auto* bulletin = QZScrollBulletinWrapper::create({300, 30}, "frm_single_substrate.png", 15);
  bulletin->showUpWithMessage("恭喜玩家云中子在灵石抽奖中获得了传说中的轩辕剑，大家快来围观吧！");
  lay(*scene, {{rich, at(60, 130)}, {link, at(60, 100)}, {bulletin, at(90, 240)}});
  play(6);
}

TEST_F(WidgetGalleryTest, Lists) {
  Numbers numbers(12), cards(9, {60, 85});
  auto* list = QZListTable::create(&numbers, {200, 180});
  list->setCurrentPageIndex(3, 0);
  auto* bar = QZScrollBar::create({13, 180}, "scroll_bar_bg.png", "scroll_bar_block.png", list);
  bar->setScrollBarBlockPosInPercent(list->getCurrentOffsetInPercent());
  auto* view = QZScrollView::create({150, 100});
  view->setDirection(ScrollView::Direction::vertical);
  view->setContentSize({150, 200});
  view->getContainer()->addChild(ColorLayer::create({200, 170, 120}, {150, 200}));
  view->enablePullDown(QZScrollView::BOUNCEABLE_DIRECTION_TOP, "下拉刷新", "释放更新");
  view->setContentOffset({0, -125});
  lay(*scene, {{list, at(40, 70)}, {bar, at(252, 160)}, {view, at(290, 60)}});
  play(.3f);
}

TEST_F(WidgetGalleryTest, Pages) {
  Numbers numbers(5, {300, 160});
  auto* ring = QZLoopPageView::createWithScrollView(QZLoopTable::create(&numbers, numbers.size));
  lay(*scene, {{ring, at(90, 80)}});
  play(5.1f);
}

TEST_F(WidgetGalleryTest, Marks) {
  auto* menu = button(1, "btn_common_green_m.png", "btn_text_confirm.png", {});
  auto* icon = ui::picture("item_common_bg.png");
  auto* complete = QZMissionStateSpr::create();
  auto* acceptable = QZMissionStateSpr::create();
  complete->setCompleteSprVisible(true);
  acceptable->setAcceptableSprVisible(true);
  auto* card = QZFlipNode::create(ui::picture("item_common_bg.png"), ui::picture("btn_text_confirm.png"));
  lay(*scene, {{menu, at(100, 250)},
               {icon, at(200, 250)},
               {complete, at(280, 250)},
               {acceptable, at(320, 250)},
               {card, at(400, 250)}});
  QZWarnMaskManager::sharedManager()->addContainer(1, menu);
  QZWarnMaskManager::sharedManager()->addContainer(1, icon);
  QZWarnMaskManager::sharedManager()->showWarn(1);
  card->flip();
  play(.3f);
  QZWarnMaskManager::purgeSharedManager();
}

}  // namespace
