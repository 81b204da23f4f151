#pragma once
#include "Classes/boards/pets/pet_page.h"

class QZSingleButton;
class ResetOffer;
class ValueBars;

/// The first page of the pet board: a pet's values, and buttons to feed it, to release it, or to send it into the
/// fight.
class QZPetBasicAttributeLayer : public PetPage {
 public:
  enum Button : int { FEED = 0, FREE = 2, HELP = 3 };

  bool init() override;
  void show(Pet* pet) override;
  Rect getFightButtonBox() const;

 private:
  void feed(Object*);
  void askToFree(Object*);
  void help(Object*);

  Weak<Pet> pet_;
  Ref<ValueBars> exp_, state_;
  Ref<Node> values_;
  Ref<QZSingleButton> help_;
  Ref<ResetOffer> reset_;
};
