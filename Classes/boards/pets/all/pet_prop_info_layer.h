#pragma once
#include "Classes/boards/pets/pet_page.h"

class ResetOffer;
class ValueBars;

/// A page with a pet's innate values: its talents, its growth at each level, and its remaining life. A tap on the
/// talents shows their maximum.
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
