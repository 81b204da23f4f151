#pragma once
#include "Classes/boards/items/item_table.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/buttons/check_box_list.h"

class CurrencyRow;

/// The player's bag: pages of items with filters, and the currencies. A tap on an item opens its window, a tap on a
/// locked cell offers to buy more cells.
class QZBagBoardLayer : public QZBoardFrameLayer, public QZItemTableDelegate, public QZCheckBoxListDelegate {
 public:
  static QZBagBoardLayer* create() { return make<QZBagBoardLayer>(); }

  QZItemDataSource* getBagDataSource() const { return bagTable_->getDataSource(); }
  void setBagDataSource(QZItemDataSource* list) { bagTable_->setDataSource(list); }

  void selectBoxTouched(Object* filter) override;
  void itemCellTouched(QZItemTable* table, QZItemPage* page, QZItemPageCell* cell, int tag) override;
  void tabClicked(unsigned index) override;
  void onEnter() override;

  // --- For tutorials
  Rect showForLesson(unsigned step, const QZItem* item);     ///< returns the box to touch, for the guide
  void adjustComponentsEnabledByGuideStepID(unsigned step);  ///< during a step the pages can't be turned
  Point getItemCellPosInWorldSpace(unsigned index) const;    ///< on the visible page

 protected:
  void composeTabsAndContents_impl() override;
  Size getTabContentLayerSize() override { return {417, 252}; }
  Point getTabNavigatorPos() override;

 private:
  // --- buying_cells.cpp
  void buyCells(int index);
  void offerCells(const QZError* error);
  void payForCells();

  Ref<QZItemTable> bagTable_;
  Ref<QZCheckBoxList> filters_;
  Ref<CurrencyRow> currencies_;
  int openCellCount_ = 0;  // number of cells to buy, counted from a new bag's size
};
