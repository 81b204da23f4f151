#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

/// An item, and the position on the stage that the player has touched. Any cell with an item can be converted to it.
struct ShownItem {
  ShownItem(QZItem* item, Point place) : item(item), place(place) {}
  template <class Cell>
  ShownItem(const Cell& cell)
      : item(cell.getData()),
        place(cell.toWorld({cell.getContentSize().width / 2, cell.getContentSize().height / 2})) {}
  QZItem* item;
  Point place;
};

/// Opens the window of an item over the board, beside what the player's hero wears in its place. The buttons' actions
/// are the same on all boards (item_entries.h). Only that of "更换" can be replaced, with `change`. A pet's gear needs
/// that, since "更换" otherwise offers gear for the hero.
QZItemInfoLayer* openItemWindow(Node& board, const ShownItem& shown,
                                int modes = QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_BAG_ACTIONS,
                                std::function<void(QZItem* item)> change = nullptr);

/// Opens the window with a single button and its action. `instead`: the item to be replaced, which is shown beside it.
QZItemInfoLayer* openItemWindow(Node& board, const ShownItem& shown, const std::string& verb,
                                std::function<void(QZItem* item)> act, QZItem* instead = nullptr);

/// Opens an item's window without buttons. The item is shown beside `instead`, or else beside what the hero wears.
QZItemInfoLayer* describeItem(Node& board, const ShownItem& shown, QZItem* instead = nullptr);

/// For tutorials: returns the rectangle of the button with that tag in the item window. Empty if there is none.
Rect boxOfItemButton(const Node& board, int tag);
