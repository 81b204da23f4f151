#pragma once

namespace engine {

/// An easing curve from 0 to 1, which may overshoot in between.
///   act::scaleTo(.8f, 1)->ease(ease::elasticOut())
struct Ease {
  // null: linear. A double for the reason given at `Point::direction`
  double (*curve)(double t, double shape) = nullptr;
  float shape = 0;

  float operator()(float t) const { return curve ? static_cast<float>(curve(t, shape)) : t; }
};

namespace ease {

// With a rate above 1 the change starts (in) or ends (out) slowly, below 1 quickly.
Ease in(float rate);
Ease out(float rate);
Ease inOut(float rate);

Ease sineIn();
Ease sineOut();
Ease sineInOut();

/// Swings around the end value; a longer period means fewer swings.
Ease elasticOut(float period = .3f);
/// Overshoots a little and comes back.
Ease backOut();

}  // namespace ease
}  // namespace engine
