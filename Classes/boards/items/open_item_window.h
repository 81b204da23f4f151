#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

class QZItemPageCell;

/// Opens the window of the item in a cell, over the board and beside what the player's hero wears in its place. What he
/// chooses there is done, whichever board it is: its buttons are entries (item_entries.h).
QZItemInfoLayer* openItemWindow(Node& board, const QZItemPageCell& cell,
                                int modes = QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_BAG_ACTIONS);

/// The same with a single button, which does what the board says.
QZItemInfoLayer* openItemWindow(Node& board, const QZItemPageCell& cell, const std::string& verb,
                                std::function<void(QZItem* item)> act);
