#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}
class QZGameObjData;

/// An enemy on a board, as it looks: most breathe, those made of frames stand still. Null when there is no such kind.
engine::Node* createEnemyFigure(const QZGameObjData& who);
