#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/color.h"
#include "engine/core/geometry.h"
#include "engine/motion/action.h"

namespace engine {
class Animation;
}

/// Functions that create actions. An action is destroyed at the end of the frame unless a node runs it or something
/// holds it:
///   node->runAction(act::sequence({act::fadeOut(.3f), act::call({this, &X::gone}), act::removeSelf()}));
/// Actions with a duration can be eased:  act::moveBy(.2f, {0, 4})->ease(ease::inOut(.5f))
namespace engine::act {

// --- Tweens. They start from the current value of the node. Relative moves and rotations that run at the same
// --- time add up.
TimedAction* moveTo(float seconds, Point place);
TimedAction* moveBy(float seconds, Point way);
TimedAction* scaleTo(float seconds, float scale);
TimedAction* scaleTo(float seconds, float x, float y);
TimedAction* scaleBy(float seconds, float factor);
TimedAction* scaleBy(float seconds, float x, float y);
TimedAction* rotateTo(float seconds, float degrees);  ///< in the shorter direction
TimedAction* rotateBy(float seconds, float degrees);
TimedAction* tintTo(float seconds, Color color);
TimedAction* fadeTo(float seconds, uint8_t opacity);
TimedAction* fadeIn(float seconds);                        ///< from 0 to 255
TimedAction* fadeOut(float seconds);                       ///< from 255 to 0
TimedAction* progressTo(float seconds, float percentage);  ///< for a ProgressBar

/// A Bézier curve with the control points `first` and `second`.
TimedAction* bezierTo(float seconds, Point first, Point second, Point end);
TimedAction* bezierBy(float seconds, Point first, Point second, Point end);
/// A curve through all points, which starts at the first one. Tension 0 is round, 1 straight.
TimedAction* splineTo(float seconds, std::vector<Point> points, float tension);
TimedAction* splineBy(float seconds, std::vector<Point> points, float tension);

/// Calls `set` in each frame with a value in between, and at the end with `to`.
TimedAction* value(float seconds, float from, float to, Callback<float> set);

/// Plays the animation on a sprite, as many times as its loop count.
TimedAction* animate(Animation* animation);

TimedAction* wait(float seconds);

// --- Instant actions
Action* place(Point place);
Action* show();
Action* hide();
Action* call(Callback<> callback);
Action* removeSelf(bool cleanup = true);

// --- Combinations. Null actions are left out.
Action* sequence(const std::vector<Action*>& steps);
Action* together(const std::vector<Action*>& parts);
Action* repeat(unsigned times, Action* action);
Action* forever(Action* action);

}  // namespace engine::act
