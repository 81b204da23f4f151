#pragma once
#include "Classes/account/scenes/common_scene.h"
#include "Classes/app/scene_roles.h"

namespace engine {
class ColorLayer;
class Label;
}  // namespace engine

/// The way from one world into another: the air takes on the colour of the new one while it is built.
class QZWorldTransitionLoadingScene : public QZCommonScene, public LoadingScreen {
 public:
  static QZWorldTransitionLoadingScene* create() { return make<QZWorldTransitionLoadingScene>(); }
  bool init() override;

  void setLoadingTarget(QZLoadingTarget* target) override { target_ = target; }
  void tintFromTo(Color from, Color to) override;
  void setBackgroundColor(Color color) override;
  using LoadingScreen::updateProgressValue;
  void updateProgressValue(float progress) override;
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;

 private:
  Weak<QZLoadingTarget> target_;
  Ref<ColorLayer> ground_;
  Ref<Node> clouds_;  // coloured
  Ref<Label> text_;
  Color to_;
};
