#pragma once
#include <string>
#include <string_view>

#include "Classes/boards/items/gift_cell.h"
#include "Classes/ui/layout/layout.h"

class Hero;

// What the pages about artifacts share.

/// Whose artifact it is: in a fight that of who fights, else the player's own hero's.
Hero& artifactHero();

/// "120.0", "12.5%"
std::string artifactValueInStr(std::string_view key, float value);

/// An artifact's fragment, with its level and how many there are. A tap explains it.
QZGiftCell* splitCell(int id, unsigned amount);
/// With as many as he has.
QZGiftCell* ownedSplits(std::string_view key, int level);

/// A window of rules over the board.
void showArtifactRules(Node& part, std::string_view rules);
