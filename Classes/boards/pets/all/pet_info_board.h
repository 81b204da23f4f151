#pragma once
#include "Classes/boards/pets/pet_page.h"

class ValueBars;

/// One pet at length: how it looks and what it is worth, all that the player can do for it, and two pages about what it
/// was born with and what it has learnt. When it is gone, the board goes, too.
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
  void lookAgain();
  void help(Object*);
  void develop(Object*);

  Ref<Pet> pet_;
  Ref<Node> look_;
  Ref<QZSingleButton> help_;
  Ref<ValueBars> exp_;
};
