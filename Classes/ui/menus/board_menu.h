#pragma once
#include <span>
#include <vector>

#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/menus/pop_menu_layer.h"

/// The menu of a town or a fight: each row the boards of one direction, of which those show that are open to the
/// player. The buttons' tags are the boards' kinds. Null when there is none to open.
QZPopMenuLayer* createBoardMenu(unsigned directions, const std::vector<std::span<const BOARD_ENUM>>& rows,
                                QZPopMenuDelegate* delegate);
