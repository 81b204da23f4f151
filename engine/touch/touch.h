#pragma once
#include "engine/core/make.h"
#include "engine/stage/node.h"

namespace engine {

/// One finger, from landing to lifting. Positions are in points of the stage.
class Touch final : public Object {
 public:
  /// Maximum movement of a tap in points. A longer movement scrolls the view.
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
  /// Returns whether the touch is on the node's content, also if that is rotated or scaled. Returns false where a list
  /// clips the node.
  bool isOn(const Node& node) const;

 private:
  int finger_ = 0;
  Point start_, previous_, place_;
};

/// Receives touches after it is registered with the dispatcher.
class TouchHandler : public virtual Watchable {
 public:
  /// Return true to claim the touch. Only then the other functions are called for it.
  virtual bool touchBegan(Touch*) { return false; }
  virtual void touchMoved(Touch*) {}
  virtual void touchEnded(Touch*) {}
  virtual void touchCancelled(Touch*) {}
};

}  // namespace engine
