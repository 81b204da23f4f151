#pragma once
#include "Classes/lib/game.h"
#include "Classes/ui/pages/page_view.h"

class Pet;

/// The bonuses for wearing all eight pieces of gear. They depend on the lowest degree among the pieces. There is a page
/// for each degree, beginning with the pet's own.
class QZPetSuitBenefitLayerVer2 : public Node {
 public:
  static QZPetSuitBenefitLayerVer2* create() { return make<QZPetSuitBenefitLayerVer2>(); }
  bool init() override;
  void show(const Pet* pet);  ///< null = an empty strip

 private:
  Ref<QZPageView> pages_;
};
