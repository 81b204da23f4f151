#pragma once
#include <functional>
#include <vector>

#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"

/// A place that is built behind the loading screen: a step a frame, so that the screen keeps moving.
class StepwiseScene : public QZCommonScene, public QZLoadingTarget {
 public:
  void startLoading() override;

 protected:
  struct Step {
    float progress;                   ///< once it is done, and the steps' order; the last one's is 100
    std::vector<const char*> sheets;  ///< their folders, which are called like them
    std::function<bool()> work = {};  ///< false: it can't go on, and has said so
  };
  virtual std::vector<Step> loadingSteps() = 0;

 private:
  void loadingSceneScheduler(float);

  std::vector<Step> steps_;
  size_t done_ = 0;
};
