#pragma once
#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"
#include "engine/text/label.h"

class CellGrid;
class Pet;

/// The list of the player's pets. Above it is the selected pet, with its level and power.
class QZPetListAndDisplayLayer : public Node {
 public:
  static constexpr int kAll = 1004;  ///< tag of the button that opens QZPetListBoardLayer
  static constexpr int kTellOthers = 1003;

  static QZPetListAndDisplayLayer* create(Callback<Pet*> chosen) {
    return make<QZPetListAndDisplayLayer>(std::move(chosen));
  }
  using Node::init;
  bool init(Callback<Pet*> chosen);
  void show(Pet* chosen);  ///< null if the player has no pet

 private:
  Node* createCell(Pet* pet, bool isChosen);

  Callback<Pet*> chosen_;
  Ref<CellGrid> grid_;
  Ref<Label> name_, kind_, level_, power_;
  Ref<Node> figure_;
  Ref<Pet> shown_;
};
