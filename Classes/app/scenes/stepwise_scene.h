#pragma once
#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>
#include <vector>

#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"

/// A scene that loads behind the loading screen, one step in each frame, so that the screen keeps moving.
class StepwiseScene : public QZCommonScene, public QZLoadingTarget {
 public:
  void startLoading() override;

 protected:
  /// A function without parameters. It returns false if loading can't go on, after it has told the player why. A
  /// function that returns nothing always succeeds.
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
    float progress;                   ///< after this step; steps run in this order, the last one has 100
    std::vector<const char*> sheets;  ///< folders of sprite sheets; each sheet is named after its folder
    Work work = {};
  };
  virtual std::vector<Step> loadingSteps() = 0;

 private:
  void loadingSceneScheduler(float);

  std::vector<Step> steps_;
  size_t done_ = 0;
};
