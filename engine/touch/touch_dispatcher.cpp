/*
 * Keeps the handlers sorted by priority and, for each finger that is down, a record of who has
 * claimed it. A new finger is offered to a queue built from the sorted list, and its later events
 * go to the claimers. A moving finger without claimers is offered to the catcher instead.
 * Callbacks may add, remove or cancel while a loop is running, so the loops use copies or indices
 * and look at the handler again before each call.
 */
#include "engine/touch/touch_dispatcher.h"

#include <algorithm>

#include "engine/stage/director.h"

namespace engine {

/// A finger on the screen and the handlers that have claimed it.
struct TouchDispatcher::Held : Object {
  Ref<Touch> touch;
  std::vector<Weak<TouchHandler>> claimers;  // null where one was removed
  bool over = false;                         // the touch has ended, and the last callbacks are running
};

void TouchDispatcher::add(TouchHandler* handler, int priority, bool swallows) {
  // An entry with another priority is dropped here and inserted anew below. One with the same
  // priority survives, so only its swallowing changes and it keeps its place.
  std::erase_if(entries_,
                [&](const Entry& e) { return !e.handler || (e.handler == handler && e.priority != priority); });
  auto at = std::find_if(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.handler == handler; });
  if (at != entries_.end()) {
    at->swallows = swallows;
    return;
  }
  // Inserting before the first entry that isn't smaller puts the newest first among equals: adding
  // C with 0 to A (-1) and B (0) gives A, C, B.
  at = std::find_if(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.priority >= priority; });
  entries_.insert(at, {handler, priority, swallows});
}

void TouchDispatcher::remove(TouchHandler* handler) {
  std::erase_if(entries_, [&](const Entry& e) { return !e.handler || e.handler == handler; });
  // Claims are set to null rather than erased, so the index of a `tell` loop that is running stays
  // right.
  for (const auto& held : held_)
    for (auto& claimer : held->claimers)
      if (claimer == handler) claimer = nullptr;
}

bool TouchDispatcher::isRegistered(const TouchHandler* handler) const {
  return std::any_of(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.handler == handler; });
}

int TouchDispatcher::getPriority(const TouchHandler* handler) const {
  for (const Entry& entry : entries_)
    if (entry.handler == handler) return entry.priority;
  return 0;
}

void TouchDispatcher::setModal(Node* node, bool modal) {
  // Erasing first keeps a node from being listed twice, and also drops nodes that no longer exist.
  std::erase_if(modal_, [&](const auto& known) { return !known || known == node; });
  if (modal) modal_.emplace_back(node);
}

bool TouchDispatcher::isCovered(const TouchHandler& handler) const {
  // A handler that isn't a node has no place in the drawing order, so it is never covered.
  auto* node = dynamic_cast<const Node*>(&handler);
  return node && std::any_of(modal_.begin(), modal_.end(), [&](const Weak<Node>& cover) {
           return cover && cover->isOnShow() && node->isDrawnUnder(*cover);
         });
}

/// Adds the next handler to the queue. For a modal node, handlers inside it come first.
void TouchDispatcher::enqueue(const Entry& entry, std::vector<Entry>& queue) const {
  // Walks up the parents, so it is also true for the node itself. That is why the loop below
  // leaves out the entry's own handler.
  const auto isIn = [](const TouchHandler* part, const Node* whole) {
    auto* node = dynamic_cast<const Node*>(part);
    while (node && node != whole) node = node->getParent();
    return node != nullptr;
  };
  const auto isThis = [&](const Entry& other) { return other.handler == entry.handler; };
  // A handler may already be queued because of a modal node around it. With modal M at 0 and
  // button B inside it at 5, M's turn queues B and then M, and B's own turn adds nothing.
  if (std::any_of(queue.begin(), queue.end(), isThis)) return;
  auto* node = dynamic_cast<const Node*>(entry.handler.get());
  if (node && std::count(modal_.begin(), modal_.end(), node))
    for (const Entry& part : entries_)
      if (!isThis(part) && isIn(part.handler, node)) enqueue(part, queue);
  queue.push_back(entry);
}

void TouchDispatcher::setEnabled(bool enabled) {
  enabled_ = enabled;
  if (!enabled) cancelAll();
}

Ref<TouchDispatcher::Held> TouchDispatcher::find(int finger) const {
  // A touch that is over stays in the list during its last callbacks, but it can't be found any
  // more.
  for (const auto& held : held_)
    if (!held->over && held->touch->getId() == finger) return held;
  return nullptr;
}

bool TouchDispatcher::began(int finger, Point place) {
  cancelled(finger);           // the release of this finger was missed
  std::vector<Entry> entries;  // a copy, since handlers may be added or removed in the loop
  for (const Entry& entry : entries_) enqueue(entry, entries);
  return offer(finger, place, entries);
}

bool TouchDispatcher::offer(int finger, Point place, const std::vector<Entry>& entries) {
  // Unclaimed fingers are held too, so without multi-touch a second finger is refused even if
  // nobody wanted the first.
  if (!enabled_ || director().isInTransition() || (!multiTouch_ && !held_.empty())) return false;
  const Ref<Held> held(new Held);
  held->touch = make<Touch>(finger, place);
  // The touch is listed before the handlers are asked, so that a `cancelAll` from within
  // `touchBegan` reaches it as well.
  held_.push_back(held);
  bool anyClaim = false;
  for (const Entry& entry : entries) {
    TouchHandler* handler = entry.handler;
    // Checked at each step, because a handler asked earlier may have removed this one or covered
    // it.
    if (!handler || !isRegistered(handler) || isCovered(*handler)) continue;
    const Ref<Object> alive = keepAlive(handler);
    // A handler that claims the touch and unregisters itself in the same call still counts as a
    // claim, but gets no further events.
    const bool claimed = handler->touchBegan(held->touch), listens = claimed && isRegistered(handler);
    if (held->over) {  // the handler has disabled touches
      // This handler isn't among the claimers yet, so the cancellation that ended the touch has
      // not reached it.
      if (listens) handler->touchCancelled(held->touch);
      return claimed;
    }
    if (listens) held->claimers.emplace_back(handler);
    anyClaim |= claimed;
    if (claimed && entry.swallows) break;
  }
  return anyClaim;
}

void TouchDispatcher::tell(const Held& held, Call call) {
  // If a claimer ends the touch during a move, the flag changes and the loop stops: the others
  // have had their last event and must not get a move after it. In `finish` the flag is set
  // beforehand, so the loop goes on to the end.
  const bool over = held.over;  // a handler may end the touch for all
  for (size_t i = 0; i < held.claimers.size() && held.over == over; ++i) {
    TouchHandler* handler = held.claimers[i];
    if (!handler) continue;
    const Ref<Object> alive = keepAlive(handler);
    (handler->*call)(held.touch);
  }
}

void TouchDispatcher::finish(int finger, Call call) {
  const Ref<Held> held = find(finger);
  if (!held) return;
  // Set before the callbacks, so that a nested call for the same finger finds nothing and no
  // claimer is told twice. The record is erased only afterwards, so `remove` can still reach its
  // claimers.
  held->over = true;
  tell(*held, call);
  std::erase(held_, held);
}

void TouchDispatcher::moved(int finger, Point place) {
  const Ref<Held> held = find(finger);
  if (!held || std::ranges::none_of(held->claimers, &Weak<TouchHandler>::get)) {
    const auto at = std::ranges::find(entries_, catcher_, &Entry::handler);
    if (!catcher_ || at == entries_.end()) return;
    // Drops the record without claimers, if there is one, and starts a new touch at the current
    // position. If the catcher declines, it is asked again at the next move.
    cancelled(finger);
    return void(offer(finger, place, {*at}));
  }
  held->touch->moveTo(place);
  tell(*held, &TouchHandler::touchMoved);
}

void TouchDispatcher::cancelForCovered(Held& held) const {
  for (size_t i = 0; i < held.claimers.size(); ++i) {
    TouchHandler* handler = held.claimers[i];
    if (!handler || !isCovered(*handler)) continue;
    const Ref<Object> alive = keepAlive(handler);
    // Cleared before the call, so that the `touchEnded` that follows in `ended` skips this
    // handler.
    held.claimers[i] = nullptr;
    handler->touchCancelled(held.touch);
  }
}

void TouchDispatcher::ended(int finger, Point place) {
  if (const Ref<Held> held = find(finger)) {
    held->touch->moveTo(place);
    cancelForCovered(*held);
  }
  finish(finger, &TouchHandler::touchEnded);
}

void TouchDispatcher::cancelled(int finger) { finish(finger, &TouchHandler::touchCancelled); }

void TouchDispatcher::cancelAll() {
  // A copy, since each cancellation erases from `held_`.
  const auto all = held_;
  for (const auto& held : all) cancelled(held->touch->getId());
}

}  // namespace engine
