/*
 * Builds easing curves as a plain function pointer plus one number. The lambdas can't capture
 * anything, or they wouldn't convert to a pointer, so the rate or period is stored in `shape` and
 * handed back on each call.
 */
#include "engine/motion/easing.h"

#include <cmath>
#include <numbers>

namespace engine::ease {
namespace {

constexpr double kPi = std::numbers::pi;

}  // namespace

Ease in(float rate) {
  return {[](double t, double rate) { return std::pow(t, rate); }, rate};
}

Ease out(float rate) {
  return {[](double t, double rate) { return 1 - std::pow(1 - t, rate); }, rate};
}

// With rate 2, t = .25 gives .125 and t = .75 gives .875.
Ease inOut(float rate) {
  return {[](double t, double rate) { return t < .5 ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2; },
          rate};
}

Ease sineIn() {
  return {[](double t, double) { return 1 - std::cos(t * kPi / 2); }};
}

Ease sineOut() {
  return {[](double t, double) { return std::sin(t * kPi / 2); }};
}

Ease sineInOut() {
  return {[](double t, double) { return (1 - std::cos(t * kPi)) / 2; }};
}

// Starts at exactly 0, but ends only close to 1: about 1.0005 for a period of .3.
Ease elasticOut(float period) {
  return {
      [](double t, double period) { return 1 + std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * kPi / period); },
      period};
}

Ease backOut() {
  constexpr double kTooFar = 1.70158;  // overshoots by a tenth
  return {[](double t, double) {
    const double before = t - 1;
    return 1 + before * before * ((kTooFar + 1) * before + kTooFar);
  }};
}

}  // namespace engine::ease
