#pragma once
#include <vector>

#include "Classes/features/people/person.h"
#include "Classes/ui/menus/common_pop_menu_layer.h"

/// What a button in somebody's menu does. Whoever has something to do with people enters it, in his own file; until
/// then the button isn't there.
///   const PersonAction chat(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT, chatTo);
class PersonAction {
 public:
  using Act = void (*)(Node& board, Person& who);
  PersonAction(QZCommonPopMenuLayer::BLOCK_TYPE button, Act act);
  static Act find(int button);  ///< null when nobody has entered it
};

/// Opens the menu beside the thing that the player has tapped.
///   openPersonMenu(*this, *cell, *cell->getData(), {QZCommonPopMenuLayer::BLOCK_POPULARITY});
void openPersonMenu(Node& board, Node& tapped, Person& who,
                    const std::vector<QZCommonPopMenuLayer::BLOCK_TYPE>& buttons);
