#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "engine/stage/node.h"

// Some enemies leave a corpse (`QZBattleManager::getCorpseOnScene`), which other enemies can use.

/// Returns the number of the kind of enemy that has left this corpse, such as 438.
unsigned kindOfCorpse(const engine::Node& corpse);

/// Lets the corpses fly to `place` one after the other, and removes them. After `within` seconds, all have arrived.
/// `arrived` is called for each.
void gatherCorpses(const std::vector<Ref<engine::Node>>& corpses, engine::Point place, float within,
                   const engine::Callback<>& arrived = {});
