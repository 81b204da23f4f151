#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

/// Opens a list of the player's gear for a slot (QZEquipItem::EQUIP_TYPE). It closes when the hero wears one of the
/// items.
void chooseGear(engine::Node& board, int type);
