#pragma once
#include <vector>

#include "engine/stage/layer.h"

namespace engine {

class ScrollView;

class ScrollViewDelegate : public virtual Watchable {
 public:
  virtual void scrollViewDidScroll(ScrollView*) {}
};

/// A view onto larger content, which can be dragged and then glides. The content is in the container; other children of
/// the view don't scroll.
///
/// The content offset is the position of the container in the view: (0, 0) shows its lower left corner, (0, view height
/// − content height) its top. Setting the offset isn't limited; only touches are.
class ScrollView : public Layer {
 public:
  enum class Direction { horizontal, vertical, both };

  static ScrollView* create(Size viewSize, Node* container = nullptr) { return make<ScrollView>(viewSize, container); }
  ScrollView();
  /// Any node can be the container. The offset places its lower left corner.
  bool init(Size viewSize, Node* container = nullptr);

  Size getViewSize() const { return Node::getContentSize(); }
  virtual void setViewSize(Size size) { Node::setContentSize(size); }
  Node* getContainer() const { return container_; }
  void setContainer(Node* container);
  /// The size of the content, not of the view.
  Size getContentSize() const override;
  void setContentSize(Size size) override;
  Rect getBoundingBox() const override;

  Direction getDirection() const { return direction_; }
  virtual void setDirection(Direction direction) { direction_ = direction; }
  /// Whether the content can be dragged beyond its ends and springs back.
  bool isBounceable() const { return bounceable_; }
  void setBounceable(bool bounceable) { bounceable_ = bounceable; }
  bool isClippingToBounds() const { return clipping_; }
  void setClippingToBounds(bool clipping) { clipping_ = clipping; }

  Point getContentOffset() const { return container_->getPosition(); }
  void setContentOffset(Point offset, bool animated = false);
  void scrollTo(Point offset, float seconds);  ///< at constant speed
  /// The offsets at which an end of the content meets an end of the view. Content that is smaller than the view is
  /// aligned to the top, and both are the same.
  Point getMinOffset() const;
  Point getMaxOffset() const;
  /// Moves the content back between its ends, in the directions in which it scrolls.
  void relocateContainer(bool animated);
  void stopMoving();  ///< stops at the current offset

  /// Called when the content has scrolled. Overrides must call the base class, which calls the delegate. Code that
  /// moves the container with an action must call this, too.
  virtual void didScroll();
  ScrollViewDelegate* getDelegate() const { return delegate_; }
  void setDelegate(ScrollViewDelegate* delegate) { delegate_ = delegate; }

  /// The touches on the view. The first one scrolls.
  const std::vector<Ref<Touch>>& getTouches() const { return touches_; }
  bool isDragging() const { return !touches_.empty(); }
  /// Returns whether the touch is a drag, and not a tap.
  bool isTouchMoved() const { return touchMoved_; }
  /// Returns how fast the content moves, in points per frame. While it glides, a point or less in `didScroll` means
  /// that the movement is about to end.
  Point getScrollDistance() const { return scrollDistance_; }

  void visit(Canvas& canvas) override;
  bool cutsOff(Point world) const override;
  void onExit() override;
  void setTouchEnabled(bool enabled) override;
  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;
  void touchCancelled(Touch* touch) override;

 protected:
  /// The limits for dragging and gliding: with `bounceable`, a fifth of the view beyond the ends.
  virtual Point getMinDragOffset() const;
  virtual Point getMaxDragOffset() const;
  /// Called when the last touch ends. Lets the content glide, or moves it back between its ends.
  virtual void letGo();
  /// Moves the content by one frame of gliding. It stops when the scroll distance is a point or less.
  virtual void glide();
  void setScrollDistance(Point distance) { scrollDistance_ = distance; }
  /// Returns the part of the step within the drag limits.
  Point allowed(Point step) const;
  /// Returns whether the content is gliding or scrolling to an offset.
  bool isMoving() const { return !isDragging() && isScheduled(&ScrollView::move); }
  /// Call this when the content size has changed. Moves the content by `shift`, but not beyond its ends. Movements
  /// continue. Doesn't call `didScroll`.
  void contentResized(Point shift);
  /// Forgets all touches, because they were cancelled or won't be reported any more.
  virtual void dropTouches();

 private:
  struct Way {
    Point from, to;
    float seconds = 0, gone = 0;
  };

  Point inRange(Point offset) const;
  bool isSlow() const;
  void startMoving();
  void move(float seconds);
  void followWay(float seconds);
  void arrive();
  void settle();
  bool isDrag(Point way) const;

  Ref<Node> container_;
  Weak<ScrollViewDelegate> delegate_;
  Direction direction_ = Direction::both;
  bool bounceable_ = true;
  bool clipping_ = true;
  bool touchMoved_ = false;
  std::vector<Ref<Touch>> touches_;
  Point scrollDistance_;
  int framesAtRest_ = 0;  // frames since the last move of the touch
  Way way_;               // scrolling to an offset; `seconds` is 0 if there is none
  Point lastOffset_;      // offset after the last frame, to notice that other code has moved the content
};

}  // namespace engine
