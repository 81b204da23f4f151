#include "engine/stage/transition.h"

#include "engine/draw/canvas.h"

namespace engine {

bool Transition::init(float seconds, Scene* incoming) {
  duration_ = seconds;
  incoming_ = incoming;
  return incoming && Scene::init();
}

void Transition::begin(Scene* outgoing) {
  outgoing_ = outgoing;
  incoming_->onEnter();
  onEnter();
}

void Transition::draw(Canvas& canvas) {
  Scene* below = isIncomingOnTop() ? getOutgoing() : getIncoming();
  Scene* above = isIncomingOnTop() ? getIncoming() : getOutgoing();
  if (below) below->visit(canvas);
  if (above) above->visit(canvas);
}

void FadeTransition::onEnter() {
  Transition::onEnter();
  scheduleUpdate();
}

void FadeTransition::update(float seconds) {
  progress_ += getDuration() > 0 ? seconds / getDuration() : 1;
  if (progress_ >= 1) finish();
}

void FadeTransition::draw(Canvas& canvas) {
  const bool leaving = progress_ < .5f;
  if (Scene* scene = leaving ? getOutgoing() : getIncoming()) scene->visit(canvas);
  const float darkness = std::clamp(leaving ? progress_ * 2 : 2 - progress_ * 2, 0.f, 1.f);
  canvas.picture({}, Rect({}, getContentSize()), {}, premultiplied(kBlack, static_cast<uint8_t>(darkness * 255)));
}

}  // namespace engine
