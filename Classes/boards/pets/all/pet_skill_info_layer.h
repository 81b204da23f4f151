#pragma once
#include "Classes/boards/pets/pet_page.h"
#include "Classes/ui/lists/record_list.h"

class ResetOffer;

/// A skill in the list, described with its values for this pet.
class QZPetSkillListCell : public RecordCell<std::pair<Ref<Pet>, int>> {
 public:
  static constexpr float kHeight = 62;

 protected:
  void _updateInfo() override;
};

/// A page with the skills that a pet has learnt, and how many it can learn.
class QZPetSkillInfoLayer : public PetPage {
 public:
  bool init() override;
  void show(Pet* pet) override;

 private:
  Ref<RecordList<QZPetSkillListCell>> list_;
  Ref<Label> count_;
  Ref<ResetOffer> reset_;
};
