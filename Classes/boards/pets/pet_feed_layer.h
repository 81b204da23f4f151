#pragma once
#include "Classes/boards/pets/pet_page.h"
#include "Classes/lib/item_ids.h"

class CellGrid;
class QZGiftCell;

/// All that pets are fed with, and how much of it the player has. He chooses one, reads what it does, and gives it.
class QZPetFeedLayer : public PetPage {
 public:
  static constexpr int kFeed = 1;  ///< its button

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
