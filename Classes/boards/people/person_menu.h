#pragma once
#include <initializer_list>

#include "Classes/features/people/person.h"
#include "Classes/ui/menus/common_pop_menu_layer.h"

/// What a button in somebody's menu does. Whoever has something to do with people enters it, in his own file; until
/// then the button isn't there.
///   const PersonAction chat(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT, [](Node&, Person& he) { chatTo(he); });
class PersonAction {
 public:
  using Act = void (*)(Node& board, Person& who);
  PersonAction(QZCommonPopMenuLayer::BLOCK_TYPE button, Act act);
  static Act find(int button);  ///< null when nobody has entered it
};

/// Opens the menu beside the thing that the player has tapped.
///   openPersonMenu(*this, *cell, *cell->getData(), {QZCommonPopMenuLayer::BLOCK_POPULARITY});
void openPersonMenu(Node& board, Node& tapped, Person& who,
                    std::initializer_list<QZCommonPopMenuLayer::BLOCK_TYPE> buttons);
