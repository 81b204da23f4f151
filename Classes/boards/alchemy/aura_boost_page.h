#pragma once
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/aura_boost_manager.h"

/// Aura balls: in the middle a piece of equipment, around it its four holes. A tap on one opens it, sets a ball there,
/// or leads to the ball's window.
class QZAuraBoostLayer : public AlchemyPage, QZItemPageDelegate {
 public:
  bool init() override;
  void updateContent() override;

 private:
  AuraHole hole(int index) const;
  void updateAuraBoostCell(int index);
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int index) override;
  void chooseBall(const AuraHole& hole);

  Ref<ItemSlots> slots_;
  std::array<Ref<QZItemPageCell>, QZEquipItem::kAuraSlots> holes_;
};
