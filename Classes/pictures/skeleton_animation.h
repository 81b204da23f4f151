#pragma once
#include <map>

#include "Classes/pictures/animation.h"
#include "engine/figures/skeleton_node.h"

/// The animation that belongs to a key of the skeleton.
struct QZSkeletonAnimationDesc_ {
  std::string name;
  bool loop = false;
  int repeatTimes = 0;  ///< for a repeating animation: how many of its passes are reported to the delegate
};

/// A skeleton with the interface of a frame animation, so that objects of the world can use both.
class QZSkeletonAnimation : public QZAnimation {
 public:
  using KeyMap = std::map<int, QZSkeletonAnimationDesc_>;

  /// Loads "skeleton/1.json" and "skeleton/1.atlas". Returns null if they can't be read.
  static QZSkeletonAnimation* create(std::string_view jsonPath) { return make<QZSkeletonAnimation>(jsonPath); }
  static QZSkeletonAnimation* createWithAnimationKeyMap(std::string_view jsonPath, const KeyMap& keyMap);
  bool init(std::string_view jsonPath);
  bool initWithAnimationKeyMap(std::string_view jsonPath, const KeyMap& keyMap);
  void setKeyMap(const KeyMap& keyMap) { keyMap_ = keyMap; }

  void setAnimationByKey(int key);
  void setAnimation(std::string_view name, bool loop);
  void setRepeatTimesByKey(int key, int times);
  void setTimeScale(float scale) { skeleton_->setTimeScale(scale); }
  /// Returns false if there is no such skin.
  bool setSkin(std::string_view name) { return skeleton_->setSkin(name); }
  bool setAttachment(std::string_view slotName, std::string_view attachmentName) {
    return skeleton_->setAttachment(slotName, attachmentName);
  }
  /// Returns -1 if there is no such slot.
  int getSlotIndexByName(std::string_view name) const { return skeleton_->getData()->findSlot(name); }

  /// Shows the pose at this time, in tenths of a second, and stands still until it is resumed.
  void displayStaticFrame(unsigned tenth) override;
  void pause() override;
  void resume() override;
  void setAnimationScheduler(Scheduler* scheduler) override;
  bool getIfLoop() const override { return skeleton_->getAnimation() && skeleton_->isLooping(); }
  void setIfLoop(bool loop) override { skeleton_->setLooping(loop); }
  float getDelayPerUnit() const override;
  Rect getBoundingBoxByFrameIndex(unsigned) const override { return skeleton_->getBoundingBox(); }
  QZAnimationClip* displayClip() const override;
  void setShaderProgram(Shader* shader) override;
  void onEnter() override;

  // These functions only make sense for layers of frames: a skeleton ignores them.
  void play(float, unsigned) override {}
  void setAnimationActionManager(ActionManager*) override {}
  int getCurrentFrameIndex() const override { return 0; }
  unsigned getSubAnimationCount() const override { return 1; }
  void setAniKey(int) override {}  // the key follows from the playing animation
  unsigned getRepeatTimes() const override { return 0; }
  void setRepeatTimes(unsigned) override {}
  void setDelayPerUnit(float) override {}

 private:
  void _skeletonAniCompleteListener(int loopCount);

  Ref<SkeletonNode> skeleton_;
  KeyMap keyMap_;
  bool paused_ = false;
};
