/*
 * Checks in which order scenes and nodes enter, leave, are cleaned up and destroyed, and how the
 * director passes time during transitions and pauses. `Diary` adds a log to a scene or node, and
 * `frames` clears that log, runs the director and returns what was written, so a whole sequence is
 * compared as one string. `replaceScene` only notes the next scene: it comes on stage in the
 * following frame.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/core/events.h"
#include "engine/draw/canvas.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/stage/transition.h"

namespace engine {
namespace {

// This is also the time that the director hands out for the first frame after a break.
constexpr float kFrame = 1.f / 30;

/// Records the steps of its life cycle: "A+" onEnter, "A!" onEnterTransitionFinished, "A-" onExitTransitionStarted,
/// "A." onExit, "A~" cleanup, "A0" destroyed.
template <class Base>
struct Diary : Base {
  bool init(std::string* log, std::string name) {
    // Must be set before the first step is noted, since `note` writes through this pointer without
    // a check.
    book = log;
    me = std::move(name);
    return Base::init();
  }
  ~Diary() override { note("0"); }
  void note(const char* step) { *book += me + step + " "; }

  // Writes its note before calling the base class, which passes the step on to the children, so a
  // parent always appears ahead of them: "S+ a+".
  void onEnter() override { note("+"), Base::onEnter(); }
  void onEnterTransitionFinished() override { note("!"), Base::onEnterTransitionFinished(); }
  void onExitTransitionStarted() override { note("-"), Base::onExitTransitionStarted(); }
  void onExit() override { note("."), Base::onExit(); }
  void cleanup() override { note("~"), Base::cleanup(); }
  void draw(Canvas&) override { drawn = true; }
  void tick(float) { ++ticks; }

  std::string* book = nullptr;
  std::string me;
  int ticks = 0;
  bool drawn = false;
};
using DiaryScene = Diary<Scene>;
using DiaryNode = Diary<Node>;

struct ScenesTest : testing::Test {
  // Scenes that go now still write to `log`, which is alive until this body has ended.
  ~ScenesTest() override { director().clear(); }

  DiaryScene* scene(const char* name) { return make<DiaryScene>(&log, name); }
  std::string frames(int count) {
    log.clear();
    for (int i = 0; i < count; ++i) director().runFrame(kFrame);
    return log;
  }

  std::string log;
};

TEST_F(ScenesTest, NextSceneReplacesTheOldOne) {
  director().replaceScene(scene("A"));
  EXPECT_EQ(log, "");
  EXPECT_EQ(frames(1), "A+ A! ");
  director().replaceScene(scene("B"));
  // The old scene is even destroyed before the new one enters.
  EXPECT_EQ(frames(1), "A- A. A~ A0 B+ B! ");
  director().replaceScene(FadeTransition::create(.2f, scene("C")));
  EXPECT_EQ(frames(1), "B- C+ ");
  EXPECT_TRUE(director().isInTransition());
  // The fade lasts .2 seconds, which is six frames. After the frame that begins it, five pass
  // quietly and the next one ends it.
  EXPECT_EQ(frames(5), "");
  // The old scene must be destroyed first, since the new one loads the same resources.
  EXPECT_EQ(frames(1), "B. B~ B0 C! ");
  EXPECT_FALSE(director().isInTransition());
}

TEST_F(ScenesTest, LastOfSeveralReplacedScenesIsShown) {
  const auto waiting = [&](const char* name) {
    auto* made = scene(name);
    made->schedule(&DiaryScene::tick);  // the timer holds the scene until its cleanup
    return made;
  };
  director().replaceScene(waiting("A"));
  director().replaceScene(FadeTransition::create(1, waiting("B")));
  director().replaceScene(FadeTransition::create(1, waiting("C")));
  // Scenes that were never shown are cleaned up at once, without entering or leaving. They are
  // destroyed later, in the next frame.
  EXPECT_EQ(log, "A~ B~ ");
  EXPECT_EQ(frames(2), "C+ A0 B0 ");
  director().replaceScene(FadeTransition::create(1, waiting("D")));
  frames(3);
  director().replaceScene(waiting("E"));  // during the transition
  // An interrupted transition is completed first: C leaves, and D gets its second step before it
  // leaves in turn. Only then does E enter.
  EXPECT_EQ(frames(1), "C. C~ C0 D! D- D. D~ D0 E+ E! ");
}

TEST_F(ScenesTest, BothScenesAreOnStageDuringATransition) {
  Ref<DiaryScene> old(scene("A")), fresh(scene("B"));
  old->schedule(&DiaryScene::tick);
  fresh->schedule(&DiaryScene::tick);
  director().replaceScene(old);
  frames(1);
  director().replaceScene(FadeTransition::create(1, fresh));
  frames(1);
  old->runAction(act::moveBy(1, {30, 0}));
  // The new scene didn't tick in the frame in which it entered, so both counts start from zero
  // here.
  old->ticks = 0;
  frames(10);
  EXPECT_EQ(old->ticks, 10);
  EXPECT_EQ(fresh->ticks, 10);
  // Ten frames are a third of a second, and so a third of the 30 points.
  EXPECT_NEAR(old->getPositionX(), 10, 1e-3);
}

TEST_F(ScenesTest, SceneCanRunOffStageAfterResume) {
  Ref<DiaryScene> town(scene("T"));
  Ref<DiaryNode> child(make<DiaryNode>(&log, "c"));
  town->addChild(child);
  town->schedule(&DiaryScene::tick);
  child->schedule(&DiaryNode::tick);
  frames(2);
  // The timer waits as long as the scene is off stage.
  EXPECT_EQ(town->ticks, 0);
  // Starts the scene's own timers but not those of its children, as the child's count of 0 shows
  // further down.
  town->resume();
  frames(3);
  EXPECT_EQ(town->ticks, 3);
  town->unscheduleAll();
  town->schedule(&DiaryScene::tick);  // timers set now run at once
  director().replaceScene(town);
  frames(1);
  EXPECT_EQ(child->ticks, 0);
  frames(2);
  // Three ticks before it was shown, one in the frame in which it entered and two since. The
  // child's timer only began to run after that frame, hence its 2.
  EXPECT_EQ(town->ticks, 6);
  EXPECT_EQ(child->ticks, 2);
  town->pause();  // affects only its own timers
  frames(2);
  EXPECT_EQ(town->ticks, 6);
  EXPECT_EQ(child->ticks, 4);
}

TEST_F(ScenesTest, SceneThatWasNeverShownIsCleanedUp) {
  Ref<DiaryScene> never(scene("N"));
  never->addChild(make<DiaryNode>(&log, "c"));
  never->schedule(&DiaryScene::tick);
  never->resume();
  never->onExitTransitionStarted();
  // Leaving without ever having entered must stop the timer that `resume` has started.
  never->onExit();
  frames(1);
  EXPECT_EQ(never->ticks, 0);
  never->cleanup();
  frames(1);
  // The cleanup has cancelled the timer, which held the scene too. Only the reference of this test
  // is left.
  EXPECT_EQ(never->holders(), 1u);
}

TEST_F(ScenesTest, ChildrenEnterWithTheirParent) {
  Ref<DiaryScene> stage(scene("S"));
  stage->addChild(make<DiaryNode>(&log, "a"));
  director().replaceScene(FadeTransition::create(.1f, stage));
  EXPECT_EQ(frames(1), "S+ a+ ");
  log.clear();
  stage->addChild(make<DiaryNode>(&log, "b"));
  EXPECT_EQ(log, "b+ ");  // the second step follows at the end of the transition
  EXPECT_EQ(frames(4), "S! a! b! ");
  log.clear();
  Ref<DiaryNode> c(make<DiaryNode>(&log, "c"));
  stage->addChild(c);
  // No transition is running any more, so a new child gets both steps at once.
  EXPECT_EQ(log, "c+ c! ");
  c->onExit();  // a layer that has left, and is resumed by hand
  c->onEnter();
  log.clear();
  c->addChild(make<DiaryNode>(&log, "d"));
  // The new child gets both steps, although its parent received only the first one after coming
  // back.
  EXPECT_EQ(log, "d+ d! ");
  log.clear();
  c->removeFromParent();
  c = nullptr;
  // Each step reaches the whole branch before the next one begins.
  EXPECT_EQ(log, "c- d- c. d. c~ d~ ");
  // The nodes are destroyed only when the frame ends, although nothing else holds them before.
  EXPECT_EQ(frames(1), "c0 d0 ");
}

TEST_F(ScenesTest, SlideTransitionMovesBothScenes) {
  struct Eased : SlideTransition {
    // The cube of the progress is used: halfway through, .5 * .5 * .5 = .125 of the way is done,
    // so .875 of the height remains for the new scene.
    TimedAction* easeActionWithAction(TimedAction* action) override { return action->ease(ease::in(3)); }
  };
  for (auto [side, sign] : {std::pair{SlideTransition::From::top, 1.f}, {SlideTransition::From::bottom, -1.f}}) {
    Ref<Scene> old(scene("A")), fresh(scene("B"));
    director().replaceScene(old);
    frames(1);
    director().replaceScene(makeWith<Eased>([&, side = side](Eased& slide) { return slide.init(1, fresh, side); }));
    frames(1);
    const float height = director().getWinSize().height;
    EXPECT_EQ(fresh->getPositionY(), sign * height);  // still outside in the first frame
    frames(15);
    EXPECT_NEAR(fresh->getPositionY(), sign * height * .875f, .01f);
    EXPECT_NEAR(old->getPositionY(), sign * height * -.125f, .01f);
    if (sign < 0) director().replaceScene(scene("C"));  // a transition that is interrupted restores all positions
    frames(15);
    // The end must be met exactly, without a rest from rounding.
    EXPECT_EQ(fresh->getPositionY(), 0);
    EXPECT_EQ(old->getPositionY(), 0);
  }
}

TEST_F(ScenesTest, BreakCountsAsOneFrame) {
  Ref<DiaryScene> stage(scene("S"));
  director().replaceScene(stage);
  frames(2);
  float seconds = 0;
  director().getScheduler()->schedule(stage, [&](float dt) { seconds = dt; });
  director().runFrame(.04f);
  EXPECT_FLOAT_EQ(seconds, .04f);
  director().pause();
  seconds = 0;
  stage->drawn = false;
  director().runFrame(5);
  // A paused director passes no time to the scheduler but goes on drawing.
  EXPECT_EQ(seconds, 0);
  EXPECT_TRUE(stage->drawn);
  director().resume();
  director().runFrame(.05f);
  // Neither the 5 seconds of the pause nor the .05 of this frame are passed on.
  EXPECT_FLOAT_EQ(seconds, kFrame);
  director().stopLoop();
  stage->drawn = false;
  // With the loop stopped, nothing is drawn either.
  director().runFrame(5);
  EXPECT_FALSE(stage->drawn);
  director().startLoop();
  director().runFrame(60);
  EXPECT_FLOAT_EQ(seconds, kFrame);
  director().runFrame(60);  // a stall in the game
  // Without a break before it, a long frame is cut to a tenth of a second at most, so that the
  // game doesn't leap ahead.
  EXPECT_LE(seconds, .1f);
}

}  // namespace
}  // namespace engine
