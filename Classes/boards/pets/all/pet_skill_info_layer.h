#pragma once
#include "Classes/boards/pets/pet_page.h"
#include "Classes/ui/lists/record_list.h"

class ResetOffer;

/// A skill in words: what it is worth to this very pet.
class QZPetSkillListCell : public RecordCell<std::pair<Ref<Pet>, int>> {
 public:
  static constexpr float kHeight = 62;

 protected:
  void _updateInfo() override;
};

/// What a pet has learnt, and how much it can learn.
class QZPetSkillInfoLayer : public PetPage {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  Ref<RecordList<QZPetSkillListCell>> list_;
  Ref<Label> count_;
  Ref<ResetOffer> reset_;
};
