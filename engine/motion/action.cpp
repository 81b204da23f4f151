/*
 * Advances the actions of nodes that aren't paused and drops those that have ended. Actions may
 * stop others or remove nodes while the lists are being walked, so entries are then set to null
 * instead of being erased, and the lists are compacted afterwards. Each listed node stores its
 * index in `nodes_` as `place`, which must be kept up to date.
 */
#include "engine/motion/action.h"

#include <algorithm>

#include "engine/stage/node.h"

namespace engine {

size_t NodeActions::count() const {
  return static_cast<size_t>(std::count_if(running.begin(), running.end(), [](const auto& a) { return bool(a); }));
}

void NodeActions::step(float seconds) {
  stepping = true;
  bool ended = false;
  // actions that are added during the loop advance from the next step on
  for (size_t i = 0, count = running.size(); i < count; ++i) {
    Ref<Action> action = running[i];
    // An action that was stopped during its own `advance` has left a null here and must not be
    // stopped twice.
    if (action && action->advance(seconds) >= 0 && running[i]) {
      action->stop();
      running[i] = nullptr;
    }
    ended |= !running[i];
  }
  stepping = false;
  if (ended) std::erase_if(running, [](const auto& action) { return !action; });
}

ActionManager::~ActionManager() {
  for (Node* node : nodes_)
    if (node) {
      stopAll(*node);
      // Another manager would otherwise take the old index for its own and not list the node.
      node->actions_->place = NodeActions::kUnlisted;
    }
}

void ActionManager::run(Node& node, Action* action) {
  // Stopping the action on its former node may drop the last other reference to it.
  Ref<Action> held(action);
  if (Node* before = action->getNode()) before->stopAction(action);
  if (!node.actions_) node.actions_ = std::make_unique<NodeActions>();
  NodeActions& actions = *node.actions_;
  if (actions.count() == 0) actions.paused = !node.awake_;
  if (actions.place == NodeActions::kUnlisted) {
    actions.place = nodes_.size();
    nodes_.push_back(&node);
  }
  actions.running.emplace_back(action);
  action->start(node);
}

void ActionManager::stop(Node& node, Action* action) {
  if (!node.actions_) return;
  auto& running = node.actions_->running;
  auto at = std::find_if(running.begin(), running.end(), [&](const auto& a) { return a && a.get() == action; });
  if (at == running.end()) return;
  Ref<Action> stopped = std::move(*at);
  *at = nullptr;
  if (!node.actions_->stepping) running.erase(at);
  stopped->stop();
}

void ActionManager::stopAll(Node& node) {
  if (!node.actions_) return;
  auto& running = node.actions_->running;
  // The size is read each time, so actions that are added by a `stop` are stopped, too.
  for (size_t i = 0; i < running.size(); ++i)
    if (Ref<Action> stopped = std::exchange(running[i], nullptr)) stopped->stop();
  if (!node.actions_->stepping) running.clear();
}

void ActionManager::forget(Node& node) {
  stopAll(node);
  if (node.actions_) unlist(*node.actions_);
}

void ActionManager::unlist(NodeActions& actions) {
  if (actions.place == NodeActions::kUnlisted) return;
  nodes_[std::exchange(actions.place, NodeActions::kUnlisted)] = nullptr;
  hasGaps_ = true;
}

void ActionManager::update(float seconds) {
  Ref<ActionManager> self(this);
  ++depth_;
  for (size_t i = 0, count = nodes_.size(); i < count; ++i) {
    if (!nodes_[i] || nodes_[i]->actions_->paused || nodes_[i]->actions_->stepping) continue;
    Ref<Node> node(nodes_[i]);  // an action may remove the node
    node->actions_->step(seconds);
    // An action may have moved the node to another manager.
    if (nodes_[i] && node->actions_->running.empty()) unlist(*node->actions_);
  }
  // Only the outermost call compacts, because outer loops still use their indices. {A, null, C}
  // becomes {A, C}, and the place of C changes from 2 to 1.
  if (--depth_ > 0 || !std::exchange(hasGaps_, false)) return;
  std::erase(nodes_, nullptr);
  for (size_t i = 0; i < nodes_.size(); ++i) nodes_[i]->actions_->place = i;
}

}  // namespace engine
