#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// The waiting indicator: turns in the middle of the screen and blocks all touches until an event is posted. Then it
/// removes itself and posts another event with the same payload, an error or null. Boards use `ui::ask` instead
/// (ask.h), which lets it wait for several replies.
class QZWaitingLayer : public Layer {
 public:
  static QZWaitingLayer* create(std::string_view triggerEvent) { return make<QZWaitingLayer>(triggerEvent); }
  using Layer::init;
  bool init(std::string_view triggerEvent);

  /// Returns the event that is posted when the wait for `triggerEvent` is over.
  static std::string watingStoppedEventForTriggerEvent(std::string_view triggerEvent);
  /// Returns whether an indicator waits for this event.
  static bool isWaitingFor(std::string_view triggerEvent);

  void onEnter() override;
  void onExit() override;
  bool touchBegan(Touch*) override { return true; }

 private:
  void close(Object* answer);

  std::string trigger_;
  static inline std::vector<const QZWaitingLayer*> onStage_;
};
