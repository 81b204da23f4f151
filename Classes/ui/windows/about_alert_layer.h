#pragma once
#include "Classes/ui/windows/alert_layer.h"

/// The imprint, with the company and its contacts. The texts are settings.
class QZAboutAlertLayer : public QZAlertLayer {
 public:
  static QZAboutAlertLayer* create() { return make<QZAboutAlertLayer>(); }
  using QZAlertLayer::init;
  bool init() override;

 protected:
  void loadLayerResources() override;
};
