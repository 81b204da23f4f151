#pragma once
#include "Classes/lib/game.h"

class QZGameObj;

// Fighters who come to somebody's side for a while: his pet, a beast that he calls, a copy of himself.

/// Puts one on the map, seen from his master so far ahead, and up. He has that one's friends, foes and clock, and looks
/// the same way. False where nobody fights.
bool placeAlly(QZGameObj& ally, QZGameObj& master, float ahead = 0, float up = 0);
/// He leaves without dying.
void dismissAlly(QZGameObj& ally);
