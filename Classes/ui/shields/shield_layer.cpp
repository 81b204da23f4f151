/*
 * Claims touches that begin in the shielded regions and passes them to the registered handlers. A
 * handler that accepts touchBegan() gets an entry in claims_, and later events of that touch go
 * only to handlers with such an entry. Handlers may change both lists while they run, so loops use
 * copies and check the current list before each call.
 */
#include "Classes/ui/shields/shield_layer.h"

#include <algorithm>

bool QZShieldLayer::init() {
  if (!QZSelfControlResourcesLayer::init()) return false;
  setTouchPriority(-25000);
  setTouchEnabled(true);
  return true;
}

// The region is ignored. Adding a known handler again returns its existing index; removing one
// shifts the indices behind it.
int QZShieldLayer::addUnshieldRegion(const Rect&, TouchHandler* handler) {
  auto at = std::find(unshielded_.begin(), unshielded_.end(), handler);
  if (at == unshielded_.end()) at = unshielded_.insert(at, handler);
  return static_cast<int>(at - unshielded_.begin());
}

void QZShieldLayer::removeTouchDelegate(TouchHandler* handler) {
  std::erase_if(unshielded_, [&](const auto& known) { return known == handler; });
  // Without this, the handler would still get the rest of a touch it had claimed.
  std::erase_if(claims_, [&](const Claim& claim) { return claim.handler == handler; });
}

void QZShieldLayer::clearAllUnshieldRegion() {
  unshielded_.clear();
  claims_.clear();
}

bool QZShieldLayer::isTouchDelegateInUnshieldList(const TouchHandler* handler) const {
  // The null check matters because a Weak whose handler is gone would match null.
  return handler && std::count(unshielded_.begin(), unshielded_.end(), handler) > 0;
}

bool QZShieldLayer::isTouchDelegateDispatching(const TouchHandler* handler) const {
  return handler && std::any_of(claims_.begin(), claims_.end(), [&](const Claim& c) { return c.handler == handler; });
}

bool QZShieldLayer::touchBegan(Touch* touch) {
  const Point place = getParent() ? touch->getLocationIn(*getParent()) : touch->getLocation();
  if (std::none_of(shielded_.begin(), shielded_.end(), [&](const Rect& region) { return region.contains(place); }))
    return false;
  if (!forwards_) return true;
  const auto handlers = unshielded_;  // a copy, since touches may change the list
  for (const auto& handler : handlers) {
    // Keeps the handler alive through its own call, which might drop the last reference.
    const Ref<Object> alive = keepAlive(handler.get());
    if (isTouchDelegateInUnshieldList(handler) && handler->touchBegan(touch)) claims_.push_back({touch, handler});
  }
  // Claimed even if no handler wants it: this is what blocks the touch.
  return true;
}

void QZShieldLayer::forward(Touch* touch, Call call) {
  const auto claims = claims_;
  for (const Claim& claim : claims) {
    if (claim.touch != touch || !isTouchDelegateDispatching(claim.handler)) continue;
    const Ref<Object> alive = keepAlive(claim.handler.get());
    (claim.handler->*call)(touch);
  }
}

void QZShieldLayer::finish(Touch* touch, Call call) {
  // Must come first, since forwarding needs the claims. Afterwards, claims on touches that no
  // longer exist go as well.
  forward(touch, call);
  std::erase_if(claims_, [&](const Claim& claim) { return !claim.touch || claim.touch == touch; });
}
