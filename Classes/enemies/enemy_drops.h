#pragma once
#include "engine/core/geometry.h"

class QZEnemyObj;

/// All that a slain enemy gives: experience, spirit, things, perhaps a wild pet.
void dropEnemyLoots(QZEnemyObj& enemy, engine::Point at);
