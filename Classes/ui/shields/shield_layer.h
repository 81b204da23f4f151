#pragma once
#include <vector>

#include "Classes/ui/windows/self_control_resources_layer.h"

/// A shield: it takes the touches that begin in its regions away from all that is asked later, but for a few handlers
/// that it lets have them, too.
class QZShieldLayer : public QZSelfControlResourcesLayer {
 public:
  static QZShieldLayer* create() { return make<QZShieldLayer>(); }
  bool init() override;

  /// In the space of its parent.
  void addShieldRegion(const Rect& region) { shielded_.push_back(region); }
  void clearAllShieldRegion() { shielded_.clear(); }

  /// Answers its place in the list. The handler itself says which touches it wants, whatever the region.
  int addUnshieldRegion(const Rect& region, TouchHandler* handler);
  bool isTouchDelegateInUnshieldList(const TouchHandler* handler) const;
  /// Whether it has a running touch.
  bool isTouchDelegateDispatching(const TouchHandler* handler) const;

  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override { forward(touch, &TouchHandler::touchMoved); }
  void touchEnded(Touch* touch) override { finish(touch, &TouchHandler::touchEnded); }
  void touchCancelled(Touch* touch) override { finish(touch, &TouchHandler::touchCancelled); }

  // --- Public API, unused in this repository
  void removeTouchDelegate(TouchHandler* handler);
  void clearAllUnshieldRegion();
  /// Off, nobody gets what the shield takes.
  void setTouchDelegateEnabled(bool enabled) { forwards_ = enabled; }
  bool getTouchDelegateEnabled() const { return forwards_; }

 private:
  struct Claim {
    Weak<Touch> touch;
    Weak<TouchHandler> handler;
  };
  using Call = void (TouchHandler::*)(Touch*);
  void forward(Touch* touch, Call call);
  void finish(Touch* touch, Call call);

  std::vector<Rect> shielded_;
  std::vector<Weak<TouchHandler>> unshielded_;
  std::vector<Claim> claims_;
  bool forwards_ = true;
};
