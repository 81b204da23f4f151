/*
 * Keeps a map from a step's number to its board and target. `LessonStep` constants fill it, and
 * `aimLesson` reads it to point the guide. The other functions post events that carry the step's
 * number.
 */
#include "Classes/ui/guide/lesson_step.h"

#include <map>

#include "Classes/ui/guide/guide_layer.h"
#include "engine/motion/actions.h"

namespace {

struct Target {
  BOARD_ENUM board;
  LessonStep::Aim aim;
};

// Being local, the map is created at the first call, so `LessonStep` constants of other files can
// register in any order of initialisation.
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

Rect boxOnStage(const Node& node) {
  const auto [width, height] = node.getContentSize();
  const Point from = node.toWorld({}), way = node.toWorld({width, height}) - from;
  return {from, {way.x, way.y}};
}

void finishLessonStep(unsigned step) {
  events().post(QZGuideSequence::getGuideStepCompleteEventNameByID(step), box(step));
}

void stepAside(unsigned step) { post(GUIDE_SEQUENCE_EVENT_STEP_ASIDE, box(step)); }

void finishLessonStep(unsigned step, Node& next) {
  constexpr float kOpens = .6f;
  stepAside(step);
  // The wait runs on `next`, whose area is measured only afterwards. The guide is aimed before the
  // step's completion is posted.
  next.runAction(act::sequence({act::wait(kOpens), act::call([step, next = &next] {
                                  aimGuide(boxOnStage(*next));
                                  finishLessonStep(step);
                                })}));
}
