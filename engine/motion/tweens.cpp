/*
 * Changes node properties over time. `Tween` joins a property, which reads and writes the node,
 * with an interpolation: `start` passes the current value to `begin`, and each `progress` writes
 * the value for t. The functions at the end choose the pairs, so a new tween usually needs only a
 * new property or interpolation. `Value` is the exception, since it passes its numbers to a
 * callback instead of a node.
 */
#include <cmath>

#include "engine/draw/progress_bar.h"
#include "engine/motion/actions.h"
#include "engine/stage/node.h"

/// A tween combines a property of the node with an interpolation.
namespace engine::act {
namespace {

// --- Properties

struct Position {
  static Point get(const Node& node) { return node.getPosition(); }
  static void set(Node& node, Point position) { node.setPosition(position); }
};
struct Rotation {
  static float get(const Node& node) { return node.getRotation(); }
  static void set(Node& node, float degrees) { node.setRotation(degrees); }
};
struct Scale {
  static Point get(const Node& node) { return {node.getScaleX(), node.getScaleY()}; }
  static void set(Node& node, Point scale) { node.setScale(scale.x, scale.y); }
};
struct Tint {
  static Color get(const Node& node) { return node.getColor(); }
  static void set(Node& node, Color color) { node.setColor(color); }
};
struct Opacity {
  static uint8_t get(const Node& node) { return node.getOpacity(); }
  static void set(Node& node, uint8_t opacity) { node.setOpacity(opacity); }
};
// Other nodes read as 0 and ignore `set`, so on them the action only lets time pass.
struct Percentage {  // only progress bars have it
  static float get(Node& node) {
    auto* bar = dynamic_cast<ProgressBar*>(&node);
    return bar ? bar->getPercentage() : 0;
  }
  static void set(Node& node, float percentage) {
    if (auto* bar = dynamic_cast<ProgressBar*>(&node)) bar->setPercentage(percentage);
  }
};

// --- Interpolations. `begin` gets the current value of the node and returns the first one to show.

float mix(float a, float b, float t) { return a + (b - a) * t; }
Point mix(Point a, Point b, float t) { return a + (b - a) * t; }
// Clamping comes before the cast, since converting a float that doesn't fit is undefined. Adding
// .5 rounds: halfway from 255 to 0 is 127.5, which becomes 128.
uint8_t mix(uint8_t a, uint8_t b, float t) {  // easing may use values outside 0 to 1
  return static_cast<uint8_t>(std::clamp(mix(float(a), float(b), t), 0.f, 255.f) + .5f);
}
Color mix(Color a, Color b, float t) { return {mix(a.r, b.r, t), mix(a.g, b.g, t), mix(a.b, b.b, t)}; }

// Heads for a fixed value. Without a `shift`, changes by other code are overwritten in the next
// frame.
template <class Value>
struct To {
  Value to, from{};
  Value begin(Value now) { return from = now; }
  // Returns `to` itself at the end, because `from + (to - from)` may be off by a rounding error.
  Value operator()(float t) const { return t == 1 ? to : mix(from, to, t); }
};

// Adds a fixed difference to the start value. Having `shift` is what makes `Tween` respect changes
// by others.
template <class Value>
struct By {
  Value way, from{};
  Value begin(Value now) { return from = now; }
  Value operator()(float t) const { return from + way * t; }
  void shift(Value difference) { from = from + difference; }
};

// The target is known only at the start: a scale of (2, 3) with factor 2 heads for (4, 6).
struct Times {
  Point factor;
  To<Point> way{};
  Point begin(Point now) {
    way.to = {now.x * factor.x, now.y * factor.y};
    return way.begin(now);
  }
  Point operator()(float t) const { return way(t); }
};

struct ShorterTurn : To<float> {
  // Replaces the start angle by an equal one at most 180 degrees from the target. From 350 to 10,
  // the remainder of 340 is -20, so the turn runs from -10 to 10.
  float begin(float now) { return from = to + std::remainder(now - to, 360.f); }
};

// Ignores the current opacity, so a half transparent node jumps to `from` at the start.
struct Fade {
  uint8_t from, to;
  uint8_t begin(uint8_t) { return from; }
  uint8_t operator()(float t) const { return mix(from, to, t); }
};

struct Bezier {
  Point first, second, end;
  Point from{};
  Point begin(Point now) { return from = now; }
  Point operator()(float t) const {
    const float u = 1 - t;
    // The weights add up to 1; at t = .5 they are 1/8, 3/8, 3/8 and 1/8.
    return from * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + end * (t * t * t);
  }
};

struct Spline {
  std::vector<Point> points;
  float tension;
  // Needs at least one point; `splineTo` and `splineBy` return a wait for an empty list.
  Point begin(Point) { return points.front(); }
  Point operator()(float t) const {
    const auto last = static_cast<int>(points.size()) - 1;
    // Repeats the end points, so that the first and last segment have neighbours, too.
    const auto at = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, last))]; };
    // With 5 points, t = .6 is 2.4 segments: i = 2 and u = .4. At t = 1 the index stays at the
    // last segment with u = 1, which gives the last point.
    const int i = std::clamp(static_cast<int>(t * static_cast<float>(last)), 0, std::max(0, last - 1));
    const float u = t * static_cast<float>(last) - static_cast<float>(i), v = 1 - u;
    // Slopes at both ends of the segment, taken from the neighbouring points. Tension 1 makes them
    // 0, which leaves a straight line.
    const Point leaving = (at(i + 1) - at(i - 1)) * ((1 - tension) / 2);
    const Point arriving = (at(i + 2) - at(i)) * ((1 - tension) / 2);
    return at(i) * (v * v * (1 + 2 * u)) + at(i + 1) * (u * u * (3 - 2 * u)) + leaving * (u * v * v) -
           arriving * (u * u * v);
  }
};

/// A curve relative to the start position of the node.
template <class Curve>
struct Along {
  Curve curve;
  Point from{};
  Point begin(Point now) {
    from = now;
    // The curve starts from the origin here. A Bézier curve thus begins at the node, while a
    // spline whose first point isn't (0, 0) makes it jump by that point.
    return from + curve.begin({});
  }
  Point operator()(float t) const { return from + curve(t); }
  void shift(Point difference) { from += difference; }
};

template <class Property, class Way>
class Tween final : public TimedAction {
 public:
  Tween(float seconds, Way way) : TimedAction(seconds), way_(std::move(way)) {}

  void start(Node& node) override {
    TimedAction::start(node);
    const auto now = Property::get(node);
    shown_ = way_.begin(now);
    // Most interpolations begin with the current value, so the setter is skipped unless the first
    // value differs.
    if (shown_ != now) Property::set(node, shown_);
  }
  // lets the compiler inline `progress`
  float advance(float seconds) override { return TimedAction::advance(seconds); }
  void progress(float t) override {
    // With two relative moves at once, each finds the other's last step as the difference between
    // the node and `shown_`, and shifts its path by it.
    Node& node = *getNode();
    // If other code has moved the node, the whole path moves with it.
    if constexpr (requires { way_.shift(shown_); }) way_.shift(Property::get(node) - shown_);
    // `shown_` must be what was written last, or the next frame would mistake the tween's own step
    // for a foreign one.
    Property::set(node, shown_ = way_(t));
  }
  Ref<Action> copy() const override { return new Tween(*this); }

 private:
  Way way_;
  decltype(Property::get(std::declval<Node&>())) shown_{};
};

class Value final : public TimedAction {
 public:
  // `begin` is never called here, so `from` is set directly. The order in the braces follows the
  // fields of `To`.
  Value(float seconds, float from, float to, Callback<float> set)
      : TimedAction(seconds), way_{to, from}, set_(std::move(set)) {}
  void progress(float t) override { set_(way_(t)); }
  Ref<Action> copy() const override { return new Value(*this); }

 private:
  To<float> way_;
  Callback<float> set_;
};

// Callers name only the property; the interpolation type is deduced.
template <class Property, class Way>
TimedAction* tween(float seconds, Way way) {
  return fresh<Tween<Property, Way>>(seconds, std::move(way));
}

}  // namespace

TimedAction* moveTo(float seconds, Point place) { return tween<Position>(seconds, To<Point>{place}); }
TimedAction* moveBy(float seconds, Point way) { return tween<Position>(seconds, By<Point>{way}); }
TimedAction* scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
TimedAction* scaleTo(float seconds, float x, float y) { return tween<Scale>(seconds, To<Point>{{x, y}}); }
TimedAction* scaleBy(float seconds, float factor) { return scaleBy(seconds, factor, factor); }
TimedAction* scaleBy(float seconds, float x, float y) { return tween<Scale>(seconds, Times{{x, y}}); }
TimedAction* rotateTo(float seconds, float degrees) { return tween<Rotation>(seconds, ShorterTurn{{degrees}}); }
TimedAction* rotateBy(float seconds, float degrees) { return tween<Rotation>(seconds, By<float>{degrees}); }
TimedAction* tintTo(float seconds, Color color) { return tween<Tint>(seconds, To<Color>{color}); }
TimedAction* fadeTo(float seconds, uint8_t opacity) { return tween<Opacity>(seconds, To<uint8_t>{opacity}); }
TimedAction* fadeIn(float seconds) { return tween<Opacity>(seconds, Fade{0, 255}); }
TimedAction* fadeOut(float seconds) { return tween<Opacity>(seconds, Fade{255, 0}); }
TimedAction* progressTo(float seconds, float percentage) { return tween<Percentage>(seconds, To<float>{percentage}); }

TimedAction* bezierTo(float seconds, Point first, Point second, Point end) {
  return tween<Position>(seconds, Bezier{first, second, end});
}
TimedAction* bezierBy(float seconds, Point first, Point second, Point end) {
  return tween<Position>(seconds, Along<Bezier>{{first, second, end}});
}

TimedAction* splineTo(float seconds, std::vector<Point> points, float tension) {
  return points.empty() ? wait(seconds) : tween<Position>(seconds, Spline{std::move(points), tension});
}
TimedAction* splineBy(float seconds, std::vector<Point> points, float tension) {
  return points.empty() ? wait(seconds) : tween<Position>(seconds, Along<Spline>{{std::move(points), tension}});
}

TimedAction* value(float seconds, float from, float to, Callback<float> set) {
  return fresh<Value>(seconds, from, to, std::move(set));
}

}  // namespace engine::act
