#pragma once
#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"

namespace engine {
class ColorLayer;
class Label;
}  // namespace engine

/// The loading screen between two worlds. Clouds fall past, and the background changes to the colour of the new world.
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
  void update(float seconds) override;

 protected:
  void prepareResFiles() override;

 private:
  struct Cloud {
    Ref<Node> picture;
    float speed;  ///< points a second
  };
  void addClouds(int count, float scale, float speed, uint8_t opacity);

  Weak<QZLoadingTarget> target_;
  Ref<ColorLayer> ground_, air_;
  std::vector<Cloud> clouds_;
  Ref<Label> text_;
  Color to_;
};
