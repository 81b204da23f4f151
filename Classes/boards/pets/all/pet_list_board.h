#pragma once
#include "Classes/boards/pets/all/pet_list_cell.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/lists/record_list.h"

/// The list of all the player's pets. Each has a button for the action that its state allows.
class QZPetListBoardLayer : public FullBoard {
 public:
  bool init() override;

 private:
  void update();
  void tapped(QZPetListCell* cell, int element);

  Ref<RecordList<QZPetListCell>> list_;
  Ref<Label> count_;
};
