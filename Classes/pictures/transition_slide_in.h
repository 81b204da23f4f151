#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/transition.h"

/// For scenes that are drawn in two passes during the transition: behind and in front of the other scene.
class QZTransitionOrderVisitProtocol {
 public:
  virtual ~QZTransitionOrderVisitProtocol() = default;
  virtual void firstVisit(Canvas&) {}
  virtual void finalVisit(Canvas&) {}
};

enum EASE_TYPE { EASE_TYPE_IN = 0, EASE_TYPE_OUT = 1 };

/// The base class for transitions from the top and from the bottom.
class QZTransitionSlideIn : public SlideTransition {
 public:
  bool init(float duration, EASE_TYPE easeType, Scene* scene, From side);
  void draw(Canvas& canvas) override;
  TimedAction* easeActionWithAction(TimedAction* action) override;

 private:
  EASE_TYPE easeType_ = EASE_TYPE_IN;
};

class QZTransitionSlideInT : public QZTransitionSlideIn {
 public:
  static QZTransitionSlideInT* create(float duration, EASE_TYPE easeType, Scene* scene) {
    return make<QZTransitionSlideInT>(duration, easeType, scene, From::top);
  }
};

class QZTransitionSlideInB : public QZTransitionSlideIn {
 public:
  static QZTransitionSlideInB* create(float duration, EASE_TYPE easeType, Scene* scene) {
    return make<QZTransitionSlideInB>(duration, easeType, scene, From::bottom);
  }
};
