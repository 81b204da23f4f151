#pragma once
#include "Classes/world/objects/movable_obj.h"

class QZEnemyData;
class QZEnemyObj;
class QZGameObj;

/// Gives the rewards for a defeated enemy: experience, orbs, spirit and items.
void dropEnemyLoots(QZEnemyObj& enemy, engine::Point at);

/// Drops the loot of a defeated copy: spirit, and the items that the level has chosen.
void dropLootsOfCopy(QZGameObj& copy, unsigned spirit, engine::Point at);

/// Returns one of each item that the enemy may drop here, for preloading.
QZMovableObj::Samples sampleLoots(const QZEnemyData& enemy);

/// In some levels enemies drop items when they are hit: once for each `every` points of damage.
void dropLootsForHurt(QZEnemyObj& enemy, float damage, float every);
