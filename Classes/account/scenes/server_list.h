#pragma once
#include "Classes/ui/windows/alert_layer.h"

/// The servers to choose from, over the login scene.
class ServerListLayer : public QZAlertLayer {
 public:
  static ServerListLayer* create() { return make<ServerListLayer>(); }
  using QZAlertLayer::init;
  bool init() override;

 private:
  void chosen(Object* cell);
};
