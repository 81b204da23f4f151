#pragma once
#include <functional>
#include <vector>

#include "Classes/lib/game.h"

class Thinker;

// The nodes of behaviour trees. `words.h` has functions to write a tree.

namespace BehaviorTree {

// The numbers of both policies are also used in files.
enum BEHAVIOR_STATUS : int { BEHAVIOR_SUCCESS = 0, BEHAVIOR_FAILURE = 1, BEHAVIOR_RUNNING = 2 };
enum FAILURE_POLICY : int { FAIL_WHEN_ONE_FAILS = 0, FAIL_WHEN_ALL_FAIL = 1 };
enum SUCCESS_POLICY : int { SUCCEED_WHEN_ONE_SUCCEEDS = 0, SUCCEED_WHEN_ALL_SUCCEED = 1 };

/// A node in the tree of one fighter. It keeps its progress.
class BehaviorTreeNode : public Object {
 public:
  /// Runs the node. After BEHAVIOR_RUNNING, the next call continues where this one stopped.
  virtual BEHAVIOR_STATUS execute(Thinker& owner) = 0;
  virtual void init() {}  ///< resets the node
};

/// A condition or an action: a function that is called in each run.
class Leaf final : public BehaviorTreeNode {
 public:
  using Do = std::function<BEHAVIOR_STATUS(Thinker&)>;
  explicit Leaf(Do act) : do_(std::move(act)) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override { return do_(owner); }

 private:
  const Do do_;
};

/// Runs a given number of times, then always returns the same result.
class After final : public BehaviorTreeNode {
 public:
  After(BEHAVIOR_STATUS answer, int total) : answer_(answer), total_(total), remaining_(total) {}
  BEHAVIOR_STATUS execute(Thinker&) override { return remaining_ == 0 ? answer_ : (--remaining_, BEHAVIOR_RUNNING); }
  void init() override { remaining_ = total_; }

 private:
  const BEHAVIOR_STATUS answer_;
  const int total_;
  int remaining_;
};

/// Runs for a given number of seconds. Resetting the nodes above doesn't change that.
class Pause final : public BehaviorTreeNode {
 public:
  explicit Pause(float seconds) : seconds_(seconds) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override;

 private:
  const float seconds_;
  float elapsed_ = 0;
};

class BehaviorTreeInternalNode : public BehaviorTreeNode {
 public:
  virtual void addChild(Ref<BehaviorTreeNode> child) { children_.push_back(std::move(child)); }
  size_t getChildrenCount() const { return children_.size(); }
  void init() override {
    for (const auto& child : children_) child->init();
  }

 protected:
  std::vector<Ref<BehaviorTreeNode>> children_;
};

// --- Nodes with several children

/// Runs its children one after the other, until one fails.
class SequentialNode final : public BehaviorTreeInternalNode {
 public:
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  int cursor_ = -1;  // -1: starts from the first child
};

/// Runs the first child that doesn't fail, and continues with that child in the next run. If it succeeds there, the
/// node starts again from the first child.
class PriorityNode final : public BehaviorTreeInternalNode {
 public:
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  int cursor_ = -1;
};

/// Runs all children each time, except those that have succeeded. With FAIL_WHEN_ALL_FAIL, a child that fails runs
/// once more in the same call, and again in later calls.
class ParallelNode final : public BehaviorTreeInternalNode {
 public:
  ParallelNode(FAILURE_POLICY failure, SUCCESS_POLICY success) : failurePolicy_(failure), successPolicy_(success) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  BEHAVIOR_STATUS judge() const;

  const FAILURE_POLICY failurePolicy_;
  const SUCCESS_POLICY successPolicy_;
  std::vector<BEHAVIOR_STATUS> statuses_;  // one for each child; empty before `init`
};

/// Runs a random child. Fails if it has none.
class ProbabilityNode final : public BehaviorTreeInternalNode {
 public:
  void addChild(Ref<BehaviorTreeNode> child) override { addChild(std::move(child), 1); }
  void addChild(Ref<BehaviorTreeNode> child, float weight);
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  BehaviorTreeNode* pickChild() const;

  std::vector<float> weights_;
  float weightTotal_ = 0;
  BehaviorTreeNode* running_ = nullptr;  // one of the children
};

// --- Nodes with one child. Further children are ignored; without a child they succeed.

/// Repeats its child until it has succeeded a given number of times. Fails if the child fails.
class RepeatNode final : public BehaviorTreeInternalNode {
 public:
  static constexpr int kForever = -1;
  explicit RepeatNode(int target) : target_(target) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  const int target_;
  int count_ = 0;
};

/// Fails after its child has ended a given number of times.
class CountLimitNode final : public BehaviorTreeInternalNode {
 public:
  CountLimitNode(int limit, bool resetOnInit) : limit_(limit), resetOnInit_(resetOnInit) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  const int limit_;
  const bool resetOnInit_;
  int count_ = 0;
};

/// Fails once its child has returned BEHAVIOR_RUNNING a given number of times.
class TrySpecifiedTimes final : public BehaviorTreeInternalNode {
 public:
  explicit TrySpecifiedTimes(unsigned times) : times_(times) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  const unsigned times_;
  unsigned tries_ = 0;
};

class LogicNegation final : public BehaviorTreeInternalNode {
 public:
  BEHAVIOR_STATUS execute(Thinker& owner) override;
};

}  // namespace BehaviorTree
