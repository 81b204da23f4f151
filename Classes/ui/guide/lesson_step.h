#pragma once
#include <functional>

#include "Classes/ui/boards/board_place.h"

/// The target of a lesson's step in a board. It is entered where the board is:
///   const LessonStep firstItem{900202, BOARD_BAG, [](Node& board) { return boxOfItem(board, 0); }};
struct LessonStep {
  /// Where that is on the stage; an empty box when it isn't there.
  using Aim = std::function<Rect(Node& board)>;
  LessonStep(unsigned step, BOARD_ENUM board, Aim aim);
};

/// Where a guide points that leads to it.
Rect boxOnStage(const Node& node);

/// The player has done what that step wants. Nothing happens unless a lesson is at it.
void finishLessonStep(unsigned step);
/// The same, where a window has just opened in which he touches `next`: the guide waits until it stands.
void finishLessonStep(unsigned step, Node& next);
/// He has, and watches what comes of it: the guide is out of his way until the step is finished.
void stepAside(unsigned step);

/// What an earlier step has opened over the board; null when it isn't there.
template <class Window>
Window* windowOver(const Node& board) {
  for (const auto& child : board.getChildren())
    if (auto* window = dynamic_cast<Window*>(child.get())) return window;
  return nullptr;
}

/// For whoever runs the lesson, from `flowToNextStep`: opens the step's board over the scene, and aims the guide. False
/// for steps that no board has entered.
bool aimLesson(unsigned step, BoardPlace& boards, Node& scene);
