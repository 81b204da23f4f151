#include "Classes/ui/shields/waiting_layer.h"

#include <algorithm>
#include <limits>

#include "Classes/lib/app_core.h"
#include "Classes/lib/game_events.h"
#include "Classes/net/waits.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool QZWaitingLayer::init(std::string_view triggerEvent) {
  trigger_ = triggerEvent;
  setTouchPriority(std::numeric_limits<int>::min());
  setTouchEnabled(true);
  QZSprite* spinner = picture("tip_waiting.png");
  spinner->runAction(act::forever(act::rotateBy(.1f, 30)));
  lay(*this, {{spinner, at(kCentre)}});
  events().observe(this, trigger_, &QZWaitingLayer::close);
  return true;
}

std::string QZWaitingLayer::watingStoppedEventForTriggerEvent(std::string_view triggerEvent) {
  return triggerEvent == QZ_EVENT_GO_ON ? std::string(QZ_EVENT_WAITING_STOPPED)
                                        : QZ_WAITING_STOPPED_EVENT_FOR_TRIGGER_EVENT(triggerEvent);
}

bool QZWaitingLayer::isWaitingFor(std::string_view triggerEvent) {
  return std::any_of(onStage_.begin(), onStage_.end(), [&](auto* layer) { return layer->trigger_ == triggerEvent; });
}

void QZWaitingLayer::onEnter() {
  Layer::onEnter();
  onStage_.push_back(this);
  director().touches().setEnabled(false);
}

void QZWaitingLayer::onExit() {
  std::erase(onStage_, this);
  if (onStage_.empty()) director().touches().setEnabled(true);
  Layer::onExit();
}

/// Removes itself first, since observers may send the next request at once. If several indicators wait for the same
/// event, only the last one posts the end.
void QZWaitingLayer::close(Object* answer) {
  const bool oneOfSeveral = trigger_ == QZ_EVENT_GO_ON && Question::isAnyAwaited();
  if (oneOfSeveral && !appCore().isGoingToBeKickedOut()) return;
  const Ref<Node> alive(this);
  events().forget(this, trigger_);
  removeFromParent();
  if (!isWaitingFor(trigger_)) events().post(watingStoppedEventForTriggerEvent(trigger_), answer);
}
