/*
 * Converts a step's record to positions in the current window and to an animation of the hand.
 * `place` shifts rectangles as the low four bits of `target_type` say, and the four bits above
 * them mark interaction steps. `getFingerAction` joins the recorded finger movements into one
 * sequence, with `press` adding the taps and drags.
 */
#include "Classes/ui/guide/guide_step.h"

#include "Classes/ui/guide/guide_sequence.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

namespace {

constexpr Size kDesign{480, 320};
constexpr unsigned kInteraction = 1;
enum Standing : unsigned { AT_RIGHT = 1, SPREAD = 2, AS_WRITTEN = 3 };  // other values: centred
enum Finger : unsigned { PAUSE = 1, MOVE = 2 };                         // other values: press

constexpr float kPressing = .4f;

void press(std::vector<Action*>& acts, const QZGuideStepData::FingerAction& finger, Point start, Point end) {
  if (start == end) {
    // One press takes .8 seconds, and at least one is made: a duration of 2 gives 2 / .8 = 2.5,
    // cut to 2, plus 1 = 3 presses.
    const auto times = static_cast<unsigned>(std::max(0.f, finger.duration) / (2 * kPressing)) + 1;
    acts.insert(
        acts.end(),
        {act::place(start),
         act::repeat(times, act::sequence({act::moveBy(kPressing, {10, 10}), act::moveBy(kPressing, {-10, -10})}))});
  } else {
    // A drag: the hand comes down 10 points onto the start, moves to the end in the given time and
    // lifts again.
    acts.insert(acts.end(), {act::place(start + Point{0, 10}), act::moveBy(kPressing, {0, -10}),
                             act::moveTo(finger.duration, end), act::moveBy(kPressing, {0, 10})});
  }
  acts.push_back(act::fadeOut(kPressing));
}

}  // namespace

bool QZGuideStep::init(const QZGuideStepData* record) {
  data_ = record;
  return record != nullptr;
}

// The shift binds tighter than the mask: 18 >> 4 & 15 is 1, an interaction step, whose low bits 2
// mean SPREAD.
bool QZGuideStep::isInteractionStep() const { return (data_->target_type >> 4 & 15) == kInteraction; }

Point QZGuideStep::getTextPos() const {
  const Size window = director().getWinSize();
  return {data_->text_x + (window.width - kDesign.width) / 2, data_->text_y + (window.height - kDesign.height) / 2};
}

Rect QZGuideStep::place(const Rect& design) const {
  const Size window = director().getWinSize();
  const Point more{window.width - kDesign.width, window.height - kDesign.height};
  switch (data_->target_type & 15) {
    case AS_WRITTEN:
      return design;
    // Scales the centre but keeps the size: in a window 960 wide, a centre at x = 120 moves to
    // 240.
    case SPREAD: {
      const Point centre = design.center();
      return {centre.x * window.width / kDesign.width - design.size.width / 2,
              centre.y * window.height / kDesign.height - design.size.height / 2, design.size.width,
              design.size.height};
    }
    // Keeps the distance to the right edge: in a window 568 wide, x = 400 becomes 488. The height
    // isn't adjusted.
    case AT_RIGHT:
      return {design.origin + Point{more.x, 0}, design.size};
    default:
      return {design.origin + more / 2, design.size};
  }
}

Rect QZGuideStep::getTargetRect() const {
  return place({data_->target_x, data_->target_y, data_->target_w, data_->target_h});
}

Rect QZGuideStep::getTouchableRegion() const {
  // One zero side is enough to fall back to the target. The guide then finds both rectangles equal
  // and moves them together.
  if (data_->touchable_region_w == 0 || data_->touchable_region_h == 0) return getTargetRect();
  return place(
      {data_->touchable_region_x, data_->touchable_region_y, data_->touchable_region_w, data_->touchable_region_h});
}

Action* QZGuideStep::getFingerAction() const {
  if (data_->finger_actions.empty()) return nullptr;
  std::vector<Action*> acts{act::show()};
  for (const auto& finger : data_->finger_actions) {
    const Point start{finger.startX, finger.startY}, end{finger.endX, finger.endY};
    if (finger.kind == PAUSE) {
      acts.insert(acts.end(), {act::hide(), act::wait(finger.duration), act::show()});
      continue;
    }
    // A press ends with a fade-out, so the next movement must make the hand opaque again, also
    // when the sequence repeats.
    acts.push_back(act::fadeIn(0));
    if (finger.kind == MOVE)
      acts.insert(acts.end(), {act::place(start), act::moveTo(finger.duration, end)});
    else
      press(acts, finger, start, end);
  }
  const unsigned times = data_->finger_action_repeat_times;
  // A count of 0 means without end.
  return times ? act::repeat(times, act::sequence(acts)) : act::forever(act::sequence(acts));
}
