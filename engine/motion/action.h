#pragma once
#include <vector>

#include "engine/core/make.h"
#include "engine/motion/easing.h"
#include "engine/time/time_tolerance.h"

namespace engine {

class Node;
struct NodeActions;

/// Something that changes a node over time. actions.h has functions that create the common ones; derive from
/// TimedAction for a new one. An action runs on one node at a time: use a copy for others.
class Action : public Object {
 public:
  static constexpr int kNoTag = -1;
  static constexpr float kRunning = -1;

  /// Starts the action from the beginning on this node.
  virtual void start(Node& node) {
    node_ = &node;
    ++run_;
  }
  /// Advances by `seconds`. Returns how many of them were left over at its end, or kRunning.
  virtual float advance(float seconds) = 0;
  /// Called when the action has ended or is stopped, also during `advance`. To stop an action, call `Node::stopAction`.
  virtual void stop() {
    node_ = nullptr;
    ++run_;
  }
  /// Returns a new action like this one, for another node.
  virtual Ref<Action> copy() const = 0;

  bool isStopped() const { return node_ == nullptr; }
  Node* getNode() const { return node_; }
  int getTag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }

 protected:
  Action() = default;
  Action(const Action& other) : Watchable(), Object(), tag_(other.tag_) {}
  /// Changes when the action is stopped or restarted.
  unsigned getRun() const { return run_; }

 private:
  int tag_ = kNoTag;
  Node* node_ = nullptr;  // the manager stops the action before the node is destroyed
  unsigned run_ = 0;
};

/// An action with a duration. It ends with `progress(1)`, unless it is stopped. The time left over from a long frame
/// counts for the next step of a sequence, so parallel sequences stay synchronous.
class TimedAction : public Action {
 public:
  explicit TimedAction(float seconds) : duration_(seconds > 0 ? seconds : 0) {}

  float getDuration() const { return duration_; }
  TimedAction* ease(Ease ease) {
    ease_ = ease;
    return this;
  }

  void start(Node& node) override {
    Action::start(node);
    elapsed_ = 0;
  }
  float advance(float seconds) override {
    elapsed_ += seconds;
    if (elapsed_ + kTimeTolerance < duration_) {
      progress(ease_(static_cast<float>(elapsed_) / duration_));
      return kRunning;
    }
    progress(1);
    return std::max(0.f, static_cast<float>(elapsed_ - duration_));
  }

  /// Sets the state at `t`, from 0 to 1. Easing may use values outside this range.
  virtual void progress(float t) = 0;

 private:
  float duration_;
  Ease ease_;
  double elapsed_ = 0;
};

/// Runs the actions of all nodes that use it. The director has one. A battle creates its own, and its scheduler calls
/// `update` before everything else (Scheduler::kFirst).
class ActionManager final : public Object {
 public:
  bool init() { return true; }
  ~ActionManager() override;

  void run(Node& node, Action* action);
  void stop(Node& node, Action* action);
  void stopAll(Node& node);
  /// Advances the actions of all nodes that aren't paused.
  void update(float seconds);

 private:
  friend class Node;
  void forget(Node& node);
  void unlist(NodeActions& actions);

  std::vector<Node*> nodes_;  // all nodes with actions, in the order of their first action; null: removed
  int depth_ = 0;
  bool hasGaps_ = false;
};

/// The actions of one node.
struct NodeActions {
  static constexpr size_t kUnlisted = static_cast<size_t>(-1);

  std::vector<Ref<Action>> running;  // null where one was stopped during the step
  size_t place = kUnlisted;          // index in the manager's list
  bool paused = false;
  bool stepping = false;

  size_t count() const;
  void step(float seconds);
};

}  // namespace engine
