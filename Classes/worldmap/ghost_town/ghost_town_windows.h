#pragma once

namespace engine {
class Node;
}
class QZSubLevelData;

/// How one of the ghost town's levels is fought.
engine::Node* createGhostTownRules(const QZSubLevelData& level);
/// Who came farthest in it yesterday, and the player himself. It asks the server when it opens.
engine::Node* createGhostTownRanks(const QZSubLevelData& level);
