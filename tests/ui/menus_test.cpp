/*
 * Drives a fly-out button menu, a player's context menu, info panels, check boxes and touch
 * shields with simulated touches on a small scene. The delegates and most handlers do nothing but
 * append a tag or a word to `heard`, and `said` hands that record over and empties it, so each
 * comparison covers just what happened since the last one. Time moves only through `frame` and
 * `play`, which is why nodes are added first, then a frame runs, and then touches are sent.
 */
#include "Classes/ui/buttons/check_box.h"
#include "Classes/ui/buttons/check_box_list.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/menus/common_pop_menu_layer.h"
#include "Classes/ui/menus/info_layer.h"
#include "Classes/ui/menus/pop_menu_layer.h"
#include "Classes/ui/shields/shield_layer.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct MenusTest : UiTest {
  std::string said() { return std::exchange(heard, {}); }
  void hear(int tag) { heard += std::to_string(tag) + ' '; }
  std::string heard;
};

// --- The menu of buttons that fly out

struct PopMenuTest : MenusTest, QZPopMenuDelegate {
  void functionButtonTouched(QZPopMenuLayer*, int tag) override { hear(tag); }
  void menuStartPoping(QZPopMenuLayer*) override { heard += "< "; }
  void menuPoped(QZPopMenuLayer*) override { heard += "open "; }
  void menuStartShrinking(QZPopMenuLayer*) override { heard += "> "; }
  void menuShrinked(QZPopMenuLayer*) override { heard += "shut "; }

  QZPopMenuLayer* add(unsigned directions) {
    // The end marker closes a group of pictures, and each group belongs to one direction. With
    // left and down, the first three buttons go left and the fourth goes down. Tags count on
    // across the groups, from 0 to 3.
    const char* end = QZPopMenuLayer::END_OF_BTN_FILES_NAME;
    auto* menu = QZPopMenuLayer::createWithSpreadStyle(
        directions, {"btn_pop_bag.png", "btn_pop_pet.png", "btn_pop_skill.png", end, "btn_pop_guild.png", end},
        "btn_pop_menu.png", this);
    // Without a direction no menu is created, so there may be nothing to lay out.
    if (menu) lay(*scene, {{menu, at(400, 250)}});
    return menu;
  }
};

TEST_F(PopMenuTest, ButtonsFlyOutAndBack) {
  EXPECT_FALSE(add(0));
  QZPopMenuLayer* menu = add(QZPopMenuLayer::POP_LEFT | QZPopMenuLayer::POP_DOWN);
  int below = 0;
  // This button lies under the menu, at order -1, and shows whether a touch passes through it.
  lay(*scene, {{button(0, "btn_common_green_m.png", "btn_text_confirm.png", [&](Object*) { ++below; }), at(50, 40),
                Node::kNoTag, -1}});
  frame();
  // Neighbours to the left are 47 points apart, those below 45. So `place(3, 0)` is (259, 250),
  // and `place(0, 1)` is (400, 205).
  const float step = 42 + 5;
  const auto place = [&](float left, float down) { return Point{400 - left * step, 250 - down * 45}; };
  tap(place(3, 0));
  EXPECT_EQ(said(), "") << "folded";
  tap(menu->getMenuButton());
  // Folding is asked for while the buttons are still flying out. It has no effect: the record
  // below holds the opening alone.
  menu->shrink();
  play(1);
  EXPECT_EQ(said(), "< open ");
  // The first picture of the left group ends up farthest out, so tag 0 is three steps away and tag
  // 2 is one.
  for (auto [left, down] : {std::pair{3.f, 0.f}, {2.f, 0.f}, {1.f, 0.f}, {0.f, 1.f}}) tap(place(left, down));
  EXPECT_EQ(said(), "0 1 2 3 ") << "none of them folds it";
  // The returned point is a corner of the button, not its middle: (379, 185) for a button whose
  // middle is at (400, 205).
  EXPECT_EQ(menu->getBtnPosInWorld(3) + (Point{21, 20}), place(0, 1));
  // Disabling covers both the buttons and the one that opens the menu; neither tap is reported or
  // folds it.
  menu->setEnabled(false);
  tap(place(1, 0));
  tap(place(0, 0));
  menu->setEnabled(true);
  EXPECT_EQ(said(), "");
  tap({50, 40});
  EXPECT_EQ(below, 1) << "a tap beside it folds it, and goes on";
  play(.3f);
  EXPECT_EQ(said(), "> shut ");
  tap(place(3, 0));
  EXPECT_EQ(said(), "");
  tap(menu->getMenuButton());
  play(1);
  // The touch begins with the menu open and lasts past the end of the folding. It must count as
  // one change, so its release may not open the menu again.
  press(middleOf(menu->getMenuButton()->getCore()));  // longer than the animation
  play(1);
  release(middleOf(menu->getMenuButton()->getCore()));
  play(1);
  EXPECT_EQ(said(), "< open > shut ");

  menu->enableMaskBack(true);
  // The mask has to survive a whole round of opening and folding, hence the second `pop`.
  menu->pop(), play(1);
  menu->shrink(), play(.3f);
  menu->pop(), play(1);
  EXPECT_TRUE(menu->getChildren().front()->isVisible()) << "it darkens the screen again";
}

// --- The context menu of a player

struct PersonMenuTest : MenusTest, QZWndLayerDelegate {
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer*, int tag) override { hear(tag); }
};

TEST_F(PersonMenuTest, ButtonsFollowTheirOrder) {
  using Menu = QZCommonPopMenuLayer;
  // The reference keeps the menu alive after it has left the scene, so that its parent can still
  // be asked for.
  const Ref<Menu> menu = Menu::create({300, 250});
  menu->setWndDelegate(this);
  for (auto type : {Menu::BLOCK_PRIVATE_CHAT, Menu::BLOCK_LEAVE, Menu::BLOCK_DELETE}) EXPECT_TRUE(menu->addBlock(type));
  // A type that is already there is refused, and so is a value outside the known types.
  EXPECT_FALSE(menu->addBlock(Menu::BLOCK_DELETE));
  EXPECT_FALSE(menu->addBlock(9, static_cast<Menu::BLOCK_TYPE>(10)));
  menu->renderBlocks();
  scene->addChild(menu);
  frame();
  // The menu opens to the left and down: 3 blocks of 74 × 27 points, with margins of 10 and 9.
  for (float row : {0.f, 1.f, 2.f}) tap({263, 250 - 10 - 27 * row - 13});
  // The taps were at heights 227, 200 and 173, one in each block from the top down.
  EXPECT_EQ(said(), "1 5 8 ");
  tap({263, 250 - 5});
  EXPECT_TRUE(menu->getParent()) << "on its rim";
  // One point beyond the corner at (300, 250) is outside: the menu reports tag 0 and leaves the
  // scene.
  tap({301, 251});
  EXPECT_EQ(said(), "0 ");
  EXPECT_FALSE(menu->getParent());
}

TEST_F(PersonMenuTest, BlocksAreSeparatedByLines) {
  const Ref<InfoBlocks> panel = make<InfoBlocks>(Point{100, 300});
  // The blocks are added in the wrong order, 40 points high for key 2 and 20 for key 1. The panel
  // has to sort them by key.
  for (int key : {2, 1}) {
    Node* block = Node::create();
    block->setContentSize({120, 20.f * static_cast<float>(key)});
    lay(*block, {{text(std::to_string(key), {14}), at(kCentre)}});
    EXPECT_TRUE(panel->addBlock(key, block, true));
  }
  EXPECT_EQ(panel->viewSize(), (Size{120, 19 + 60 + 2 * 11}));
  panel->renderBlocks();
  // Rendering again must replace the parts; otherwise more than four would be counted below.
  panel->renderBlocks();
  scene->addChild(panel);
  play(.1f);
  const auto& parts = panel->getInfoContainer()->getContainer()->getChildren();
  ASSERT_EQ(parts.size(), 4) << "two blocks, and one line of two halves between them";
  // The height is 101, so the block with key 1 starts at 71 and the one with key 2 at 21, after a
  // gap of 10.
  EXPECT_EQ(parts[0]->getPositionY(), 101 - 10 - 20);
  EXPECT_EQ(parts[1]->getPositionY(), parts[2]->getPositionY());
  EXPECT_EQ(parts[3]->getPositionY(), 101 - 10 - 20 - 10 - 40);
}

TEST_F(MenusTest, InfoPanelsOpenTowardsTheCentreOfTheWindow) {
  // A region holds the point where the panel opens and the panel's size. From (400, 250), right of
  // and above the middle, 80 × 60 points open left and down, to (320, 190). A panel that would
  // cross the edge is pushed back: 230 + 300 exceeds 480, so it starts at 180.
  const struct {
    Rect region;
    Point place;
  } kCases[] = {{{100, 250, 80, 60}, {100, 190}}, {{400, 250, 80, 60}, {320, 190}}, {{100, 50, 80, 60}, {100, 50}},
                {{400, 50, 80, 60}, {320, 50}},   {{250, 250, 300, 60}, {0, 190}},  {{230, 100, 300, 60}, {180, 100}},
                {{100, 250, 80, 500}, {100, 0}}};
  for (const auto& row : kCases) {
    auto* info = QZInfoLayer::create(row.region);
    scene->addChild(info);
    EXPECT_EQ(info->getScrollViewPosition(), row.place) << row.region.origin.x << ' ' << row.region.origin.y;
  }
  // This looks at the last row of the table, the panel 500 points high, which therefore has to
  // stay last.
  const Node* panel = static_cast<QZInfoLayer*>(scene->getChildren().back().get())->getContainer();
  EXPECT_EQ(panel->toWorld({0, 500}).y, 316) << "a long one shows its beginning, below its border";
}

// --- Check boxes and radio buttons

TEST_F(MenusTest, ATapOnTheTextChangesTheCheckBox) {
  // A check box without a handler is refused.
  EXPECT_FALSE(QZCheckBox::create("x", kFont, 14, kBrown, {}));
  auto* box = QZCheckBox::create("只看在线好友", kFont, 14, kBrown, [this](QZCheckBox*, int event) { hear(event); });
  lay(*scene, {{box, at(100, 100)}});
  frame();
  const Rect area({100, 100}, box->getContentSize());
  // The first tap is near the left edge, on the box, and the second near the right edge, on the
  // text. Event 2 means checked, 1 unchecked.
  tap({area.minX() + 5, area.center().y});
  tap({area.maxX() - 5, area.center().y});
  EXPECT_EQ(said(), "2 1 ");
  // The second argument decides whether the handler hears of the change.
  box->setChecked(true, false);
  EXPECT_TRUE(box->isCheckded());
  EXPECT_EQ(said(), "");
  box->setChecked(false, true);
  EXPECT_EQ(said(), "1 ");
}

struct ChoicesTest : MenusTest, QZCheckBoxListDelegate {
  void selectBoxTouched(Object* sender) override { hear(dynamic_cast<Node*>(sender)->getTag()); }
};

TEST_F(ChoicesTest, OneRadioButtonIsSelected) {
  auto* list = QZCheckBoxList::create({{3, "A"}, {1, "B"}}, QZCheckBoxList::CHECKBOX_LIST_TYPE_VERTICAL);
  list->setDelegate(this);
  lay(*scene, {{list, at(100, 100)}});
  // The mark is the list's last child, and a height above 0 means the upper row.
  const Node* mark = list->getChildren().back();
  const auto markedRow = [&] { return mark->getPositionY() > 0 ? "upper" : "lower"; };
  EXPECT_STREQ(markedRow(), "upper");
  auto* shield = QZShieldLayer::create();  // blocks all touches
  shield->addShieldRegion({0, 0, 480, 320});
  scene->addChild(shield);
  frame();
  tap({105, 100});
  EXPECT_EQ(said(), "");
  // The shield covers the whole window, so the list gets no touch until it has opened a gap for
  // itself.
  list->addUnshieldRegion(shield);
  tap({105, 100});
  // Key 3 is written first but answers from the lower row: here the smaller key is on top.
  EXPECT_EQ(said(), "3 ");
  EXPECT_STREQ(markedRow(), "lower");
  list->updateCheckBoxList({{1, "C"}, {2, "D"}});
  // The update may have built new children, so the mark is looked up again.
  mark = list->getChildren().back();
  EXPECT_STREQ(markedRow(), "lower") << "it stays";
  list->resetCheckBoxList();
  list->selectCheckBox(2);
  EXPECT_EQ(said(), "1 ");
  EXPECT_STREQ(markedRow(), "upper");
  list->updateCheckBoxList({});
  EXPECT_TRUE(list->getChildren().empty());
}

TEST_F(MenusTest, ARemovedHandlerGetsNoMoreTouches) {
  auto* below = button(7, "btn_common_green_m.png", "btn_text_confirm.png", [this](Object*) { hear(7); });
  auto* shield = QZShieldLayer::create();
  shield->addShieldRegion({0, 0, 100, 100});
  // The shield ends at x = 100, the middle of the button, so it covers only the left half.
  lay(*scene, {{below, at(100, 50)}, {shield, at(0, 0)}});
  EXPECT_EQ(shield->addUnshieldRegion({}, below), 0);
  // Registering the same handler twice gives the same number, and one removal is enough to end it.
  EXPECT_EQ(shield->addUnshieldRegion({}, below), 0);
  frame();
  press({90, 50});
  EXPECT_TRUE(shield->isTouchDelegateDispatching(below));
  // The handler is removed in the middle of a touch. Neither the release nor a later tap on the
  // shielded half may reach it.
  shield->removeTouchDelegate(below);
  release({90, 50});
  frame();
  tap({90, 50});
  EXPECT_EQ(said(), "");
  tap({110, 50});
  EXPECT_EQ(said(), "7 ") << "beside the shield";
}

}  // namespace
