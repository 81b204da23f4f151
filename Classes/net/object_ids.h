#pragma once

// Public API, unused in this repository.
// The numbers of objects in a fight between several devices: each kind of object has its own 100,000.

constexpr int qzNewObjectIDForPlayerSideRole(int index) { return 100000 + index; }
constexpr int qzNewObjectIDForPlayerSideMagicWeapon(int index) { return 200000 + index; }
// These count on from the last one; 0 = none yet.
constexpr int qzNewObjectIDForPlayerSideOtherElement(int last) { return last ? last + 1 : 300000; }
constexpr int qzNewObjectIDForEnemy(int last) { return last ? last + 1 : 400000; }
constexpr int qzNewObjectIDForBullet(int last) { return last ? last + 1 : 500000; }
constexpr int qzGetObjectIDType(int id) { return id / 100000; }
