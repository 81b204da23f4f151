/*
 * Feeds made-up fingers to the director's touch dispatcher and compares what the handlers hear as
 * compact text. Listeners sit in a fresh scene and append their letter and the event's letter to
 * one shared string; heard() empties it, so an expectation covers just what came since the last
 * look. Director and dispatcher outlive a test, so the fixture turns the dispatcher's switches
 * back on and cancels open touches before it lets the scene go.
 */
#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "engine/stage/director.h"
#include "engine/stage/layer.h"
#include "engine/stage/scene.h"
#include "engine/stage/transition.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {
namespace {

/// Records its letter and the event: b(egan), m(oved), e(nded) or c(ancelled).
struct Listener : Layer {
  // The string is not owned and has to outlive the listener, which may still write to it when its
  // touches are cancelled.
  bool init(std::string* heard, char letter, int priority = 0, bool swallows = false) {
    log = heard;
    name = letter;
    setTouchPriority(priority);
    setSwallowsTouches(swallows);
    setTouchEnabled(true);
    return true;
  }
  // The comma makes the callback run before `claims` is read, so `then` can still change the
  // answer or remove the listener in the middle of the question.
  bool touchBegan(Touch*) override { return hear('b'), claims; }
  void touchMoved(Touch*) override { hear('m'); }
  void touchEnded(Touch*) override { hear('e'); }
  void touchCancelled(Touch*) override { hear('c'); }
  void hear(char what) {
    *log += {name, what, ' '};
    if (what == on && then) then();
    ++calls;  // the handler must still exist after `then`
  }

  std::string* log = nullptr;
  char name = 0;
  bool claims = true;
  // The event letter that triggers `then`; zero matches no event. The callback runs again whenever
  // that event recurs.
  char on = 0;
  std::function<void()> then;
  int calls = 0;
};

struct TouchTest : testing::Test {
  TouchTest() {
    director().replaceScene(scene);
    director().runFrame(0);
  }
  ~TouchTest() override {
    touches.setEnabled(true);
    touches.setMultiTouch(true);
    // Cancelling may still write to `log`. As members are destroyed in reverse order, `log` would
    // go before `scene`, so the scene is released here, while the string still exists.
    touches.cancelAll();
    scene = nullptr;
    director().clear();
  }

  // The pointer returned owns nothing: the scene keeps the listener alive, until a test removes
  // it.
  Listener* add(char letter, int priority = 0, bool swallows = false) {
    auto* listener = make<Listener>(&log, letter, priority, swallows);
    scene->addChild(listener);
    return listener;
  }
  /// Returns all events of a finger that lands, moves and is lifted.
  std::string tap(int finger = 1) {
    touches.began(finger, {10, 10});
    touches.moved(finger, {20, 10});
    touches.ended(finger, {20, 10});
    return heard();
  }
  std::string heard() { return std::exchange(log, {}); }

  TouchDispatcher& touches = director().touches();
  Ref<Scene> scene{Scene::create()};
  std::string log;
};

TEST_F(TouchTest, HandlersAreAskedByPriorityThenNewestFirst) {
  add('a', 5);
  add('b', -3)->claims = false;
  add('c', 5);
  // Lower numbers are asked first, so b (-3) leads; it refuses and hears no more of this finger.
  // Of the two at 5, the newer c precedes a. Nobody swallows, so both claim the touch.
  EXPECT_EQ(tap(), "bb cb ab cm am ce ae ");
  Listener* top = add('d', std::numeric_limits<int>::min(), true);
  EXPECT_EQ(tap(), "db dm de ");
  top->setSwallowsTouches(false);
  EXPECT_EQ(tap(), "db bb cb ab dm cm am de ce ae ");
  top->setTouchPriority(std::numeric_limits<int>::max());
  // The ends of the range of int would overflow if priorities were compared by subtraction.
  EXPECT_EQ(touches.getPriority(top), std::numeric_limits<int>::max());
  EXPECT_EQ(tap(), "bb cb ab db cm am dm ce ae de ");
}

TEST_F(TouchTest, RegisteringAgainKeepsTheTouches) {
  Listener* a = add('a');
  add('b');
  touches.began(1, {});
  heard();
  // Touches are already enabled, so this must neither add a second entry nor drop the touch that a
  // has claimed. After the detour to priority 7, a again comes behind the newer b.
  a->setTouchEnabled(true);
  a->setTouchPriority(7);
  a->setTouchPriority(0);
  touches.ended(1, {});
  EXPECT_EQ(heard(), "be ae ");
  touches.remove(a);
  touches.remove(a);
  EXPECT_EQ(tap(), "bb bm be ");
}

TEST_F(TouchTest, HandlersMayBeAddedRemovedAndReleasedInACall) {
  for (const char when : {'b', 'm', 'e'}) {
    // The loop repeats the scenario with the removal during began, moved and ended. In each case a
    // (-1) comes before x (0) and x hears nothing after its removal, so with 'm' the log stops at
    // "am ". The new n gets nothing of the running touch, but all of the next one.
    Ref<Listener> first = add('x', 0);
    Listener* second = add('a', -1);
    second->on = when;
    second->then = [&, second] {
      first->removeFromParent();
      second->removeFromParent();
      add('n', -2);
      endFrame();  // only the dispatcher could still hold the second one
    };
    const std::string expected = when == 'b' ? "ab " : when == 'm' ? "ab xb am " : "ab xb am xm ae ";
    EXPECT_EQ(tap(), expected);
    EXPECT_EQ(tap(), "nb nm ne ");
    scene->removeAllChildren();
  }
}

TEST_F(TouchTest, HandlerThatRemovesItselfStillSwallowsTheTouch) {
  add('a');
  Listener* window = add('w', -1, true);
  window->on = 'b';
  window->then = [&] { window->removeFromParent(); };
  // The window claimed the touch with its last answer, so a isn't asked although the window is
  // gone; nor does the window get the later events.
  EXPECT_EQ(tap(), "wb ");
}

TEST_F(TouchTest, RemovedHandlerThatRegistersAgainDoesntGetTheOldTouch) {
  Listener* a = add('a');
  touches.began(1, {});
  // Unlike enabling twice, switching off in between ends the old registration and its claim. The
  // new registration hears neither an end nor a cancellation.
  a->setTouchEnabled(false);
  a->setTouchEnabled(true);
  touches.ended(1, {});
  EXPECT_EQ(heard(), "ab ");
}

TEST_F(TouchTest, FingersAreIndependent) {
  add('a');
  touches.began(1, {});
  touches.began(2, {});
  touches.ended(1, {});
  touches.moved(1, {});
  touches.moved(2, {});
  EXPECT_EQ(heard(), "ab ab ae am ");
  touches.began(2, {});  // the release of this finger was missed
  EXPECT_EQ(heard(), "ac ab ");
  touches.setMultiTouch(false);
  // Finger 2 is still down, so with multi-touch off a further finger is ignored from landing to
  // lifting. Once finger 2 is up, finger 3 works again.
  touches.began(3, {});
  touches.ended(3, {});
  EXPECT_EQ(heard(), "");
  touches.ended(2, {});
  EXPECT_EQ(heard(), "ae ");
  EXPECT_EQ(tap(3), "ab am ae ");
}

TEST_F(TouchTest, CatcherGetsUnclaimedFingersThatMove) {
  add('z');
  Listener* pad = add('a');
  touches.setCatcher(pad);
  touches.began(1, {});
  // The finger stays down but nobody holds it any more. Its first move therefore reaches the
  // catcher as a began, the second as a moved, and z isn't asked again.
  touches.cancelAll();
  heard();
  touches.moved(1, {});
  touches.moved(1, {});
  touches.ended(1, {});
  EXPECT_EQ(heard(), "ab am ae ");
}

/// The waiting indicator disables touches inside a button's handler.
TEST_F(TouchTest, DisablingTouchesCancelsEachTouchOnce) {
  // a (0) comes before z (1). Disabling in a's began leaves z unasked; in a's moved, both get a
  // cancellation and z misses the move. In a's ended, the end still reaches z, and no cancellation
  // follows for either.
  const std::pair<char, std::string> cases[] = {{'b', "ab ac "}, {'m', "ab zb am ac zc "}, {'e', "ab zb am zm ae ze "}};
  add('z', 1);
  Listener* a = add('a');
  a->then = [&] { touches.setEnabled(false); };
  for (auto& [when, expected] : cases) {
    a->on = when;
    EXPECT_EQ(tap(), expected);
    EXPECT_EQ(tap(), "");
    touches.setEnabled(true);
  }
}

TEST_F(TouchTest, ModalNodeBlocksWhatIsDrawnBelowIt) {
  // Two alerts: each is a layer that takes every touch, with a button that is asked first.
  const auto alert = [&](char layer, char button) {
    Listener* shown = add(layer, -127, true);
    shown->addChild(make<Listener>(&log, button, -128, false));
    touches.setModal(shown, true);
    return shown;
  };
  add('o', -200, true);  // drawn below both, though its priority comes first
  alert('a', '1');
  Listener* top = alert('b', '2');
  EXPECT_EQ(tap(), "2b bb 2m bm 2e be ");
  top->setVisible(false);  // an invisible node blocks nothing; it still gets touches itself
  // With b's layer hidden, the alert of a is the modal one and still blocks o. Both buttons (-128)
  // come before the layers (-127), newest first, and b then swallows the touch before a is asked.
  EXPECT_EQ(tap(), "2b 1b bb 2m 1m bm 2e 1e be ");
  top->removeFromParent();
  EXPECT_EQ(tap(), "1b ab 1m am 1e ae ");
  touches.setModal(scene->getChildren().back(), false);
  EXPECT_EQ(tap(), "ob om oe ");
}

TEST_F(TouchTest, ModalNodeIsAskedAfterItsChildren) {
  Listener* box = add('b', -30000, true);
  box->addChild(make<Listener>(&log, '2', 0, false));
  box->addChild(make<Listener>(&log, '1', -128, false));
  Listener* inner = make<Listener>(&log, 'i', -127, true);
  inner->addChild(make<Listener>(&log, '3', 5, false));
  inner->claims = false;
  box->addChild(inner);
  add('g', -8000, true);  // a guide layer above all of them
  EXPECT_EQ(tap(), "bb bm be ");
  touches.setModal(box, true);
  // The children are ordered among themselves by priority: 1 (-128), i (-127), 2 (0), 3 (5), then
  // the box itself. g isn't reached, although its -8000 is lower than any child's priority.
  EXPECT_EQ(tap(), "1b ib 2b 3b bb 1m 2m 3m bm 1e 2e 3e be ");
  touches.setModal(inner, true);  // the inner node blocks 1 and 2
  inner->claims = true;
  EXPECT_EQ(tap(), "3b ib 3m im 3e ie ");
}

TEST_F(TouchTest, NoTouchesDuringATransition) {
  Listener* a = add('a');
  touches.began(1, {});
  director().replaceScene(FadeTransition::create(.05f, Scene::create()));
  director().runFrame(1.f / 30);
  EXPECT_EQ(heard(), "ab ac ");
  EXPECT_EQ(tap(), "");
  EXPECT_TRUE(touches.isRegistered(a));
  for (int i = 0; i < 5; ++i) director().runFrame(1.f / 30);
  // The fixture still holds the old scene, so `a` is a valid pointer here; it is the end of the
  // transition that takes away its registration.
  EXPECT_FALSE(touches.isRegistered(a));
}

TEST_F(TouchTest, TouchIsOnANode) {
  Node* node = Node::create();
  scene->addChild(node);
  node->setContentSize({20, 10});
  node->setPosition({100, 100});
  node->setRotation(90);  // clockwise: the node now extends to the right and down
  // Turned by 90 degrees, the node covers x from 100 to 110 and y from 80 to 100. The point (105,
  // 85) is (15, 5) in the node's own axes, inside 20 by 10; (115, 95) becomes (5, 15) and is too
  // high.
  auto* touch = make<Touch>(1, Point{105, 85});
  EXPECT_TRUE(touch->isOn(*node));
  touch->moveTo({115, 95});
  EXPECT_FALSE(touch->isOn(*node));
  EXPECT_NEAR(touch->getPreviousLocationIn(*node).x, 15, 1e-4);
  node->setRotation(0);
  node->setPosition({});
  touch->moveTo({0, 0});
  EXPECT_TRUE(touch->isOn(*node));
  // A scale of zero can't be inverted to find the point in the node, so the answer has to be no.
  node->setScale(0);
  EXPECT_FALSE(touch->isOn(*node));
}

}  // namespace
}  // namespace engine
