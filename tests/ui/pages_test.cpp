/*
 * Swipes, taps and waits on page views and endless carousels, then compares the visible numbers,
 * the dots and the notices sent to the delegate. `Pages` supplies numbered cells, and `Banners`
 * wraps them with copies for the carousel. `add` and `put` place a view and drop the notices of
 * its first layout, so each record starts empty. Nothing moves between calls to `frames`, at 30
 * frames a second.
 */
#include "Classes/ui/pages/loop_page_view.h"
#include "Classes/ui/pages/loop_table.h"
#include "Classes/ui/pages/page_indicator.h"
#include "tests/ui/lists/stage.h"

using namespace ui;

namespace {

struct Pages : Numbers, QZPageViewDelegate {
  explicit Pages(int count) : Numbers(count, {300, 160}) {}
  // A page that leaves is written as "-0" and one that has arrived as "=2 ", so a turn from 0 to 2
  // reads "-0=2 ".
  void pageWillBeOutOfSight(QZPageView*, int index, Node*) override { heard += '-' + std::to_string(index); }
  void pageDidPresented(QZPageView*, int index, Node*) override { heard += '=' + std::to_string(index) + ' '; }
};

/// A carousel with this many banners, plus the copies at both ends.
struct Banners : Pages {
  explicit Banners(int count) : Pages(count) {}
  // A single banner needs no copies, since there is nothing to turn to.
  int numberOfCellsInTableView(TableView*) override { return count > 1 ? count + 2 : count; }
  // With 3 banners the five cells show 2, 0, 1, 2, 0. Cell 0 gives (0 + 2) % 3 = 2, the last
  // banner, and cell 4 gives 6 % 3 = 0, the first. So there is a neighbour on both sides of each
  // real banner.
  TableViewCell* tableCellAtIndex(TableView* table, int index) override {
    return Pages::tableCellAtIndex(table, (index + count - 1) % count);
  }
};

struct PagesTest : ListsTest {
  QZPageView* add(Pages& pages) {
    auto* view = QZPageView::createWithScrollView(TableView::create(&pages, pages.size));
    return put(view, pages);
  }
  template <class View>
  View* put(View* view, Pages& pages) {
    view->setPageViewDelegate(&pages);
    // A page of 300 × 160 points is centred in the window and spans 90 to 390 across and 80 to 240
    // upwards.
    lay(*scene, {{view, at(90, 80)}});
    frames(1);
    EXPECT_EQ(view->getScrollView()->getContentOffset().y, 0) << "no page lies above or below";
    pages.said();
    return view;
  }
  /// Returns the position of the bright dot and the number of dots.
  static std::string dots(const QZPageView* view) {
    for (const auto& child : view->getChildren())
      if (auto* dots = dynamic_cast<QZPageIndicator*>(child.get()))
        return dots->isVisible()
                   ? std::to_string(dots->getCurrentPageIndex()) + '/' + std::to_string(dots->getTotalPageCounts())
                   : "none";
    return "?";
  }
  /// Returns the number on the visible page, or all if there are several.
  static std::string shown(const QZPageView* view) {
    // Two numbers mean that the view is between pages, as both cells are then in use.
    std::string all;
    for (const auto& cell : static_cast<TableView*>(view->getScrollView())->getUsedCells())
      all += static_cast<NumberCell*>(cell.get())->number->getString() + ' ';
    return all;
  }
};

TEST_F(PagesTest, AQuickSwipeTurnsAndASlowTouchDrags) {
  // All drags start on page 2. Four steps of 10 points turn the page by their speed, while 15 slow
  // steps of 6 make 90 points, less than a third of 300, and fall back. Where `after` is 0, the
  // view must not have moved at all.
  const struct {
    const char* what;
    float step;  // points in a frame
    int steps;
    float after;  // seconds until the view stops
    int page;
  } kDrags[] = {{"a quick swipe", -10, 4, .7f, 3},
                {"back", 10, 4, .7f, 1},
                {"as most people do it", -9, 9, .7f, 3},
                {"too short", -5, 4, 0, 2},
                {"by two fifths", -8.4f, 15 + 6, .9f, 3},
                {"by less than a third", -6, 15, .7f, 2},
                {"far, but only one page", -20, 6 + 14, 2, 3},
                {"a long rest", 0, 30, 0, 2}};
  for (const auto& row : kDrags) {
    SCOPED_TRACE(row.what);
    Pages pages(5);
    QZPageView* view = add(pages);
    // A duration of 0 jumps there without an animation.
    view->setCurrentPageIndex(2, 0);
    EXPECT_EQ(pages.said(), "-0=2 ");
    drag({300, 160}, {row.step, 0}, row.steps);
    drop();
    frames(2);
    EXPECT_EQ(view->isStill(), row.after == 0);
    frames(static_cast<int>(row.after * 30) + 2);
    EXPECT_TRUE(view->isStill());
    EXPECT_EQ(view->getCurrentPageIndexActually(), row.page);
    EXPECT_EQ(dots(view), std::to_string(row.page) + "/5");
    const std::string said = pages.said(), end = '=' + std::to_string(row.page) + ' ';
    EXPECT_EQ(said.empty(), row.after == 0);
    // However the drag ends, an arrival is reported just once and last, even when the view returns
    // to the page where it began.
    EXPECT_TRUE(said.empty() || (said.ends_with(end) && said.find('=') == said.rfind('='))) << said;
    // The view points to `pages`, which is destroyed at the end of this round, so the view has to
    // go first.
    view->removeFromParent();
  }
}

TEST_F(PagesTest, TurnsToAnExistingPage) {
  Pages pages(5);
  const Ref<QZPageView> view = add(pages);
  // An index beyond the end leads to the last page, 4, from where `pageDown` has nowhere to go.
  view->setCurrentPageIndex(9, 0);
  EXPECT_EQ(shown(view), "4 ");
  view->pageDown(.4f);
  EXPECT_FALSE(view->getIsTurningPage());
  view->pageUp(.4f);
  frames(3);
  EXPECT_TRUE(view->getIsTurningPage());
  EXPECT_EQ(shown(view), "3 4 ") << "cells come as they are needed";
  // Leaving the scene during a turn must not leave the view stuck between pages: it comes back
  // resting on page 3.
  view->removeFromParent(true);
  scene->addChild(view);
  EXPECT_FALSE(view->getIsTurningPage());
  EXPECT_EQ(shown(view), "3 ");

  view->pageDown(.4f);
  frames(3);
  // The number of pages shrinks while the view is on its way to page 4. It has to settle on the
  // last one left, 1.
  pages.count = 2;
  view->reloadData();
  frames(20);
  EXPECT_EQ(view->getCurrentPageIndexActually(), 1) << "the page that it was turning to has gone";

  pages.count = 100;
  view->reloadData();
  // The second child is the row of dots, which must not be wider than a page even for 100 pages.
  const Node* row = view->getChildren()[1];
  EXPECT_LE(row->getBoundingBox().size.width, pages.size.width + .1f) << "there is room for all dots";
  pages.count = 1;
  view->reloadData();
  EXPECT_EQ(dots(view), "none");
  EXPECT_FALSE(QZPageView::createWithScrollView(nullptr));
  EXPECT_FALSE(QZPageIndicator::createWithPageCounts(0));
}

TEST_F(PagesTest, ArrowsAreHiddenAtTheEnds) {
  Pages pages(3);
  QZPageView* view = add(pages);
  view->addArrows(30);
  // The arrows are 30 points outside the view: 90 - 30 = 60 and 390 + 30 = 420.
  const Point back{60, 160}, forth{420, 160};
  std::string seen;
  // The first and the fourth tap fall on hidden arrows, at page 0 and page 2, and change nothing.
  for (const Point place : {back, forth, forth, forth, back}) {
    tap(place);
    frames(20);
    seen += shown(view);
  }
  EXPECT_EQ(seen, "0 1 2 2 1 ");
  view->setTouchEnabled(false);
  tap(forth);
  frames(20);
  EXPECT_EQ(shown(view), "1 ");
}

TEST_F(PagesTest, AFlingMayPassSeveralPages) {
  Pages pages(9);
  QZPageView* view = add(pages);
  view->setScrollMaxPageCount(4);
  // The finger starts slowly and then covers 240 points in four steps. That is less than one page,
  // so only the speed can carry the view to page 3 or 4, and the limit stops it there.
  drag({370, 160}, {-1, 0}, 7);
  drag({-60, 0}, 4);
  drop();
  frames(90);
  EXPECT_TRUE(view->isStill());
  EXPECT_GE(view->getCurrentPageIndexActually(), 3);
  EXPECT_LE(view->getCurrentPageIndexActually(), 4);
}

TEST_F(PagesTest, OnlyOneTouchOnThePagesTurnsThem) {
  Pages pages(5);
  QZPageView* view = add(pages);
  drag({200, 300}, {-10, 0}, 4);  // beside the view
  drop();
  press({200, 160});
  // A second finger makes a swipe while the first one rests on the pages. It must be ignored.
  director().touches().began(2, {250, 160});
  for (float x : {230, 210, 190}) director().touches().moved(2, {x, 160});
  director().touches().ended(2, {190, 160});
  release({200, 160});
  frames(30);
  EXPECT_EQ(shown(view), "0 ");
  view->setIsDragToScrollEnabled(false);
  drag({300, 160}, {-10, 0}, 4);
  drop();
  // A slow drag over 150 points, half a page, would turn the page if dragging were allowed.
  drag({300, 160}, {-10, 0}, 15);
  drop();
  frames(30);
  EXPECT_EQ(shown(view), "0 ");
}

TEST_F(PagesTest, ACarouselTurnsAutomaticallyAndEndlessly) {
  Banners banners(3);
  auto* table = QZLoopTable::create(&banners, banners.size);
  auto* ring = put(QZLoopPageView::createWithScrollView(table), banners);
  EXPECT_EQ(ring->getTotalPageCountsActually(), 5);
  std::string seen;
  for (int i = 0; i < 4; ++i) {
    seen += shown(ring) + dots(ring) + "; ";
    // The carousel rests for five seconds, and the other 13 frames leave time for the turn.
    frames(5 * 30 + 13);
  }
  EXPECT_EQ(seen, "0 0/3; 1 1/3; 2 2/3; 0 0/3; ");
  // The notices carry the numbers of the banners, not of the cells, so the jump from a copy to its
  // original doesn't show.
  EXPECT_EQ(banners.said(), "-0=1 -1=2 -2=0 -0=1 ");

  const auto swipe = [&](float way) {
    drag({240, 160}, {way / 4, 0}, 4);
    drop();
  };
  // Seven swipes from banner 1 lead to 8 % 3 = 2. Four swipes back then pass the start and end at
  // 1.
  for (int i = 0; i < 7; ++i) {  // faster than the animation: each swipe counts
    swipe(-60);
    frames(8);
  }
  frames(30);
  EXPECT_EQ(shown(ring), "2 ");
  for (int i = 0; i < 4; ++i) swipe(60), frames(30);
  EXPECT_EQ(shown(ring), "1 ");

  // The finger has moved 156 points, just over half a page, and stays down for longer than the
  // automatic turn would take. The release then completes the turn to banner 0.
  drag({240, 160}, {6, 0}, 26);  // stopped on the way to the previous page
  frames(8 * 30);
  EXPECT_EQ(shown(ring), "0 1 ") << "it waits for the finger";
  drop();
  frames(60);
  EXPECT_EQ(shown(ring), "0 ");
  EXPECT_EQ(dots(ring), "0/3");
  frames(5 * 30);
  EXPECT_EQ(shown(ring), "1 ") << "and goes on";
}

TEST_F(PagesTest, TheArrowsOfACarouselTurnIt) {
  Banners banners(3);
  auto* ring = put(QZLoopPageView::createWithScrollView(QZLoopTable::create(&banners, banners.size)), banners);
  tap({78, 160});
  frames(20);
  EXPECT_EQ(shown(ring), "2 ");
  tap({402, 160});
  // If this tap counted too, the carousel would go from 2 past 0 to 1.
  tap({402, 160});  // during the animation
  frames(20);
  EXPECT_EQ(shown(ring), "0 ");
  ring->setEnabled(false);
  tap({402, 160});
  drag({240, 160}, {-10, 0}, 4);
  drop();
  frames(20);
  EXPECT_EQ(shown(ring), "0 ");

  // One banner stays in place, and none hides the view. Starting the automatic turning must do no
  // harm in either case.
  for (int count : {1, 0}) {
    banners.count = count;
    ring->reloadData();
    ring->startAutoPlay();
    frames(6 * 30);
    EXPECT_EQ(ring->isVisible(), count > 0);
    EXPECT_EQ(shown(ring), count > 0 ? "0 " : "");
  }
}

}  // namespace
