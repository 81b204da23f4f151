#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "engine/stage/node.h"

// Some enemies lie where they fell (`QZBattleManager::getCorpseOnScene`), until others make something of them.

/// The number of its kind: 438.
unsigned kindOfCorpse(const engine::Node& corpse);

/// They fly there one after the other, and are no more. The last one arrives after so many seconds, at the latest.
/// `arrived` is called for each.
void gatherCorpses(const std::vector<Ref<engine::Node>>& corpses, engine::Point place, float within,
                   const engine::Callback<>& arrived = {});
