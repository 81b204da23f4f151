#pragma once
#include "Classes/boards/pets/pet_page.h"

class ResetOffer;
class SkillGrid;

/// A page with a pet's innate values, and the skills that it casts.
class QZPetSkillQualityLayer : public PetPage {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  Ref<Node> values_;
  Ref<SkillGrid> skills_;
  Ref<ResetOffer> reset_;
};
