/*
 * Runs the change between two scenes by one progress value. `begin` shows progress 0 and enters
 * the new scene, then `onEnter` starts a timed action that feeds `setProgress` and at last sets
 * the finished flag. `end` is a separate step that settles both scenes and releases the old one.
 * Subclasses turn the progress into pictures or positions.
 */
#include "engine/stage/transition.h"

#include "engine/draw/canvas.h"
#include "engine/motion/actions.h"

namespace engine {

bool Transition::init(float seconds, Scene* incoming) {
  duration_ = seconds;
  incoming_ = incoming;
  return incoming && Scene::init();
}

void Transition::begin(Scene* outgoing) {
  outgoing_ = outgoing;
  setProgress(0);
  incoming_->onEnter();
  onEnter();
}

void Transition::onEnter() {
  Scene::onEnter();
  TimedAction* way = act::value(duration_, 0, 1, {this, &Transition::setProgress});
  runAction(act::sequence({easeActionWithAction(way), act::call({this, &Transition::finish})}));
}

void Transition::end() {
  setProgress(1);
  // The old scene must still be held here, since `SlideTransition::onExit` resets its position
  // through `getOutgoing`.
  onExit();
  cleanup();
  // Releases the old scene here, so that its resources are freed before `onEnterTransitionFinished` loads new ones.
  if (Ref<Scene> old = std::exchange(outgoing_, nullptr)) {
    old->onExit();
    old->cleanup();
  }
}

void Transition::draw(Canvas& canvas) {
  Scene* below = isIncomingOnTop() ? getOutgoing() : getIncoming();
  Scene* above = isIncomingOnTop() ? getIncoming() : getOutgoing();
  if (below) below->visit(canvas);
  if (above) above->visit(canvas);
}

void FadeTransition::draw(Canvas& canvas) {
  const bool leaving = getProgress() < .5f;
  if (Scene* scene = leaving ? getOutgoing() : getIncoming()) scene->visit(canvas);
  // Progress .25 gives .5, progress .5 gives full black just as the scenes change, and .75 gives
  // .5 again.
  const float darkness = std::clamp(leaving ? getProgress() * 2 : 2 - getProgress() * 2, 0.f, 1.f);
  canvas.picture({}, Rect({}, getContentSize()), {}, premultiplied(kBlack, static_cast<uint8_t>(darkness * 255)));
}

bool SlideTransition::init(float seconds, Scene* incoming, From side) {
  side_ = side;
  return Transition::init(seconds, incoming);
}

void SlideTransition::setProgress(float progress) {
  Transition::setProgress(progress);
  // Both scenes stay one height apart: from the top with height 640, progress .25 puts the new one
  // at 480 and the old one at -160.
  const float height = side_ == From::top ? getContentSize().height : -getContentSize().height;
  getIncoming()->setPosition({0, height * (1 - progress)});
  if (Scene* old = getOutgoing()) old->setPosition({0, -height * progress});
}

void SlideTransition::onExit() {
  if (Scene* old = getOutgoing()) old->setPosition({});  // the scene may be shown again
  Transition::onExit();
}

}  // namespace engine
