#pragma once
#include "engine/stage/node.h"

namespace engine {

/// A node that moves by itself: while it is on stage, its `update` is called every frame.
class AnimatedNode : public Node {
 public:
  void onEnter() override {
    scheduleUpdate();
    Node::onEnter();
  }
  /// Off stage it keeps no timer, for a timer would keep it alive.
  void onExit() override {
    Node::onExit();
    unscheduleUpdate();
  }
  void setScheduler(Scheduler* scheduler) override {
    Node::setScheduler(scheduler);
    if (isRunning()) scheduleUpdate();
  }
};

}  // namespace engine
