#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

namespace ui {

/// Opens a window over the board that `part` belongs to, above everything in it. Until it closes, nothing else there
/// can be touched; the board needn't disable itself. Outside of any board it opens over the scene.
///   showOver(*this, QZGuildApplyWindow::create());
void showOver(engine::Node& part, engine::Node* window);
/// All of them at once: a board that is kept would open with them the next time.
void removeWindows(engine::Node& board);

}  // namespace ui
