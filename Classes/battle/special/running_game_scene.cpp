/*
 * Runs a level in which a stone wall chases the hero towards the way out. The wall is created in
 * an additional loading step, moves on with the fight, is told of the hero's kills and supplies
 * the time for the clock. Moving it and showing the clock must happen between that step and
 * `leaveFight`, which destroys it.
 */
#include "Classes/battle/special/running_game_scene.h"

#include "Classes/app/notices.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/tower/tower_doors.h"
#include "Classes/lib/registry.h"
#include "Classes/world/portals/portal.h"

static const Creator<QZGameScene> registration(kRunningLevel, fresh<QZRunningGameScene>);

std::vector<StepwiseScene::Step> QZRunningGameScene::loadingSteps() {
  constexpr float kLast = 99.5f;
  auto steps = TowerSideScene::loadingSteps();
  steps.push_back({kLast, {"levels/chasing_wall"}, [this] { wall_ = std::make_unique<ChasingWall>(*this); }});
  return steps;
}

void QZRunningGameScene::onEnterTransitionFinished() {
  constexpr unsigned kHeadStart = 3;
  TowerSideScene::onEnterTransitionFinished();
  countIn(kHeadStart);
  notices().showGameTip("石墙从后面追来了，击败妖怪，快往前跑！");
}

void QZRunningGameScene::fightGoesOn(float seconds) {
  constexpr float kBeforeDoor = 160;
  TowerSideScene::fightGoesOn(seconds);
  // The call above may have ended the fight, so `over_` is read only now.
  if (!over_) wall_->advance(seconds, things_->getWayOut()->getPosition().x - kBeforeDoor);
}

void QZRunningGameScene::objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) {
  TowerSideScene::objKilledByAttacker(killed, attacker);
  // The wall doesn't exist before its loading step or after `leaveFight`.
  if (wall_ && attacker == getCurRole()) wall_->heroHasWon();
}

/// Shows the time until the wall reaches the hero, while the wall is off screen.
void QZRunningGameScene::watchClock() {
  const Rect picture = getCurGameLayer()->cameraRegionToMapSpace();
  if (wall_->getFront() > picture.minX()) return hud_->hideTimeLeft();
  // Rounded up, so 2.1 seconds are shown as 3.
  hud_->showTimeLeft(static_cast<unsigned>(std::ceil(wall_->getSecondsLeft())), "石墙");
}

void QZRunningGameScene::comeBack() {
  updateEndlessSpotInfoFromCorridor();
  leave(LEAVE_TO_NEXT_FLOOR, GameStates::STATE_NONE);
}

void QZRunningGameScene::leaveFight() {
  // The wall was built on this scene, so it goes before the base class leaves.
  wall_ = nullptr;
  TowerSideScene::leaveFight();
}
