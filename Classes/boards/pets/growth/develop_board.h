#pragma once
#include "Classes/boards/pets/pet_page.h"
#include "Classes/pets/pet.h"

/// One pet's last step, under the seven stars, and the ring of what it wears from then on. It lies over other boards,
/// and goes when the pet has gone.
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
  void lookAgain();

  Ref<Pet> pet_;
};
