#include "engine/touch/touch_dispatcher.h"

#include <algorithm>

#include "engine/stage/director.h"

namespace engine {
namespace {

/// Keeps a handler alive during its call; handlers that are no counted objects look after themselves.
Ref<Object> held(TouchHandler* handler) { return dynamic_cast<Object*>(handler); }

bool isOnShow(const Node* node) {
  if (!node || !node->isRunning()) return false;
  for (; node; node = node->getParent())
    if (!node->isVisible()) return false;
  return true;
}

}  // namespace

void TouchDispatcher::add(TouchHandler* handler, int priority, bool swallows) {
  remove(handler);
  auto at = std::find_if(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.priority >= priority; });
  entries_.insert(at, {handler, priority, swallows});
}

void TouchDispatcher::remove(TouchHandler* handler) {
  std::erase_if(entries_, [&](const Entry& e) { return !e.handler || e.handler.get() == handler; });
  for (auto& [finger, touch] : held_)
    std::erase_if(touch.claimers, [&](const auto& claimer) { return claimer.get() == handler; });
}

bool TouchDispatcher::isRegistered(const TouchHandler* handler) const {
  return std::any_of(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.handler.get() == handler; });
}

int TouchDispatcher::getPriority(const TouchHandler* handler) const {
  for (const Entry& entry : entries_)
    if (entry.handler.get() == handler) return entry.priority;
  return 0;
}

void TouchDispatcher::setModal(Node* node, bool modal) {
  std::erase_if(modal_, [&](const auto& known) { return !known || known.get() == node; });
  if (modal) modal_.emplace_back(node);
}

bool TouchDispatcher::isCovered(const TouchHandler& handler) const {
  auto* node = dynamic_cast<const Node*>(&handler);
  return node && std::any_of(modal_.begin(), modal_.end(),
                             [&](const Weak<Node>& cover) { return isOnShow(cover) && node->isDrawnUnder(*cover); });
}

void TouchDispatcher::setEnabled(bool enabled) {
  enabled_ = enabled;
  if (!enabled) cancelAll();
}

void TouchDispatcher::began(int finger, Point place) {
  if (!enabled_ || director().isInTransition() || held_.contains(finger) || (!multiTouch_ && !held_.empty())) return;
  held_[finger].touch = make<Touch>(finger, place);
  const auto entries = entries_;  // handlers come and go while they are asked
  for (const Entry& entry : entries) {
    TouchHandler* handler = entry.handler;
    if (!handler || !isRegistered(handler) || isCovered(*handler)) continue;
    const Ref<Object> alive = held(handler);
    const Ref<Touch> touch = held_[finger].touch;
    const bool claimed = handler->touchBegan(touch);
    if (!held_.contains(finger)) return;  // cancelled in that very call
    if (!claimed) continue;
    if (isRegistered(handler)) held_[finger].claimers.emplace_back(handler);
    if (entry.swallows) break;
  }
}

void TouchDispatcher::tell(int finger, Call call, bool last) {
  auto at = held_.find(finger);
  if (at == held_.end()) return;
  const Ref<Touch> touch = at->second.touch;
  const auto claimers = at->second.claimers;
  for (const auto& claimer : claimers) {
    TouchHandler* handler = claimer;
    if (!handler || !isRegistered(handler)) continue;
    const Ref<Object> alive = held(handler);
    (handler->*call)(touch);
  }
  if (last) held_.erase(finger);
}

void TouchDispatcher::moved(int finger, Point place) {
  if (auto at = held_.find(finger); at != held_.end()) at->second.touch->moveTo(place);
  tell(finger, &TouchHandler::touchMoved, false);
}

void TouchDispatcher::ended(int finger, Point place) {
  if (auto at = held_.find(finger); at != held_.end()) at->second.touch->moveTo(place);
  tell(finger, &TouchHandler::touchEnded, true);
}

void TouchDispatcher::cancelled(int finger) { tell(finger, &TouchHandler::touchCancelled, true); }

void TouchDispatcher::cancelAll() {
  while (!held_.empty()) cancelled(held_.begin()->first);
}

}  // namespace engine
