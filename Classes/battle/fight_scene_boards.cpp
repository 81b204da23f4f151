#include <algorithm>

#include "Classes/app/notices.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/fight_scene.h"
#include "Classes/battle/hud/buff_info_layer.h"
#include "Classes/battle/hud/cut_in_animation.h"
#include "Classes/boards/options/option_layer.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/world/buffs/buff_obj.h"
#include "engine/motion/actions.h"

// Boards over a fight, and pausing it.

void FightScene::setResting(PauseReason reason, bool rests) {
  const bool rested = isPaused();
  // Ending any pause also clears `APP`: a fight that was paused before the app went to the background gets no event
  // when the app returns.
  const unsigned bit = static_cast<unsigned>(reason), away = static_cast<unsigned>(PauseReason::APP);
  rests_ = rests ? rests_ | bit : rests_ & ~(bit | away);
  if (rested != isPaused() && !over_) setEnable(rested);
}

void FightScene::setEnable(bool enabled) {
  if (controls_) controls_->setEnabled(enabled);
  if (hud_) hud_->setEnabled(enabled);
}

/// Shows the cut-in animation. Several requests in the same frame share it.
void FightScene::showCutIn(const Callback<>& ended) {
  constexpr int kAboveHud = 20;
  if (!getCurRole()) return ended();
  afterCutIn_.push_back(ended);
  if (afterCutIn_.size() > 1) return;
  setResting(PauseReason::CUT_IN, true);
  auto* cutIn = QZCutInAnimation::create(getCurRole()->getData()->id);
  cutIn->setAutoRemoveWhenStopped(true);
  const QZLevelSpotInfo* spot = levels().currentSpot();
  cutIn->showRound(spot ? spot->getRound() : 1);
  addChild(cutIn, kAboveHud);
  cutIn->play([this] {
    setResting(PauseReason::CUT_IN, false);
    for (const auto& ended : std::exchange(afterCutIn_, {})) ended();
  });
}

void FightScene::countIn(unsigned seconds) {
  setResting(PauseReason::COUNT_IN, seconds > 0);
  if (seconds == 0) return;
  sounds().playSfx("SfxCount");
  hud_->updateCountdownTip(seconds);
  hud_->setCountdownVisible(true);
  runAction(act::sequence({act::wait(1), act::call([this, seconds] { countIn(seconds - 1); })}));
}

/// Shows the hero's buffs with their remaining times.
void FightScene::hudBuffsTouched(Point place) {
  constexpr int kAboveBoards = 9099;
  const QZRoleObj& hero = *getCurRole();
  auto* list = QZBuffInfoLayer::create();
  if (const Hero& who = getRole()->getHero(); who.getExpMultiple() > 1)
    list->addExpMultiple(who.getExpMultiple(), who.getExpMultipleTime());
  for (const auto& buff : hero.getBuffArray())
    if (buff->isNeedToPutIntoBuffSlot()) list->addBuff(buff->getIconIDInBuffSlot(), buff->getSecondsLeft());
  list->renderBlock();
  const float height = list->getContentSize().height, room = getContentSize().height - height;
  list->setPosition(place.x, std::clamp(place.y - height / 2, 0.f, std::max(room, 0.f)));
  addChild(list, kAboveBoards);
}

void FightScene::hudBoardWanted(int board) { switchToBoard(static_cast<BOARD_ENUM>(board), {}); }

/// Closes the board if it is visible. A hidden board still waits for a reply.
void FightScene::hudBoardDone() {
  Node* board = boards_.getBoard();
  if (board && board->isVisible()) dynamic_cast<QZBoardProtocol&>(*board).close();
}

bool FightScene::switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) {
  const Board::Row* board = Board::find(kind);
  if (over_ || !board || !board->inFights || !boards_.open(*this, kind, opened)) return false;
  if (kind == BOARD_BAG) hud_->setIsShowedFullBagTip(false);  // the player will see that the bag is full
  setResting(PauseReason::BOARD, true);
  return true;
}

void FightScene::onComponentTouchedByTag(Layer* board, int tag) {
  if (!dynamic_cast<QZOptionLayer*>(board)) return;
  if (tag == QZOptionLayer::TAG_CONTROL) loadControls();
  if (tag == QZOptionLayer::TAG_CALL_BOARD) notices().showCallBoard(nullptr, this);
}

void FightScene::showFullBagTip() { hud_->showFullBagTip(); }
