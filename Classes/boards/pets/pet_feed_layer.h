#pragma once
#include "Classes/boards/pets/pet_page.h"
#include "Classes/lib/item_ids.h"

class CellGrid;
class QZGiftCell;

/// A page with all food for pets, and the amounts in the bag. It describes the selected food, and a button feeds the
/// pet with it.
class QZPetFeedLayer : public PetPage {
 public:
  static constexpr int kFeed = 1;  ///< tag of the button that feeds the pet

  bool init() override;
  void show(Pet* pet) override;
  void choose(int food);

 private:
  void feed(Object*);

  Weak<Pet> pet_;
  int chosen_ = ID_PET_LIFE_PILL_;
  Ref<CellGrid> grid_;
  Ref<Label> name_, introduction_, effect_;
  Ref<QZGiftCell> icon_;
};
