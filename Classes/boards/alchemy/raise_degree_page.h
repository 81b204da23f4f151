#pragma once
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/items/item_table.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/raise_degree_manager.h"

class QZPercentBar;

/// Raises a piece's degree: the player drags others onto it, and it swallows them.
class QZRaiseDegreeLayer : public AlchemyPage, QZItemPageDelegate, QZItemTableDelegate {
 public:
  bool init() override;
  void showItem(QZItem* item) override;
  void updateContent() override;
  void onExit() override;
  Gear* getPiece() const;                 ///< null when there is none
  Rect getBoxOfFood(const QZItem* item);  ///< for lessons; nowhere when it's out of view

 private:
  void updateExpPercent(Gear* piece);
  void itemCellTouched(QZItemTable*, QZItemPage*, QZItemPageCell* cell, int) override;

  // --- What the finger holds. Its cell is empty meanwhile; the list knows better, and fills it again.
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
  Ref<Node> held_;  // its picture
  Ref<QZItem> heldItem_;
  Swallowing meal_;  // while he is asked
};
