#pragma once
#include "Classes/lib/game.h"

namespace engine {
class ActionManager;
class Node;
}  // namespace engine
class QZEquipItem;

/// Creates the effect that this piece shows around the hero from time to time; null for most pieces.
Node* createEquipGlow(const QZEquipItem& piece, int roleId, ActionManager* clock);
