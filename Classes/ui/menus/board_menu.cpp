/*
 * Flattens rows of boards into the picture list that the pop menu expects, then gives each
 * finished button its board's kind as tag and registers it for red points under the menu button.
 */
#include "Classes/ui/menus/board_menu.h"

#include "Classes/ui/boards/board.h"
#include "Classes/ui/marks/warn_mask_manager.h"

QZPopMenuLayer* createBoardMenu(unsigned directions, const std::vector<std::span<const BOARD_ENUM>>& rows,
                                QZPopMenuDelegate* delegate) {
  std::vector<std::string> pictures;
  std::vector<BOARD_ENUM> kinds;
  for (const auto& row : rows) {
    for (const Board::Row* board : Board::shown(row)) {
      pictures.push_back(board->sign);
      kinds.push_back(board->kind);
    }
    // Added even for an empty row, so that the later rows keep their directions.
    pictures.push_back(QZPopMenuLayer::END_OF_BTN_FILES_NAME);
  }
  if (kinds.empty()) return nullptr;
  auto* menu = QZPopMenuLayer::createWithSpreadStyle(directions, pictures, "btn_pop_menu.png", delegate);
  const auto buttons = menu->getAllButtons();
  for (size_t i = 0; i < buttons.size(); ++i) {
    // The menu creates its buttons in the order of the pictures, so index i means the same board
    // in both lists.
    buttons[i]->setTag(kinds[i]);
    QZWarnMaskManager::sharedManager()->addContainer(kinds[i], buttons[i], menu->getMenuButton());
  }
  return menu;
}
