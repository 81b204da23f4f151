#pragma once
#include <string>
#include <string_view>

#include "Classes/boards/items/gift_cell.h"
#include "Classes/ui/layout/layout.h"

class Hero;

// Functions shared by the pages about artifacts.

/// Returns the hero whose artifact is shown: in a fight the current one, otherwise the player's own.
Hero& artifactHero();

/// Returns an attribute's value as players read it, for example "120.0" or "12.5%".
std::string artifactValueInStr(std::string_view key, float value);

/// Creates a cell for a kind of fragment, with its level and amount. A tap explains it.
QZGiftCell* splitCell(int id, unsigned amount);
/// Creates a cell for a kind of fragment, with the amount in the bag.
QZGiftCell* ownedSplits(std::string_view key, int level);

/// Opens a window with rules over the board.
void showArtifactRules(Node& part, std::string_view rules);
