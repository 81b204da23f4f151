#pragma once
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"

/// Takes a piece of equipment apart: in the slot what goes in, beside it the aura that comes out, below what it costs.
/// For points it comes apart in another way, and may leave something rare.
class QZDecomposeLayer : public AlchemyPage {
 public:
  bool init() override;
  void updateContent() override;

 private:
  void askToDecompose(Object*);
  void decompose();
  void askToExplode(Object*);
  void explode();

  Ref<ItemSlots> slots_;
  Ref<QZGiftCell> aura_;
  Ref<CostLine> cost_, points_;
};
