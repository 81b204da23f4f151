#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/game_scene.h"
#include "Classes/ui/boards/board_kinds.h"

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
  constexpr int kAboveAll = 9000;
  auto* board = dynamic_cast<Node*>(Creator<QZBoardProtocol>::create(kind));
  if (!board || over_) return false;
  if (board_) board_->removeFromParent();
  board_ = board;
  setResting(PauseReason::BOARD, true);
  opened(board);
  addChild(board, kAboveAll);
  return true;
}

void QZGameScene::showFullBagTip() { hud_->showFullBagTip(); }
