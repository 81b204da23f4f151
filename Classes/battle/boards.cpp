/*
 * Pauses the fight while a cut-in or a board lies over it. Each reason has its own bit in
 * `rests_`, so ending one pause doesn't end another. Controls and HUD are switched only when the
 * sum of the reasons changes between pause and fight.
 */
#include "Classes/app/global_manager.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/game_scene.h"
#include "Classes/battle/hud/cut_in_animation.h"
#include "Classes/boards/options/option_layer.h"

// What opens over a fight, and why it rests meanwhile.

void QZGameScene::setResting(PauseReason reason, bool rests) {
  const bool rested = isPaused();
  const auto bit = static_cast<unsigned>(reason);
  rests_ = rests ? rests_ | bit : rests_ & ~bit;
  // The old state is the new `enabled`: a fight that rested until now goes on. Once the fight is
  // over, nothing is switched here.
  if (rested != isPaused() && !over_) setEnable(rested);
}

void QZGameScene::setEnable(bool enabled) {
  if (controls_) controls_->setEnabled(enabled);
  if (hud_) hud_->setEnabled(enabled);
}

/// Several may come in the same frame: one picture for all.
void QZGameScene::showCutIn(const Callback<>& ended) {
  constexpr int kAboveHud = 20;
  afterCutIn_.push_back(ended);
  // The first request has already started the picture; this callback just waits in the list.
  if (afterCutIn_.size() > 1) return;
  setResting(PauseReason::CUT_IN, true);
  auto* cutIn = QZCutInAnimation::create(getCurRole()->getData()->id);
  cutIn->setAutoRemoveWhenStopped(true);
  cutIn->showRound(1);
  addChild(cutIn, kAboveHud);
  cutIn->play([this] {
    setResting(PauseReason::CUT_IN, false);
    // The list is emptied before the callbacks run, so one of them can call `showCutIn` again and
    // get a new picture.
    for (const auto& ended : std::exchange(afterCutIn_, {})) ended();
  });
}

void QZGameScene::hudBoardWanted(int board) { switchToBoard(static_cast<BOARD_ENUM>(board), {}); }

bool QZGameScene::switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) {
  if (over_ || !boards_.open(*this, kind, opened)) return false;
  if (kind == BOARD_BAG) hud_->setIsShowedFullBagTip(false);  // he sees for himself
  setResting(PauseReason::BOARD, true);
  return true;
}

void QZGameScene::onComponentTouchedByTag(Layer* board, int tag) {
  if (!dynamic_cast<QZOptionLayer*>(board)) return;
  if (tag == QZOptionLayer::TAG_CONTROL) loadControls();
  if (tag == QZOptionLayer::TAG_CALL_BOARD) QZGlobalManager::sharedManager()->showCallBoard(nullptr, this);
}

void QZGameScene::showFullBagTip() { hud_->showFullBagTip(); }
