#pragma once
#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>
#include <vector>

#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"

/// A place that is built behind the loading screen: a step a frame, so that the screen keeps moving.
class StepwiseScene : public QZCommonScene, public QZLoadingTarget {
 public:
  void startLoading() override;

 protected:
  /// Any function without parameters. It returns false if loading can't go on, and has told the player so. One that
  /// returns nothing always succeeds.
  struct Work {
    Work() = default;
    template <std::invocable Function>
    Work(Function work) {
      if constexpr (std::is_void_v<std::invoke_result_t<Function&>>)
        run = [work = std::move(work)]() mutable { return work(), true; };
      else
        run = std::move(work);
    }
    std::function<bool()> run;
  };
  struct Step {
    float progress;                   ///< once it is done, and the steps' order; the last one's is 100
    std::vector<const char*> sheets;  ///< their folders, which are called like them
    Work work = {};
  };
  virtual std::vector<Step> loadingSteps() = 0;

 private:
  void loadingSceneScheduler(float);

  std::vector<Step> steps_;
  size_t done_ = 0;
};
