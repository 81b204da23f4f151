#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

/// Opens a list of the gear for a slot (QZEquipItem::EQUIP_TYPE): the player's own first, then all others. It closes
/// when the hero wears one of the items.
void chooseGear(engine::Node& board, int type);
