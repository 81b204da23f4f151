#pragma once
#include <vector>

#include "engine/core/make.h"
#include "engine/motion/easing.h"

namespace engine {

class Node;
struct NodeActions;

/// Something that happens to a node in time. The ready ones are functions in actions.h; derive from
/// TimedAction for a new one. It runs on one node at a time: copy it for others.
class Action : public Object {
 public:
  static constexpr int kNoTag = -1;
  static constexpr float kRunning = -1;

  /// Begins, from the start, on this node.
  virtual void start(Node& node) {
    node_ = &node;
    ++run_;
  }
  /// Goes on by `seconds`. Answers how many of them were left over at its end, or kRunning.
  virtual float advance(float seconds) = 0;
  /// Ends it where it is; a call inside it may do so.
  virtual void stop() {
    node_ = nullptr;
    ++run_;
  }
  /// A fresh one like it, to run on another node.
  virtual Ref<Action> copy() const = 0;

  bool isStopped() const { return node_ == nullptr; }
  Node* getNode() const { return node_; }
  int getTag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }

 protected:
  Action() = default;
  Action(const Action& other) : Watchable(), Object(), tag_(other.tag_) {}
  /// Another number than before: it was stopped meanwhile, and perhaps started anew.
  unsigned getRun() const { return run_; }

 private:
  int tag_ = kNoTag;
  Node* node_ = nullptr;  // the manager stops it before the node goes
  unsigned run_ = 0;
};

/// An action with an end. It always reaches `progress(1)`, and what a long frame has left over goes
/// to the next step, so that parallel sequences stay in step.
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
    // Sums of frame times may miss the end by rounding; a frame more would be seen.
    constexpr double kRounding = 1e-4;
    elapsed_ += seconds;
    if (elapsed_ + kRounding < duration_) {
      progress(ease_(static_cast<float>(elapsed_) / duration_));
      return kRunning;
    }
    progress(1);
    return std::max(0.f, static_cast<float>(elapsed_ - duration_));
  }

  /// The state at `t`, 0 to 1; easing may ask beyond both ends.
  virtual void progress(float t) = 0;

 private:
  float duration_;
  Ease ease_;
  double elapsed_ = 0;
};

/// Runs the actions of all nodes that use it. The director has one; a battle makes its own and lets
/// its own scheduler call `update` before everything else (Scheduler::kFirst).
class ActionManager final : public Object {
 public:
  bool init() { return true; }
  ~ActionManager() override;

  void run(Node& node, Action* action);
  void stop(Node& node, Action* action);
  void stopAll(Node& node);
  /// One step of every node that is not paused.
  void update(float seconds);

 private:
  friend class Node;
  void forget(Node& node);
  void unlist(NodeActions& actions);

  std::vector<Node*> nodes_;  // those with actions, in order of their first; null where one has left
  int depth_ = 0;
  bool left_ = false;
};

/// What a node keeps for its manager.
struct NodeActions {
  static constexpr size_t kUnlisted = static_cast<size_t>(-1);

  std::vector<Ref<Action>> running;  // null where one was stopped during the step
  size_t place = kUnlisted;          // in the manager's list
  bool paused = false;
  bool stepping = false;

  size_t count() const;
  void step(float seconds);
};

}  // namespace engine
