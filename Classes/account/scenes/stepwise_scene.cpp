/*
 * Works through the steps from loadingSteps, one per scheduler call, and reports each step's
 * progress until the list ends or a step's work returns false, which stops it without a report.
 */
#include "Classes/account/scenes/stepwise_scene.h"

void StepwiseScene::startLoading() {
  steps_ = loadingSteps();
  done_ = 0;
  getScheduler()->schedule(this, &StepwiseScene::loadingSceneScheduler, Timing{});
}

void StepwiseScene::loadingSceneScheduler(float) {
  const Step& step = steps_[done_++];
  for (const char* sheet : step.sheets) {
    const std::string path = sheet;
    // The sheet is named after its folder: "a/b" becomes "a/b/b.plist".
    preloadAndAddResFile(path + path.substr(path.rfind('/')) + ".plist");
  }
  const bool goesOn = !step.work || step.work();
  // Copied now, because step refers into steps_, which may be cleared below.
  const float progress = step.progress;
  if (!goesOn || done_ == steps_.size()) {
    getScheduler()->cancel(this, &StepwiseScene::loadingSceneScheduler);
    steps_.clear();
  }
  if (!goesOn) return;
  if (QZProgressDelegate* delegate = getProgressDelegate()) delegate->updateProgressValue(progress);
}
