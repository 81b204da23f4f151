/*
 * Checks that animations change bones, colors, attachments and order as their keyframes say, that
 * callbacks come in the right order, and that a whole figure is drawn properly. `SkeletonTest`
 * moves a tiny skeleton by calling `update` itself, while its callbacks append to `log`, so that a
 * course of events can be compared as one string. `WalkerTest` uses a complete figure, mostly on
 * the stage, where each frame moves it as well.
 */
#include "engine/figures/skeleton_node.h"
#include "engine/stage/layer.h"
#include "tests/folder.h"
#include "tests/picture.h"

namespace engine {
namespace {

constexpr const char* kAtlas = "tests/data/figures/walker.atlas";

/// Two bones, the second a child of the first, each with a slot.
constexpr const char* kArm = R"({
  "bones": [{"name": "upper", "position": [10, 20]}, {"name": "lower", "parent": "upper", "position": [0, 8]}],
  "slots": [{"name": "a", "bone": "upper", "attachment": "arm"}, {"name": "b", "bone": "lower"}],
  "skins": [{"name": "0", "slots": {"a": {"arm": {}}, "b": {"sword": {}}}}],
  "animations": {
    "swing": {
      "bones": {"upper": {"position": [[0.2, 0, 0], [0.4, 40, 0]], "rotation": [[0, 0], [1, 90]]},
                "lower": {"scale": [[0, 1, 1, "ease"], [1, 3, 1]]}},
      "slots": {"a": {"color": [[0, 0, 100, 200, 255], [1, 100, 100, 200, 55]]},
                "b": {"attachment": [[0.5, "sword"], [0.75, ""]]}},
      "order": [[0.5, "b", "a"]],
      "events": [[0, "whoosh"], [0.5, "hit"]]
    },
    "hop": {"bones": {"upper": {"position": [[0, 0, 0], [0.2, 0, 9]]}}},
    "stand": {"events": [[0, "still"]]}
  }})";

struct SkeletonTest : testing::Test, Folder {
  SkeletonTest() {
    // The last argument scales lengths: the upper bone's position 10, 20 becomes 5, 10.
    data = SkeletonData::create(write("arm.json", kArm), kAtlas, .5f);
    node = SkeletonNode::create(data);
    // The log has `<` for a start, `>` for an end, the number of a completed pass, and the first
    // letter of an event.
    node->onStart([this] { log += '<'; });
    node->onEnd([this] { log += '>'; });
    node->onComplete([this](int pass) { log += std::to_string(pass); });
    node->onEvent([this](const std::string& name) { log += name[0]; });
  }
  ~SkeletonTest() override { endFrame(); }

  std::string after(int frames) {
    log.clear();
    for (int i = 0; i < frames; ++i) node->update(1.f / 30);
    return log;
  }

  Ref<SkeletonData> data;
  Ref<SkeletonNode> node;
  std::string log;
};

TEST_F(SkeletonTest, KeyframesMoveTheBones) {
  // At 0.3 s the position is halfway from 0 to 40, so x is (10 + 20) / 2 = 15. The rotation is 0.3
  // * 90 = 27, and alpha is 255 - 0.3 * 200 = 195. The eased scale is 1 + 2 * 0.216 = 1.432, where
  // a linear one would be 1.6.
  struct {
    float time, x, upper, stretch;
    uint8_t red, alpha;
    bool sword, swordBehind;
  } cases[] = {
      {0, 5, 0, 1, 0, 255, false, false},    {.3f, 15, 27, 1.432f, 30, 195, false, false},
      {.5f, 25, 45, 2, 50, 155, true, true}, {.75f, 25, 67.5f, 2.6875f, 75, 105, false, true},
      {1, 25, 90, 3, 100, 55, false, true},  {4, 25, 90, 3, 100, 55, false, true},
  };
  for (auto& c : cases) {
    // Starts again at 0, so the single update leads exactly to `c.time`. Without looping, 4 s
    // shows the same pose as the end at 1 s.
    node->setAnimation("swing", false);
    node->update(c.time);
    const SkeletonPose& pose = node->getPose();
    EXPECT_NEAR(pose.bones[0].place.position.x, c.x, 1e-4) << c.time;
    EXPECT_NEAR(pose.bones[0].place.rotation, c.upper, 1e-4) << c.time;
    EXPECT_NEAR(pose.bones[1].place.scale.x, c.stretch, 1e-3) << c.time;
    EXPECT_EQ(pose.slots[0].color, ColorA(c.red, 100, 200, c.alpha)) << c.time;
    // The sword is there from 0.5 s until the empty name at 0.75 s removes it.
    EXPECT_EQ(pose.slots[1].picture != SkeletonData::kNone, c.sword) << c.time;
    // Slot 1 holds the sword; when it comes first in the order, it is drawn before the arm and so
    // lies behind it.
    EXPECT_EQ(pose.order[0] == 1, c.swordBehind) << c.time;
  }
  // Clockwise: what was above the upper bone is now to its right.
  const Point lower = node->getPose().bones[1].inNode({0, 0});
  // The upper bone is at 25, 10 and the distance of 8 is halved to 4, which gives 29, 10.
  EXPECT_NEAR(lower.x, 29, 1e-4);
  EXPECT_NEAR(lower.y, 10, 1e-4);
  // The next animation doesn't rotate the bone, so it is upright again.
  node->setAnimation("hop", false);
  // There is no update in between, so the pose must fit the new animation at once.
  EXPECT_EQ(node->getPose().bones[0].place.rotation, 0);
}

TEST_F(SkeletonTest, CallbacksReportStartLoopsAndEnd) {
  // An unknown name starts nothing: the log below has just the one `<` of the swing.
  EXPECT_FALSE(node->setAnimation("fly", true));
  EXPECT_FALSE(node->getAnimation());
  node->setAnimation("swing", false);
  EXPECT_EQ(log, "<");
  // 29 frames end just before 1 s. The event at time 0 comes with the first update, not with
  // `setAnimation`.
  EXPECT_EQ(after(29), "wh");
  EXPECT_EQ(after(30), "1");  // called once; the animation stays at its end
  node->setLooping(true);
  // 65 frames are about 2.17 s: passes 2 and 3 in full, then the first event of another. The count
  // goes on although looping was off.
  EXPECT_EQ(after(65), "wh2wh3w");
  node->setLooping(false);
  // With looping off again, the pass that has begun is still played to its end and counted.
  EXPECT_EQ(after(60), "h4");
  log.clear();
  node->setAnimation("hop", true);
  EXPECT_EQ(log, "><");
  node->setTimeScale(2);
  // Six frames at double speed are 0.4 s, two passes of 0.2 s. The count began anew with this
  // animation.
  EXPECT_EQ(after(6), "12");
  log.clear();
  node->update(.25f);  // two and a half loops in one frame
  EXPECT_EQ(log, "34");
  node->setAnimation("stand", true);
  EXPECT_EQ(after(2), "s1s2");  // an animation of length 0 completes once per frame
}

TEST_F(SkeletonTest, CallbacksMayChangeOrReleaseTheNode) {
  node->setAnimation("hop", true);
  // Replaces the fixture's callback, so no pass number is logged. The new animation's event at
  // time 0 follows only in the next update.
  node->onComplete([this](int) { node->setAnimation("swing", false); });
  EXPECT_EQ(after(6), "><");
  EXPECT_EQ(after(1), "w");

  Weak<SkeletonNode> watched(node);
  endFrame();
  node->onEvent([this](const std::string&) { node = nullptr; });
  // A plain pointer, since `node` is null once the callback has run. The frame has ended, so
  // `node` was the last holder, and `update` must cope with losing it midway.
  SkeletonNode* loan = node;
  // Long enough to pass the event at 0.5 s, whose callback releases the node.
  loan->update(.9f);
  EXPECT_FALSE(watched);
}

struct WalkerTest : PictureTest {
  Ref<SkeletonData> data = SkeletonData::create("tests/data/figures/walker.json", kAtlas, 1);
  SkeletonNode* figure() { return SkeletonNode::create(data); }
};

TEST_F(WalkerTest, SkinsAndAttachmentsChangeTheSlots) {
  auto* node = figure();
  // The slot must exist, since its number is used as an index right away.
  const auto picture = [&](const char* slot) {
    return node->getPose().slots[static_cast<size_t>(data->findSlot(slot))].picture;
  };
  const int head = picture("head"), blue = picture("body");
  EXPECT_EQ(picture("hat"), SkeletonData::kNone);
  EXPECT_FALSE(node->setSkin("#crown"));
  EXPECT_FALSE(node->setSkin(3));
  EXPECT_TRUE(node->setSkin("#hat"));
  EXPECT_TRUE(node->setSkin(1));
  EXPECT_NE(picture("hat"), SkeletonData::kNone);
  EXPECT_NE(picture("body"), blue);
  EXPECT_EQ(picture("head"), head);
  EXPECT_TRUE(node->setSkin("blue"));
  // The blue skin has no hat, so the slot must become empty instead of keeping the picture of the
  // skin before.
  EXPECT_EQ(picture("hat"), SkeletonData::kNone);
  EXPECT_EQ(picture("body"), blue);

  EXPECT_TRUE(node->setAttachment("weapon", "sword"));
  const int sword = picture("weapon");
  EXPECT_NE(sword, SkeletonData::kNone);
  // An unknown attachment is reported as a failure, yet it empties the slot: the sword isn't kept.
  EXPECT_FALSE(node->setAttachment("weapon", "spoon"));
  EXPECT_EQ(picture("weapon"), SkeletonData::kNone);
  EXPECT_FALSE(node->setAttachment("tail", "sword"));
  node->setAnimation("strike", false);  // this animation sets an attachment
  node->update(0);
  EXPECT_EQ(picture("weapon"), sword);
}

TEST_F(WalkerTest, BoundingBoxIsKnownBeforeTheFirstFrame) {
  auto* node = figure();
  node->setPosition(100, 50);
  // Mirroring moves the center to the other side of the origin, 2 points to the left of 100.
  node->setScaleX(-1);
  const Rect box = node->getBoundingBox();
  EXPECT_NEAR(box.minY(), 50, 2);  // the origin is at the feet
  EXPECT_NEAR(box.size.height, 108, 5);
  EXPECT_NEAR(box.center().x, 98, 2);
}

TEST_F(WalkerTest, DrawsWalkingAndStriking) {
  scene->addChild(ColorLayer::create({120, 170, 140}));
  for (int i = 0; i < 20; ++i) {
    const bool walks = i < 10;
    auto* node = figure();
    // Two rows of ten, 47 points apart: walkers above, strikers below.
    node->setPosition(static_cast<float>(28 + i % 10 * 47), walks ? 180 : 20);
    node->setSkin(i % 2 ? "red" : "blue");
    node->setAnimation(walks ? "walk" : "strike", true);
    // The first column is set to -1/30 s, so that it is drawn at exactly 0.
    node->update(static_cast<float>(i % 10) * (walks ? .08f : .05f) - 1.f / 30);  // the stage adds the time of a frame
    scene->addChild(node);
  }
  frame();
  // Both points are 8 to the right of and 52 above their figure's origin (28 + 8 and 75 + 8), so
  // the colors differ by skin.
  EXPECT_EQ(pixel(36, 232), ColorA(79, 143, 208));
  EXPECT_EQ(pixel(83, 232), ColorA(208, 72, 56));
  // The background and 20 figures need so few calls only if figures of both skins are drawn
  // together.
  EXPECT_LE(director().getDrawCalls(), 2u);
}

TEST_F(WalkerTest, ColorAndSchedulerApply) {
  Ref<Scheduler> battle = make<Scheduler>();
  // Weak, so that the test itself doesn't keep the node alive for the last check.
  Weak<SkeletonNode> node = figure();
  node->setAnimation("walk", true);
  node->setPosition(100, 100);
  node->setColor({255, 0, 0});
  show(node);
  // Colors are multiplied: 79, 143, 208 times pure red leaves 79, 0, 0.
  EXPECT_EQ(pixel(106, 152), ColorA(79, 0, 0));
  // From now on the stage's frames don't move the figure, only `battle` does.
  node->setScheduler(battle);
  const float turned = node->getPose().bones[4].place.rotation;
  frame();
  EXPECT_EQ(node->getPose().bones[4].place.rotation, turned);
  battle->advance(.2f);
  EXPECT_NE(node->getPose().bones[4].place.rotation, turned);
  // `battle` still exists, and a scheduler holds the objects of its timers, so a timer left there
  // would show.
  node->removeFromParent(false);
  frame();
  EXPECT_FALSE(node) << "a timer holds it";
}

TEST_F(WalkerTest, CopiesAPose) {
  Ref<SkeletonNode> node = figure(), still = figure();
  node->setAnimation("strike", true);
  show(node);
  for (int i = 0; i < 3; ++i) frame();
  // `still` has no animation of its own, so it keeps the copied pose while `node` moves on.
  EXPECT_TRUE(still->copyPose(*node));
  const float turned = node->getPose().bones[4].place.rotation;
  show(still);
  frame();
  EXPECT_NE(node->getPose().bones[4].place.rotation, turned);
  EXPECT_EQ(still->getPose().bones[4].place.rotation, turned);
  EXPECT_EQ(still->getPose().order, node->getPose().order);

  // The same files, but loaded a second time: a pose can only be copied between nodes that share
  // one data object.
  Ref<SkeletonData> other = SkeletonData::create("tests/data/figures/walker.json", kAtlas, 1);
  EXPECT_FALSE(SkeletonNode::create(other)->copyPose(*node));
}

}  // namespace
}  // namespace engine
