#pragma once
#include <vector>

#include "Classes/features/people/person.h"
#include "Classes/ui/menus/common_pop_menu_layer.h"

/// The action of a button in the menu about another player. The file that implements the action registers it. Without
/// an action, the menu leaves the button out:
///   const PersonAction chat(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT, chatTo);
class PersonAction {
 public:
  using Act = void (*)(Node& board, Person& who);
  PersonAction(QZCommonPopMenuLayer::BLOCK_TYPE button, Act act);
  static Act find(int button);  ///< null if the button has no action
};

/// Opens the menu about a player, beside the node that was tapped:
///   openPersonMenu(*this, *cell, *cell->getData(), {QZCommonPopMenuLayer::BLOCK_POPULARITY});
void openPersonMenu(Node& board, Node& tapped, Person& who,
                    const std::vector<QZCommonPopMenuLayer::BLOCK_TYPE>& buttons);
