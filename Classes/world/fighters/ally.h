#pragma once
#include "Classes/lib/game.h"

class QZGameObj;

// Temporary allies of a fighter, such as a pet, a summoned beast or a copy.

/// Puts an ally on the map, `ahead` and `up` points from its master. It gets the master's side, scheduler and
/// orientation. Returns false if there is no fight.
bool placeAlly(QZGameObj& ally, QZGameObj& master, float ahead = 0, float up = 0);
/// Removes an ally from the fight without killing it.
void dismissAlly(QZGameObj& ally);
