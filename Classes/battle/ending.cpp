/*
 * Carries a level from the hero's death or victory to the result screen. A death rests the fight
 * under REVIVAL, and a scheduled call then either asks the player or, if the level allows no
 * revival, ends it as lost. Reviving puts the hero back where he fell and lifts that rest.
 * handleLevelPassed fixes the outcome in over_ and won_, which showResult later reads.
 */
#include "Classes/app/global_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/level_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/heroes/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/ui/windows/answer.h"

// How a level ends: by the hero's death, or behind its last enemy.

void QZGameScene::objIsDead(QZGameObj* fighter) {
  BattleField::objIsDead(fighter);
  QZLevelManager::sharedManager()->gameObjIsDead(fighter);
  // Deaths after the outcome is fixed no longer raise the question.
  if (!isRole(fighter) || over_) return;
  fallenAt_ = fighter->getPosition();
  setResting(PauseReason::REVIVAL, true);
  scheduleOnce(&QZGameScene::askForRevival, 0);  // he takes leave of all first
}

void QZGameScene::askForRevival(float) {
  constexpr int kAboveAll = 9000;
  if (!level_->can_revive) return handleLevelPassed(false);
  auto* question = QZAlertLayer::createWithTextAndOKCancelBtn("你倒下了，是否原地复活？", nullptr, true);
  question->setTextFontSize(16);
  ui::onAnswer(*question, [this](int tag) { tag == QZAlertLayer::TAG_OK ? reviveRole() : handleLevelPassed(false); });
  addChild(question, kAboveAll);
}

void QZGameScene::reviveRole() {
  revived_ = true;
  // The same object becomes the role again, so the Ref keeps hold of it across setRole.
  const Ref<QZRoleObj> hero = getCurRole();
  setRole(hero, fallenAt_);
  hero->revive();
  limit(course_->getRegion());
  setResting(PauseReason::REVIVAL, false);
}

void QZGameScene::handleLevelPassed(bool won) {
  // The first outcome counts: a later call can't turn a win into a loss or schedule a second
  // result.
  if (over_) return;
  over_ = true;
  won_ = won;
  setEnable(false);
  if (QZRoleObj* hero = getCurRole()) hero->setInvincibleEnabled(true, level_->id);
  if (won) QZLevelManager::sharedManager()->updateSpotInfoWhenGameWin();
  constexpr float kLastLook = 2;
  scheduleOnce(&QZGameScene::showResult, won ? kLastLook : 0);
}

void QZGameScene::showResult(float) {
  // hpPercent multiplies before dividing and drops the fraction: 50 of 150 HP gives 33.
  const QZRoleObj& hero = *getCurRole();
  QZGlobalManager::sharedManager()->showGameResult(
      {.subLevelId = static_cast<int>(level_->id.raw()),
       .nextLevelId = static_cast<int>(level_->nextlevelid.raw()),
       .roleId = static_cast<int>(hero.getData()->id.raw()),
       .battleSeconds = getGameTimeInSecs(),
       .hpPercent = static_cast<int>(100 * hero.getHP() / hero.getSumHPBase()),
       .maxCombo = static_cast<int>(hud_->getHighestCombo()),
       .won = won_,
       .levelFlag = level_->replayable != 0,
       .sceneFlag = !revived_});
}

void QZGameScene::onExit() {
  if (course_) course_->cleanup();
  auto* factory = QZEnemyFactory::sharedFactory();
  // The factory is shared. It is detached only while it still uses this fight's scheduler, so that
  // one set by another scene stays.
  if (factory->getScheduler() == getFightScheduler())
    factory->setScheduler(nullptr), factory->setActionManager(nullptr);
  BattleField::clear();
  unscheduleAll();
  QZCommonScene::onExit();
}
