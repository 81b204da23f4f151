#pragma once
#include "Classes/ui/windows/alert_layer.h"

/// The imprint: who makes the game, and whom to call. The texts are settings of the operator's.
class QZAboutAlertLayer : public QZAlertLayer {
 public:
  static QZAboutAlertLayer* create() { return make<QZAboutAlertLayer>(); }
  using QZAlertLayer::init;
  bool init() override;

 protected:
  void loadLayerResources() override;
};
