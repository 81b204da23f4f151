/*
 * Keeps a list of observers for each event text and calls them directly from `post`. Removal only
 * blanks an entry, so that indices stay valid during a post; the list is compacted once no post of
 * that topic is running. Removed entries move to a `Gone` list, which dies last, when the topic is
 * consistent again.
 */
#include "engine/core/events.h"

#include <algorithm>

namespace engine {

Events& events() {
  static auto* centre = new Events;  // never destroyed, since observers may unregister during program exit
  return *centre;
}

// The same method with the same `from` keeps its place in the order. Any other repeat, such as a
// lambda, blanks the old entry and appends a new one, which is called after the existing
// observers.
void Events::add(Object* observer, std::string_view text, Handler handler, Object* from) {
  auto at = topics_.find(text);
  if (at == topics_.end()) at = topics_.emplace(text, Topic{}).first;
  Topic& topic = at->second;
  Gone gone;
  for (const Observer& known : topic.observers) {
    if (!known.object) topic.left = true;  // the observer was destroyed without unregistering
    if (known.identity != observer || !known.object) continue;
    const bool sameFrom = known.fromOne == (from != nullptr) && known.from == from;
    if (handler.method && known.handler.method == handler.method && sameFrom) return;
  }
  leave(topic, observer, gone);
  topic.observers.push_back({observer, observer, std::move(handler), from, from != nullptr});
}

void Events::forget(const Object* observer, std::string_view text) {
  Gone gone;
  if (auto at = topics_.find(text); at != topics_.end()) leave(at->second, observer, gone);
}

void Events::forget(const Object* observer) {
  Gone gone;
  for (auto& [text, topic] : topics_) leave(topic, observer, gone);
}

bool Events::isObserving(const Object* observer, std::string_view text) const {
  auto at = topics_.find(text);
  return at != topics_.end() && std::any_of(at->second.observers.begin(), at->second.observers.end(),
                                            [&](const Observer& o) { return o.identity == observer && o.object; });
}

void Events::leave(Topic& topic, const Object* observer, Gone& gone) {
  for (Observer& known : topic.observers)
    if (known.identity == observer) {
      known.identity = nullptr;
      known.object = nullptr;
      topic.left = true;
    }
  sweep(topic, gone);
}

void Events::sweep(Topic& topic, Gone& gone) {
  // In nested posts of one topic, `left` stays set until the outermost one has finished.
  if (topic.posting || !topic.left) return;
  topic.left = false;
  auto& all = topic.observers;
  const auto stay = std::stable_partition(all.begin(), all.end(), [](const Observer& o) { return bool(o.object); });
  gone.insert(gone.end(), std::make_move_iterator(stay), std::make_move_iterator(all.end()));
  all.erase(stay, all.end());
}

void Events::post(std::string_view text, Object* object) {
  auto at = topics_.find(text);
  if (at == topics_.end()) return;
  Topic& topic = at->second;  // topics are never removed
  Ref<Object> payload(object);
  ++topic.posting;
  // The count is fixed here. If the first of 3 observers replaces its handler, entry 0 is blanked
  // and the new entry has index 3, so it waits for the next post.
  for (size_t i = 0, count = topic.observers.size(); i < count; ++i) {
    // A copy, since a handler may add observers, which reallocates the list.
    Ref<Object> observer = topic.observers[i].object.get();
    if (!observer) {
      topic.left = true;
      continue;
    }
    // A destroyed `from` reads as null. Without the check of `object`, it would match a post
    // without a payload.
    if (topic.observers[i].fromOne && (!object || topic.observers[i].from != object)) continue;
    const Handler handler = topic.observers[i].handler;
    if (handler.method)
      (observer->*handler.method)(object);
    else
      (*handler.function)(object);
  }
  --topic.posting;
  Gone gone;
  sweep(topic, gone);
}

}  // namespace engine
