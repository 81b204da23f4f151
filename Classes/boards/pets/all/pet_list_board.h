#pragma once
#include "Classes/boards/pets/all/pet_list_cell.h"
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

/// All pets of the player beside each other, each with the one deed that helps it now.
class QZPetListBoardLayer : public QZSelfControlResourcesLayer, public QZBoardProtocol {
 public:
  bool init() override;
  void closeClicked(Object*) override { removeFromParent(); }

 private:
  void update();
  void tapped(QZPetListCell* cell, int element);

  Ref<RecordList<QZPetListCell>> list_;
  Ref<Label> count_;
};
