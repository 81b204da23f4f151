#pragma once
#include <functional>

#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

class BattleField;

/// What a plate does to the hero who finds it, by its number: an orb, a buff, a thing or a foe as strong as that
/// level's. Made while the level loads, it only has to happen. Empty for a number that nobody knows.
std::function<void(Point)> preparePlateEffect(int number, BattleField& field, unsigned foesLevel);
