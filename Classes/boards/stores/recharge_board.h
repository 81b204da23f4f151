#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// Sells points, and the month card, for money. It makes room for the payment.
class QZRechargeTransLayer final : public QZAlertFrameLayer {
 public:
  static QZRechargeTransLayer* create() { return make<QZRechargeTransLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  Node* monthCardStrip();
  void buy(int product);
  void _updateMonthCardInfo();

  Ref<Label> daysLeft_;
  Ref<QZSingleButton> buyCard_, renewCard_;
};
