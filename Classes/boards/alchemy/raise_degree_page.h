#pragma once
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/items/item_table.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/raise_degree_manager.h"

class QZPercentBar;

/// The page for raising a piece's degree: the player drags other items onto it, which are used up.
class QZRaiseDegreeLayer : public AlchemyPage, QZItemPageDelegate, QZItemTableDelegate {
 public:
  bool init() override;
  void showItem(QZItem* item) override;
  void updateContent() override;
  void onExit() override;
  Gear* getPiece() const;                 ///< null if there is none
  Rect getBoxOfFood(const QZItem* item);  ///< for tutorials; empty if it isn't visible

 private:
  void updateExpPercent(Gear* piece);
  void itemCellTouched(QZItemTable*, QZItemPage*, QZItemPageCell* cell, int) override;

  // --- Dragging: the item's cell is empty until the list is reloaded
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int) override {}
  bool cellIsReadyToBeDragged(Touch* touch, QZItemPage*, QZItemPageCell* cell) override;
  void cellIsDragging(Touch* touch, QZItemPage*, QZItemPageCell*) override;
  void cellDraggingEnded(Touch* touch, QZItemPage*, QZItemPageCell*) override;
  void cellDraggingCancelled(QZItemPage*, QZItemPageCell*) override { letGo(); }
  void letGo();
  void describe(const QZItemPageCell& cell);

  void tryToSwollow(QZItem* item);
  void swallowItem();
  void playSwallowAnimation();

  Ref<ItemSlots> slots_;
  Ref<QZItemTable> table_;
  Ref<QZPercentBar> bar_;
  Ref<Label> exp_, next_, howTo_;
  Ref<CostLine> spirit_, aura_;
  Ref<Node> held_;  // the dragged picture
  Ref<QZItem> heldItem_;
  Swallowing meal_;  // while the player is asked to confirm
};
