/*
 * Drives a skeleton figure through the director and checks what it reports, when it moves and how
 * long its data lives. The fixture creates the figure with a map from keys to animation names, is
 * its delegate, and collects finished keys in heard and failures in tips. Since a pose can't be
 * compared directly, box stands for it: a changed box means that the figure has moved.
 */
#include "Classes/pictures/skeleton_animation.h"

#include <gtest/gtest.h>

#include "Classes/lib/failure.h"
#include "Classes/pictures/skeleton_data_cache.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "tests/folder.h"

namespace {

// a figure that walks for 24 frames, and strikes for 15
constexpr const char* kWalker = "tests/data/figures/walker.json";
// STRIKE and STRIKE_AGAIN share one animation name. FLY names one that the figure lacks, which
// isn't reported until it is to be played.
enum { WALK = 1, STRIKE = 3, FLY = 4, STRIKE_AGAIN = 7 };

struct SkeletonAnimationTest : testing::Test, QZAnimationDelegate {
  SkeletonAnimationTest() {
    // The number in front tells what follows the failure, so "2..." and "0..." are different
    // outcomes.
    setFailureHandler([this](AfterFailure next, std::string_view text) {
      tips += std::to_string(static_cast<int>(next)) + std::string(text);
    });
    setLogSink([](bool, std::string_view) {});
    director().replaceScene(scene);
    frames(1);
    animation = QZSkeletonAnimation::createWithAnimationKeyMap(
        kWalker, {{WALK, {"walk", true}}, {STRIKE, {"strike"}}, {FLY, {"fly"}}, {STRIKE_AGAIN, {"strike"}}});
    animation->setDelegate(this);
    scene->addChild(animation);
  }
  // The handlers come off first because one of them refers to this fixture. The figure must be
  // released before the cache is cleared, or its data would still count as used.
  ~SkeletonAnimationTest() override {
    setFailureHandler(nullptr);
    setLogSink(nullptr);
    scene = nullptr;
    animation = nullptr;
    director().clear();
    removeUnusedSkeletonData();
  }
  /// Runs frames, and returns the keys that were reported to the delegate.
  std::string frames(int count) {
    heard.clear();
    for (int i = 0; i < count; ++i) director().runFrame(1.f / 30);
    return heard;
  }
  void animationFinishedPlaying(QZAnimation* finished) override { heard += std::to_string(finished->getAniKey()); }
  /// Returns a box that changes with the pose.
  Rect box() const { return animation->getBoundingBoxByFrameIndex(0); }

  Ref<Scene> scene{Scene::create()};
  Ref<QZSkeletonAnimation> animation;
  std::string heard, tips;
};

TEST_F(SkeletonAnimationTest, ReportsTheEndOfEachAnimation) {
  EXPECT_FALSE(animation->getIfLoop());
  animation->setAnimationByKey(STRIKE_AGAIN);
  EXPECT_EQ(animation->getAniKey(), STRIKE_AGAIN);
  // The strike ends after 15 frames and is reported once. During the call getAniKey returns 3,
  // although 7 was set, because both keys have the same name.
  EXPECT_EQ(frames(40), "3") << "the first key of that name";

  animation->setAnimationByKey(WALK);
  EXPECT_TRUE(animation->getIfLoop());
  EXPECT_EQ(frames(50), "");
  animation->setRepeatTimesByKey(WALK, 2);
  animation->setRepeatTimesByKey(STRIKE, 2);
  animation->setAnimationByKey(WALK);
  // With a count of 2, a looping walk reports after every second round: 96 frames are four rounds
  // of 24, hence two reports.
  EXPECT_EQ(frames(24 * 4), "11");
  animation->setAnimationByKey(WALK);
  animation->setIfLoop(false);
  // Without the loop it stops after its first report.
  EXPECT_EQ(frames(24 * 4), "1");
  EXPECT_EQ(tips, "");
}

TEST_F(SkeletonAnimationTest, AnUnknownAnimationKeepsThePose) {
  animation->setAnimationByKey(WALK);
  frames(3);
  const Rect before = box();
  animation->setAnimationByKey(99);
  // The key is added to the message, and the figure keeps both its key and its pose.
  EXPECT_EQ(tips, "2游戏资源已损坏，将返回大地图(ERROR_ANI_3)(99)");
  EXPECT_EQ(animation->getAniKey(), WALK);
  tips.clear();
  animation->setAnimation("fly", true);
  EXPECT_EQ(tips, "2游戏资源已损坏，将返回大地图(ERROR_ANI_1)");
  EXPECT_EQ(box(), before);

  tips.clear();
  // A path without ".json" and an empty one give null silently; a missing file is reported, too.
  EXPECT_FALSE(QZSkeletonAnimation::create("tests/data/figures/walker"));
  EXPECT_FALSE(QZSkeletonAnimation::create(""));
  EXPECT_EQ(tips, "");
  EXPECT_FALSE(QZSkeletonAnimation::create("tests/data/figures/none.json"));
  EXPECT_EQ(tips, "0游戏资源已损坏，将返回登录界面(ERROR_SPDATA_1)");
}

TEST_F(SkeletonAnimationTest, StaysPausedOnAnotherParent) {
  const auto moves = [&] {
    const Rect before = box();
    frames(2);
    return box() != before;
  };
  animation->setAnimationByKey(WALK);
  EXPECT_TRUE(moves());
  animation->pause();
  EXPECT_FALSE(moves());
  // The argument leaves the figure's state alone, so it is still paused on its return.
  animation->removeFromParent(false);
  scene->addChild(animation);
  EXPECT_FALSE(moves());
  Ref<Scheduler> battle(make<Scheduler>());
  animation->setAnimationScheduler(battle);
  battle->advance(.1f);
  EXPECT_FALSE(moves());
  animation->resume();
  // After resume, the director's frames still don't move it; only advancing its own scheduler
  // does.
  EXPECT_FALSE(moves()) << "it lives in the battle's time";
  const Rect before = box();
  battle->advance(.1f);
  EXPECT_NE(box(), before);
}

TEST_F(SkeletonAnimationTest, TheSkeletonIsSharedWhileItIsInUse) {
  const auto data = [] {
    return QZSkeletonDataCache::sharedCache()->getData(kWalker, "tests/data/figures/walker.atlas");
  };
  // A weak reference, so the test itself doesn't keep the data in use.
  const Weak<SkeletonData> first(data());
  Ref<QZAnimationClip> still(animation->displayClip());
  animation->removeFromParent();
  animation = nullptr;
  endFrame();
  removeUnusedSkeletonData();
  EXPECT_EQ(data(), first) << "the still shows it";
  still = nullptr;
  endFrame();
  // Data without users stays in the cache until removeUnusedSkeletonData is called.
  EXPECT_EQ(data(), first);
  removeUnusedSkeletonData();
  EXPECT_FALSE(first);
}

}  // namespace
