/*
 * Tests the engine's actions by moving time by hand. ActionsTest puts a node on an entered root
 * and steps the action manager, either in whole frames of 1/30 second or by a chosen time; the
 * results are read from the node's looks or from the letters that say() callbacks append to
 * `calls`. The easing curves are tested as plain functions, without a node. AnimationTest builds
 * on the same fixture and writes the pictures shown by a sprite as a row of digits.
 */
#include "engine/motion/actions.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/draw/progress_bar.h"
#include "engine/draw/sprite.h"
#include "engine/motion/animation.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

constexpr float kFrame = 1.f / 30;

struct ActionsTest : testing::Test {
  ActionsTest() {
    // There is no scene here that would do it, and actions stand still while their node is off
    // stage.
    root->onEnter();
    root->addChild(node);
  }
  ~ActionsTest() override {
    root->onExit();
    root->cleanup();
    endFrame();
  }

  void frames(int count) {
    for (int i = 0; i < count; ++i) director().getActionManager()->update(kFrame);
  }
  void frame(float seconds) { director().getActionManager()->update(seconds); }
  std::string after(float seconds) {
    // Returns only the letters of this one step, not those of earlier ones.
    calls.clear();
    frame(seconds);
    return calls;
  }
  Action* say(char letter) {
    return act::call([this, letter] { calls += letter; });
  }

  Ref<Node> root{Node::create()}, node{Node::create()};
  std::string calls;
};

std::string looksOf(const Node& node) {
  char text[200];
  const Color c = node.getColor();
  // %g keeps six significant digits, so tiny rounding errors don't show in the text.
  std::snprintf(text, sizeof text, "at %g %g, turned %g, scaled %g %g, %d %d %d %d%s", node.getPositionX(),
                node.getPositionY(), node.getRotation(), node.getScaleX(), node.getScaleY(), c.r, c.g, c.b,
                node.getOpacity(), node.isVisible() ? "" : ", hidden");
  return text;
}

TEST_F(ActionsTest, EndExactlyOnTheirEndValue) {
  struct {
    TimedAction* action;
    const char *halfway, *end;
  } cases[] = {
      {act::moveTo(.2f, {110, 0}), "at 60 10, turned 350, scaled 2 1, 200 100 0 100",
       "at 110 0, turned 350, scaled 2 1, 200 100 0 100"},
      {act::moveBy(.2f, {-30, .3f}), "at -5 20.15, turned 350, scaled 2 1, 200 100 0 100",
       "at -20 20.3, turned 350, scaled 2 1, 200 100 0 100"},
      {act::scaleTo(.2f, 1), "at 10 20, turned 350, scaled 1.5 1, 200 100 0 100",
       "at 10 20, turned 350, scaled 1 1, 200 100 0 100"},
      {act::scaleTo(.2f, -1, 3), "at 10 20, turned 350, scaled 0.5 2, 200 100 0 100",
       "at 10 20, turned 350, scaled -1 3, 200 100 0 100"},
      {act::scaleBy(.2f, 2, .5f), "at 10 20, turned 350, scaled 3 0.75, 200 100 0 100",
       "at 10 20, turned 350, scaled 4 0.5, 200 100 0 100"},
      {act::rotateTo(.2f, 20), "at 10 20, turned 5, scaled 2 1, 200 100 0 100",
       "at 10 20, turned 20, scaled 2 1, 200 100 0 100"},
      {act::rotateBy(.2f, 720), "at 10 20, turned 710, scaled 2 1, 200 100 0 100",
       "at 10 20, turned 1070, scaled 2 1, 200 100 0 100"},
      {act::tintTo(.2f, {0, 200, 0}), "at 10 20, turned 350, scaled 2 1, 100 150 0 100",
       "at 10 20, turned 350, scaled 2 1, 0 200 0 100"},
      {act::fadeTo(.2f, 50), "at 10 20, turned 350, scaled 2 1, 200 100 0 75",
       "at 10 20, turned 350, scaled 2 1, 200 100 0 50"},
      {act::fadeIn(.2f), "at 10 20, turned 350, scaled 2 1, 200 100 0 128",
       "at 10 20, turned 350, scaled 2 1, 200 100 0 255"},
      {act::fadeOut(.2f), "at 10 20, turned 350, scaled 2 1, 200 100 0 127",
       "at 10 20, turned 350, scaled 2 1, 200 100 0 0"},
      {act::bezierTo(.2f, {10, 60}, {90, 60}, {90, 20}), "at 50 50, turned 350, scaled 2 1, 200 100 0 100",
       "at 90 20, turned 350, scaled 2 1, 200 100 0 100"},
      {act::bezierBy(.2f, {0, 40}, {80, 40}, {80, 0}), "at 50 50, turned 350, scaled 2 1, 200 100 0 100",
       "at 90 20, turned 350, scaled 2 1, 200 100 0 100"},
      {act::splineTo(.2f, {{10, 20}, {30, 60}, {50, 20}}, 0), "at 30 60, turned 350, scaled 2 1, 200 100 0 100",
       "at 50 20, turned 350, scaled 2 1, 200 100 0 100"},
      {act::splineBy(.2f, {{0, 0}, {20, 40}, {-40, 0}}, .5f), "at 30 60, turned 350, scaled 2 1, 200 100 0 100",
       "at -30 20, turned 350, scaled 2 1, 200 100 0 100"},
  };
  // .2 seconds are six frames, so three lead halfway: moveTo goes from (10, 20) to (110, 0) and is
  // at (60, 10). rotateTo takes the short way from 350 to 20, over 365, shown as 5, whereas
  // rotateBy adds the full 720 to 350. Half of 255 is 127.5: fadeIn shows 128 and fadeOut 127.
  for (auto& [action, halfway, end] : cases) {
    // Each case starts from the same looks, whatever the last one left behind.
    node->setPosition(10, 20);
    node->setScale(2, 1);
    node->setRotation(350);
    node->setColor({200, 100, 0});
    node->setOpacity(100);
    node->runAction(action);
    frames(3);
    EXPECT_EQ(looksOf(*node), halfway);
    frames(3);
    EXPECT_EQ(looksOf(*node), end);
    // A finished action must leave the manager by itself.
    EXPECT_EQ(node->getRunningActionCount(), 0u);
  }
}

TEST_F(ActionsTest, FillBars) {
  Ref<ProgressBar> bar(make<ProgressBar>());
  root->addChild(bar);
  bar->setPercentage(80);
  bar->runAction(act::progressTo(1, 20.5f));
  // Must simply pass without effect.
  node->runAction(act::progressTo(1, 20));  // a node without a percentage
  frames(15);
  // Halfway from 80 to 20.5.
  EXPECT_FLOAT_EQ(bar->getPercentage(), 50.25f);
  frames(15);
  EXPECT_EQ(bar->getPercentage(), 20.5f);
}

TEST_F(ActionsTest, FadesShowTheirFirstValueAtOnce) {
  node->runAction(act::sequence({act::fadeIn(1), act::fadeOut(1)}));
  EXPECT_EQ(node->getOpacity(), 0);  // otherwise the node would be shown for a frame
}

TEST(EasingTest, CurvesLeadFromStartToEnd) {
  struct {
    const char* name;
    Ease ease;
    float quarter, half;
  } cases[] = {
      {"none", {}, .25f, .5f},
      {"in", ease::in(3), .015625f, .125f},
      {"in, a rush", ease::in(.5f), .5f, .70711f},
      {"out", ease::out(2), .4375f, .75f},
      {"in out", ease::inOut(2), .125f, .5f},
      {"sine in", ease::sineIn(), .07612f, .29289f},
      {"sine out", ease::sineOut(), .38268f, .70711f},
      {"sine in out", ease::sineInOut(), .14645f, .5f},
      {"back out", ease::backOut(), .81741f, 1.08770f},
      {"elastic out", ease::elasticOut(), .91161f, 1.01563f},
      {"elastic out, slow", ease::elasticOut(1.2f), .95425f, 1.02706f},
  };
  // The expected values follow from the curves: in(3) gives .25^3 = .015625, out(2) gives 1 -
  // .75^2 = .4375, inOut(2) gives 2 * .25^2 = .125. Back and elastic exceed 1 on the way.
  for (auto& [name, ease, quarter, half] : cases) {
    // The ends have a wider tolerance than the middle, since a fading swing such as the elastic
    // one comes close to its end value without quite meeting it.
    EXPECT_NEAR(ease(0), 0, 2e-3) << name;
    EXPECT_NEAR(ease(.25f), quarter, 1e-4) << name;
    EXPECT_NEAR(ease(.5f), half, 1e-4) << name;
    EXPECT_NEAR(ease(1), 1, 2e-3) << name;
  }
}

TEST_F(ActionsTest, EasedActionsEndExactly) {
  node->setOpacity(0);
  node->runAction(act::fadeTo(.5f, 250)->ease(ease::elasticOut()));  // swings beyond 255
  node->runAction(act::moveTo(.5f, {100, 0})->ease(ease::elasticOut(3)));
  frames(5);
  EXPECT_GT(node->getPositionX(), 60);
  // At the end, the target itself must be set, not the curve's last value, which may be slightly
  // off.
  frames(10);
  EXPECT_EQ(node->getPosition(), (Point{100, 0}));
  EXPECT_EQ(node->getOpacity(), 250);
}

TEST_F(ActionsTest, RelativeMovesByActionsAndCodeAddUp) {
  node->setPosition(5, 5);
  node->runAction(act::sequence({act::moveBy(1, {0, 100}), act::moveBy(1, {0, -100})}));
  node->runAction(act::sequence({act::moveBy(.5f, {20, 0}), act::moveBy(1, {-40, 0}), act::moveBy(.5f, {20, 0})}));
  // Half a second: the first sideways move is complete, 5 + 20 = 25, and the upward one is
  // halfway, 5 + 50 = 55.
  frames(15);
  EXPECT_NEAR(node->getPositionX(), 25, 1e-3);
  EXPECT_NEAR(node->getPositionY(), 55, 1e-3);
  node->setPosition(node->getPosition() + Point{1000, 0});  // moves made by other code add up, too
  // The moves of each sequence add up to zero, so after two seconds only the 1000 added by hand
  // remains.
  frames(45);
  EXPECT_NEAR(node->getPositionX(), 1005, 1e-2);
  EXPECT_NEAR(node->getPositionY(), 5, 1e-3);
}

TEST_F(ActionsTest, LongFramesCarryOverIntoTheNextSteps) {
  node->runAction(act::sequence(
      {say('a'), act::wait(.2f), say('b'), act::wait(0), act::wait(.2f), say('c'), act::wait(1), say('d')}));
  EXPECT_EQ(calls, "");  // never inside `runAction`
  // The waits before 'c' take .4 of the .5 seconds. The remaining .1 counts towards the wait of 1,
  // so 'd' is due after another .9: not yet at .89, but at .91.
  EXPECT_EQ(after(.5f), "abc");
  EXPECT_EQ(after(.89f), "");
  EXPECT_EQ(after(.02f), "d");
}

TEST_F(ActionsTest, ParallelSequencesStayInStep) {
  std::vector<Action*> small;
  // 40 waits of .1, four rounds of 1 (the longer of the two parallel waits) and one wait of 4 all
  // last 4 seconds.
  for (int i = 0; i < 40; ++i) small.push_back(act::wait(.1f));
  small.push_back(say('a'));
  node->runAction(act::sequence(small));
  node->runAction(act::sequence({act::repeat(4, act::together({act::wait(1), act::wait(.3f)})), say('b')}));
  node->runAction(act::sequence({act::wait(4), say('c')}));
  // The uneven steps don't match the ends of the waits, so time lost at any of them would add up.
  // The loop stops at the first letter; the other two must come in that same step.
  for (int i = 0; i < 1000 && calls.empty(); ++i) frame(i % 3 ? .034f : .071f);
  EXPECT_EQ(calls, "abc");
}

TEST_F(ActionsTest, LoopsOfInstantActionsDontHang) {
  // A loop without duration does one round per step, however long the step is. Otherwise it would
  // never return.
  node->runAction(act::forever(say('a')));
  node->runAction(act::forever(act::sequence({act::moveTo(0, {7, 0}), act::wait(0), say('b')})));
  // Empty sequences and missing members count as finished at once and don't hold up 'd'.
  node->runAction(act::sequence({act::repeat(3, say('c')), act::sequence({}), act::together({nullptr}), say('d')}));
  EXPECT_EQ(after(kFrame), "abcccd");
  EXPECT_EQ(after(1), "ab");
  EXPECT_EQ(node->getPositionX(), 7);
}

TEST_F(ActionsTest, CallbacksMayRemoveTheirNodeOrItsActions) {
  Ref<ActionManager> other(make<ActionManager>());
  Ref<Action> again;
  Ref<Node> bystander(Node::create());
  // Not a child of root, which is emptied for each case, so it has to be entered by itself. Its
  // '.' in every step shows that other nodes' actions go on undisturbed.
  bystander->onEnter();
  bystander->runAction(act::forever(say('.')));
  struct {
    const char* name;
    std::function<void()> deed;
    std::string others;  // calls of the other actions in that step
  } cases[] = {
      {"stop all", [&] { node->stopAllActions(); }, "."},
      {"stop by tag", [&] { node->stopActionByTag(1); }, ".b"},
      {"remove", [&] { node->removeFromParent(); }, "."},
      {"free", [&] { node->removeFromParent(), node = nullptr; }, "."},
      {"another manager",
       [&] {
         // The node leaves the manager that is just calling it, and the new one must end up
         // without its actions, too.
         node->setActionManager(other);
         node->runAction(act::wait(1));
         node->stopAllActions();
       },
       "."},
      {"start over", [&] { node->runAction(again); }, ".b"},
  };
  for (auto& [name, deed, others] : cases) {
    root->removeAllChildren();
    node = Node::create();
    root->addChild(node);
    // The deed is called from deep inside nested actions. Whatever it does, neither 'x' nor 'y'
    // may follow, because the action that contains them has been stopped or started over.
    again = act::repeat(2, act::together({act::sequence({act::call(deed), say('x')}), say('y')}));
    again->setTag(1);
    node->runAction(again);
    // Belongs to the same node but has no tag: it survives stopping by tag and starting over, but
    // not the removal of all actions.
    node->runAction(act::sequence({say('b')}));
    endFrame();
    EXPECT_EQ(after(kFrame), others) << name;
    // The second step shows that nothing of the stopped actions is left. 'b' is done by now, and
    // the action that starts over does so again without reaching 'x'.
    EXPECT_EQ(after(kFrame), ".") << name;
  }
}

TEST_F(ActionsTest, CanBeKeptAndCopied) {
  // Lasts .1 + .1 seconds, six frames in all, and ends with a '.'.
  Ref<Action> kept(act::sequence(
      {act::together({act::moveBy(.1f, {10, 0}), act::repeat(2, act::wait(.05f))}), act::rotateBy(.1f, 9), say('.')}));
  kept->setTag(5);
  Ref<Node> second(Node::create());
  root->addChild(second);
  node->runAction(kept);
  frames(4);
  second->runAction(kept->copy());  // starts from the beginning, though the original is running
  EXPECT_TRUE(second->getActionByTag(5));
  // The original has had seven frames and is done, while the copy is at its third. It ends after
  // three more.
  frames(3);
  EXPECT_EQ(calls, ".");
  EXPECT_FALSE(node->getActionByTag(5));
  frames(3);
  EXPECT_EQ(calls, "..");
  // A finished action can be run again from the start, which turns the node by another 9 degrees
  // to 18.
  node->runAction(kept);
  frames(6);
  EXPECT_EQ(node->getRotation(), 18);
  EXPECT_EQ(second->getRotation(), 9);
  node->runAction(kept);
  second->runAction(kept);  // an action runs on one node only
  EXPECT_EQ(node->getRunningActionCount(), 0u);
}

TEST_F(ActionsTest, WaitWhileTheirNodeIsOffStageOrPaused) {
  Ref<Node> late(Node::create());
  // 30 points a second are 10 points in ten frames, so each stretch of ten frames that counts
  // shows as 10 points.
  late->runAction(act::moveBy(1, {30, 0}));
  frames(10);
  EXPECT_EQ(late->getPositionX(), 0);
  root->addChild(late);
  frames(10);
  EXPECT_NEAR(late->getPositionX(), 10, 1e-3);
  late->pause();
  frames(10);
  // Resumed before it is taken off the stage, so that only being off stage holds it back in the
  // next ten frames.
  late->resume();
  late->removeFromParent(false);  // keeps the actions of the node
  frames(10);
  EXPECT_NEAR(late->getPositionX(), 10, 1e-3);
  root->addChild(late);
  frames(10);
  EXPECT_NEAR(late->getPositionX(), 20, 1e-3);
  // Without the `false`, removal drops the actions for good, and adding the node again doesn't
  // bring them back.
  late->removeFromParent();
  root->addChild(late);
  EXPECT_EQ(late->getRunningActionCount(), 0u);
}

TEST_F(ActionsTest, RunOnAManagerOfTheirOwn) {
  Ref<ActionManager> battle(make<ActionManager>());
  node->setActionManager(battle);
  node->runAction(act::moveBy(1, {30, 0}));
  // Moves the director's manager only, which no longer has a say over this node.
  frames(10);
  EXPECT_EQ(node->getPositionX(), 0);
  battle->update(.5f);
  EXPECT_EQ(node->getPositionX(), 15);
  endFrame();
  battle = nullptr;  // the node still holds it
  // Changing the manager ends the actions that ran on the former one.
  node->setActionManager(nullptr);
  EXPECT_EQ(node->getRunningActionCount(), 0u);
}

struct AnimationTest : ActionsTest {
  AnimationTest() {
    for (float x = 0; x < 4; ++x) pictures.push_back(SpriteFrame::create(texture, Rect(x, 0, 1, 1)));
    // Starts with picture 3, which no animation here contains, so a 3 in the film means that the
    // old picture is back.
    sprite = Sprite::createWithSpriteFrame(pictures[3]);
    root->addChild(sprite);
  }
  /// Returns the number of the picture that each of the next frames shows.
  std::string film(int count) {
    std::string film;
    for (; count > 0; --count) {
      frames(1);
      // Compares the frame objects themselves. A picture that isn't one of the four would add no
      // digit and make the film shorter.
      for (char i = 0; i < 4; ++i)
        if (sprite->getSpriteFrame() == pictures[static_cast<size_t>(i)]) film += static_cast<char>('0' + i);
    }
    return film;
  }
  Texture* texture = Texture::createEmpty(4, 1);
  std::vector<SpriteFrame*> pictures;
  Ref<Sprite> sprite;
};

TEST_F(AnimationTest, ShowsEachPictureForItsTime) {
  auto* animation = Animation::create({pictures[0], pictures[1]}, .1f, 2);
  // The 2 is a multiple of the animation's .1 seconds, so a round has 3 + 3 + 6 = 12 frames, and
  // two rounds have 24.
  animation->addFrame(pictures[2], 2);
  sprite->runAction(act::animate(animation));
  EXPECT_EQ(sprite->getSpriteFrame(), pictures[0]);
  // Picture 0 is there as soon as the action runs, so only two of its three frames are filmed in
  // the first round. After frame 24 the last picture stays.
  EXPECT_EQ(film(26), "00111222222000111222222222");
  animation->setPictureRestored(true);
  sprite->setSpriteFrame(pictures[3]);
  sprite->runAction(act::animate(animation));
  // The same film, but from frame 24 on the sprite shows the picture it had before the action.
  EXPECT_EQ(film(25), "0011122222200011122222233");
  sprite->runAction(act::forever(act::animate(Animation::create({pictures[1], pictures[2]}, .01f))));
  // One step longer than a whole round of .02 seconds: .035 is .015 into the second round, where
  // picture 2 is shown.
  frame(.035f);
  EXPECT_EQ(sprite->getSpriteFrame(), pictures[2]);
}

}  // namespace
}  // namespace engine
