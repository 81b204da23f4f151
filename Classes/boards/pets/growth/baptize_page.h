#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/pets/pet_page.h"

class SkillGrid;
class ValueBars;

/// The page to rejuvenate a pet with a pill. That resets the pet's level, and raises its qualifications.
class QZPetBaptizeLayerVer2 : public PetPage, QZItemPageDelegate {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  void pageCellTouched(QZItemPage*, QZItemPageCell* pill, int) override;
  void baptize(Object*);

  Weak<Pet> pet_;
  int pillId_ = 0;
  Ref<ValueBars> bars_;
  Ref<SkillGrid> skills_;
  Ref<QZItemPageCell> pill_;
  Ref<Label> left_;
};
