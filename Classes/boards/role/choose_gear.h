#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

/// Lets the player put something on: all that he has for that place (QZEquipItem::EQUIP_TYPE), each with its window. It
/// closes when his hero wears one.
void chooseGear(engine::Node& board, int type);
