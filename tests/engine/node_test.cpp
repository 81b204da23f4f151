/*
 * Checks how nodes order their drawing, hand on colours, place their content and run timers, and
 * how the tree copes with callbacks that change it. Nodes are built without a scene; where a test
 * needs one to be on stage, it calls `onEnter` by hand. Time passes when a test advances a
 * scheduler, and `endFrame` lets go of objects that were only held for the current frame.
 */
#include "engine/stage/node.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/draw/canvas.h"
#include "engine/stage/director.h"
#include "engine/stage/layer.h"

namespace engine {
namespace {

struct NodeTest : testing::Test {
  // The director is shared between tests. It is cleared after the locals of the test body are
  // gone.
  ~NodeTest() override { director().clear(); }
};

/// Records its name when it is drawn.
struct Stroke : Node {
  bool init(std::string* order, char letter) {
    drawn = order;
    name = letter;
    return true;
  }
  void draw(Canvas&) override { *drawn += name; }
  std::string* drawn = nullptr;
  char name = 0;
};

TEST_F(NodeTest, ChildrenAreDrawnByZThenByOrderOfAdding) {
  // The extreme values would expose a comparison by subtraction, which overflows.
  constexpr int kMin = std::numeric_limits<int>::min(), kMax = std::numeric_limits<int>::max();
  std::string drawn;
  Ref<Stroke> parent(make<Stroke>(&drawn, 'P'));
  const auto add = [&](char name, int z) {
    auto* stroke = make<Stroke>(&drawn, name);
    // The letter serves as the tag too, so that children can be found by it later.
    parent->addChild(stroke, z, name);
    return stroke;
  };
  const auto picture = [&] {
    drawn.clear();
    Canvas canvas;
    canvas.begin({480, 320});
    parent->visit(canvas);
    canvas.end();
    return drawn;
  };
  add('a', kMax), add('b', 0), add('c', -1), add('d', 0), add('e', kMin), add('f', kMax), add('g', -1);
  // Children with negative z come before the parent's own drawing, the others after it. Among
  // equals, c was added before g, b before d, and a before f.
  EXPECT_EQ(picture(), "ecgPbdaf");
  parent->getChildByTag('a')->setZOrder(0);  // with equal z, the order of adding counts again
  parent->reorderChild(parent->getChildByTag('d'), kMin);
  // d was added before e, and a before b, so they come first among their new equals although their
  // z was changed last.
  EXPECT_EQ(picture(), "decgPabf");
  parent->getChildByTag('b')->setVisible(false);
  parent->removeChildByTag('c');
  // Hiding a child and removing it have the same effect on the picture.
  EXPECT_EQ(picture(), "degPaf");
}

TEST_F(NodeTest, ColorAndOpacityAffectChildrenOnlyIfEnabled) {
  Ref<Node> top(Node::create()), middle(Node::create()), leaf(Node::create());
  top->addChild(middle);
  middle->addChild(leaf);
  const auto shown = [](const Node& node) {
    // Gives red and opacity as plain ints, to be compared with pairs of ints.
    return std::pair(int{node.getDisplayedColor().r}, int{node.getDisplayedOpacity()});
  };
  top->setColor({128, 0, 0});
  top->setOpacity(128);
  leaf->setOpacity(100);
  // Nothing is handed on yet, so the middle node shows its own values.
  EXPECT_EQ(shown(*middle), std::pair(255, 255));
  top->setCascadeOpacityEnabled(true);
  middle->setCascadeOpacityEnabled(true);
  EXPECT_EQ(shown(*middle), std::pair(255, 128));
  // 100 * 128 / 255 is about 50. The leaf's own opacity stays at 100, as the next check shows, so
  // the product can be worked out again when something above changes.
  EXPECT_EQ(shown(*leaf), std::pair(255, 50));
  EXPECT_EQ(leaf->getOpacity(), 100);
  top->setCascadeColorEnabled(true);
  EXPECT_EQ(shown(*middle), std::pair(128, 128));
  EXPECT_EQ(shown(*leaf), std::pair(255, 50));  // the middle node doesn't pass its colour on
  middle->setCascadeColorEnabled(true);
  EXPECT_EQ(shown(*leaf), std::pair(128, 50));
  top->setCascadeOpacityEnabled(false);
  // The middle node is back at its own 255, so the leaf shows its full 100 again.
  EXPECT_EQ(shown(*leaf), std::pair(128, 100));
  Ref<Node> late(Node::create());
  leaf->setCascadeColorEnabled(true);
  leaf->addChild(late);
  // A child takes on the colour as soon as it is added. Its opacity stays at 255, because the leaf
  // doesn't hand opacity on.
  EXPECT_EQ(shown(*late), std::pair(128, 255));
}

TEST_F(NodeTest, ContentIsPlacedByItsAnchor) {
  Ref<Node> parent(Node::create()), node(Node::create());
  parent->addChild(node);
  node->setContentSize({40, 20});
  node->setPosition(100, 50);
  // The node is 40 by 20 and its anchor lies at (100, 50). With the anchor in the middle and a
  // scale of 2 across, it is 80 wide and reaches from 60 to 140. An anchor of -.25 lies outside
  // the content and moves it by 10 to the right and 5 up.
  struct {
    Point anchor, scale;
    float rotation;
    Rect box;
    Point corner;  // position of its upper right corner
  } cases[] = {
      {{0, 0}, {1, 1}, 0, {100, 50, 40, 20}, {140, 70}},
      {{.5f, .5f}, {2, 1}, 0, {60, 40, 80, 20}, {140, 60}},
      {{-.25f, -.25f}, {1, 1}, 0, {110, 55, 40, 20}, {150, 75}},
      {{0, 0}, {-1, 1}, 0, {60, 50, 40, 20}, {60, 70}},    // mirrored
      {{0, 0}, {1, 1}, 90, {100, 10, 20, 40}, {120, 10}},  // clockwise
      {{.5f, .5f}, {1, 1}, -90, {90, 30, 20, 40}, {90, 70}},
  };
  for (auto& [anchor, scale, rotation, box, corner] : cases) {
    node->setAnchorPoint(anchor);
    node->setScale(scale.x, scale.y);
    node->setRotation(rotation);
    const Rect found = node->getBoundingBox();
    EXPECT_LT(found.origin.distance(box.origin), 1e-3) << found.origin.x << ' ' << found.origin.y;
    EXPECT_LT(std::abs(found.size.width - box.size.width) + std::abs(found.size.height - box.size.height), 1e-3);
    // The parent stays like this for the following cases. Their boxes are still right, since
    // `getBoundingBox` answers in the parent's coordinates, while `toWorld` includes the parent: x
    // becomes 1000 + 2x.
    parent->setPosition(1000, 0);
    parent->setScale(2);
    EXPECT_LT(node->toWorld({40, 20}).distance({1000 + corner.x * 2, corner.y * 2}), 1e-3) << rotation;
    // There and back must lead to the same point, also when the node is mirrored or turned.
    EXPECT_LT(node->toLocal(node->toWorld({7, 3})).distance({7, 3}), 1e-3);
  }
}

TEST(PointTest, DirectionsGoClockwiseAndAreExactAtRightAngles) {
  const Point ways[] = {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};
  // `& 3` finds the right entry for negative quarters too: -1 & 3 is 3, so -90 degrees points up,
  // as 270 does.
  for (int quarter = -8; quarter <= 8; ++quarter)
    EXPECT_EQ(Point::direction(static_cast<float>(quarter * 90)), ways[quarter & 3]) << quarter;
  for (float degrees = -1000; degrees < 1000; degrees += .7f) {
    // The sign is changed because the engine counts degrees clockwise, but `cos` and `sin` count
    // the other way.
    const double angle = -degrees * std::numbers::pi / 180;
    EXPECT_NEAR(Point::direction(degrees).x, std::cos(angle), 1e-7) << degrees;
    EXPECT_NEAR(Point::direction(degrees).y, std::sin(angle), 1e-7) << degrees;
  }
}

TEST_F(NodeTest, LayersArePlacedByTheirCornerButScaleAroundTheirCentre) {
  Ref<Layer> layer(Layer::create());
  const Size window = director().getWinSize();
  EXPECT_EQ(layer->getBoundingBox(), Rect({}, window));
  layer->setScale(.5f);
  // Half the size around the centre leaves a quarter of the window free on each side: a window 480
  // wide has a layer of 240 with 120 to the left and right.
  EXPECT_EQ(layer->getBoundingBox(), Rect(window.width / 4, window.height / 4, window.width / 2, window.height / 2));
}

struct Ticking : Node {
  void tick(float) { ++ticks; }
  int ticks = 0;
};

TEST_F(NodeTest, PauseEndsWithTheLastTimer) {
  Scheduler& time = *director().getScheduler();
  Ref<Ticking> node(make<Ticking>());
  node->onEnter();  // called by hand, without a scene
  node->schedule(&Ticking::tick);
  time.advance(.1f), time.advance(.1f);
  EXPECT_EQ(node->ticks, 2);
  // Removing the last timer must also end the pause, or the timer set afterwards would never run.
  // Being hidden doesn't stop it either.
  node->pause();
  node->setVisible(false);
  node->unscheduleAll();
  node->scheduleOnce(&Ticking::tick, .1f);  // the node has no timer that could be paused
  time.advance(.1f), time.advance(.1f);
  // Two steps have passed, but a timer set by `scheduleOnce` fires a single time.
  EXPECT_EQ(node->ticks, 3);
  node->onExit();
  node->schedule(&Ticking::tick);  // off stage the timer waits, paused or not
  time.advance(.1f), time.advance(.1f);
  EXPECT_EQ(node->ticks, 3);
  node->onEnter();
  time.advance(.1f);
  EXPECT_EQ(node->ticks, 4);
  node->pause();
  node->onExit();
  node->onEnter();  // resumes timers that `pause` has stopped, too
  time.advance(.1f);
  EXPECT_EQ(node->ticks, 5);
}

/// For example, a window that is closed by its last button.
TEST_F(NodeTest, CleanupOfAChildMayReleaseItsParent) {
  struct Button : Node {
    void cleanup() override {
      // Moving the reference out of the member breaks the ring of window, button and window. It
      // also keeps the window alive until it has left its parent, and a second call of `cleanup`
      // finds nothing to close.
      if (const Ref<Node> closing = std::exchange(window, nullptr)) closing->removeFromParent();
    }
    Ref<Node> window;
  };
  for (const bool all : {false, true}) {
    Ref<Node> desk(Node::create());
    Weak<Node> window = Node::create();
    desk->addChild(window);
    auto* button = make<Button>();
    button->window = window.get();
    window->addChild(button);
    // Ends the hold from the creation, so that only the desk and the button still hold the window.
    endFrame();
    // The window loses both holders in the middle of its own method, which must still finish
    // properly. It has to be gone when the call returns, without waiting for the end of a frame.
    all ? window->removeAllChildren() : window->removeChild(button);
    EXPECT_FALSE(window);
  }
}

TEST_F(NodeTest, NodeCantBecomeItsOwnDescendant) {
  struct Mover : Node {  // adds another node when it leaves its parent
    void onExit() override {
      Node::onExit();
      addChild(guest);
    }
    Ref<Node> guest;
  };
  Ref<Node> stage(Node::create()), branch(Node::create());
  stage->addChild(branch);
  // Would close a ring, as the branch is already below the stage. The call must leave the tree as
  // it was.
  branch->addChild(stage);
  EXPECT_EQ(branch->getParent(), stage);
  EXPECT_EQ(stage->getParent(), nullptr);

  Ref<Mover> mover(new Mover);
  mover->guest = branch;
  stage->addChild(mover);
  stage->onEnter();
  // Looking for a ring before the mover leaves the stage isn't enough, because the branch is only
  // put below it on the way out. The mover then stays without a parent.
  branch->addChild(mover);  // `onExit` of the mover adds the branch to the mover first
  EXPECT_EQ(branch->getParent(), mover);
  EXPECT_EQ(mover->getParent(), nullptr);
  mover->guest = nullptr;
}

TEST_F(NodeTest, NewSchedulerCancelsTimersOnTheOldOne) {
  Ref<Scheduler> battle(make<Scheduler>());
  Ref<Ticking> node(make<Ticking>());
  node->onEnter();
  node->schedule(&Ticking::tick);
  node->setScheduler(nullptr);  // null: the director's scheduler, which it uses already
  EXPECT_TRUE(node->isScheduled(&Ticking::tick));
  node->setScheduler(battle);
  EXPECT_FALSE(node->isScheduled(&Ticking::tick));
  // The change of scheduler has cancelled the timer, not moved it, so it must be set again. From
  // now on only `battle` drives it.
  node->schedule(&Ticking::tick);
  director().getScheduler()->advance(.1f);
  EXPECT_EQ(node->ticks, 0);
  battle->advance(.1f);
  EXPECT_EQ(node->ticks, 1);
  battle->cancelAll();  // otherwise node and scheduler would hold each other
}

}  // namespace
}  // namespace engine
