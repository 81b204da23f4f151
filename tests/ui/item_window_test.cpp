/*
 * Opens the item window on one item after another and turns what it shows into text a test can
 * compare. The fixture defines the items, open() replaces the window kept in shown, and read()
 * renders it, puts it on the scene and walks its nodes. That walk fills words with labels and
 * button titles and areas with their boxes, which read() then checks against the panel and against
 * each other. The window has to be on the scene before the walk, because the boxes are in world
 * coordinates.
 */
#include "Classes/app/global_manager.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/boards/board_kinds.h"
#include "engine/text/label.h"
#include "tests/items/things.h"
#include "tests/ui/stage.h"

namespace {

using Window = QZItemInfoLayer;

/// What some of its buttons lead to.
const Creator<QZBoardProtocol> alchemy(BOARD_ALCHEMY, [] { return nullptr; });

struct ItemWindowTest : UiTest, Things, QZWndLayerDelegate {
  enum : int { club = 511001, staff = 511002, gourd = 511003, forRole3 = 511004, manual = 509001, glass = 509301 };

  ItemWindowTest() {
    add("equip", R"({"id": 511001, "type": 12, "name": "熟铁棍", "type_info": "石猴专用", "grade": 2, "str_min": 16,
        "str_max": 16, "dodge": 0.05, "spirit_sale": 120, "equip_require_level": 5,
        "introduction": "铁匠铺的寻常货色，胜在结实。"})");
    add("equip", R"({"id": 511002, "type": 12, "name": "镇海棒", "type_info": "石猴专用", "grade": 5, "str_min": 50,
        "str_max": 60, "hp_min": 200, "hp_max": 200, "degree_raisable": true, "spirit_sale": 1500,
        "introduction": "据说曾用它镇住过海眼，重得很。没有几百年的道行，拿都拿不起来。"})");
    add("magic", R"({"id": 511003, "type": 12, "equip_type": 3, "name": "火葫芦", "type_info": "法宝", "grade": 3,
        "str_min": 4, "str_max": 4, "growth_rate_min": 1.5, "growth_rate_max": 1.5})");
    add("equip", R"({"id": 511004, "type": 12, "name": "莲花枪", "type_info": "哪吒专用", "role_id_restricted": 3})");
    // output_id 511002 is the staff defined above, so this entry depends on that one.
    add("forge", R"({"id": 509001, "type": 13, "name": "打造图：镇海棒", "type_info": "图纸", "output_id": 511002})");
    add("item", R"({"id": 509301, "type": 11, "name": "仙丹", "type_info": "丹药", "stackable": true, "useable": true,
        "spirit_sale": 10, "introduction": "服下后恢复大量生命。"})");
    add("item", R"({"id": 502400, "type": 11, "name": "礼包", "type_info": "礼包", "useable": true})");
  }
  // The manager is shared and outlives the fixture, so its state is put back for the tests that
  // follow.
  ~ItemWindowTest() override { QZGlobalManager::sharedManager()->assumeState(GameStates::STATE_NONE); }

  QZItem* wear(int id) {
    QZItem* item = get(id);
    bag().equipItem(item, false);
    return item;
  }
  Window* open(QZItem* item, QZItem* compared = nullptr) {
    // The previous window leaves the scene first, so two never lie on top of each other. On the
    // first call shown is still null.
    if (shown) shown->removeFromParent();
    shown = Window::create({100, 300}, item, compared);
    shown->setShowMode(Window::SHOW_EQUIP_ACTIONS | Window::SHOW_BAG_ACTIONS);
    shown->setWndDelegate(this);
    return shown;
  }

  /// What the player reads: a block a line, buttons in brackets, pictures not at all. All of it must lie on the panel,
  /// and nothing on anything else.
  std::string read(Window* window) {
    window->renderBlocks();
    if (!window->getParent()) scene->addChild(window);
    frame();
    words.clear();
    areas.clear();
    for (const auto& part : window->getInfoContainer()->getContainer()->getChildren()) {
      const size_t before = words.size();
      collect(part);
      // Turns the part's trailing space into the line break. The size check leaves the text alone
      // when a part holds just pictures, and a button that is a direct child keeps its space, so
      // neighbouring buttons share a line.
      if (words.size() > before && !dynamic_cast<QZSingleButton*>(part.get())) words.back() = '\n';
    }
    const Rect panel = worldBox(window->getInfoContainer()->getContainer());
    for (size_t i = 0; i < areas.size(); ++i) {
      EXPECT_TRUE(panel.contains(areas[i].origin) && panel.contains({areas[i].maxX(), areas[i].maxY()})) << words;
      // With j below i, a pair is compared once and no box with itself.
      for (size_t j = 0; j < i; ++j) EXPECT_FALSE(areas[i].intersects(areas[j])) << i << ' ' << j << '\n' << words;
    }
    return words;
  }
  // Converts two opposite corners instead of copying the content size, so the scale of the parents
  // counts too. The result fits nodes that aren't rotated.
  static Rect worldBox(const Node* node) {
    const Point from = node->toWorld({}),
                to = node->toWorld({node->getContentSize().width, node->getContentSize().height});
    return {from, {to.x - from.x, to.y - from.y}};
  }
  void collect(const Node* node) {
    if (const auto* button = dynamic_cast<const QZSingleButton*>(node)) {
      const Node* title = button->getNormalImage()->getChildByTag(QZSingleButton::kTitleTag);
      words += '[' + dynamic_cast<const Label*>(title)->getString() + "] ";
      areas.push_back(worldBox(button->getCore()));
      // Stops here, or the title would be collected again as a label and overlap its own button.
      return;
    }
    if (const auto* label = dynamic_cast<const Label*>(node)) {
      words += label->getString() + ' ';
      areas.push_back(worldBox(label));
    }
    for (const auto& child : node->getChildren()) collect(child);
  }

  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* window, int tag) override {
    EXPECT_EQ(window, shown);
    heard += std::to_string(tag) + ' ';
  }

  Ref<Window> shown;
  std::string words, heard;
  std::vector<Rect> areas;
};

TEST_F(ItemWindowTest, SaysWhatAnItemIsAndWhatCanBeDoneWithIt) {
  QZItem* worn = wear(staff);
  // Fixes the value within the 50 to 60 of the definition, so the text has one number to expect.
  worn->setAttribute(STR, 55);
  EXPECT_EQ(read(open(worn)), "");
  EXPECT_EQ(read(open(get(club), worn)), "");
  EXPECT_EQ(read(open(get(glass, 20))), "");
  EXPECT_EQ(read(open(get(502400, 3))), "");
  EXPECT_EQ(read(open(get(forRole3))), "");
  EXPECT_EQ(read(open(get(manual))), "");
  QZItem* magic = get(gourd);
  magic->setAttribute(FIVE_ELEMENT_1, 4);
  magic->setAttribute(FIVE_ELEMENT_2, 5);
  EXPECT_EQ(read(open(magic)), "");
}

}  // namespace
