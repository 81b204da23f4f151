#pragma once

namespace engine {
class Node;
}
class QZSubLevelData;

/// Creates a window with the rules of one of the ghost town's levels.
engine::Node* createGhostTownRules(const QZSubLevelData& level);
/// Creates a window with yesterday's ranking and the player's own result. It requests them when it opens.
engine::Node* createGhostTownRanks(const QZSubLevelData& level);
