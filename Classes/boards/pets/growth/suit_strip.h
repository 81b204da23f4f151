#pragma once
#include "Classes/lib/game.h"
#include "Classes/ui/pages/page_view.h"

class Pet;

/// What eight pieces of one degree give a pet: a page for each degree from the one that it has reached.
class QZPetSuitBenefitLayerVer2 : public Node {
 public:
  static QZPetSuitBenefitLayerVer2* create() { return make<QZPetSuitBenefitLayerVer2>(); }
  bool init() override;
  void show(const Pet* pet);  ///< null: an empty strip

 private:
  Ref<QZPageView> pages_;
};
