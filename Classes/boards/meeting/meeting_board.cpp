/*
 * Does what lobbies and rooms have in common: it passes events to the handlers of the settings,
 * has the latency measured, sends requests and leaves the scene. closeClicked() and leaveAfter()
 * share isLeaving_, so whichever comes first decides how the board is left, and the other does
 * nothing.
 */
#include "Classes/boards/meeting/meeting_board.h"

#include "Classes/app/global_manager.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/stage/scene.h"

using namespace ui;

bool MeetingBoard::init(const CommonSettings& common) {
  if (!FullBoard::init()) return false;
  common_ = common;
  for (const EventHandler& row : common.handlers)
    observe(this, row.event, [this, act = row.act](Object* told) {
      if (isShown()) act(*this, told);
    });
  lay(*this, {{QZWndBgSpr::create(kFrame), at(kCentre, 0, -8)}, {betweenRibbons(common.title), at(kCentre, 0, 118)}});
  constexpr float kNowAndThen = 10;
  if (common_.checkLatency) schedule(&MeetingBoard::checkLatency, kNowAndThen);
  return true;
}

/// Returns whether the board's scene is the running one. During a transition to the next scene it isn't, and the board
/// ignores events.
bool MeetingBoard::isShown() const {
  // A board without a parent is its own root, so it counts as not shown.
  const Node* root = this;
  while (root->getParent()) root = root->getParent();
  return root == static_cast<Node*>(gameStates()._getRunningScene());
}

void MeetingBoard::checkLatency(float) { common_.checkLatency(); }

void MeetingBoard::ask(const std::function<bool()>& request) {
  ui::ask(
      *this, [&] { return request(); }, [](const QZError* error) { showError(error); });
}

void MeetingBoard::closeClicked(Object*) {
  // The exchange returns the former value, so a second tap finds true and does nothing. The comma
  // keeps both calls under the condition.
  if (!std::exchange(isLeaving_, true)) rest(true), common_.leave();
}

void MeetingBoard::leaveAfter(const std::string& why) {
  if (isLeaving_) return;
  isLeaving_ = true;
  rest(true);
  // The board may be gone by the time the tip ends, hence the weak pointer.
  const auto leave = [self = Weak<MeetingBoard>(this)](QZTipLayer*) {
    if (self) self->common_.leave();
  };
  notices().showGameTipWithEndCallback(why, QZTipLayer::TIP_TYPE_UNTOUCHABLE, kWhite, leave, 2);
}
