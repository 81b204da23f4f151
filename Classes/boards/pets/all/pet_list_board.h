#pragma once
#include "Classes/boards/pets/all/pet_list_cell.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/lists/record_list.h"

/// All pets of the player beside each other, each with the one deed that helps it now.
class QZPetListBoardLayer : public FullBoard {
 public:
  bool init() override;

 private:
  void update();
  void tapped(QZPetListCell* cell, int element);

  Ref<RecordList<QZPetListCell>> list_;
  Ref<Label> count_;
};
