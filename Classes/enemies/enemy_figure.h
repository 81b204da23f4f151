#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}
class QZGameObjData;

/// Creates the picture of an enemy for a board. Most of them are animated. Returns null if there is no such kind.
engine::Node* createEnemyFigure(const QZGameObjData& who);
