#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

class QZItemPageCell;

/// Opens the window of the player's item in a cell, over the board and beside what his hero wears in its place. What he
/// chooses there is done, whichever board it is: each button is a row in the .cpp.
QZItemInfoLayer* openItemWindow(Node& board, const QZItemPageCell& cell,
                                int modes = QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_BAG_ACTIONS);
