#pragma once
#include <functional>
#include <vector>

#include "Classes/lib/game.h"

class Thinker;

// What behaviour trees are made of. `words.h` says how one is written.

namespace BehaviorTree {

// These numbers stand in files, too.
enum BEHAVIOR_STATUS : int { BEHAVIOR_SUCCESS = 0, BEHAVIOR_FAILURE = 1, BEHAVIOR_RUNNING = 2 };
enum FAILURE_POLICY : int { FAIL_WHEN_ONE_FAILS = 0, FAIL_WHEN_ALL_FAIL = 1 };
enum SUCCESS_POLICY : int { SUCCEED_WHEN_ONE_SUCCEEDS = 0, SUCCEED_WHEN_ALL_SUCCEED = 1 };

/// A part of the tree of one owner: it remembers how far it has got.
class BehaviorTreeNode : public Object {
 public:
  /// As long as it is running, it goes on there the next time.
  virtual BEHAVIOR_STATUS execute(Thinker& owner) = 0;
  virtual void init() {}  ///< it begins anew
};

/// A question or an action that is settled at once.
class Leaf final : public BehaviorTreeNode {
 public:
  using Do = std::function<BEHAVIOR_STATUS(Thinker&)>;
  explicit Leaf(Do act) : do_(std::move(act)) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override { return do_(owner); }

 private:
  const Do do_;
};

/// Runs so many times, then always answers the same.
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

/// Runs for so many seconds, whatever becomes of the nodes above it.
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

// --- Of many

/// One child after the other, until one fails.
class SequentialNode final : public BehaviorTreeInternalNode {
 public:
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  int cursor_ = -1;  // -1: it begins anew
};

/// The first child that doesn't fail. When that one has succeeded it goes on with it, not with the first, unless it
/// begins anew.
class PriorityNode final : public BehaviorTreeInternalNode {
 public:
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  int cursor_ = -1;
};

/// All children each time, but for those that have succeeded. Under FAIL_WHEN_ALL_FAIL those that fail try again, the
/// first time at once.
class ParallelNode final : public BehaviorTreeInternalNode {
 public:
  ParallelNode(FAILURE_POLICY failure, SUCCESS_POLICY success) : failurePolicy_(failure), successPolicy_(success) {}
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  BEHAVIOR_STATUS judge() const;

  const FAILURE_POLICY failurePolicy_;
  const SUCCESS_POLICY successPolicy_;
  std::vector<BEHAVIOR_STATUS> statuses_;  // as long as the children are many; none: it has never begun
};

/// A child by chance. Without any it fails.
class ProbabilityNode final : public BehaviorTreeInternalNode {
 public:
  void addChild(Ref<BehaviorTreeNode> child) override { addChild(std::move(child), 1); }
  void addChild(Ref<BehaviorTreeNode> child, float weight);
  BEHAVIOR_STATUS execute(Thinker& owner) override;
  void init() override;

 private:
  BehaviorTreeNode* draw() const;

  std::vector<float> weights_;
  float weightTotal_ = 0;
  BehaviorTreeNode* running_ = nullptr;  // one of the children
};

// --- Of one. Others are never asked; without one they succeed.

/// Until it has succeeded so many times.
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

/// Fails from then on when it has come to an end so many times.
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

/// Gives up when it has been running so many times.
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
