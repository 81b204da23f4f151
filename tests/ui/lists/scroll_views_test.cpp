/*
 * Tests the scrolling views that settle or react by themselves: galleries that stop with a card in
 * the centre, a strip of skills, a view that is pulled past its end, and lists of items with
 * different sizes. The tests drag with the fixture's finger, let frames pass so that movement can
 * finish, and then compare positions with what the delegates wrote down. Speed and waiting are
 * part of the input, since a pause before drop() makes a slow touch out of what would be a fling.
 * Delegates are set before the gestures they should report.
 */
#include <filesystem>
#include <fstream>

#include "Classes/ui/lists/gallery_table.h"
#include "Classes/ui/lists/list_view.h"
#include "Classes/ui/lists/pull_down_tip.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/lists/skill_table.h"
#include "tests/ui/lists/stage.h"

using namespace ui;

namespace {

// --- Galleries

/// Records which card is in the centre, and fades the cards beside it.
struct Cards : Numbers, QZGalleryTableDelegate {
  using Numbers::Numbers;
  void tableCellPosInViewUpdated(QZGalleryTable*, TableViewCell* cell, float place) override {
    // A card in the centre, at .5, is opaque, and one at 0 or 1 gets half. The min keeps the
    // factor from going below 0 far outside, where the cast to uint8_t would have no valid result.
    cell->setOpacity(static_cast<uint8_t>(255 * (1 - std::min(1.f, std::abs(place - .5f)))));
  }
  void tableCellWillBeUnCentered(QZGalleryTable*, TableViewCell* cell) override { say('-', cell); }
  void tableCellWillBeCentered(QZGalleryTable*, TableViewCell* cell) override { say('+', cell); }
  void tableCellDidBeCentered(QZGalleryTable*, TableViewCell* cell) override { say('=', cell); }
  // Writes the event and the card's number, so "-1+2=2" says that card 1 leaves, card 2 is about
  // to be centred and then is.
  void say(char what, TableViewCell* cell) { heard += what + static_cast<NumberCell*>(cell)->number->getString(); }
};

QZGalleryTable* addGallery(Node* stage, Cards& cards) {
  auto* gallery = QZGalleryTable::create({180, 85});
  gallery->setDataSource(&cards);
  gallery->setGalleryTableDelegate(&cards);
  lay(*stage, {{gallery, at(150, 100)}});
  // Source and delegate are set by now, so the first centring is reported as well. Three cards of
  // 60 points fill the 180, which puts card 1 in the middle at the start.
  gallery->reset();
  ListsTest::frames(10);
  return gallery;
}

TEST_F(ListsTest, ACardAlwaysStopsInTheCentre) {
  Cards cards(12, {60, 85});
  QZGalleryTable* gallery = addGallery(scene, cards);
  const auto centred = [&] {
    TableViewCell* card = gallery->getLastCenteredCell();
    // The tolerance is about one point: .006 × 180 = 1.08.
    EXPECT_NEAR(gallery->calcCellPosInView(card), .5f, .006f);
    return card->getIndex();
  };
  EXPECT_EQ(centred(), 1);
  EXPECT_EQ(cards.said(), "+1=1");

  // Each drag starts from the card where the last one stopped. 8 × 5 = 40 points are more than
  // half a card, so card 1 gives way to 2, and 70 × .5 = 35 do the same for 3. At the ends of the
  // content three whole cards fill the view, which leaves card 1 or card 10 of 0 to 11 in the
  // middle.
  const struct {
    Point step;
    int steps, card;
    const char* said;
  } kDrags[] = {{{-1, 0}, 0, 1, "+1=1"},  // a tap
                {{-5, 0}, 8, 2, ""},      // a slow touch: the nearest card
                {{-.5f, 0}, 70, 3, ""},   // a very slow touch
                {{30, 0}, 6, 1, ""},      // a fling beyond the first card
                {{-30, 0}, 3, 10, ""}};   // a long fling
  for (const auto& row : kDrags) {
    drag({240, 140}, row.step, row.steps);
    EXPECT_EQ(cards.said(), "") << "while the finger is there";
    // The finger rests before it lets go, so these two end at the nearest card instead of being
    // flung.
    if (row.steps == 8 || row.steps == 70) frames(4);
    drop();
    frames(120);
    EXPECT_EQ(centred(), row.card) << row.step.x;
    const std::string said = cards.said(), end = std::to_string(row.card);
    // A fling may report other cards on its way, so just the end of the text is fixed.
    EXPECT_TRUE(said.ends_with("+" + end + "=" + end)) << said;
  }
}

TEST_F(ListsTest, NextAndPreviousMoveByOneCard) {
  Cards cards(5, {60, 85});
  QZGalleryTable* gallery = addGallery(scene, cards);
  // Drops the reports from setting up the gallery.
  cards.said();
  for (int i : {0, 0, 0, 0}) gallery->alignNextCellToCenter(), (void)i;
  // These moves are complete without a frame passing. At the last card the fourth call reports it
  // again, with no "-", while a step back from card 0 below reports nothing.
  EXPECT_EQ(cards.said(), "-1+2=2-2+3=3-3+4=4+4=4") << "the last one again";
  gallery->alignPrevCellToCenter();
  EXPECT_EQ(cards.said(), "-4+3=3");
  gallery->alignCellToCenter(0, true);
  // An animated move announces the card at once and confirms it when it has arrived.
  EXPECT_EQ(cards.said(), "+0");
  frames(10);
  EXPECT_EQ(cards.said(), "=0");
  gallery->alignPrevCellToCenter();
  EXPECT_EQ(cards.said(), "");

  cards.count = 0;
  gallery->reset();
  // Start at 7 to show that an empty gallery sets both to 0 and doesn't just return false.
  int first = 7, last = 7;
  EXPECT_FALSE(gallery->getCellIdxInView(first, last));
  EXPECT_EQ(first + last, 0);
  EXPECT_FALSE(gallery->getLastCenteredCell());
}

TEST_F(ListsTest, TheSkillInTheCentreIsBright) {
  struct Skill : SkillFace {
    int getSkillID() const override { return 1100; }
  };
  // a picture of the skill, in case the game's tables no longer have it
  const std::string kept = files().getWritablePath();
  // The folder has to exist, as ofstream doesn't create one. The stream is a temporary and closes
  // at the end of its statement, so the picture is complete before it is looked up.
  std::filesystem::create_directories(kept + "/interface/skills");
  std::ofstream(kept + "/interface/skills/role_1100.png") << picture({"r"}).toPng();
  files().setSearchPaths({"build/assets/images/hd", kept});
  struct Skills : Numbers, QZSkillTableDelegate {
    using Numbers::Numbers;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override {
      auto* cell = table->reuseOrCreate<QZSkillTableCell>(size);
      // Cells start dim, a reused one too, so a cell at 255 has been lit by the strip.
      cell->setOpacity(QZSkillTable::kDim);
      // The first and last cells are blank. Three cells of 80 points fill the 240, so the real
      // skills next to them can still reach the centre.
      cell->setData(index == 0 || index == count - 1 ? nullptr : skill.get());
      return cell;
    }
    void skillWillBeCentered(SkillFace* skill) override { heard += skill ? 's' : '-'; }
    Ref<SkillFace> skill{fresh<Skill>()};
  } skills(9, {80, 60});
  auto* strip = QZSkillTable::create(&skills, {240, 60}, 0);
  strip->setSkillTableDelegate(&skills);
  lay(*scene, {{strip, at(100, 100)}});
  const auto bright = [&] {
    std::string all;
    for (const auto& cell : strip->getUsedCells())
      if (cell->getOpacity() == 255) all += std::to_string(cell->getIndex());
    return all;
  };
  frames(10);
  EXPECT_EQ(bright(), "1");
  drag({250, 130}, {-13, 0}, 10);  // a fast touch doesn't fling it
  drop();
  frames(10);
  // 130 points are 1.6 cells and settle at two, 160, which brings cell 3 to the centre. Cell 2 is
  // passed without a report, hence the single "s" below.
  EXPECT_EQ(strip->getContentOffset().x, -160);
  EXPECT_EQ(bright(), "3");
  EXPECT_EQ(skills.said(), "s");
  // 30 points are less than half a cell, so the strip returns to cell 3, and as the centre hasn't
  // changed nothing is reported.
  drag({250, 130}, {-6, 0}, 5);
  drop();
  frames(10);
  EXPECT_EQ(bright(), "3");
  EXPECT_EQ(skills.said(), "");
}

// --- Pulling a list

struct Puller : QZPullDownDelegate {
  void viewPulledDown(QZScrollView* view, int direction) override {
    heard.push_back(direction);
    // Sends the content back to its edge, which the test expects to find it at 30 frames later.
    view->relocateContainer(true);
  }
  std::vector<int> heard;
};

TEST_F(ListsTest, PullingFarEnoughCallsTheDelegate) {
  constexpr int kTop = QZScrollView::BOUNCEABLE_DIRECTION_TOP, kBottom = QZScrollView::BOUNCEABLE_DIRECTION_BOTTOM;
  Puller puller;
  // The content at the top has the offset 100.3 - 333.3 = -233, the place where the first three
  // pulls begin.
  auto* view = QZScrollView::create({200, 100.3f});
  view->setDirection(ScrollView::Direction::vertical);
  view->setContentSize({200, 333.3f});
  view->setBounceableIfNecessary();
  view->setPullDownDelegate(&puller);
  view->enablePullDown(QZScrollView::BOUNCEABLE_DIRECTION_LEFT, "", "");  // the view doesn't scroll in this direction
  view->enablePullDown(QZScrollView::BOUNCEABLE_DIRECTION_TOP, "下拉刷新", "释放更新");
  lay(*scene, {{view, at(100, 100)}});
  // The hint for the top is expected as the last child; the direction enabled before it must not
  // put another one there.
  const auto tip = [&] { return dynamic_cast<QZPullDownTip*>(view->getChildren().back().get()); };

  // Three steps pull by 11.1 points, which is too little, or by 29.1. Even then the hint needs
  // some frames to arm, so a release right after the drag does nothing.
  const struct {
    float from, by;
    int wait;
    std::vector<int> heard;
  } kPulls[] = {{-233, -3.7f, 10, {}},  // not far enough
                {-233, -9.7f, 10, {kTop}},
                {-233, -9.7f, 0, {}},  // let go before the hint has changed
                {0, 9.7f, 10, {}}};    // no hint on this side, and no bouncing
  for (const auto& row : kPulls) {
    puller.heard.clear();
    view->setContentOffset({0, row.from});
    drag({150, 150}, {0, row.by}, 3);
    EXPECT_LE(view->getContentOffset().y, 0);
    frames(row.wait);
    EXPECT_EQ(tip()->isArmed(), !row.heard.empty());
    drop();
    EXPECT_EQ(puller.heard, row.heard) << row.from << ' ' << row.by;
    frames(30);
    EXPECT_EQ(view->getContentOffset().y, row.from < 0 ? view->getMinOffset().y : 0);
  }

  // Now the lower end may bounce, and a pull there is reported although enablePullDown was never
  // called for it.
  view->setManualBounceableDirection(kBottom);
  puller.heard.clear();
  drag({150, 150}, {0, 9.7f}, 5);
  frames(10);
  drop();
  EXPECT_EQ(puller.heard, std::vector{kBottom});
  // 50 points fit into the view, so there is nothing to pull and no hint may show, whatever
  // directions are set by hand.
  view->setContentSize({200, 50});
  view->setBounceableIfNecessary();
  view->setManualBounceableDirection(kTop | kBottom);
  for (const auto& child : view->getChildren()) EXPECT_TRUE(child == view->getContainer() || !child->isVisible());
}

// --- QZListView

TEST_F(ListsTest, ItemsOfDifferentSizesFollowEachOther) {
  const auto thing = [](Size size, int tag) {
    auto* thing = Node::create();
    thing->setContentSize(size);
    thing->setTag(tag);
    return thing;
  };
  const struct {
    QZListView::LIST_VIEW_DIR direction;
    std::vector<Point> places;  // in the window, after `turnToHeader`
  } kCases[] = {{QZListView::LIST_VIEW_DIR_TOP_TO_BOTTOM, {{0, 60}, {0, 0}, {0, -30}}},
                {QZListView::LIST_VIEW_DIR_BOTTOM_TO_TOP, {{0, 0}, {0, 40}, {0, 100}}},
                {QZListView::LIST_VIEW_DIR_LEFT_TO_RIGHT, {{0, 0}, {40, 0}, {100, 0}}},
                {QZListView::LIST_VIEW_DIR_RIGHT_TO_LEFT, {{60, 0}, {0, 0}, {-30, 0}}}};
  for (const auto& row : kCases) {
    SCOPED_TRACE(row.direction);
    auto* list = QZListView::create({100, 100}, row.direction);
    lay(*scene, {{list, at(0, 0)}});
    list->pushBackListViewItem(thing({40, 40}, 1));
    list->pushBackListViewItem(thing({30, 30}, 3));
    // Goes between the two items already there, so the tags run 1, 2, 3. Index 9 is beyond the end
    // and that item isn't taken.
    list->insertListViewItemAtIndex(1, thing({60, 60}, 2));
    list->insertListViewItemAtIndex(9, thing({1, 1}, 9));
    list->turnToHeader();
    ASSERT_EQ(list->getListItemCount(), 3);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(list->getListItemByIndex(i)->toWorld({}), row.places[static_cast<size_t>(i)]);
    EXPECT_FALSE(list->getListItemByIndex(3));

    const Point before = list->getListItemByTag(3)->toWorld({});
    list->removeListViewItemByTag(2);
    EXPECT_EQ(list->getListItemByTag(3)->toWorld({}).distance(before), 60) << "it closes up";
    // The item leaves its parent without the list being told, so the list has to be asked to
    // forget it.
    list->getListItemByIndex(0)->removeFromParent();
    list->removeDeadListItems();
    EXPECT_EQ(list->getListItemCount(), 1);
    list->removeFromParent();
  }
}

TEST_F(ListsTest, ANestedListScrollsAndIsDisabledWithItsParent) {
  int taps = 0;
  auto* outer = QZListView::create({200, 100}, QZListView::LIST_VIEW_DIR_TOP_TO_BOTTOM);
  auto* inner = QZListView::create({200, 60}, QZListView::LIST_VIEW_DIR_LEFT_TO_RIGHT);
  for (int i = 0; i < 10; ++i) {
    auto* slot = Node::create();
    slot->setContentSize({50, 60});
    inner->pushBackListViewItem(slot);
    outer->pushBackListViewItem(i == 0 ? inner : static_cast<Node*>(QZListView::create({200, 30}, {})));
  }
  auto* button = ui::button(1, "btn_common_green_s.png", "btn_text_confirm.png", [&](Object*) { ++taps; });
  button->setContentSize({40, 30});
  inner->pushBackListViewItem(button);
  outer->turnToHeader();
  lay(*scene, {{outer, at(100, 100)}});
  const auto place = [](QZListView* list, int i) { return list->getListItemByIndex(i)->toWorld({}); };

  const Point row = place(outer, 1), slot = place(inner, 0);
  // Mostly sideways, so the inner list takes the whole drag and the outer one doesn't move,
  // despite 20 points upwards.
  drag({150, 170}, {-20, 2}, 10);
  EXPECT_EQ(place(outer, 1), row);
  EXPECT_LT(place(inner, 0).x, slot.x - 150);
  drop();
  // The button lies 500 points along the row. The drag covers about 200 of them and the throw has
  // to bring it into view before it can be tapped.
  frames(90);
  drag({150, 170}, {2, 10}, 3);
  EXPECT_GT(place(outer, 1).y, row.y);
  drop();
  frames(60);
  outer->turnToHeader();
  tap(button->getCore());
  EXPECT_EQ(taps, 1);
  // Disabling the outer list must also silence a button two levels below it.
  outer->setEnabled(false);
  tap(button->getCore());
  EXPECT_EQ(taps, 1);
}

}  // namespace
