#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/pets/pet_page.h"

class QZPetSuitBenefitLayerVer2;

/// The eight diagrams: what a pet in its last stage wears, in a ring, and below it what all of it gives together.
class QZPetEquipLayerVer2 : public PetPage, QZItemPageDelegate {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  QZItemPageCell* cellOf(int type) const;
  void pageCellTouched(QZItemPage*, QZItemPageCell* cell, int type) override;
  void choose(int type);
  bool wear(QZItem* piece);

  Weak<Pet> pet_;
  Ref<QZPetSuitBenefitLayerVer2> benefits_;
};
