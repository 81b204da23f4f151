#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"
#include "engine/text/label.h"

class CellGrid;
class Pet;

/// The player's pets, of whom he chooses one; that one stands above them, with its level and its fight power.
class QZPetListAndDisplayLayer : public Node {
 public:
  static constexpr int kAll = 1004;  ///< the button that shows all pets beside each other
  static constexpr int kTellOthers = 1003;

  static QZPetListAndDisplayLayer* create(Callback<Pet*> chosen) {
    return make<QZPetListAndDisplayLayer>(std::move(chosen));
  }
  using Node::init;
  bool init(Callback<Pet*> chosen);
  void show(Pet* chosen);  ///< null when he has none

 private:
  Node* createCell(Pet* pet, bool isChosen);

  Callback<Pet*> chosen_;
  Ref<CellGrid> grid_;
  Ref<Label> name_, kind_, level_, power_;
  Ref<Node> figure_;
  Ref<Pet> shown_;
};
