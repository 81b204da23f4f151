#pragma once
#include "Classes/lib/game.h"

class QZEnemyObj;
class QZGameObj;

// Enemies who fight on somebody's side for a while.

/// He has that one's friends and foes. Null when there is no such enemy, or no fight.
QZEnemyObj* createAlly(unsigned id, QZGameObj& master);
/// Seen from his master: so far ahead, and up. He looks the same way.
void placeAlly(QZEnemyObj& ally, QZGameObj& master, float ahead, float up);
void dismissAlly(QZEnemyObj& ally);
