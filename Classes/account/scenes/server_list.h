#pragma once
#include "Classes/ui/windows/blue_wnd_layer.h"

/// The servers to choose from, over the login scene.
class ServerListLayer : public QZBlueWndLayer {
 public:
  static ServerListLayer* create() {
    return makeWith<ServerListLayer>([](auto& list) { return list.initWithServers(); });
  }

 private:
  bool initWithServers();
  void chosen(Object* cell);
};
