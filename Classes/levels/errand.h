#pragma once
#include "Classes/app/game_states.h"

/// On whose behalf the player fights in a level: a guild has sent him to defend one of its buildings. It lasts from
/// entering the level until its end is reported, and means nothing in others.
struct Errand {
  QZCookedNum<int> level;
  QZCookedNum<int> guild, building, mark;                    ///< for the report
  QZCookedNum<int> enemyLevel;                               ///< all whom he meets there have it
  GameStates::UI_AUTO_DEST wayBack = GameStates::DEST_NONE;  ///< where he wants to be afterwards
};
