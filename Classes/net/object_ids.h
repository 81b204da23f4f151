#pragma once

// Objects of a battle between several devices are numbered by kind: each kind has its hundred thousand.

constexpr int qzNewObjectIDForPlayerSideRole(int index) { return 100000 + index; }
constexpr int qzNewObjectIDForPlayerSideMagicWeapon(int index) { return 200000 + index; }
// These count on from the last one; 0 = none yet.
constexpr int qzNewObjectIDForPlayerSideOtherElement(int last) { return last ? last + 1 : 300000; }
constexpr int qzNewObjectIDForEnemy(int last) { return last ? last + 1 : 400000; }
constexpr int qzNewObjectIDForBullet(int last) { return last ? last + 1 : 500000; }
constexpr int qzGetObjectIDType(int id) { return id / 100000; }
