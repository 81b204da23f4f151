#pragma once
#include <span>
#include <vector>

#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/menus/pop_menu_layer.h"

/// Creates the menu of a town or a fight. Each row of boards opens in one direction. Only boards that are open to the
/// player are shown. The tags of the buttons are the kinds of the boards. Returns null if there are none.
QZPopMenuLayer* createBoardMenu(unsigned directions, const std::vector<std::span<const BOARD_ENUM>>& rows,
                                QZPopMenuDelegate* delegate);
