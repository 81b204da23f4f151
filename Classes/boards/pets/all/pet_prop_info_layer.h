#pragma once
#include "Classes/boards/pets/pet_page.h"

class ResetOffer;
class ValueBars;

/// What a pet was born with: its talents, which a tap explains, how much each level adds, and how long it lives.
class QZPetPropInfoLayer : public PetPage {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  void describe(Object* item);
  void showHelp(Object*);

  Weak<Pet> pet_;
  Ref<Node> talents_;
  Ref<ValueBars> bars_;
  Ref<ResetOffer> reset_;
};
