#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/objects/game_obj.h"

class QZItem;
class QZPetObject;

// The items that defeated enemies, copies and wild pets drop.

inline constexpr unsigned kFirstThing = 1300;  ///< smaller ids in lists of drops are pets

/// Counts a drop of this item. Returns false if the daily limit for its kind was already reached.
bool mayDrop(const QZItem& item);
/// Drops the items that the level has chosen for this enemy. A pet among them appears alive.
void dropInARow(const std::vector<Ref<QZItem>>& items, QZGameObj& fallen, engine::Point at);

/// Drops a fallen pet's loot. Copies, and the player's own pets of the first stages, drop nothing.
void dropLootsOfPet(QZPetObject& pet, engine::Point at);
