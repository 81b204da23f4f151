#pragma once
#include "Classes/app/game_states.h"

/// A task that the player has in one level: defending a building of the guild. It lasts until the end of the level is
/// reported.
struct Errand {
  QZCookedNum<int> level;
  QZCookedNum<int> guild, building, mark;                    ///< sent with the report of the level's end
  QZCookedNum<int> enemyLevel;                               ///< level of all enemies there
  GameStates::UI_AUTO_DEST wayBack = GameStates::DEST_NONE;  ///< destination after the level
};
