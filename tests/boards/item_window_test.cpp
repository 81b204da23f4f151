/*
 * Opens windows for made-up items and compares their whole text with what is expected, then taps
 * and scrolls them. The constructor registers the item records, open() or a preview factory makes
 * the window, and read() renders it, adds it to the scene and gathers its labels through
 * collect(). Taps come back through onComponentTouchedByTag(), which notes the tags in heard and
 * expects the sender to be shown. Buttons have a position to tap only after the window has been
 * rendered and added.
 */
#include "Classes/app/global_manager.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/item_window/suit_info_layer.h"
#include "Classes/data/items/suit_data.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/layout.h"
#include "engine/text/label.h"
#include "tests/items/things.h"
#include "tests/ui/stage.h"

namespace {

using Window = QZItemInfoLayer;

/// Makes the button for forging visible. The forge registers such an action, too.
const ItemAction forge{Window::BUTTON_FORGE, [](QZItem*) {}};

struct ItemWindowTest : UiTest, Things, QZWndLayerDelegate {
  enum : int {
    club = 511001,
    staff = 511002,
    gourd = 511003,
    rake = 511005,
    spear = 511004,
    manual = 509001,
    pill = 509301,
    ore = 502010
  };

  ItemWindowTest() {
    add("equip", R"({"id": 511001, "type": 12, "name": "熟铁棍", "type_info": "石猴专用", "grade": 2, "str_min": 16,
        "str_max": 16, "dodge": 0.05, "spirit_sale": 120, "equip_require_level": 5,
        "introduction": "铁匠铺的寻常货色，胜在结实。"})");
    // Unlike the club, the staff has a range for its attack, gains 3 with each enhancement and 20
    // life with each degree.
    add("equip", R"({"id": 511002, "type": 12, "name": "镇海棒", "type_info": "石猴专用", "grade": 5, "str_min": 50,
        "str_max": 60, "hp_min": 200, "hp_max": 200, "str_improve": 3, "degree_raisable": true, "hp_raise_degree_improve": 20, "spirit_sale": 1500,
        "introduction": "据说曾用它镇住过海眼，重得很。没有几百年的道行，拿都拿不起来。"})");
    add("magic", R"({"id": 511003, "type": 12, "equip_type": 3, "name": "火葫芦", "type_info": "法宝", "grade": 3,
        "str_min": 4, "str_max": 4, "growth_rate_min": 1.5, "growth_rate_max": 1.5})");
    add("equip",
        R"({"id": 511004, "type": 12, "name": "莲花枪", "grade": 3, "type_info": "哪吒专用", "role_id_restricted": 3})");
    // The initial degree and enhancement are ranges, so a preview can't name either of them.
    add("equip",
        R"({"id": 511005, "type": 12, "name": "九齿钉耙", "grade": 4, "type_info": "天蓬专用", "str_min": 20, "str_max": 30,
        "degree_raisable": true, "init_degree_max": 2, "init_enhance_level_min": 1, "init_enhance_level_max": 5})");
    add("stone", R"({"id": 502010, "type": 19, "name": "玄金矿", "str_min": 1, "str_max": 3, "dodge_max": 0.01})");
    // The manual's output is the staff above, whose values appear in the forging preview.
    add("forge",
        R"({"id": 509001, "type": 13, "name": "打造图：镇海棒", "grade": 5, "type_info": "图纸", "output_id": 511002})");
    add("item",
        R"({"id": 509301, "type": 11, "name": "仙丹", "grade": 4, "type_info": "丹药", "stackable": true, "useable": true,
        "spirit_sale": 10, "introduction": "服下后恢复大量生命。"})");
  }
  // The game state outlives the fixture, so a fight started by one test has to end here.
  ~ItemWindowTest() override { game().assumeState(GameStates::STATE_NONE); }

  QZItem* wear(int id) {
    QZItem* item = get(id);
    // The record allows 50 to 60, so a fixed value keeps the expected texts predictable.
    if (id == staff) item->setAttribute(STR, 55);
    bag().equipItem(item, false);
    return item;
  }
  // Replaces the window of an earlier call. The item mustn't be null, since create() would then
  // return no window to set up.
  Window* open(QZItem* item, QZItem* compared = nullptr) {
    if (shown) shown->removeFromParent();
    shown = Window::create({100, 300}, item, compared);
    shown->setShowMode(Window::SHOW_EQUIP_ACTIONS | Window::SHOW_BAG_ACTIONS);
    shown->setWndDelegate(this);
    return shown;
  }

  /// Returns the window's text: one line for each block, buttons in brackets, without pictures. Checks that everything
  /// is within the panel and nothing overlaps.
  std::string read(InfoBlocks* window) {
    window->renderBlocks();
    // A window may be read again after a change, so it is added just once.
    if (!window->getParent()) scene->addChild(window);
    frame();
    std::string all;
    areas.clear();
    const QZInfoLayer& info = *window->getInfoContainer();
    // The part that scrolls comes first, then the foot with its buttons. This gives the order of
    // the lines.
    for (const Node* half : {info.getContainer(), info.getFoot()})
      for (const auto& part : half->getChildren()) {
        words.clear();
        collect(part);
        // Buttons that follow each other are joined on one line. Any other part with text starts a
        // new line, and parts without text leave no trace.
        const bool moreButtons = words.starts_with('[') && all.ends_with(']');
        if (!words.empty()) all += (all.empty() || moreButtons ? "" : "\n") + words;
      }
    const Rect panel = worldBox(info.getFoot()->getParent());
    for (size_t i = 0; i < areas.size(); ++i) {
      // The area is made smaller by 0.1 on each side, so that neighbours that merely touch, or
      // rounding, don't count as an overlap.
      const Rect inner{areas[i].minX() + .1f, areas[i].minY() + .1f, areas[i].size.width - .2f,
                       areas[i].size.height - .2f};
      EXPECT_TRUE(panel.contains(inner.origin) && panel.contains({inner.maxX(), inner.maxY()})) << all;
      // Looking only at earlier areas compares each pair once.
      for (size_t j = 0; j < i; ++j) EXPECT_FALSE(inner.intersects(areas[j])) << all;
    }
    return all;
  }
  static Rect worldBox(const Node* node) {
    // Two opposite corners are converted, so scaling is included, but the box is right only for
    // nodes that aren't rotated.
    const Point from = node->toWorld({}),
                to = node->toWorld({node->getContentSize().width, node->getContentSize().height});
    return {from, {to.x - from.x, to.y - from.y}};
  }
  // Appends the texts of a node and its children to words, which the caller empties before each
  // part. A button gives its title in brackets and the area of its core, not of its label, and its
  // children aren't searched, or the title would appear twice.
  void collect(const Node* node) {
    const auto* button = dynamic_cast<const QZSingleButton*>(node);
    const Node* shownText = button ? button->getTitle() : node;
    if (const auto* label = dynamic_cast<const Label*>(shownText)) {
      words += (words.empty() ? "" : " ") + (button ? '[' + label->getString() + ']' : label->getString());
      areas.push_back(worldBox(button ? button->getCore() : node));
    }
    if (button) return;
    for (const auto& child : node->getChildren()) collect(child);
  }

  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* window, int tag) override {
    // Windows that weren't stored in shown make this fail when they are tapped.
    EXPECT_EQ(window, shown);
    heard += std::to_string(tag) + ' ';
  }

  Ref<Window> shown;
  std::string words, heard;
  std::vector<Rect> areas;
};

// --- Texts for the kinds of items. PICTURES=/tmp ./test itemwindow  saves pictures.

TEST_F(ItemWindowTest, ShowsWornGear) {
  QZItem* worn = wear(staff);
  // Three enhancements raise the attack from 55 to 55 + 3 × 3 = 64, and two degrees raise the life
  // from 200 to 200 + 2 × 20 = 240. The 30 of the aura stay apart in brackets.
  _enhance_impl(static_cast<Gear*>(worn), 3);
  raiseDegreeWithoutAnyConditionAndConsume(worn, 2);
  static_cast<QZEquipItem*>(worn)->getAuraPlus()->setAttribute(HP, 30);
  Window* window = open(worn);
  // The price appears only if a board adds its block. A worn piece shows it without the button for
  // selling.
  window->addBlock(10, Window::BLOCK_PRICE);
  EXPECT_EQ(read(window), R"(镇海棒 +3
类型： 石猴专用
-生命： 240(+30) -攻击： 64.0
阶数：2 进阶经验：0 / 2000
启灵珠：
售价：  1500
据说曾用它镇住过海眼，重得很。没有几百年的道行，拿都拿不起来。
[卸下][强化][进阶][展示])");
}

TEST_F(ItemWindowTest, ComparesGearWithTheWornPiece) {
  QZItem* worn = wear(staff);
  QZItem* found = get(club);
  // In each pair the chosen piece comes first and the worn one second. An attribute that only one
  // of them has is shown as 0 for the other.
  Window* window = open(found, worn);
  window->addBlock(10, Window::BLOCK_PRICE);
  EXPECT_EQ(read(window), R"(所选装备  已穿装备
名字 熟铁棍 镇海棒  穿戴等级：5
生命 0 200 攻击 16.0 55.0 闪避 5.0% 0.0%
启灵珠
售价：  120 [出售]
铁匠铺的寻常货色，胜在结实。
[装备][强化][展示])");
}

TEST_F(ItemWindowTest, ShowsGearOfOtherHeroesAndLevels) {
  EXPECT_EQ(read(open(get(spear))), R"(莲花枪
类型： 哪吒专用
启灵珠：
[强化][展示])");
  QZItem* old = get(club);
  // The item ran out a second ago, but the bag has to check it before the window is opened. After
  // that only the button for showing it is left.
  old->setExpireTime(qzGetServerNow() - 1);
  bag().checkTimeLimitedItems();
  EXPECT_EQ(read(open(old)), R"(熟铁棍
类型： 石猴专用 穿戴等级：5
-攻击： 16.0 -闪避： 5.0%
启灵珠：
已过期 
铁匠铺的寻常货色，胜在结实。
[展示])");
}

TEST_F(ItemWindowTest, ShowsConsumables) {
  EXPECT_EQ(read(open(get(502400, 3))), R"(礼包
类型： 
[使用][全开][展示])");
  // Even a stack of twenty has no button for using all at once, unlike the three packages above.
  Window* window = open(get(pill, 20));
  window->addBlock(10, Window::BLOCK_PRICE);
  EXPECT_EQ(read(window), R"(仙丹
类型： 丹药
售价：  10 [出售]
服下后恢复大量生命。
[使用][展示])");
}

TEST_F(ItemWindowTest, ShowsMagicWeapons) {
  // The better one is fetched first and stays in the bag, while the second is worn.
  QZItem *better = get(gourd), *worn = wear(gourd);
  for (QZItem* item : {better, worn}) {
    item->setAttribute(FIVE_ELEMENT_1, 4);
    // An element of 0 is left out, so the worn gourd shows one element and the better one shows
    // two.
    item->setAttribute(FIVE_ELEMENT_2, item == worn ? 0 : 5);
    item->setAttribute(FIVE_ELEMENT_3, 0);
  }
  better->setAttribute(GROWTH, 1.8f);
  EXPECT_EQ(read(open(better, worn)), R"(所选装备  已穿装备
名字 火葫芦 +1 火葫芦 +1
五行 火  土  火  成长率 1.8 / 2.5 1.5 / 2.5
攻击 4.0 4.0
[装备][展示])");
}

TEST_F(ItemWindowTest, ShowsKarma) {
  constexpr struct {
    int path;
    const char* says;
  } kCases[] = {{6, R"(业力
类型： 
装备六件人道业力将激活以下特性 -对天道伤害提高 -受到魔道伤害减少
[装备][展示])"},
                {7, R"(业力
类型： 
装备六件神道业力将激活以下特性 -对天道伤害提高 -对魔道伤害提高 -对妖道伤害提高 -对兽道伤害提高 -对鬼道伤害提高 -对人道伤害提高 -受到虚灵道伤害增加 -对虚灵道伤害减少
[装备][展示])"},
                {8, R"(业力
类型： 
装备六件虚灵道业力将激活以下特性 -受到神道伤害减少 -对神道伤害增加
[装备][展示])"}};
  for (const auto& row : kCases) {
    // The path is appended as a digit, so path 6 gives the id 512106, the same as 512100 + 6
    // below. This holds only for paths of one digit.
    add("karma", R"({"id": 51210)" + std::to_string(row.path) +
                     R"(, "type": 12, "equip_type": 6, "name": "业力", "taoism_type": )" + std::to_string(row.path) +
                     "}");
    QZItem* piece = get(512100 + row.path);
    EXPECT_EQ(read(open(piece)), row.says);
    EXPECT_EQ(read(open(piece, get(512100 + row.path))).find("将激活"), std::string::npos) << "beside a worn one";
  }
}

TEST_F(ItemWindowTest, HidesButtonsDuringAFight) {
  // The state must be set before the window is opened. During a fight the staff can only be taken
  // off, and its other three buttons are gone.
  game().assumeState(GameStates::STATE_BATTLE);
  EXPECT_EQ(read(open(wear(staff))), R"(镇海棒
类型： 石猴专用
-生命： 200 -攻击： 55.0
阶数：0 进阶经验：0 / 100
启灵珠：
据说曾用它镇住过海眼，重得很。没有几百年的道行，拿都拿不起来。
[卸下])");
  QZItem* magic = wear(gourd);
  magic->setAttribute(FIVE_ELEMENT_1, 9);
  magic->setAttribute(FIVE_ELEMENT_2, 0);
  // While the weapon cools down, even the button for taking it off gives way to a note.
  magic->setIsCoolingDown(true);
  EXPECT_EQ(read(open(magic)), R"(火葫芦 +1
类型： 法宝
五行： ??? 成长率： 1.5 / 2.5
-攻击： 4.0
法宝技能冷却中，不可出售或更换.)");
}

TEST_F(ItemWindowTest, ShowsPossibleResultsOfForging) {
  Window* window = open(get(manual));
  // Two stones add up: the attack gains 2 × 1 to 2 × 3, written with the larger number first as
  // "+6.0~+2.0", and the dodge gains 0 to 2 × 1%.
  window->addStoneForForge(createItemByID(ore));
  window->addStoneForForge(createItemByID(ore));
  EXPECT_EQ(read(window), R"(打造图：镇海棒
类型： 图纸
-生命：200 -攻击：50.0~60.0(+6.0~+2.0) -闪避：(+2.0%~+0.0%)
[打造 ][展示])");
}

TEST_F(ItemWindowTest, ShowsTheRangeOfShopItems) {
  // A preview shows the range of 50 to 60 instead of one value. The life has equal limits, so it
  // stays a single number.
  QZItem* goods = createPreviewItemByID(staff);
  goods->setAttribute(TIME_LIMITE_ITEM_REST_TIME_PREVIEW, 7);
  shown = Window::autoCreatePreviewItemInfoLayer(goods, {100, 300});
  EXPECT_EQ(read(shown), R"(镇海棒(7天)
类型： 石猴专用
-生命：200 -攻击：50.0~60.0
启灵珠：
阶数：0 进阶经验：0 / 100
据说曾用它镇住过海眼，重得很。没有几百年的道行，拿都拿不起来。)");
  // Changes the parameters of a window that has been read already. The second reading must replace
  // the old blocks, not add to them.
  shown->setBlockCreatorParamByKey(0, {.unknownEnhance = true, .unknownGrade = true});
  EXPECT_EQ(read(shown), R"(镇海棒 +?(7天) 品质：??
类型： 石猴专用
-生命：200 -攻击：50.0~60.0
启灵珠：
阶数：0 进阶经验：0 / 100
据说曾用它镇住过海眼，重得很。没有几百年的道行，拿都拿不起来。)")
      << "the degree is still known";
  shown = Window::autoCreatePreviewItemInfoLayerByID(rake, {100, 300});
  EXPECT_EQ(read(shown), R"(九齿钉耙 +?
类型： 天蓬专用
-攻击：20.0~30.0
启灵珠：
阶数：? 进阶经验：0 / 100)");
  // Here the data gives the enhancement as 5, so it replaces the question mark. The degree isn't
  // given and stays unknown.
  shown =
      Window::autoCreatePreviewItemInfoLayer(createPreviewItemByJson(parse(R"({"A2": 511005, "AQ": 5})")), {100, 300});
  EXPECT_EQ(read(shown), R"(九齿钉耙 +5
类型： 天蓬专用
-攻击：20.0~30.0
启灵珠：
阶数：? 进阶经验：0 / 100)")
      << "a reward says how far it has been improved";
  shown = Window::autoCreatePreviewItemInfoLayerByID(gourd, {100, 300});
  EXPECT_EQ(read(shown), R"(火葫芦 +1
类型： 法宝
-攻击：4.0
五行： ? 成长率： 1.5 / 2.5)");
}

TEST_F(ItemWindowTest, ShowsSuits) {
  const Ref<QZRoleSuitData> suit(new QZRoleSuitData);
  const Ref<QZSuitEffectData> effect(new QZSuitEffectData);
  suit->name = "齐天套装";
  effect->introduction = "击败敌人后，攻击提高一成，持续十息。";
  auto* window = QZSuitInfoLayer::create({100, 300});
  // Adds the same suit with two grades. The text doesn't differ, so the same lines are expected
  // twice.
  for (unsigned grade : {0, 1}) suit->grade = grade, window->addSuit(*suit, *effect);
  EXPECT_EQ(read(window), R"(套装：  齐天套装
无双 击败敌人后，攻击提高一成，持续十息。
套装：  齐天套装
无双 击败敌人后，攻击提高一成，持续十息。)");
}

// --- Buttons

TEST_F(ItemWindowTest, ReportsTheTappedButton) {
  Window* window = open(get(club));
  window->addBlock(10, Window::BLOCK_PRICE);
  // A board may add a button and give it another text; it then reports its tag like the usual
  // ones.
  window->addButton(Window::BUTTON_CHANGE);
  window->setButtonText(Window::BUTTON_CHANGE, "赠送");
  EXPECT_EQ(read(window), R"(熟铁棍
类型： 石猴专用 穿戴等级：5
-攻击： 16.0 -闪避： 5.0%
启灵珠：
售价：  120 [出售]
铁匠铺的寻常货色，胜在结实。
[装备][强化][赠送][展示])");
  const auto touch = [&](int tag) {
    const Size size = window->getButtonSize(tag);
    tap(window->getButtonPosInWorldSpace(tag) + (Point{size.width / 2, size.height / 2}));
  };
  for (int tag : {7, 9, 11, 13}) touch(tag);
  // A disabled button reports nothing, so the second touch of 7 doesn't appear in heard.
  window->setButtonEnabledByTag(7, false);
  touch(7);
  EXPECT_EQ(std::exchange(heard, {}), "7 9 11 13 ");
  // A tap beside the window is reported as 2 and closes it. The reference in shown keeps the
  // object alive for the last check.
  tap({5, 5});
  EXPECT_EQ(heard, "2 ");
  EXPECT_FALSE(window->getParent());
}

TEST_F(ItemWindowTest, ButtonsStayVisibleWhileTheRestScrolls) {
  QZItem* good = get(staff);
  // Gives the staff every readable attribute, which makes the window's contents higher than the
  // screen's 320.
  for (const std::string_view key : getReadableAttributes()) good->setAttribute(key, 9);
  Window* window = open(good);
  window->addBlock(10, Window::BLOCK_PRICE);
  // The blocks must be rendered and in the scene before the height and the button positions can be
  // asked for.
  window->renderBlocks();
  scene->addChild(window);
  frame();
  ASSERT_GT(window->viewSize().height, 320);
  const auto middle = [&](int tag) {
    const Size size = window->getButtonSize(tag);
    return window->getButtonPosInWorldSpace(tag) + Point{size.width / 2, size.height / 2};
  };
  // Both positions are taken before scrolling, to compare them afterwards.
  const Point wear = middle(7), price = middle(13);
  press({200, 100}), move({200, 160}), move({200, 220}), release({200, 220});
  play(1);
  EXPECT_EQ(middle(7), wear);
  EXPECT_GT(middle(13).y, price.y) << "the price belongs to what scrolls";
  // The positions are asked for again, so the second tap follows the price to its new place.
  tap(middle(7)), tap(middle(13));
  EXPECT_EQ(heard, "7 13 ");
}

TEST_F(ItemWindowTest, BoardsCanAddBlocks) {
  // Without an item, or with an unknown id, there is no window at all.
  EXPECT_FALSE(Window::create({}, nullptr));
  EXPECT_FALSE(Window::autoCreatePreviewItemInfoLayerByID(1, {}));
  Window* window = open(get(club));
  window->setVisbleButtonFlag(0);
  const auto note = [](const QZBlockParam& param) { return ui::text(param.item->getName(), {12, kWhite}); };
  // A key that is in use is refused, and the block that has it stays.
  EXPECT_FALSE(window->addBlock(2, {300, 40}, note, true)) << "there is one";
  EXPECT_FALSE(window->addBlock(20, Window::BLOCK_AURA_BALL_LIMIT)) << "it is none";
  // Takes away the other blocks, so that the name and the board's own note are all that is left.
  for (int key : {3, 4, 5, 6, 8, 17}) window->removeBlock(key);
  EXPECT_TRUE(window->addBlock(1, {300, 40}, note, false));
  EXPECT_EQ(read(window), R"(熟铁棍
熟铁棍)");
  // The width given with the added block decides the width of the whole view.
  EXPECT_EQ(window->getViewRegion().size.width, 300);
  window->moveToScreenCenter();
  EXPECT_EQ(worldBox(window->getInfoContainer()->getContainer()).center(), (Point{240, 160}));
}

}  // namespace
