#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// Comes up wherever the player has too few points, and sells him some. It stays until he closes it.
class QZQuickRechargeAlertLayer final : public QZAlertFrameLayer {
 public:
  static QZQuickRechargeAlertLayer* create() { return make<QZQuickRechargeAlertLayer>(); }
  bool init() override;

 protected:
  void loadLayerResources() override;

 private:
  void buy(int product);
};
