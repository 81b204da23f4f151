#pragma once
#include "Classes/pictures/skeleton_animation.h"

class QZMovableObj;

/// The sprite of an object on a map. It contains the current animation, and what subclasses add.
class QZMovableSpr : public Node {
 public:
  static QZMovableSpr* create(QZMovableObj* object) { return make<QZMovableSpr>(object); }
  virtual bool init(QZMovableObj* object);

  /// Replaces the current animation. `delay` and `startFrame` only apply to frame animations, not to skeletons.
  void setAnimation(QZAnimation* animation, float delay = 0, unsigned startFrame = 0);
  QZAnimation* getAnimation() const { return animation_; }
  QZAnimationClip* getDisplayingClip() const { return animation_ ? animation_->displayClip() : nullptr; }
  void pauseAnimation();
  void resumeAnimtaion();
  /// Hides or shows only the animation, not what subclasses have added.
  void setAnimationVisible(bool visible) { pose_->setVisible(visible); }

  /// The centre of frame animations, relative to the object's position. Skeletons don't need it: their origin is at the
  /// feet.
  Point getAnimationOffset() const { return offset_; }
  virtual void setAnimationOffset(Point offset);
  Point getAnimationPlace() const { return pose_->getPosition(); }  ///< the offset in use; (0, 0) for a skeleton
  QZMovableObj* getMovableObj() const { return object_; }

  /// Switches debug outlines of all hitboxes on or off.
  static void setEnableDebugDraw(bool enabled) { showBoxes_ = enabled; }
  void draw(Canvas& canvas) override;

 private:
  Weak<QZMovableObj> object_;
  Ref<Node> pose_;  // parent node of the animation
  Point offset_;
  Ref<QZAnimation> animation_;
  bool paused_ = false;
  static inline bool showBoxes_ = false;
};
