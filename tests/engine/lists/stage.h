#pragma once
#include <gtest/gtest.h>

#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {

/// Runs a scene and simulates touches.
struct StageTest : testing::Test {
  StageTest() {
    director().replaceScene(scene);
    frames(1);
  }
  ~StageTest() override {
    scene = nullptr;
    director().clear();
  }

  static void frames(int count) {
    for (int i = 0; i < count; ++i) director().runFrame(1.f / 30);
  }
  void press(Point place, int finger = 0) { director().touches().began(finger, fingers[finger] = place); }
  void move(Point by, int finger = 0) { director().touches().moved(finger, fingers[finger] += by); }
  void release(int finger = 0) { director().touches().ended(finger, fingers[finger]); }
  void tap(Point place) {
    press(place);
    release();
  }
  /// Presses at `from`, and moves by `step` in each of the next frames.
  void drag(Point from, Point step, int steps) {
    press(from);
    for (int i = 0; i < steps; ++i) {
      move(step);
      frames(1);
    }
  }

  Ref<Scene> scene{Scene::create()};
  Point fingers[2];
};

}  // namespace engine
