/*
 * Drives a level's fight from frame to frame and reacts to what the fighters report.
 * updateGameSchedule scales the elapsed time, moves the field, the hero's input and the course,
 * and passes the course's news to follow, which sets limits, arrow and camera. The callbacks of
 * the fighters update the HUD, tell the level manager and drop loot. Heavy blows, critical hits
 * and kills go through jolt and slowDown, which leave slow_ and slowShare_ for the next frames to
 * use.
 */
#include "Classes/app/global_manager.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/enemies/enemy_drops.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/killings_info.h"
#include "Classes/world/objects/damage_info.h"
#include "engine/stage/director.h"

// What happens from frame to frame, and what the fighters tell.

static constexpr float kCameraMoves = .5f;  // seconds

void QZGameScene::onEnter() {
  StepwiseScene::onEnter();
  // The bars get their first values here, as the callbacks otherwise come only with a change.
  // There may be no pet.
  for (QZGameObj* fighter : {static_cast<QZGameObj*>(getCurRole()), getCurPet()})
    if (fighter) objHPChanged(fighter), objMPChanged(fighter);
  // Without this condition fighterHurt would pass an amount of 0 to dropLootsForHurt.
  if (level_->drop_item_every_hurt_amount > 0)
    events().observe(this, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, &QZGameScene::fighterHurt);
  schedule(&QZGameScene::updateGameSchedule);
}

void QZGameScene::updateGameSchedule(float seconds) {
  // Must come before the pause test: the open board itself keeps the fight paused, so its closing
  // would otherwise go unnoticed. The weapon is refreshed because the player may have changed it
  // on the board.
  if (boards_.hasClosed()) {
    setResting(PauseReason::BOARD, false);
    refreshMagicWeapon();
  }
  if (isPaused()) return;
  // slow_ runs down in unscaled time, since the subtraction comes before the scaling; with a share
  // of 0 it would never end otherwise. For slow_ .05, share 0 and frames of .02 seconds, three
  // frames stand still and the fourth runs normally.
  if (slow_ > 0) slow_ -= seconds, seconds *= slowShare_;
  BattleField::advance(seconds);
  things_->update();
  input_.update(seconds);
  // Once the outcome is fixed the fighters still move, but the course and the portal no longer
  // react.
  if (!over_) follow(course_->advance(seconds)), watchPortal(seconds);
  refreshControls();
}

void QZGameScene::follow(LevelCourse::News news) {
  switch (news) {
    case LevelCourse::FIGHT_BEGINS:
      hud_->setGoArrowVisible(false);
      return limit(course_->getRegion());
    case LevelCourse::WAY_IS_FREE:
      hud_->setGoArrowVisible(course_->isWayShown());
      limit(course_->getRegion());
      return lookAhead();
    case LevelCourse::DONE:
      limit(course_->getRegion());
      return openWayOut();
    case LevelCourse::NOTHING:
      return;
  }
}

/// Where the hero may go, and what the camera may show: a bit more, or he would fight behind the buttons at its ends.
void QZGameScene::limit(const Rect& region) {
  constexpr float kButtons = 110;
  for (QZGameObj* fighter : {static_cast<QZGameObj*>(getCurRole()), getCurPet()})
    if (fighter) fighter->setLimitationRegion(region);
  // A region from 500 to 1300 lets the camera show 390 to 1410.
  getCurGameLayer()->setCameraLimitationRegion(
      {region.minX() - kButtons, region.minY(), region.size.width + 2 * kButtons, region.size.height}, kCameraMoves);
}

/// The player sees where it goes on. His hero waits for the camera, which would leap after him otherwise.
void QZGameScene::lookAhead() {
  const Point from = getCurGameLayer()->getCameraPosition(), place{course_->getCameraDestination().x, from.y};
  // Control is taken from the hero only if the camera has to move, because cameraMovingFinished is
  // what gives it back.
  if (place == from) return;
  getCurRole()->stopPacing();
  getCurRole()->setIsOutOfControl(true);
  getCurGameLayer()->setCameraPosition(place, kCameraMoves);
}

void QZGameScene::cameraMovingFinished(Point) { getCurRole()->setIsOutOfControl(false); }

void QZGameScene::slowDown(float seconds, float share) {
  // Compares with the time left, not with the original length: with .3 left of a .5 slow-down, a
  // hit stop of .05 is dropped. An equal or longer one replaces both time and share.
  if (seconds < slow_) return;  // a longer one goes on
  slow_ = seconds;
  slowShare_ = share;
}

void QZGameScene::jolt() {
  constexpr float kHitStop = .05f, kApart = .25f;  // without a pause between them the fight would only stutter
  // After a jolt at 10 seconds, one at 10.2 is ignored and one at 10.25 counts.
  if (getGameTimeInSecs() < joltedAt_ + kApart) return;
  joltedAt_ = getGameTimeInSecs();
  slowDown(kHitStop, 0);
  getCurGameLayer()->shakeMap(SHAKE_VERTICAL, 1, 2, 0, false);
}

// --- The player

void QZGameScene::raiseJoyStickEvent(int, int event) {
  // The magic button bypasses the hero's input and goes straight to the weapon; without a weapon
  // it does nothing.
  if (event != JOYSTICK_MAGIC) return input_.press(event);
  if (weapon_) weapon_->castSkill();
}
void QZGameScene::joyStickButtonReleased(int unit) {
  if (unit == UNIT_ATTACK) input_.release(JOYSTICK_ATTACK);
}

void QZGameScene::disturbControls(bool disturbed) {
  if (controls_) controls_->setDisturbed(disturbed);
}

/// All that shows or moves the hero turns to whoever fights for the player now.
void QZGameScene::curRoleChanged() {
  QZRoleObj* hero = getCurRole();
  input_.setRole(hero);
  if (weapon_) weapon_->setMaster(hero);
  hud_->createRoleInfoBar(hero->getData()->id, hero->getLevel());
  objHPChanged(hero);
  objMPChanged(hero);
  objHyperEnergyChanged(hero);
}

void QZGameScene::magicWeaponCDDidUpdate(QZMagicWeapon*, float elapsed, float total) {
  controls_->updateMagicCD(elapsed, total);
}

/// What has changed shows; the rest costs next to nothing.
void QZGameScene::refreshControls() {
  icons_.clear();
  for (const auto& buff : getCurRole()->getBuffArray())
    if (buff->isNeedToPutIntoBuffSlot()) icons_.push_back(buff->getIconIDInBuffSlot());
  // The buffs belong to whoever fights now, while the experience multiple comes from getRole().
  hud_->getBuffs()->show(icons_, getRole()->getHero().getExpMultiple());
  if (weapon_) controls_->updateMagicJoystickEnable(weapon_->isReady());
  // Slots count from 1, and those without a skill are skipped.
  for (unsigned slot = 1; slot <= QZJoystickLayer::kSkillSlots; ++slot)
    if (const auto* skill = QZSkillManager::sharedManager()->getInitiativeSkillObjByIndex(static_cast<int>(slot)))
      controls_->updateSkillJoystickEnable(slot,
                                           getCurRole()->isSkillAvailable(static_cast<unsigned>(skill->getSkillID())));
}

// --- What fighters tell

bool QZGameScene::isRole(const QZGameObj* fighter) const { return fighter && fighter == getCurRole(); }

void QZGameScene::objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) {
  // The event and the level manager get every kill; loot and jolt are for enemies only.
  events().post(QZ_EVENT_GAME_OBJ_KILLED, fresh<QZKillingsInfo>(attacker, killed));
  QZLevelManager::sharedManager()->gameObjIsKilled(killed);
  auto* enemy = dynamic_cast<QZEnemyObj*>(killed);
  if (!enemy) return;
  if (!enemy->hasGhost()) dropEnemyLoots(*enemy, enemy->getObjCenter());
  constexpr float kBossFalls = .5f;
  jolt();
  // For a main target this longer slow-down replaces the hit stop that jolt may just have begun,
  // while the shaking goes on.
  if (enemy->getIsMainBattleTarget()) slowDown(kBossFalls, 1 / 3.f);
}

void QZGameScene::fighterHurt(Object* info) {
  // The cast is unchecked, so this event must always be posted with a QZDamageInfo.
  const auto& hurt = *static_cast<QZDamageInfo*>(info);
  auto* enemy = dynamic_cast<QZEnemyObj*>(hurt.target);
  // An enemy that is already dead is left out here; objKilledByAttacker drops the loot for a kill.
  if (enemy && !enemy->isDead())
    dropLootsForHurt(*enemy, hurt.amount, static_cast<float>(level_->drop_item_every_hurt_amount));
}

void QZGameScene::objHPChanged(QZGameObj* fighter) {
  auto* levels = QZLevelManager::sharedManager();
  const float now = fighter->getHP(), full = fighter->getSumHPBase();
  if (isRole(fighter)) {
    if (hud_) hud_->updateRoleHp(now, full);
    levels->fightingRoleHPChanged(fighter);
  } else if (fighter == getCurPet()) {
    hud_->updatePetHp(now, full);
  } else if (fighter->getIsMainBattleTarget()) {
    // The boss bar appears with the first change of HP and goes at 0.
    now > 0 ? hud_->showBoss(fighter->getObjData()->name, now, full) : hud_->hideBoss();
    levels->bossHPChanged(fighter);
  }
}

void QZGameScene::objMPChanged(QZGameObj* fighter) {
  if (!hud_) return;
  if (isRole(fighter)) hud_->updateRoleMp(fighter->getMP(), fighter->getSumMPBase());
  // Without a pet getCurPet() is null and would equal a null fighter, hence the second test.
  if (fighter == getCurPet() && fighter) hud_->updatePetMp(fighter->getMP(), fighter->getSumMPBase());
}

void QZGameScene::objLevelChanged(QZGameObj* fighter) {
  if (hud_ && isRole(fighter)) hud_->updateRoleLevel(fighter->getLevel());
}

void QZGameScene::objHyperEnergyChanged(QZGameObj* fighter) {
  if (!isRole(fighter) || !hud_ || !controls_) return;
  const QZRoleObj& hero = *getCurRole();
  const float share = hero.getHyperEnergy() / hero.getHyperEnergyBase();
  hud_->updateRoleHyperEnergy(share, hero.getHyperEnabled());
  // The button shows only while it can be used: at 80 of 100 energy the share is .8 and it stays
  // hidden, at 100 it appears, and it goes again once the hyper state is on.
  controls_->setUnitVisible(UNIT_HYPER, share >= 1 && !hero.getHyperEnabled());
}

void QZGameScene::objFinishedCastingSkill(QZGameObj*, unsigned) {}

void QZGameScene::objSkillCDPercentageChanged(QZGameObj* fighter, unsigned skill, float left) {
  if (controls_ && isRole(fighter)) controls_->updateSkillCDDisplayByID(skill, left);
}

void QZGameScene::updateComboCounts(QZGameObj*, int hits) {
  if (hits > 0) hud_->increaseComboCounts(static_cast<unsigned>(hits));
}

/// Who is sent flying feels it, and so does the player.
bool QZGameScene::objWillApplyImpulse(QZGameObj*, const QZImpulse& blow, Point, bool, bool) {
  constexpr float kHeavy = 7.5f;
  // The length counts, not a single direction: a strength of (4.5, 6) has length 7.5 and just
  // suffices.
  if (blow.strength.length() >= kHeavy) jolt();
  return true;
}

bool QZGameScene::canObjHPChange(QZGameObj*, float, bool critical) {
  // The answer is true for any amount; this hook serves only to notice critical hits.
  if (critical) jolt();
  return true;
}

void QZGameScene::enemyRanAway(QZGameObj* enemy) {
  // An enemy that flees still has HP, so objHPChanged wouldn't hide its bar.
  if (enemy->getIsMainBattleTarget()) hud_->hideBoss();
  course_->enemyRanAway(enemy);
}
