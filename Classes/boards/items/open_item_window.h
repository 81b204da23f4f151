#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

/// An item, and where on the stage the player has touched it: any cell that has one.
struct ShownItem {
  ShownItem(QZItem* item, Point place) : item(item), place(place) {}
  template <class Cell>
  ShownItem(const Cell& cell)
      : item(cell.getData()),
        place(cell.toWorld({cell.getContentSize().width / 2, cell.getContentSize().height / 2})) {}
  QZItem* item;
  Point place;
};

/// Opens the window of the item in a cell, over the board and beside what the player's hero wears in its place. What he
/// chooses there is done, whichever board it is: its buttons are entries (item_entries.h). Only what "更换" does a
/// board may say itself, where it isn't the hero who wears the item.
QZItemInfoLayer* openItemWindow(Node& board, const ShownItem& shown,
                                int modes = QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_BAG_ACTIONS,
                                std::function<void(QZItem* item)> change = nullptr);

/// The same with a single button, which does what the board says. The item may stand beside the one that it would
/// replace there.
QZItemInfoLayer* openItemWindow(Node& board, const ShownItem& shown, const std::string& verb,
                                std::function<void(QZItem* item)> act, QZItem* instead = nullptr);

/// Opens an item's window without buttons. The item stands beside `instead`, or else beside what the hero wears.
QZItemInfoLayer* describeItem(Node& board, const ShownItem& shown, QZItem* instead = nullptr);

/// For lessons: the button with that tag in the item's window over the board. Nowhere when there is none.
Rect boxOfItemButton(const Node& board, int tag);
