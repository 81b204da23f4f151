#include <utility>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "Classes/world/map/game_layer.h"

// How he chooses skills, and what these are made of.

// --- When

void QZSkilledObj::setSkillCDWithRandomCD(unsigned id, float seconds, bool addRandom) {
  constexpr float kAtMost = .5f;
  if (seconds > 0) cooldowns_.set(id, seconds + (addRandom ? static_cast<float>(qzRandomInRangef(0, kAtMost)) : 0));
}

void QZSkilledObj::refreshSkillCD(unsigned id) {
  const FighterSkill* skill = kind().findSkill(id);
  setSkillCD(id, skill && skill->cd > 0 ? skill->cd : describedCD(id));
}

void QZSkilledObj::prepareInitialSkillCD() {
  for (const FighterSkill& skill : kind().skills)
    kind().startsAsDescribed ? setSkillCD(skill.id, describedCD(skill.id)) : refreshSkillCD(skill.id);
}

bool QZSkilledObj::tryCastSkill() {
  if (!newStateIsAcceptable(family_.casting)) return false;
  for (const FighterSkill& skill : kind().skills) {
    const bool anywhere = skill.to == FLT_MAX;
    const bool can = skill.cd == 0 ? canCastSkill(skill.id)
                                   : !isSkillOnCD(skill.id) && (!skill.onTerra || isOnTerraReally()) &&
                                         (anywhere || isTargetOfHatredInSight(skill.to, skill.from, true));
    if (can) return castSkill(skill.id, 0), true;
  }
  return false;
}

// --- How

void QZSkilledObj::castSkill(unsigned id, unsigned short phase) {
  if (phase == 0 ? !setState(family_.casting) : id != currSkillID_) return;
  currSkillID_ = id;
  currSkillPhase_ = phase;
  skillStep(id, phase);
}

bool QZSkilledObj::skillHasNextPhase(unsigned id, unsigned short phase) const {
  const FighterSkill* skill = kind().findSkill(id);
  return skill && phase + 1 < (skill->strike == Strike::THROW ? 2 : skill->phases);
}

void QZSkilledObj::skillStep(unsigned id, unsigned short phase) {
  const FighterSkill* skill = kind().findSkill(id);
  if (!skill) return endPhase();  // not one of its own
  if (phase == 0) setGuard(skill->guard, true, id), showPose(id);
  if (skill->strike == Strike::NONE || phase != (skill->strike == Strike::THROW ? 1 : 0)) return;

  shakeMap(skill->shake);
  Shot shot{.power = skill->power, .target = skill->aimed ? getTargetOfHatred() : nullptr};
  if (skill->strike == Strike::BLOW) {
    blow(id + 1, shot);
    if (kind().hidesInSkill) setVisible(false);
    return;
  }
  shot.from = getObjCenter() + Point{forward(skill->start.x), skill->start.y};
  shoot(id + 1, shot);
  if (skill->strike == Strike::THROW) endPhase();
}

void QZSkilledObj::skillEnd(unsigned id) {
  if (const FighterSkill* skill = kind().findSkill(id)) setGuard(skill->guard, false, id);
  if (!getVisible()) setVisible(true);
  resetLocalBB();
}

/// Answers which one it was.
unsigned QZSkilledObj::forgetSkill() {
  currSkillPhase_ = 0;
  return std::exchange(currSkillID_, 0);
}

// --- Its parts

void QZSkilledObj::showPose(unsigned skill, unsigned short phase) {
  constexpr float kSwing = .5f;  // where nobody has drawn one
  const auto& poses = kind().poses;
  auto pose = std::find_if(poses.begin(), poses.end(), [&](const Pose& one) { return one.skill == skill; });
  if (pose == poses.end()) return endPhaseAfter(kSwing);
  while (phase-- > 0 && pose + 1 != poses.end() && pose[1].skill == skill) ++pose;
  const int key = firstSkillPose() + static_cast<int>(pose - poses.begin());
  if (!getSkeletonAnimation() && !getAnimationByKey(key)) endPhaseAfter(kSwing);
  switchAnimation(key, true);
}

float QZSkilledObj::damageCoefficient(Power power) const {
  if (power.of == Power::ATTACK) return getAttackValue() * power.factor + power.plus;
  return power.of == Power::LEVEL ? factorByLevel(power.factor) : power.factor;
}

template <class Bullet>
Bullet* QZSkilledObj::load(unsigned bulletId, const Shot& shot) {
  const QZObjData* record = QZDataManager::sharedManager()->getBulletDataByID(bulletId);
  auto* bullet = record ? make<Bullet>(record, getScheduler(), getActionManager()) : nullptr;
  if (!bullet) return nullptr;
  bullet->setLauncher(this);
  bullet->setDamageCoefficient(damageCoefficient(shot.power));
  bullet->setTarget(shot.target);
  bullet->setLaunchDelay(shot.delay);
  bullet->setLaunchAngle(shot.angle);
  bullet->setAutoRotation(shot.turns);
  bullet->setEnemyBulletDelegate(shot.listener);
  bullet->setVisible(!shot.hidden);
  if (shot.harmless) bullet->setCollisionDelegate(nullptr);
  return bullet;
}

QZEnemyBullet* QZSkilledObj::blow(unsigned bulletId, const Shot& shot) {
  auto* bullet = load<QZEnemyBulletClose>(bulletId, shot);
  if (!bullet) return nullptr;
  // Arm and bullet swing together.
  const float interval = bullet->bulletData()->aniInterval;
  if (QZAnimation* pose = getAnimationByKey(getCurrentAnimationKey()); pose && interval > 0) {
    pose->setDelayPerUnit(interval);
    switchAnimation(getCurrentAnimationKey(), true);
  }
  bullet->launch(shot.from);
  markBulletInterruptable(bullet);
  return bullet;
}

QZEnemyBullet* QZSkilledObj::shoot(unsigned bulletId, const Shot& shot) {
  auto* bullet = load<QZEnemyBulletProjectile>(bulletId, shot);
  if (bullet) bullet->launch(shot.from);
  return bullet;
}

void QZSkilledObj::endPhaseAfter(float seconds) {
  scheduleObjSelectorOnce(&QZSkilledObj::manualCurrentStateEndTimer, seconds);
}

void QZSkilledObj::setGuard(Guard guard, bool on, unsigned skill) {
  if (guard == Guard::SUPER_ARMOUR) setSuperArmorEnabled(on, skill);
  if (guard == Guard::INVINCIBLE) setInvincibleEnabled(on, skill);
}

void QZSkilledObj::shakeMap(const Shake& shake) const {
  QZGameLayer* layer = getGameLayer();
  if (layer && shake.times)
    layer->shakeMap(static_cast<MAP_SHAKE_DIRECTION>(shake.direction), shake.times, shake.amplitude, shake.delay,
                    false);
}
