/*
 * Runs the inner nodes of a behaviour tree. A call of execute goes down from a node to its
 * children, and each status comes back to the parent, which goes on, starts over or passes it up.
 * Progress such as cursor_, count_ or running_ stays in the nodes between calls, so that a later
 * call can resume. Overrides of init clear a node's own progress and call
 * BehaviorTreeInternalNode::init, without which the nodes below would keep theirs.
 */
#include "Classes/ai/nodes.h"

#include <algorithm>

#include "Classes/ai/thinker.h"
#include "Classes/lib/random.h"

namespace BehaviorTree {

BEHAVIOR_STATUS Pause::execute(Thinker& owner) {
  elapsed_ += owner.getCurrStepDeltaTime();
  // With 0.25 seconds and steps of 0.1, two runs return BEHAVIOR_RUNNING and the third, at 0.3,
  // succeeds. The surplus is dropped.
  if (elapsed_ <= seconds_) return BEHAVIOR_RUNNING;
  elapsed_ = 0;
  return BEHAVIOR_SUCCESS;
}

void SequentialNode::init() {
  cursor_ = -1;
  BehaviorTreeInternalNode::init();
}

BEHAVIOR_STATUS SequentialNode::execute(Thinker& owner) {
  if (cursor_ < 0) init(), cursor_ = 0;
  for (; cursor_ < static_cast<int>(children_.size()); ++cursor_) {
    const BEHAVIOR_STATUS status = children_[static_cast<size_t>(cursor_)]->execute(owner);
    // After a failure, the next run resets all children and starts from the first.
    // BEHAVIOR_RUNNING keeps the cursor, so children that have succeeded aren't run again.
    if (status == BEHAVIOR_FAILURE) cursor_ = -1;
    if (status != BEHAVIOR_SUCCESS) return status;
  }
  cursor_ = -1;
  return BEHAVIOR_SUCCESS;
}

void PriorityNode::init() {
  cursor_ = -1;
  BehaviorTreeInternalNode::init();
}

BEHAVIOR_STATUS PriorityNode::execute(Thinker& owner) {
  bool goesOn = cursor_ >= 0;
  if (!goesOn) init(), cursor_ = 0;
  for (; cursor_ < static_cast<int>(children_.size()); ++cursor_, goesOn = false) {
    const BEHAVIOR_STATUS status = children_[static_cast<size_t>(cursor_)]->execute(owner);
    if (status == BEHAVIOR_FAILURE) continue;
    // A child that succeeds in the run that reached it keeps the cursor. If A fails and B
    // succeeds, the next run starts with B and doesn't ask A; if B succeeds again, the run after
    // that starts with A.
    if (status == BEHAVIOR_SUCCESS && goesOn) cursor_ = -1;
    return status;
  }
  cursor_ = -1;
  return children_.empty() ? BEHAVIOR_SUCCESS : BEHAVIOR_FAILURE;
}

void ParallelNode::init() {
  BehaviorTreeInternalNode::init();
  statuses_.assign(children_.size(), BEHAVIOR_RUNNING);
}

BEHAVIOR_STATUS ParallelNode::execute(Thinker& owner) {
  if (statuses_.empty()) init();
  for (size_t i = 0; i < children_.size(); ++i) {
    BEHAVIOR_STATUS& status = statuses_[i];
    if (status == BEHAVIOR_RUNNING) status = children_[i]->execute(owner);
    if (status != BEHAVIOR_FAILURE) continue;
    // Returns at once, so the children after this one don't run in this call.
    if (failurePolicy_ == FAIL_WHEN_ONE_FAILS) return init(), BEHAVIOR_FAILURE;
    if (failurePolicy_ == FAIL_WHEN_ALL_FAIL) status = children_[i]->execute(owner);
  }
  const BEHAVIOR_STATUS all = judge();
  if (all != BEHAVIOR_RUNNING) init();
  return all;
}

// One success is checked first, so it outweighs failures. If all must succeed or all must fail,
// two successes and one failure give BEHAVIOR_RUNNING, and the failed child gets another try in
// the next run.
BEHAVIOR_STATUS ParallelNode::judge() const {
  const auto are = [&](BEHAVIOR_STATUS status) { return std::count(statuses_.begin(), statuses_.end(), status); };
  const auto all = static_cast<std::ptrdiff_t>(statuses_.size()), good = are(BEHAVIOR_SUCCESS);
  if (successPolicy_ == SUCCEED_WHEN_ONE_SUCCEEDS && good > 0) return BEHAVIOR_SUCCESS;
  if (failurePolicy_ == FAIL_WHEN_ALL_FAIL && are(BEHAVIOR_FAILURE) == all) return BEHAVIOR_FAILURE;
  return successPolicy_ == SUCCEED_WHEN_ALL_SUCCEED && good == all ? BEHAVIOR_SUCCESS : BEHAVIOR_RUNNING;
}

void ProbabilityNode::addChild(Ref<BehaviorTreeNode> child, float weight) {
  // The qualified call matters: the virtual addChild with one argument would lead back here
  // without end.
  BehaviorTreeInternalNode::addChild(std::move(child));
  weights_.push_back(weight);
  weightTotal_ += weight;
}

void ProbabilityNode::init() {
  running_ = nullptr;
  BehaviorTreeInternalNode::init();
}

BEHAVIOR_STATUS ProbabilityNode::execute(Thinker& owner) {
  if (children_.empty()) return BEHAVIOR_FAILURE;
  BehaviorTreeNode* one = running_ ? running_ : pickChild();
  const BEHAVIOR_STATUS status = one->execute(owner);
  running_ = status == BEHAVIOR_RUNNING ? one : nullptr;
  return status;
}

// With weights 1, 3 and 6 and a draw of 3.5, the first child leaves 2.5, which is within 3, so the
// second is picked. The last child takes whatever remains, also after rounding errors.
BehaviorTreeNode* ProbabilityNode::pickChild() const {
  float left = qzBetween(0, weightTotal_);
  size_t i = 0;
  while (i + 1 < children_.size() && left > weights_[i]) left -= weights_[i++];
  return children_[i];
}

void RepeatNode::init() {
  count_ = 0;
  BehaviorTreeInternalNode::init();
}

BEHAVIOR_STATUS RepeatNode::execute(Thinker& owner) {
  if (children_.empty()) return BEHAVIOR_SUCCESS;
  const BEHAVIOR_STATUS status = children_.front()->execute(owner);
  // With kForever a success is never passed up. Only a success counts: a target of 3 gives
  // BEHAVIOR_RUNNING twice, then BEHAVIOR_SUCCESS.
  if (status != BEHAVIOR_SUCCESS || target_ == kForever) return status == BEHAVIOR_SUCCESS ? BEHAVIOR_RUNNING : status;
  if (++count_ != target_) return BEHAVIOR_RUNNING;
  init();
  return BEHAVIOR_SUCCESS;
}

void CountLimitNode::init() {
  // Without resetOnInit_, the count outlasts resets by the nodes above.
  if (resetOnInit_) count_ = 0;
  BehaviorTreeInternalNode::init();
}

BEHAVIOR_STATUS CountLimitNode::execute(Thinker& owner) {
  if (count_ == limit_) return BEHAVIOR_FAILURE;
  const BEHAVIOR_STATUS status = children_.empty() ? BEHAVIOR_SUCCESS : children_.front()->execute(owner);
  // Success and failure both count. Only the child is reset here; this class's own init could
  // clear the count, and the limit would never be reached.
  if (status != BEHAVIOR_RUNNING) ++count_, BehaviorTreeInternalNode::init();
  return status;
}

void TrySpecifiedTimes::init() {
  tries_ = 0;
  BehaviorTreeInternalNode::init();
}

BEHAVIOR_STATUS TrySpecifiedTimes::execute(Thinker& owner) {
  if (tries_ == times_) return BEHAVIOR_FAILURE;
  const BEHAVIOR_STATUS status = children_.empty() ? BEHAVIOR_SUCCESS : children_.front()->execute(owner);
  // Adds 1 for BEHAVIOR_RUNNING, otherwise 0. Only init clears the tries, so a node that has used
  // them up fails until it is reset.
  tries_ += status == BEHAVIOR_RUNNING;
  return status;
}

BEHAVIOR_STATUS LogicNegation::execute(Thinker& owner) {
  // A missing child counts as failed, so the negation succeeds.
  const BEHAVIOR_STATUS status = children_.empty() ? BEHAVIOR_FAILURE : children_.front()->execute(owner);
  return status == BEHAVIOR_RUNNING   ? BEHAVIOR_RUNNING
         : status == BEHAVIOR_SUCCESS ? BEHAVIOR_FAILURE
                                      : BEHAVIOR_SUCCESS;
}

}  // namespace BehaviorTree
