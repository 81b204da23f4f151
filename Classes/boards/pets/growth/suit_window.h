#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class Pet;

/// What eight pieces of one degree give a pet.
class QZPetSuitBenefitLayer : public QZAlertFrameLayer {
 public:
  static QZPetSuitBenefitLayer* create(const Pet* pet) { return make<QZPetSuitBenefitLayer>(pet); }
  using QZAlertFrameLayer::init;
  bool init(const Pet* pet);
};
