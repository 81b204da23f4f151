#pragma once

namespace engine {

/// How a tween spends its time: a curve from 0 to 1 that may swing beyond both in between.
///   act::scaleTo(.8f, 1)->ease(ease::elasticOut())
struct Ease {
  double (*curve)(double t, double shape) = nullptr;  // none = even; see `Point::direction` for why in double
  float shape = 0;

  float operator()(float t) const { return curve ? static_cast<float>(curve(t, shape)) : t; }
};

namespace ease {

// Rates above 1 begin (in) or end (out) gently, those below 1 with a rush.
Ease in(float rate);
Ease out(float rate);
Ease inOut(float rate);

Ease sineIn();
Ease sineOut();
Ease sineInOut();

/// Springs past the end and back; a longer period swings less often.
Ease elasticOut(float period = .3f);
/// Goes a little too far and comes back.
Ease backOut();

}  // namespace ease
}  // namespace engine
