#pragma once
#include <functional>

#include "Classes/ui/boards/board_place.h"

/// The target of a lesson's step on a board. It is registered in the board's file:
///   const LessonStep enhance{900279, BOARD_PETS, [](Node& board) { return boxOfItemButton(board, 9); }};
struct LessonStep {
  /// Returns the target's area on the stage, or an empty box if the target isn't there.
  using Aim = std::function<Rect(Node& board)>;
  LessonStep(unsigned step, BOARD_ENUM board, Aim aim);
};

/// Returns the node's area on the stage. A `QZSingleButton` is as large as the window, so pass its `getCore()`.
Rect boxOnStage(const Node& node);

/// Tells that the player has done what this step asks. Does nothing unless the step is the current one.
void finishLessonStep(unsigned step);
/// For a step that opens a window with the next target `next`: the guide waits until the window has stopped moving.
void finishLessonStep(unsigned step, Node& next);
/// Hides the guide until the step is finished, since the player watches an animation.
void stepAside(unsigned step);

/// Returns a window that an earlier step has opened over the board, or null.
template <class Window>
Window* windowOver(const Node& board) {
  for (const auto& child : board.getChildren())
    if (auto* window = dynamic_cast<Window*>(child.get())) return window;
  return nullptr;
}

/// Opens the board of a step over the scene, and points the guide at the target. Called from `flowToNextStep`. Returns
/// false if no board has registered the step, or if the board can't be created.
bool aimLesson(unsigned step, BoardPlace& boards, Node& scene);
