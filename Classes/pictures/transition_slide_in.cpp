/*
 * Draws a sliding transition in which a scene can appear both behind and in front of the other.
 */
#include "Classes/pictures/transition_slide_in.h"

#include "engine/motion/action.h"

bool QZTransitionSlideIn::init(float duration, EASE_TYPE easeType, Scene* scene, From side) {
  easeType_ = easeType;
  return SlideTransition::init(duration, scene, side);
}

TimedAction* QZTransitionSlideIn::easeActionWithAction(TimedAction* action) {
  return action->ease(easeType_ == EASE_TYPE_IN ? ease::in(3) : ease::out(3));
}

void QZTransitionSlideIn::draw(Canvas& canvas) {
  Scene* scenes[] = {getOutgoing(), getIncoming()};
  if (!isIncomingOnTop()) std::swap(scenes[0], scenes[1]);
  QZTransitionOrderVisitProtocol* own[2];
  for (int i : {0, 1}) own[i] = dynamic_cast<QZTransitionOrderVisitProtocol*>(scenes[i]);

  // With one such scene, the order is its firstVisit, the other scene's visit, then its
  // finalVisit. It gets no plain visit.
  for (auto* scene : own)
    if (scene) scene->firstVisit(canvas);
  for (int i : {0, 1})
    if (scenes[i] && !own[i]) scenes[i]->visit(canvas);
  for (auto* scene : own)
    if (scene) scene->finalVisit(canvas);
}
