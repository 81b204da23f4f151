#pragma once
#include "Classes/world/objects/movable_obj.h"

class QZEnemyData;
class QZEnemyObj;
class QZGameObj;

/// All that a slain enemy gives: experience, orbs, spirit and things.
void dropEnemyLoots(QZEnemyObj& enemy, engine::Point at);

/// What somebody else's copy leaves: spirit, and whatever the level has decided.
void dropLootsOfCopy(QZGameObj& copy, unsigned spirit, engine::Point at);

/// One of each thing that it may leave here.
QZMovableObj::Samples sampleLoots(const QZEnemyData& enemy);

/// In some levels a blow already makes something fall out of it: once for so much damage.
void dropLootsForHurt(QZEnemyObj& enemy, float damage, float every);
