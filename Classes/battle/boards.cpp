#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/game_scene.h"

// What opens over a fight, and why it rests meanwhile.

void QZGameScene::setResting(PauseReason reason, bool rests) {
  const bool rested = isPaused();
  const auto bit = static_cast<unsigned>(reason);
  rests_ = rests ? rests_ | bit : rests_ & ~bit;
  if (rested != isPaused() && !over_) setEnable(rested);
}

void QZGameScene::setEnable(bool enabled) {
  if (controls_) controls_->setEnabled(enabled);
  if (hud_) hud_->setEnabled(enabled);
}

void QZGameScene::hudBoardWanted(int board) { switchToBoard(static_cast<BOARD_ENUM>(board), {}); }

bool QZGameScene::switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) {
  if (over_ || !boards_.open(*this, kind, opened)) return false;
  setResting(PauseReason::BOARD, true);
  return true;
}

void QZGameScene::showFullBagTip() { hud_->showFullBagTip(); }
