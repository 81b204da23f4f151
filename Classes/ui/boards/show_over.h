#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

namespace ui {

/// Opens a window over the board that `part` belongs to, in front of everything else. Nothing else on the board gets
/// touches until the window closes. Outside of a board, the window opens over the scene.
///   showOver(*this, QZGuildApplyWindow::create());
void showOver(engine::Node& part, engine::Node* window);
/// Closes all windows of a board. Otherwise a board that is kept would still have them when it opens again.
void removeWindows(engine::Node& board);

}  // namespace ui
