#pragma once
#include "Classes/boards/pets/pet_page.h"
#include "Classes/pets/pet.h"

/// A board about one pet, with a page for its last evolution, and one for the gear that it can wear afterwards. It
/// closes when the pet is released.
class QZPetDevelopBoardLayer : public QZBoardFrameLayer, public PetBoard {
 public:
  static QZPetDevelopBoardLayer* create(Pet* pet) { return make<QZPetDevelopBoardLayer>(pet); }
  using QZBoardFrameLayer::init;
  bool init(Pet* pet);
  Pet* getSelectedPet() const override { return pet_; }

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;

 private:
  void petsChanged();

  Ref<Pet> pet_;
};
