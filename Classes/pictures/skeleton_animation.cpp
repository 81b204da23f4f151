/*
 * Plays a skeleton through the interface of QZAnimation. init has to succeed first, since playing
 * needs skeleton_. Integer keys are looked up in keyMap_ for a name and a loop flag; when a pass
 * ends, the listener turns the name back into a key and reports it through finishedPlaying.
 * Unknown keys and animations go to reportFailure.
 */
#include "Classes/pictures/skeleton_animation.h"

#include "Classes/lib/failure.h"
#include "Classes/pictures/skeleton_data_cache.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

QZSkeletonAnimation* QZSkeletonAnimation::createWithAnimationKeyMap(std::string_view jsonPath, const KeyMap& keyMap) {
  return makeWith<QZSkeletonAnimation>(
      [&](auto& animation) { return animation.initWithAnimationKeyMap(jsonPath, keyMap); });
}

bool QZSkeletonAnimation::initWithAnimationKeyMap(std::string_view jsonPath, const KeyMap& keyMap) {
  setKeyMap(keyMap);
  return init(jsonPath);
}

bool QZSkeletonAnimation::init(std::string_view jsonPath) {
  constexpr std::string_view kEnding = ".json";
  const size_t ending = jsonPath.find(kEnding);
  // A path without ".json" fails without a call of reportFailure, unlike a skeleton that can't be
  // created.
  if (ending == jsonPath.npos || !QZAnimationClip::init()) return false;
  std::string atlasPath(jsonPath);
  atlasPath.replace(ending, kEnding.size(), ".atlas");
  skeleton_ = SkeletonNode::create(QZSkeletonDataCache::sharedCache()->getData(std::string(jsonPath), atlasPath));
  if (!skeleton_) {
    reportFailure(AfterFailure::sameScene, "游戏资源已损坏，将返回登录界面(ERROR_SPDATA_1)");
    return false;
  }
  skeleton_->setSkin(skeleton_->getData()->skins.size() > 1 ? 1 : 0);
  skeleton_->onComplete({this, &QZSkeletonAnimation::_skeletonAniCompleteListener});
  addChild(skeleton_);
  return true;
}

// --- Playing

void QZSkeletonAnimation::setAnimationByKey(int key) {
  const auto at = keyMap_.find(key);
  if (at == keyMap_.end())
    return reportFailure(AfterFailure::worldMap,
                         "游戏资源已损坏，将返回大地图(ERROR_ANI_3)(" + std::to_string(key) + ")");
  setAnimation(at->second.name, at->second.loop);
  // The base class is named, because this class's own setAniKey ignores its argument.
  QZAnimation::setAniKey(key);
}

void QZSkeletonAnimation::setAnimation(std::string_view name, bool loop) {
  if (skeleton_->setAnimation(name, loop)) return;
  logError("this skeleton has no animation \"" + std::string(name) + "\"");
  reportFailure(AfterFailure::worldMap, "游戏资源已损坏，将返回大地图(ERROR_ANI_1)");
}

void QZSkeletonAnimation::displayStaticFrame(unsigned tenth) {
  if (!skeleton_->getAnimation()) return;
  // Starting the animation again takes it back to its beginning, so the update leads to the exact
  // time: 15 gives 1.5 seconds, whatever was shown before.
  skeleton_->setAnimation(skeleton_->getAnimation()->name, getIfLoop());
  skeleton_->update(static_cast<float>(tenth) * .1f);
  pause();
}

void QZSkeletonAnimation::setRepeatTimesByKey(int key, int times) {
  if (auto at = keyMap_.find(key); at != keyMap_.end() && at->second.loop) at->second.repeatTimes = times;
}

void QZSkeletonAnimation::_skeletonAniCompleteListener(int loopCount) {
  const auto& name = skeleton_->getAnimation()->name;
  // If several keys share a name, the lowest one is found, because the map is sorted by key.
  const auto at = std::find_if(keyMap_.begin(), keyMap_.end(), [&](auto& entry) { return entry.second.name == name; });
  // With repeatTimes 2, a looping animation reports counts up to 2 and stays silent from 3 on. One
  // that doesn't loop is reported regardless of repeatTimes.
  if (at == keyMap_.end() || (getIfLoop() && loopCount > at->second.repeatTimes)) return;
  QZAnimation::setAniKey(at->first);
  finishedPlaying();
}

// --- Stage and scheduler

void QZSkeletonAnimation::pause() {
  paused_ = true;
  skeleton_->pause();
  QZAnimation::pause();
}

void QZSkeletonAnimation::resume() {
  paused_ = false;
  skeleton_->resume();
  QZAnimation::resume();
}

void QZSkeletonAnimation::onEnter() {
  QZAnimation::onEnter();  // resumes everything
  // The pause has to follow the base class, which would undo an earlier one.
  if (paused_) pause();
}

void QZSkeletonAnimation::setAnimationScheduler(Scheduler* scheduler) {
  skeleton_->setScheduler(scheduler);
  if (paused_) pause();
}

float QZSkeletonAnimation::getDelayPerUnit() const { return static_cast<float>(director().getFrameInterval()); }

void QZSkeletonAnimation::setShaderProgram(Shader* shader) {
  QZAnimation::setShaderProgram(shader);
  skeleton_->setShaderProgram(shader);
}

QZAnimationClip* QZSkeletonAnimation::displayClip() const {
  // The copy uses the same skeleton data, so nothing is loaded again. No animation is started on
  // it, so it keeps the pose of this moment.
  auto* still = SkeletonNode::create(skeleton_->getData());
  still->copyPose(*skeleton_);
  still->setColor(skeleton_->getColor());
  still->setOpacity(skeleton_->getOpacity());
  auto* clip = QZAnimationClip::create();
  clip->addChild(still);
  return clip;
}
