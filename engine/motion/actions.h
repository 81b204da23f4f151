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

/// What nodes can be told to do in time. Each call answers a fresh action for one node, which lives
/// until the frame's end unless a node runs it or somebody keeps it:
///   node->runAction(act::sequence({act::fadeOut(.3f), act::call({this, &X::gone}), act::removeSelf()}));
/// Those with a length can be eased:  act::moveBy(.2f, {0, 4})->ease(ease::inOut(.5f))
namespace engine::act {

// --- Tweens, from what the node has when they start. Relative moves and turns that run at the same
// time add up.
TimedAction* moveTo(float seconds, Point place);
TimedAction* moveBy(float seconds, Point way);
TimedAction* scaleTo(float seconds, float scale);
TimedAction* scaleTo(float seconds, float x, float y);
TimedAction* scaleBy(float seconds, float factor);
TimedAction* scaleBy(float seconds, float x, float y);
TimedAction* rotateTo(float seconds, float degrees);  ///< the shorter way round
TimedAction* rotateBy(float seconds, float degrees);
TimedAction* tintTo(float seconds, Color color);
TimedAction* fadeTo(float seconds, uint8_t opacity);
TimedAction* fadeIn(float seconds);                        ///< from 0 to 255, whatever it was
TimedAction* fadeOut(float seconds);                       ///< from 255 to 0, whatever it was
TimedAction* progressTo(float seconds, float percentage);  ///< of a ProgressBar

/// A curve that leaves towards `first` and arrives from `second`.
TimedAction* bezierTo(float seconds, Point first, Point second, Point end);
TimedAction* bezierBy(float seconds, Point first, Point second, Point end);
/// A curve through all points, beginning on the first one. Tension 0 is round, 1 straight.
TimedAction* splineTo(float seconds, std::vector<Point> points, float tension);
TimedAction* splineBy(float seconds, std::vector<Point> points, float tension);

/// Any other value: `set` hears all that lies between.
TimedAction* value(float seconds, float from, float to, Callback<float> set);

/// Plays it on a sprite, as many times as it says.
TimedAction* animate(Animation* animation);

TimedAction* wait(float seconds);

// --- Done at once
Action* place(Point place);
Action* show();
Action* hide();
Action* call(Callback<> callback);
Action* removeSelf(bool cleanup = true);

// --- Put together; null ones are left out.
Action* sequence(const std::vector<Action*>& steps);
Action* together(const std::vector<Action*>& parts);
Action* repeat(unsigned times, Action* action);
Action* forever(Action* action);

}  // namespace engine::act
