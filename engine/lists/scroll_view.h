#pragma once
#include <vector>

#include "engine/stage/layer.h"

namespace engine {

class ScrollView;

class ScrollViewDelegate : public virtual Watchable {
 public:
  virtual void scrollViewDidScroll(ScrollView*) {}
};

/// A window onto something larger, which a finger drags about and lets glide. What scrolls is the
/// container with all in it; the view's other children stay where they are.
///
/// The content offset is the container's place in the view: (0, 0) shows its lower left corner,
/// (0, view height − content height) its top. Setting it never clamps; only fingers know limits.
class ScrollView : public Layer {
 public:
  enum class Direction { horizontal, vertical, both };

  static ScrollView* create(Size viewSize, Node* container = nullptr) { return make<ScrollView>(viewSize, container); }
  ScrollView();
  /// Any node may be the container; its lower left corner is what the offset places.
  bool init(Size viewSize, Node* container = nullptr);

  Size getViewSize() const { return Node::getContentSize(); }
  virtual void setViewSize(Size size) { Node::setContentSize(size); }
  Node* getContainer() const { return container_; }
  void setContainer(Node* container);
  /// Of what scrolls, not of the view.
  Size getContentSize() const override;
  void setContentSize(Size size) override;
  Rect getBoundingBox() const override;

  Direction getDirection() const { return direction_; }
  virtual void setDirection(Direction direction) { direction_ = direction; }
  /// Whether the content can be dragged past its ends, from where it springs back.
  bool isBounceable() const { return bounceable_; }
  void setBounceable(bool bounceable) { bounceable_ = bounceable; }
  bool isClippingToBounds() const { return clipping_; }
  void setClippingToBounds(bool clipping) { clipping_ = clipping; }

  Point getContentOffset() const { return container_->getPosition(); }
  void setContentOffset(Point offset, bool animated = false);
  void scrollTo(Point offset, float seconds);  ///< at an even speed
  /// The offsets at which the content's ends meet the view's. A content lower than the view hangs from
  /// the top: there, both are the same.
  Point getMinOffset() const;
  Point getMaxOffset() const;
  /// Brings the content back between its ends, in the directions in which it scrolls.
  void relocateContainer(bool animated);
  void stopMoving();  ///< where it is

  /// Called after every move of the content. Overrides call the base, which tells the delegate. Who
  /// moves the container by an action of its own calls it, too.
  virtual void didScroll();
  ScrollViewDelegate* getDelegate() const { return delegate_; }
  void setDelegate(ScrollViewDelegate* delegate) { delegate_ = delegate; }

  /// The fingers on it; the first one leads.
  const std::vector<Ref<Touch>>& getTouches() const { return touches_; }
  bool isDragging() const { return !touches_.empty(); }
  /// Whether the finger has moved the content, and so is no tap.
  bool isTouchMoved() const { return touchMoved_; }
  /// How far the content goes in a frame. A point or less in `didScroll` = it comes to rest.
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
  /// How far fingers and gliding may take the content: when it bounces, a fifth of the view past its ends.
  virtual Point getMinDragOffset() const;
  virtual Point getMaxDragOffset() const;
  /// The last finger has left: the content glides on.
  virtual void letGo();
  /// One frame of gliding. It ends when the scroll distance is a point or less.
  virtual void glide();
  void setScrollDistance(Point distance) { scrollDistance_ = distance; }
  /// The part of this step that the drag limits allow.
  Point allowed(Point step) const;
  /// Gliding, or on its way to an offset.
  bool isMoving() const { return !isDragging() && isScheduled(&ScrollView::move); }
  /// The content has another size, and should be shifted by this much. What is in motion goes on, but
  /// nothing stays past the ends.
  void contentResized(Point shift);
  /// Forgets the fingers: they were cancelled, or it may hear no more of them.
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
  int framesAtRest_ = 0;  // since the finger last moved
  Way way_;               // to an offset; 0 seconds long when there is none
  Point left_;            // where the last frame left the content
};

}  // namespace engine
