/*
 * Turns constant descriptions of behaviour trees into nodes. The functions for combinations and
 * leaves return closures that create nothing until `grow` calls them with an owner, so one
 * description gives each owner separate nodes. A part may grow to null for an owner, and that null
 * passes upwards until a combination that needs only one child absorbs it.
 */
#include "Classes/ai/words.h"

#include "Classes/ai/thinker.h"

namespace BehaviorTree {
namespace {

enum Needs { NEEDS_ALL, NEEDS_ONE };

/// Creates a node with children. Returns null if required children were left out. A node that was written without
/// children is created.
template <class Node, class... Values>
Branch inner(Branches parts, Needs needs, Values... values) {
  return [=](Thinker& owner) -> Ref<BehaviorTreeNode> {
    const Ref<Node> node(new Node(values...));
    for (const Branch& part : parts)
      if (Ref<BehaviorTreeNode> child = grow(part, owner)) node->addChild(std::move(child));
    const size_t left = node->getChildrenCount();
    // With three parts of which one grew to null, `left` is 2: NEEDS_ALL returns null, NEEDS_ONE
    // keeps the node with two children.
    return left == parts.size() || (left > 0 && needs == NEEDS_ONE) ? node : nullptr;
  };
}

template <class Node, class... Values>
Branch around(Branch part, Values... values) {
  // An empty `part` must not get into the list: it would count as a part that didn't grow, and the
  // node would be lost instead of created without a child.
  return inner<Node>(part ? Branches{std::move(part)} : Branches{}, NEEDS_ALL, values...);
}

}  // namespace

// Calling an empty std::function would throw, so an empty branch counts as one that doesn't apply.
Ref<BehaviorTreeNode> grow(const Branch& branch, Thinker& owner) { return branch ? branch(owner) : nullptr; }

Branch all(Branches parts) { return inner<SequentialNode>(std::move(parts), NEEDS_ALL); }
Branch any(Branches parts) { return inner<PriorityNode>(std::move(parts), NEEDS_ONE); }
Branch together(Branches parts, FAILURE_POLICY failure, SUCCESS_POLICY success) {
  return inner<ParallelNode>(std::move(parts), NEEDS_ONE, failure, success);
}
Branch repeat(Branch part, int times) { return around<RepeatNode>(std::move(part), times); }
Branch limited(Branch part, int times, bool anew) { return around<CountLimitNode>(std::move(part), times, anew); }
Branch tries(Branch part, unsigned times) { return around<TrySpecifiedTimes>(std::move(part), times); }
Branch no(Branch part) { return around<LogicNegation>(std::move(part)); }

Branch byChance(std::vector<std::pair<float, Branch>> parts) {
  return [=](Thinker& owner) -> Ref<BehaviorTreeNode> {
    const Ref<ProbabilityNode> node(new ProbabilityNode);
    for (const auto& [weight, part] : parts)
      if (Ref<BehaviorTreeNode> child = grow(part, owner)) node->addChild(std::move(child), weight);
    // One remaining child is enough. A child that is left out takes its weight with it.
    return parts.empty() || node->getChildrenCount() > 0 ? node : nullptr;
  };
}

Branch act(Leaf::Do action) {
  return [=](Thinker&) { return Ref(new Leaf(action)); };
}
Branch check(std::function<bool(Thinker&)> holds) {
  // A condition never reports that it is still running, so it is decided in a single call.
  return act([=](Thinker& owner) { return holds(owner) ? BEHAVIOR_SUCCESS : BEHAVIOR_FAILURE; });
}
Branch always(BEHAVIOR_STATUS status) {
  return act([=](Thinker&) { return status; });
}
Branch after(int times, BEHAVIOR_STATUS status) {
  return [=](Thinker&) { return Ref(new After(status, times)); };
}
Branch pause(float seconds) {
  return [=](Thinker&) { return Ref(new Pause(seconds)); };
}

}  // namespace BehaviorTree
