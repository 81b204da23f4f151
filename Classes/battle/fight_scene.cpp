/*
 * Advances any kind of fight by one step per frame and turns the reports of its fighters into HUD
 * updates and screen effects. Each frame first settles a closed board, ends there if a reason for
 * a pause remains, and otherwise fixes the length of the step before field, input and subclass use
 * it in that order. The callbacks touch the clock only through slow_ and slowShare_, which take
 * effect in the next step. HUD, controls, hero and pet can each be absent, hence the many null
 * tests.
 */
#include "Classes/battle/fight_scene.h"

#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/killings_info.h"
#include "engine/stage/director.h"

// The frames of a fight, and events of its fighters.

FightScene::FightScene() = default;
// For a scene that was shown, onExit has called leaveFight already, so it must bear a second call.
// A virtual call from a destructor wouldn't reach a subclass, which the qualified name makes
// plain.
FightScene::~FightScene() { FightScene::leaveFight(); }

void FightScene::onEnter() {
  StepwiseScene::onEnter();
  for (QZGameObj* fighter : {static_cast<QZGameObj*>(getCurRole()), getCurPet()})
    if (fighter) objHPChanged(fighter), objMPChanged(fighter);
  schedule(&FightScene::updateGameSchedule);
  // Only notes the change. The pet is replaced at the start of a later step, not in the middle of
  // whatever posted the event.
  observe(this, QZ_EVENT_PET_LIST_CHANGED, [this](Object*) { petHasChanged_ = true; });
}

void FightScene::onExit() {
  // The observer holds a pointer to this scene, so it must not outlive it.
  forget(this, QZ_EVENT_PET_LIST_CHANGED);
  leaveFight();
  pets().refreshPetsProperties();
  unscheduleAll();
  StepwiseScene::onExit();
}

void FightScene::updateGameSchedule(float seconds) {
  // Has to precede the pause test, or the pause that the board caused would never be lifted.
  // Skills and weapon may have changed while it was open.
  if (boards_.hasClosed()) {
    setResting(PauseReason::BOARD, false);
    refreshSkills();
    refreshMagicWeapon();
  }
  if (isPaused()) return;
  // Stands after the pause test, so a change during a pause waits until the fight continues. The
  // exchange clears the flag, and several changes lead to one refresh.
  if (std::exchange(petHasChanged_, false)) refreshPet();
  // In this mode each step takes the director's frame interval instead of the measured time, and
  // slowDown does nothing, so the steps don't depend on how fast the frames come.
  if (avoidRandomIfPossible()) seconds = static_cast<float>(director().getFrameInterval());
  // The remaining time shrinks by the full step and only then is the step scaled: with a share of
  // 1/3, a frame of .03 seconds uses up .03 of slow_ but moves the fight by .01.
  if (slow_ > 0) slow_ -= seconds, seconds *= slowShare_;
  BattleField::advance(seconds);
  input_.update(seconds);
  fightGoesOn(seconds);
  // A fight that is only watched has no hero, and refreshControls uses him without a test.
  if (getCurRole()) refreshControls();
}

/// The camera may show slightly more than the region, so that the buttons don't cover the hero at its ends.
void FightScene::limit(const Rect& region) {
  constexpr float kButtons = QZGameLayer::kRoomForButtons, kCameraMoves = .5f;
  for (QZGameObj* fighter : {static_cast<QZGameObj*>(getCurRole()), getCurPet()})
    if (fighter) fighter->setLimitationRegion(region);
  getCurGameLayer()->setCameraLimitationRegion(
      {region.minX() - kButtons, region.minY(), region.size.width + 2 * kButtons, region.size.height}, kCameraMoves);
}

void FightScene::slowDown(float seconds, float share) {
  // slow_ holds what is left, so a new request wins if it lasts at least that long, even with a
  // milder share.
  if (seconds < slow_ || avoidRandomIfPossible()) return;  // a longer hit stop continues
  slow_ = seconds;
  slowShare_ = share;
}

void FightScene::stopTime(bool stops) {
  // Infinity minus any step stays infinity, so the clock stands until stopTime(false), and
  // slowDown drops every finite request meanwhile. After the release the share of 0 does no harm,
  // because it is read only while slow_ is above 0.
  slow_ = stops ? std::numeric_limits<float>::infinity() : 0;
  slowShare_ = 0;
}

void FightScene::jolt() {
  constexpr float kHitStop = .05f, kApart = .25f;  // with shorter intervals the fight would stutter
  // joltedAt_ starts at 0, so there is no jolt before .25 seconds of game time either.
  if (getGameTimeInSecs() < joltedAt_ + kApart) return;
  joltedAt_ = getGameTimeInSecs();
  // May be ignored in favour of a longer slow-down; the map shakes all the same.
  slowDown(kHitStop, 0);
  getCurGameLayer()->shakeMap(SHAKE_VERTICAL, 1, 2, 0, false);
}

// --- The player's hero

void FightScene::raiseJoyStickEvent(int, int event) {
  if (event != JOYSTICK_MAGIC) return input_.press(event);
  // The hero's effect is interrupted only if the weapon really cast its skill, not by a press that
  // came to nothing.
  if (weapon_ && weapon_->castSkill()) getCurRole()->interruptAtrifactEffect();
}
void FightScene::joyStickButtonReleased(int unit) {
  // Attack and jump are the units whose release matters; the others act on the press alone.
  if (unit == UNIT_ATTACK) input_.release(JOYSTICK_ATTACK);
  if (unit == UNIT_JUMP) input_.release(JOYSTICK_JUMP);
}

void FightScene::disturbControls(bool disturbed) {
  if (controls_) controls_->setDisturbed(disturbed);
}

/// Updates input, magic weapon and HUD after the current hero has changed.
void FightScene::curRoleChanged() {
  QZRoleObj* hero = getCurRole();
  // Input and weapon turn to the new hero before the bars are drawn, and the callbacks below fill
  // the new info bar at once.
  input_.setRole(hero);
  if (weapon_) weapon_->setMaster(hero);
  hud_->createRoleInfoBar(hero->getData()->id, hero->getLevel());
  objHPChanged(hero);
  objMPChanged(hero);
  objHyperEnergyChanged(hero);
}

void FightScene::magicWeaponCDDidUpdate(QZMagicWeapon*, float elapsed, float total) {
  controls_->updateMagicCD(elapsed, total);
}

/// Updates the controls and the icons of the buffs. Called in each frame; cheap if nothing has changed.
void FightScene::refreshControls() {
  icons_.clear();
  for (const auto& buff : getCurRole()->getBuffArray())
    if (buff->isNeedToPutIntoBuffSlot()) icons_.push_back(buff->getIconIDInBuffSlot());
  hud_->getBuffs()->show(icons_, getRole()->getHero().getExpMultiple());
  if (weapon_) controls_->updateMagicJoystickEnable(weapon_->isReady());
  for (unsigned slot = 1; slot <= QZJoystickLayer::kSkillSlots; ++slot)
    if (const auto* skill = shownSkills().getInitiativeSkillObjByIndex(static_cast<int>(slot))) {
      const auto id = static_cast<unsigned>(skill->getSkillID());
      controls_->updateSkillJoystickEnable(slot, getCurRole()->isSkillAvailable(id));
      if (!getCurRole()->isSkillOnCD(id)) controls_->updateSkillCDDisplayByID(id, 0);  // the cooldown was ended early
    }
  controls_->showWhoIsBehind([this](const Rect& place) { return isAnybodyIn(place); });
}

bool FightScene::isAnybodyIn(const Rect& place) const {
  // The rectangle comes in window coordinates, while the fighters' boxes are in map space. The
  // hero and the foes of both pools count, the player's pet doesn't.
  const Rect there = getCurGameLayer()->screenRegionToMapSpace(place);
  bool found = there.intersects(getCurRole()->getAABB());
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
    forEachFoe(pool, [&](const QZGameObj& foe) { found |= there.intersects(foe.getAABB()); });
  return found;
}

// --- Events of fighters

bool FightScene::isRole(const QZGameObj* fighter) const { return fighter && fighter == getCurRole(); }

void FightScene::objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) {
  constexpr float kMainTargetFalls = .5f;
  post(QZ_EVENT_GAME_OBJ_KILLED, fresh<QZKillingsInfo>(attacker, killed));
  // Every kill is posted, but only a fallen foe shakes the screen, not a fallen hero or pet.
  if (killed->getGroupIndex() != QZGameObj::FOE_GROUP) return;
  jolt();
  if (killed->getIsMainBattleTarget()) slowDown(kMainTargetFalls, 1 / 3.f);
}

void FightScene::objIsDead(QZGameObj* fighter) {
  BattleField::objIsDead(fighter);
  // the enemy may be removed without its HP having changed to 0
  if (hud_ && fighter->getIsMainBattleTarget()) hud_->hideBoss();
  // Once over_ is set, the hero's death no longer reaches the subclass.
  if (isRole(fighter) && !over_) heroFell();
}

void FightScene::objHPChanged(QZGameObj* fighter) {
  if (!hud_) return;
  const float now = fighter->getHP(), full = fighter->getSumHPBase();
  // The order matters: hero and pet have bars of their own and must not reach the boss bar, even
  // if one is a main target.
  if (isRole(fighter)) {
    hud_->updateRoleHp(now, full);
  } else if (fighter == getCurPet()) {
    hud_->updatePetHp(now, full);
  } else if (fighter->getIsMainBattleTarget()) {
    now > 0 ? hud_->showBoss(fighter->shownName(), now, full) : hud_->hideBoss();
  }
}

void FightScene::objMPChanged(QZGameObj* fighter) {
  if (!hud_) return;
  if (isRole(fighter)) hud_->updateRoleMp(fighter->getMP(), fighter->getSumMPBase());
  // The second test keeps a null fighter from matching a missing pet.
  if (fighter == getCurPet() && fighter) hud_->updatePetMp(fighter->getMP(), fighter->getSumMPBase());
}

void FightScene::objLevelChanged(QZGameObj* fighter) {
  if (hud_ && isRole(fighter)) hud_->updateRoleLevel(fighter->getLevel());
}

void FightScene::objHyperEnergyChanged(QZGameObj* fighter) {
  if (!isRole(fighter) || !hud_ || !controls_) return;
  const QZRoleObj& hero = *getCurRole();
  // The share is 1 at full energy, which is the point where the button may appear.
  const float share = hero.getHyperEnergy() / hero.getHyperEnergyBase();
  hud_->updateRoleHyperEnergy(share, hero.getHyperEnabled());
  controls_->setUnitVisible(UNIT_HYPER, share >= 1 && !hero.getHyperEnabled());
}

void FightScene::objSkillCDPercentageChanged(QZGameObj* fighter, unsigned skill, float left) {
  if (controls_ && isRole(fighter)) controls_->updateSkillCDDisplayByID(skill, left);
}

void FightScene::updateComboCounts(QZGameObj*, int hits) {
  if (hits > 0) hud_->increaseComboCounts(static_cast<unsigned>(hits));
}

/// Shakes the screen after a strong push.
bool FightScene::objWillApplyImpulse(QZGameObj*, const QZImpulse& blow, Point, bool, bool) {
  constexpr float kHeavy = 7.5f;
  if (blow.strength.length() >= kHeavy) jolt();
  return true;
}

bool FightScene::canObjHPChange(QZGameObj*, float, bool critical) {
  if (critical) jolt();
  return true;
}

void FightScene::enemyRanAway(QZGameObj* enemy) {
  // Fleeing leaves the HP above 0, so the bar has to be hidden here.
  if (enemy->getIsMainBattleTarget()) hud_->hideBoss();
  BattleField::enemyRanAway(enemy);
}
