#pragma once
#include "engine/stage/node.h"

namespace engine {

/// A node whose `update` is called every frame while it is on stage.
class AnimatedNode : public Node {
 public:
  void onEnter() override {
    scheduleUpdate();
    Node::onEnter();
  }
  /// Remove the timer off stage, since a timer holds its node.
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
