#pragma once
#include "Classes/pictures/skeleton_animation.h"

class QZMovableObj;

/// The picture of a thing on the map: the animation that it plays, and what subclasses add.
class QZMovableSpr : public Node {
 public:
  static QZMovableSpr* create(QZMovableObj* object) { return make<QZMovableSpr>(object); }
  virtual bool init(QZMovableObj* object);

  /// A frame animation plays from that frame after the delay; a skeleton goes on as it is.
  void setAnimation(QZAnimation* animation, float delay = 0, unsigned startFrame = 0);
  QZAnimation* getAnimation() const { return animation_; }
  QZAnimationClip* getDisplayingClip() const { return animation_ ? animation_->displayClip() : nullptr; }
  void pauseAnimation();
  void resumeAnimtaion();
  /// Hides or shows the animation alone.
  void setAnimationVisible(bool visible) { pose_->setVisible(visible); }

  /// Where frames have their middle. Skeletons know where their feet are.
  Point getAnimationOffset() const { return offset_; }
  virtual void setAnimationOffset(Point offset);
  Point getAnimationPlace() const { return pose_->getPosition(); }  ///< where it stands, whichever it is
  QZMovableObj* getMovableObj() const { return object_; }

  /// Outlines where it can be hit.
  static void setEnableDebugDraw(bool enabled) { showBoxes_ = enabled; }
  void draw(Canvas& canvas) override;

 private:
  Weak<QZMovableObj> object_;
  Ref<Node> pose_;  // where the animation stands
  Point offset_;
  Ref<QZAnimation> animation_;
  bool paused_ = false;
  static inline bool showBoxes_ = false;
};
