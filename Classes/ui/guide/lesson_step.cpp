#include "Classes/ui/guide/lesson_step.h"

#include <map>

#include "Classes/ui/guide/guide_layer.h"

namespace {

struct Target {
  BOARD_ENUM board;
  LessonStep::Aim aim;
};

std::map<unsigned, Target>& targets() {
  static std::map<unsigned, Target> all;
  return all;
}

}  // namespace

LessonStep::LessonStep(unsigned step, BOARD_ENUM board, Aim aim) { targets()[step] = {board, std::move(aim)}; }

bool aimLesson(unsigned step, BoardPlace& boards, Node& scene) {
  const auto at = targets().find(step);
  if (at == targets().end()) return false;
  boards.open(scene, at->second.board);
  if (!boards.getBoard()) return false;
  const Rect target = at->second.aim(*boards.getBoard());
  if (target.size != Size()) aimGuide(target);
  return true;
}
