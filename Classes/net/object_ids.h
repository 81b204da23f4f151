#pragma once

// Public API, unused in this repository.
// IDs of objects in a fight between several devices. Each kind of object has its own range of 100,000.

constexpr int qzNewObjectIDForPlayerSideRole(int index) { return 100000 + index; }
constexpr int qzNewObjectIDForPlayerSideMagicWeapon(int index) { return 200000 + index; }
// `last` is the newest id of this kind, or 0 if there is none yet.
constexpr int qzNewObjectIDForPlayerSideOtherElement(int last) { return last ? last + 1 : 300000; }
constexpr int qzNewObjectIDForEnemy(int last) { return last ? last + 1 : 400000; }
constexpr int qzNewObjectIDForBullet(int last) { return last ? last + 1 : 500000; }
constexpr int qzGetObjectIDType(int id) { return id / 100000; }
