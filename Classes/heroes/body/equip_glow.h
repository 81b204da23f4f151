#pragma once
#include "Classes/lib/game.h"

namespace engine {
class ActionManager;
class Node;
}  // namespace engine
class QZEquipItem;

/// What rises around a hero now and then because he wears this; null for most pieces.
Node* createEquipGlow(const QZEquipItem& piece, int roleId, ActionManager* clock);
