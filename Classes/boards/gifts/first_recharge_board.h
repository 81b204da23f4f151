#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// What there is for the first points that a player buys: until he has bought some it leads there, then he takes it.
class QZGiftLayer final : public QZAlertFrameLayer {
 public:
  static QZGiftLayer* create() { return make<QZGiftLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void updateLayer();
  void addGiftFrame();
  void receive(Object*);
  void recharge(Object*);

  Ref<Node> giftContainer_, deed_;
};
