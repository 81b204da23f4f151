#pragma once
#include "engine/core/make.h"
#include "engine/stage/node.h"

namespace engine {

/// One finger, from its landing until it leaves. Places are in points of the stage.
class Touch final : public Object {
 public:
  /// Points that a finger may stray and still tap, where it could scroll as well.
  static constexpr float kTapSlack = 5;

  bool init(int finger, Point place) {
    finger_ = finger;
    start_ = previous_ = place_ = place;
    return true;
  }
  void moveTo(Point place) {
    previous_ = place_;
    place_ = place;
  }

  int getId() const { return finger_; }
  Point getLocation() const { return place_; }
  Point getPreviousLocation() const { return previous_; }
  Point getStartLocation() const { return start_; }
  Point getLocationIn(const Node& node) const { return node.toLocal(place_); }
  Point getPreviousLocationIn(const Node& node) const { return node.toLocal(previous_); }
  /// Whether it lies on the node's content, however that is turned. Never on one scaled to nothing, nor where
  /// the list that it is in has cut it off.
  bool isOn(const Node& node) const;

 private:
  int finger_ = 0;
  Point start_, previous_, place_;
};

/// Hears touches once it is registered with the dispatcher.
class TouchHandler : public virtual Watchable {
 public:
  /// True claims the touch: only claimers hear how it goes on.
  virtual bool touchBegan(Touch*) { return false; }
  virtual void touchMoved(Touch*) {}
  virtual void touchEnded(Touch*) {}
  virtual void touchCancelled(Touch*) {}
};

}  // namespace engine
