#pragma once
#include "engine/motion/actions.h"

/// A small picture that wants to be noticed shakes itself, rests, and does so again.
inline engine::Action* wiggle(float rest) {
  using namespace engine::act;
  return forever(sequence(
      {rotateTo(.1f, 20), rotateTo(.2f, -20), rotateTo(.2f, 20), rotateTo(.2f, -20), rotateTo(.1f, 0), wait(rest)}));
}
