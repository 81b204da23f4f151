#include "Classes/app/scenes/stepwise_scene.h"

#include <algorithm>

#include "Classes/pictures/skeleton_data_cache.h"
#include "engine/draw/late_pictures.h"
#include "engine/draw/sprite_frame.h"
#include "engine/sound/audio.h"

namespace {

/// Unloads pictures that only earlier scenes used. Called last, so that shared pictures aren't loaded twice.
void unloadUnusedPictures() {
  removeUnusedSkeletonData();
  textures().removeUnused();
}

}  // namespace

void StepwiseScene::startLoading() {
  steps_ = loadingSteps();
  std::ranges::stable_sort(steps_, {}, &Step::progress);
  done_ = 0;
  getScheduler()->schedule(this, &StepwiseScene::loadingSceneScheduler, Timing{});
}

void StepwiseScene::loadingSceneScheduler(float) {
  // Before the last step, waits until all pictures and sounds are loaded.
  if (done_ + 1 == steps_.size() && !(latePictures().areAllThere() && audio().areEffectsThere())) return;
  const Step& step = steps_[done_++];
  latePictures().letSmallComeLate(done_ < steps_.size());  // except in the last step
  for (const char* sheet : step.sheets) {
    const std::string path = sheet;
    preloadAndAddResFile(path + path.substr(path.rfind('/')) + ".plist");
  }
  const bool goesOn = !step.work.run || step.work.run();
  latePictures().letSmallComeLate(false);
  const float progress = step.progress;
  if (!goesOn || done_ == steps_.size()) {
    getScheduler()->cancel(this, &StepwiseScene::loadingSceneScheduler);
    steps_.clear();
    unloadUnusedPictures();
  }
  if (!goesOn) return;
  if (QZProgressDelegate* delegate = getProgressDelegate()) delegate->updateProgressValue(progress);
}
