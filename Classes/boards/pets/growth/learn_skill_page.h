#pragma once
#include "Classes/boards/pets/pet_page.h"

class ItemSlots;
class SkillGrid;

/// A pet in its last stage learns a passive skill from a book.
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
