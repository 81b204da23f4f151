#pragma once
#include <functional>

#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

class BattleField;

/// Prepares the effect of a plate while the level loads: an orb, a buff, an item or an enemy of the level's strength.
/// Calling the result triggers it. Returns an empty function for an unknown number.
std::function<void(Point)> preparePlateEffect(int number, BattleField& field, unsigned foesLevel);
