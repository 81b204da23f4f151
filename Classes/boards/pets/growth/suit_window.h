#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class Pet;

/// A window with the bonuses for wearing all eight pieces of gear.
class QZPetSuitBenefitLayer : public QZAlertFrameLayer {
 public:
  static QZPetSuitBenefitLayer* create(const Pet* pet) { return make<QZPetSuitBenefitLayer>(pet); }
  using QZAlertFrameLayer::init;
  bool init(const Pet* pet);
};
