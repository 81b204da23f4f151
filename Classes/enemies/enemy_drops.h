#pragma once
#include "engine/core/geometry.h"

class QZEnemyObj;

/// All that a slain enemy gives: experience, orbs, spirit and things.
void dropEnemyLoots(QZEnemyObj& enemy, engine::Point at);

/// In some levels a blow already makes something fall out of it: once for so much damage.
void dropLootsForHurt(QZEnemyObj& enemy, float damage, float every);
