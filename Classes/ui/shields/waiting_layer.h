#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// The spinner while the player waits for an answer: it turns in the middle of the screen and takes all touches until
/// an event is posted. Then it goes, and another event says so, with what came along: mostly an error, or nothing.
/// Boards needn't know all that: they `ui::ask` (ask.h).
class QZWaitingLayer : public Layer {
 public:
  static QZWaitingLayer* create(std::string_view triggerEvent) { return make<QZWaitingLayer>(triggerEvent); }
  using Layer::init;
  bool init(std::string_view triggerEvent);

  /// What is posted when the wait for that event is over.
  static std::string watingStoppedEventForTriggerEvent(std::string_view triggerEvent);
  /// Whether one is on stage.
  static bool isWaitingFor(std::string_view triggerEvent);

  void onEnter() override;
  void onExit() override;
  bool touchBegan(Touch*) override { return true; }

 private:
  void close(Object* answer);

  std::string trigger_;
  static inline std::vector<const QZWaitingLayer*> onStage_;
};
