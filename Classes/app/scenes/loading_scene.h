#pragma once
#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"

class LoadingBar;
namespace engine {
class Label;
}

/// What the player looks at while a place is built: a landscape, a piece of advice, and how far it is.
class QZLoadingScene : public QZCommonScene, public LoadingScreen {
 public:
  static QZLoadingScene* create() { return make<QZLoadingScene>(); }
  bool init() override;

  void setLoadingTarget(QZLoadingTarget* target) override { target_ = target; }
  void getPresentation(int place) override;
  using LoadingScreen::updateProgressValue;
  void updateProgressValue(float progress) override;
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;

 private:
  Weak<QZLoadingTarget> target_;
  Ref<Node> landscape_;
  Ref<LoadingBar> bar_;
  Ref<Label> advice_;
};
