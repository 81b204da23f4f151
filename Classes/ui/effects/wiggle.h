#pragma once
#include "engine/motion/actions.h"

/// Returns an action that shakes a small picture every few seconds, to draw attention to it.
inline engine::Action* wiggle(float rest) {
  using namespace engine::act;
  return forever(sequence(
      {rotateTo(.1f, 20), rotateTo(.2f, -20), rotateTo(.2f, 20), rotateTo(.2f, -20), rotateTo(.1f, 0), wait(rest)}));
}
