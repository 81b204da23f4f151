#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/objects/game_obj.h"

class QZItem;
class QZPetObject;

// What anybody leaves who has fallen, be it an enemy, a copy or a wild pet.

inline constexpr unsigned kFirstThing = 1300;  ///< smaller ids, in lists of what is left, are pets

/// There may have been enough of its kind today.
bool mayDrop(const QZItem& item);
/// What the level has decided that this one leaves. A pet among it is alive.
void dropInARow(const std::vector<Ref<QZItem>>& items, QZGameObj& fallen, engine::Point at);

/// Nothing, for one that fought beside the hero, or that a skill had made.
void dropLootsOfPet(QZPetObject& pet, engine::Point at);
