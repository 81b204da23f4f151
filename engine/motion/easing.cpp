#include "engine/motion/easing.h"

#include <cmath>
#include <numbers>

namespace engine::ease {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

}  // namespace

Ease in(float rate) {
  return {[](float t, float rate) { return std::pow(t, rate); }, rate};
}

Ease out(float rate) {
  return {[](float t, float rate) { return 1 - std::pow(1 - t, rate); }, rate};
}

Ease inOut(float rate) {
  return {[](float t, float rate) { return t < .5f ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2; },
          rate};
}

Ease sineIn() {
  return {[](float t, float) { return 1 - std::cos(t * kPi / 2); }};
}

Ease sineOut() {
  return {[](float t, float) { return std::sin(t * kPi / 2); }};
}

Ease sineInOut() {
  return {[](float t, float) { return (1 - std::cos(t * kPi)) / 2; }};
}

Ease elasticOut(float period) {
  return {[](float t, float period) { return 1 + std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * kPi / period); },
          period};
}

Ease backOut() {
  constexpr float kTooFar = 1.70158f;  // a tenth of the way
  return {[](float t, float) {
    const float before = t - 1;
    return 1 + before * before * ((kTooFar + 1) * before + kTooFar);
  }};
}

}  // namespace engine::ease
