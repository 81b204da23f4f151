/*
 * Drives scroll views with simulated touches and frames of 1/30 second, and compares the content
 * offset with worked-out numbers. The offset is the position of the content relative to the view's
 * lower left corner, so it is 0 at the bottom of a long list and negative further up. A drag moves
 * it at once, and a release starts a glide or a spring back that needs further frames. Delegates,
 * nested lists, removal during a movement and subclasses with their own glide are covered too.
 */
#include "engine/lists/scroll_view.h"

#include "engine/draw/device.h"
#include "tests/engine/lists/stage.h"

namespace engine {
namespace {

using Direction = ScrollView::Direction;

struct ScrollViewTest : StageTest {
  /// Adds a view of 200 × 100 points with its lower left corner at (100, 50).
  template <class View = ScrollView>
  View* add(Size content, Direction direction = Direction::vertical) {
    auto* view = make<View>(Size{200, 100});
    view->setPosition(100, 50);
    view->setContentSize(content);
    view->setDirection(direction);
    // From here the scene holds the view, so the returned pointer can be used while the view stays
    // in the scene.
    scene->addChild(view);
    return view;
  }
  static constexpr Point kMiddle{200, 100};
};

struct Listener : ScrollViewDelegate {
  void scrollViewDidScroll(ScrollView* view) override {
    heard.push_back(view->getContentOffset());
    rests += view->getScrollDistance().length() <= 1;
  }
  std::vector<Point> heard;
  int rests = 0;  // number of calls with a scroll distance of a point or less
};

// The smallest offset is the view size minus the scaled content size: at scale 2, 200 - 400 = -200
// and 100 - 600 = -500. Content of 50 × 40 is smaller than the view, so both limits are 100 - 40 =
// 60 in height. Only relocateContainer() brings the offset back between the limits.
TEST_F(ScrollViewTest, SettingTheOffsetIsNotLimited) {
  struct {
    Size content;
    float scale;
    Point min, max;
  } cases[] = {
      {{200, 300}, 1, {0, -200}, {0, 0}},
      {{500, 100}, 1, {-300, 0}, {0, 0}},
      {{200, 300}, 2, {-200, -500}, {0, 0}},
      {{50, 40}, 1, {0, 60}, {0, 60}},  // aligned to the top left
  };
  for (auto& [content, scale, min, max] : cases) {
    ScrollView* view = add(content, Direction::both);
    view->getContainer()->setScale(scale);
    EXPECT_EQ(view->getMinOffset(), min);
    EXPECT_EQ(view->getMaxOffset(), max);
    view->setContentOffset({70, -900});
    frames(10);
    EXPECT_EQ(view->getContentOffset(), (Point{70, -900}));
    view->relocateContainer(false);
    EXPECT_EQ(view->getContentOffset(), (Point{max.x, min.y}));
  }
}

// With content of 400 × 200 the offset ranges from (-200, -100) to (0, 0). A fifth of the view is
// 40 × 20 points, so a far drag ends at (40, 20) or (-240, -120), and exactly at the limits
// without bouncing. Once a movement exceeds the limit for a tap, all of it counts: -50 + 20 = -30.
TEST_F(ScrollViewTest, ContentFollowsTheFingerAlongItsDirection) {
  struct {
    Direction direction;
    bool bounceable;
    Point by, offset;
  } cases[] = {
      {Direction::vertical, true, {8, 20}, {-100, -30}},
      {Direction::horizontal, true, {-20, 8}, {-120, -50}},
      {Direction::both, true, {-8, 20}, {-108, -30}},
      {Direction::vertical, true, {0, 4}, {-100, -50}},   // below the limit for a tap
      {Direction::vertical, true, {20, 8}, {-100, -50}},  // mainly across the scroll direction
      {Direction::both, true, {900, 900}, {40, 20}},      // a fifth of the view beyond the end
      {Direction::both, true, {-900, -900}, {-240, -120}},
      {Direction::both, false, {900, -900}, {0, -100}},
  };
  for (auto& [direction, bounceable, by, offset] : cases) {
    ScrollView* view = add({400, 200}, direction);
    view->setBounceable(bounceable);
    view->setContentOffset({-100, -50});
    press(kMiddle);
    move(by);
    EXPECT_EQ(view->getContentOffset(), offset);
    EXPECT_EQ(view->isTouchMoved(), offset != (Point{-100, -50}));
    release();
    EXPECT_FALSE(view->isDragging());
    // The next view takes the same place, where this one would still be under the finger.
    view->removeFromParent();
  }
}

// The drag ends at -4000 + 4 × 10 = -3960. The glide goes on with the last step of 10 points and
// shrinks it to 95 % per frame. After 45 steps it falls below a point, and 200 × (1 - .95^45) is
// about 180 points of way.
TEST_F(ScrollViewTest, GlidesAfterADragAndStops) {
  ScrollView* view = add({200, 5000});
  view->setContentOffset({0, -4000});
  Listener listener;
  view->setDelegate(&listener);
  drag(kMiddle, {0, 10}, 4);
  release();
  float before = -3960;
  // Checks the first three steps: 10, 9.5 and 9.025.
  for (float speed = 10; speed > 9; speed *= .95f) {
    frames(1);
    EXPECT_NEAR(view->getContentOffset().y - before, speed, .01f);
    before = view->getContentOffset().y;
  }
  frames(60);
  const Point end = view->getContentOffset();
  EXPECT_NEAR(end.y, -3960 + 180, 2);  // 10 + 9.5 + … until a step is a point or less
  frames(1);
  EXPECT_EQ(view->getContentOffset(), end);
  EXPECT_EQ(listener.heard.back(), end);
  // A delegate can recognize the end of the movement by this single call with a distance of at
  // most a point.
  EXPECT_EQ(listener.rests, 1);

  drag(kMiddle, {0, 10}, 4);
  frames(5);  // a finger that has stopped causes no glide
  release();
  frames(1);
  EXPECT_EQ(view->getContentOffset(), end + (Point{0, 40}));
}

// Four moves of 5 points fall into each frame, so the distance is 20: the sum for a frame, neither
// the last move nor the whole drag.
TEST_F(ScrollViewTest, GlideSpeedDoesntDependOnTheNumberOfTouchEvents) {
  ScrollView* view = add({200, 5000});
  view->setContentOffset({0, -4000});
  press(kMiddle);
  for (int i = 0; i < 12; ++i) {
    move({0, 5});
    if (i % 4 == 3) frames(1);
  }
  EXPECT_EQ(view->getScrollDistance(), (Point{0, 20}));
}

TEST_F(ScrollViewTest, TouchOrNewOffsetStopsTheGlide) {
  ScrollView* view = add({200, 5000});
  view->setContentOffset({0, -4000});
  drag(kMiddle, {0, 10}, 4);
  release();
  frames(3);
  // Touching the gliding content holds it, and letting go without a move must not resume the old
  // glide.
  press(kMiddle);
  const Point caught = view->getContentOffset();
  frames(5);
  release();
  frames(5);
  EXPECT_EQ(view->getContentOffset(), caught);

  drag(kMiddle, {0, 10}, 4);
  release();
  frames(3);
  view->setContentOffset({0, -1000});
  frames(5);
  EXPECT_EQ(view->getContentOffset(), (Point{0, -1000}));
}

// Content of 150 points has its ends at -50 and 0, and dragging may go 20 points beyond. The pull
// of 30 therefore stops at 20 or -70 before the view springs back.
TEST_F(ScrollViewTest, SpringsBackFromBeyondItsEnds) {
  for (const float pull : {30.f, -30.f}) {
    ScrollView* view = add({200, 150});
    view->setContentOffset({0, pull > 0 ? 0.f : -50.f});
    drag(kMiddle, {0, pull / 3}, 3);
    const float end = pull > 0 ? 0 : -50;
    EXPECT_FLOAT_EQ(view->getContentOffset().y, std::clamp(end + pull, -70.f, 20.f));
    release();
    frames(20);
    EXPECT_FLOAT_EQ(view->getContentOffset().y, end);
    view->removeFromParent();
  }
}

// A tenth of a second is three frames, hence steps of 100 points. The delegate isn't called inside
// scrollTo(), and its last call is the one with a distance of at most a point.
TEST_F(ScrollViewTest, AnimatedOffsetCallsTheDelegateForEachStep) {
  ScrollView* view = add({200, 1000});
  Listener listener;
  view->setDelegate(&listener);
  view->scrollTo({0, -300}, .1f);
  EXPECT_TRUE(listener.heard.empty());
  frames(10);
  ASSERT_EQ(listener.heard.size(), 3u);  // no call after the end
  EXPECT_NEAR(listener.heard[0].y, -100, .1f);
  EXPECT_NEAR(listener.heard[1].y, -200, .1f);
  EXPECT_EQ(listener.heard[2], (Point{0, -300}));
  EXPECT_EQ(listener.rests, 1);

  view->setContentOffset({0, 250}, true);  // beyond the end; not limited
  frames(10);
  EXPECT_EQ(view->getContentOffset(), (Point{0, 250}));
}

// The strip covers the heights 70 to 130 on the stage at first, so the press in the middle hits
// both views. The mainly horizontal drag belongs to the strip, and the list stays where it is.
TEST_F(ScrollViewTest, ListInsideAListTakesDragsInItsDirection) {
  ScrollView* list = add({200, 300});
  auto* strip = ScrollView::create({200, 60});
  strip->setDirection(Direction::horizontal);
  strip->setContentSize({600, 60});
  strip->setPosition(0, 20);
  list->getContainer()->addChild(strip);

  press(kMiddle);
  move({-30, 6});
  move({-30, 6});
  release();
  EXPECT_EQ(strip->getContentOffset(), (Point{-60, 0}));
  EXPECT_EQ(list->getContentOffset(), (Point{0, 0}));
  frames(60);
  const Point rest = strip->getContentOffset();
  list->setContentOffset({0, -50});
  press(kMiddle);
  move({6, 30});
  release();
  EXPECT_EQ(strip->getContentOffset(), rest);
  EXPECT_EQ(list->getContentOffset(), (Point{0, -20}));

  // With the list at -20 the strip covers the heights 50 to 110 and is hit again. Now it keeps the
  // touch for itself, so the list doesn't move although the drag is vertical.
  strip->setSwallowsTouches(true);
  press(kMiddle);
  move({6, 30});
  EXPECT_EQ(list->getContentOffset(), (Point{0, -20}));
  release();

  list->setContentOffset({0, -50});  // the lower half of the inner list is now below the outer one
  // The strip now covers the heights 20 to 80 and the list begins at 50. Height 35 is inside the
  // strip but clipped away by the list, until clipping is turned off.
  press({200, 35});
  EXPECT_FALSE(strip->isDragging());
  list->setClippingToBounds(false);
  // A second finger, because the first one is still down.
  press({200, 35}, 1);
  EXPECT_TRUE(strip->isDragging());
}

// The view covers 100 to 300 across and 50 to 150 in height, so the points lie one unit inside or
// outside its edges. A hidden parent counts like a hidden view.
TEST_F(ScrollViewTest, TouchesOutsideTheVisiblePartAreIgnored) {
  ScrollView* view = add({200, 300});
  const auto takes = [&](Point place) {
    press(place);
    const bool dragged = view->isDragging();
    release();
    return dragged;
  };
  EXPECT_TRUE(takes({101, 51}));
  EXPECT_TRUE(takes({299, 149}));
  EXPECT_FALSE(takes({99, 100}));
  EXPECT_FALSE(takes({200, 151}));
  view->setVisible(false);
  EXPECT_FALSE(takes(kMiddle));
  view->setVisible(true);
  scene->setVisible(false);
  EXPECT_FALSE(takes(kMiddle));
}

struct Button : Layer {
  // The count is never 0 after the increment, so the touch is always accepted.
  bool touchBegan(Touch*) override { return ++touches; }
  int touches = 0;
};

// Disabling the view ends the drag at once, and the 20 points beyond the end are sprung back
// although the finger is still down. The button counts 2 touches, one from each drag, so it is
// reached with scrolling on and off.
TEST_F(ScrollViewTest, DisabledViewDoesntScrollButItsButtonsWork) {
  ScrollView* view = add({200, 300});
  auto* button = make<Button>();
  button->setTouchEnabled(true);
  view->getContainer()->addChild(button);
  drag(kMiddle, {0, 10}, 2);
  view->setTouchEnabled(false);  // during the drag
  EXPECT_FALSE(view->isDragging());
  move({0, 10});
  frames(20);
  EXPECT_EQ(view->getContentOffset(), (Point{0, 0}));
  release();
  drag(kMiddle, {0, -30}, 2);
  EXPECT_EQ(view->getContentOffset(), (Point{0, 0}));
  EXPECT_EQ(button->touches, 2);
}

TEST_F(ScrollViewTest, MayBeRemovedAndAddedAgainWhileMoving) {
  // Keeps the view alive while it is outside the scene.
  const Ref<ScrollView> view = add({200, 300});
  for (const bool cleanup : {true, false}) {
    drag(kMiddle, {0, 10}, 2);
    release();
    view->removeFromParent(cleanup);  // while it springs back
    scene->addChild(view);
    frames(10);
    EXPECT_EQ(view->getContentOffset(), (Point{0, 0}));

    drag(kMiddle, {0, 10}, 2);
    EXPECT_EQ(view->getContentOffset(), (Point{0, 20}));
    // The finger is still down here. Its move and release happen while the view is away, so the
    // view must not wait for them when it returns, but spring back from 20 to 0.
    view->removeFromParent(cleanup);
    move({0, 10});
    release();
    frames(2);
    scene->addChild(view);
    frames(10);
    EXPECT_EQ(view->getContentOffset(), (Point{0, 0}));
  }
  drag(kMiddle, {0, -30}, 1);
  EXPECT_EQ(view->getContentOffset(), (Point{0, -30}));
}

// While finger 0 is down, the 50 points of finger 1 are ignored. After the release finger 1 takes
// over with its new moves only: -90 - 10 = -100.
TEST_F(ScrollViewTest, FirstOfSeveralFingersScrolls) {
  ScrollView* view = add({200, 300});
  view->setContentOffset({0, -100});
  press(kMiddle, 0);
  press(kMiddle, 1);
  move({0, 10}, 0);
  move({0, -50}, 1);
  EXPECT_EQ(view->getContentOffset(), (Point{0, -90}));
  release(0);
  move({0, -10}, 1);
  EXPECT_EQ(view->getContentOffset(), (Point{0, -100}));
  director().touches().cancelAll();
  EXPECT_FALSE(view->isDragging());
}

/// Doesn't spring back, and glides at constant speed.
struct Odd : ScrollView {
  // Beyond the upper limit nothing happens on release, so the content stays where the finger left
  // it. Elsewhere the usual behaviour applies.
  void letGo() override {
    if (getContentOffset().y <= getMaxOffset().y) ScrollView::letGo();
  }
  void glide() override {
    // allowed() shortens the step at the end of the content, so the glide stops there and doesn't
    // overshoot.
    setScrollDistance(allowed({0, 20}));
    setContentOffset(getContentOffset() + getScrollDistance());
  }
  Point getMaxDragOffset() const override { return {0, 60}; }
};

// The drag of 120 points stops at the replaced limit of 60 and stays there after the release.
// Later the glide starts at -190 and makes 5 steps of 20 to reach -90. It then ends at 0, the
// normal limit, and not at 60, which applies to dragging only.
TEST_F(ScrollViewTest, SubclassesCanReplaceGlideAndLimits) {
  auto* view = add<Odd>({200, 300});
  drag(kMiddle, {0, 40}, 3);
  release();
  frames(20);
  EXPECT_EQ(view->getContentOffset(), (Point{0, 60}));
  view->scrollTo({0, 60}, .1f);
  frames(5);
  drag(kMiddle, {0, -10}, 1);
  move({0, 10});
  release();
  frames(5);
  EXPECT_EQ(view->getContentOffset(), (Point{0, 60}));

  view->setContentOffset({0, -200});
  drag(kMiddle, {0, 10}, 1);
  release();
  frames(5);
  EXPECT_EQ(view->getContentOffset(), (Point{0, -90}));
  frames(30);
  EXPECT_EQ(view->getContentOffset(), (Point{0, 0}));
}

struct Clips : Device {
  // An empty rectangle stands for a batch without clipping.
  void draw(const Batch& batch) override { seen.push_back(batch.region.clipped ? batch.region.clip : Rect()); }
  std::vector<Rect> seen;
};

// The scene is doubled from its lower left corner, so the view at (100, 50) with 200 × 100 points
// is clipped to (200, 100) with 400 × 200. Each of the two frames draws one batch, the second
// without clipping.
TEST_F(ScrollViewTest, ContentIsClippedToTheView) {
  ScrollView* view = add({200, 300});
  view->getContainer()->addChild(ColorLayer::create({255, 0, 0}, {200, 300}));
  scene->setAnchorPoint({0, 0});
  scene->setScale(2);
  Clips clips;
  Device& before = Device::current();
  Device::use(&clips);
  frames(1);
  view->setClippingToBounds(false);
  frames(1);
  Device::use(&before);
  EXPECT_EQ(clips.seen, (std::vector<Rect>{{200, 100, 400, 200}, {}}));
}

}  // namespace
}  // namespace engine
