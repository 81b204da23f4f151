#pragma once
#include "Classes/boards/pets/pet_page.h"

class ItemSlots;
class SkillGrid;

/// The page on which a pet of the last stage learns passive skills from books.
class QZPetLearnSkillLayer : public PetPage {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  void learn(Object*);
  void showRules(Object*);

  Weak<Pet> pet_;
  Ref<ItemSlots> slots_;
  Ref<SkillGrid> skills_;
};
