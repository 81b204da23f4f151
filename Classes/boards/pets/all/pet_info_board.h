#pragma once
#include "Classes/boards/pets/pet_page.h"

class ValueBars;

/// A board with all details of one pet, the actions for it, and a page each for its innate values and its skills. It
/// closes when the pet is released.
class QZPetInfoBoardLayer : public QZBoardFrameLayer, public PetBoard {
 public:
  enum Button : int { HELP = 6, FEED = 10, DEVELOP = 11, FREE = 12 };

  static QZPetInfoBoardLayer* create(Pet* pet) { return make<QZPetInfoBoardLayer>(pet); }
  using QZBoardFrameLayer::init;
  bool init(Pet* pet);
  Pet* getSelectedPet() const override { return pet_; }

 protected:
  std::vector<Tab> tabs() override;
  void updateContent_impl(const QZError* error) override;

 private:
  void petsChanged();
  void help(Object*);
  void develop(Object*);

  Ref<Pet> pet_;
  Ref<Node> look_;
  Ref<QZSingleButton> help_;
  Ref<ValueBars> exp_;
};
