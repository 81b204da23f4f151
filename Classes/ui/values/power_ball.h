#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/ui/windows/self_control_resources_layer.h"
#include "engine/motion/animation.h"

/// A glass ball that fills with a coloured liquid.
class QZPowerBall : public QZSelfControlResourcesLayer {
 public:
  /// `color`: "blue", "grey", "purple", "red" or "yellow". Anything else gives a black liquid.
  static QZPowerBall* createWithColorStr(std::string_view color) {
    return makeWith<QZPowerBall>([&](auto& ball) { return ball.initWithColorStr(color); });
  }
  virtual bool initWithColorStr(std::string_view color);
  void onEnter() override;

  QZ_PROPERTY(int, getMaxLevelCount, setMaxLevelCount, 10);  ///< stored for the board
  void updateSpiritPowerBall(float value, float max);

 protected:
  void loadLayerResources() override;

 private:
  Ref<Node> liquid_, surface_;
  Ref<Animation> waves_;
};
