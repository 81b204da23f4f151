#pragma once
#include <map>

#include "Classes/pictures/animation.h"
#include "engine/figures/skeleton_node.h"

/// What a key of a skeleton stands for.
struct QZSkeletonAnimationDesc_ {
  std::string name;
  bool loop = false;
  int repeatTimes = 0;  ///< of one that loops: how many of its passes the delegate hears of
};

/// A skeleton that answers like a frame animation, so that world objects needn't know which of the two they have.
class QZSkeletonAnimation : public QZAnimation {
 public:
  using KeyMap = std::map<int, QZSkeletonAnimationDesc_>;

  /// "skeleton/1.json", with "skeleton/1.atlas" beside it; null when they can't be read.
  static QZSkeletonAnimation* create(std::string_view jsonPath) { return make<QZSkeletonAnimation>(jsonPath); }
  static QZSkeletonAnimation* createWithAnimationKeyMap(std::string_view jsonPath, const KeyMap& keyMap);
  bool init(std::string_view jsonPath);
  bool initWithAnimationKeyMap(std::string_view jsonPath, const KeyMap& keyMap);
  void setKeyMap(const KeyMap& keyMap) { keyMap_ = keyMap; }

  void setAnimationByKey(int key);
  void setAnimation(std::string_view name, bool loop);
  void setRepeatTimesByKey(int key, int times);
  void setTimeScale(float scale) { skeleton_->setTimeScale(scale); }
  /// False when there is no such skin.
  bool setSkin(std::string_view name) { return skeleton_->setSkin(name); }
  bool setAttachment(std::string_view slotName, std::string_view attachmentName) {
    return skeleton_->setAttachment(slotName, attachmentName);
  }
  int getSlotIndexByName(std::string_view name) const { return skeleton_->getData()->findSlot(name); }  ///< -1 = none

  /// Stands still as it does after so many tenths of a second, until it is resumed.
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

  // What only layers of frames can do.
  void play(float, unsigned) override {}
  void setAnimationActionManager(ActionManager*) override {}
  int getCurrentFrameIndex() const override { return 0; }
  unsigned getSubAnimationCount() const override { return 1; }
  void setAniKey(int) override {}  // the playing animation says it
  unsigned getRepeatTimes() const override { return 0; }
  void setRepeatTimes(unsigned) override {}
  void setDelayPerUnit(float) override {}

 private:
  void _skeletonAniCompleteListener(int loopCount);

  Ref<SkeletonNode> skeleton_;
  KeyMap keyMap_;
  bool paused_ = false;
};
