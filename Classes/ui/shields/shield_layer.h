#pragma once
#include <vector>

#include "Classes/ui/windows/self_control_resources_layer.h"

/// Blocks the touches that begin in its regions, except for some registered handlers.
class QZShieldLayer : public QZSelfControlResourcesLayer {
 public:
  static QZShieldLayer* create() { return make<QZShieldLayer>(); }
  bool init() override;

  /// In the parent's coordinates.
  void addShieldRegion(const Rect& region) { shielded_.push_back(region); }
  void clearAllShieldRegion() { shielded_.clear(); }

  /// Registers a handler that still gets touches, and returns its index. The handler decides itself which touches it
  /// claims, whatever the region.
  int addUnshieldRegion(const Rect& region, TouchHandler* handler);
  bool isTouchDelegateInUnshieldList(const TouchHandler* handler) const;
  /// Returns whether the handler has claimed a touch that hasn't ended yet.
  bool isTouchDelegateDispatching(const TouchHandler* handler) const;

  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override { forward(touch, &TouchHandler::touchMoved); }
  void touchEnded(Touch* touch) override { finish(touch, &TouchHandler::touchEnded); }
  void touchCancelled(Touch* touch) override { finish(touch, &TouchHandler::touchCancelled); }

  // --- Public API, unused in this repository
  void removeTouchDelegate(TouchHandler* handler);
  void clearAllUnshieldRegion();
  /// While this is off, registered handlers get no touches either.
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
