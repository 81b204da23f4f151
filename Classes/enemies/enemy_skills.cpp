#include <algorithm>
#include <utility>

#include "Classes/account/player.h"
#include "Classes/app/account_interfaces.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/built_in_data.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/map/game_layer.h"

// How enemies choose skills, and what skills are made of.

/// Each hero of the player's has enemies of his own strength. One that he has hired is fought like the first.
static unsigned heroTheyMeet() {
  const QZRoleObj* hero = QZRoleObj::fighting();
  const int own = session().getCurrentRoleDataID();
  return hero && own > 0 && &hero->getHero() == QZPlayer::player()->getHero() ? static_cast<unsigned>(own) : 1;
}

void QZEnemyObj::readSkills() {
  descriptions_.clear();
  cooldowns_.clear();
  const unsigned hero = heroTheyMeet();
  for (const int skill : getEnemyData()->skills) {
    const auto id = static_cast<unsigned>(skill);
    const auto* description = QZDataManager::sharedManager()->getEnemySkillDescDataByID(id * 10 + hero);
    if (!description) {
      reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10022)");
      description = static_cast<const QZEnemySkillDescData*>(getDefaultDataByType(ENEMY_SKILL_DESC_DATA));
    }
    descriptions_.emplace_back(id, description);
  }
}

const QZEnemySkillDescData* QZEnemyObj::describe(unsigned skill) const {
  for (const auto& [id, description] : descriptions_)
    if (id == skill) return description;
  return nullptr;
}

// --- When

void QZEnemyObj::setSkillCDWithRandomCD(unsigned id, float seconds, bool addRandom) {
  constexpr float kAtMost = .5f;
  if (seconds > 0) cooldowns_.set(id, seconds + (addRandom ? static_cast<float>(qzRandomInRangef(0, kAtMost)) : 0));
}

void QZEnemyObj::refreshSkillCD(unsigned id) {
  constexpr float kUsual = 2;
  const EnemySkill* skill = kind().findSkill(id);
  const auto* description = describe(id);
  setSkillCD(id, skill && skill->cd > 0 ? skill->cd : description ? description->cd : kUsual);
}

void QZEnemyObj::prepareInitialSkillCD() {
  for (const EnemySkill& skill : kind().skills)
    if (const auto* description = describe(skill.id); description && kind().startsAsDescribed)
      setSkillCD(skill.id, description->cd);
    else
      refreshSkillCD(skill.id);
}

bool QZEnemyObj::canCastSkill(unsigned id) const {
  const auto* description = describe(id);
  if (!description || isSkillOnCD(id)) return false;
  const QZEnemySkillDescData& rule = *description;
  return (rule.fire_probability >= 1 || qzRandomInRangef(0, 1) < rule.fire_probability) &&
         getHP() / getHPBase() <= rule.hp_percent_to_cast && (!rule.need_to_fire_on_terra || isOnTerraReally()) &&
         isTargetOfHatredInSight(rule.max_dist, rule.min_dist, rule.need_face_to_target);
}

bool QZEnemyObj::tryCastSkill() {
  if (!newStateIsAcceptable(ENEMY_STATE_SKILL)) return false;
  for (const EnemySkill& skill : kind().skills) {
    const bool anywhere = skill.to == FLT_MAX;
    const bool can = skill.cd == 0 ? canCastSkill(skill.id)
                                   : !isSkillOnCD(skill.id) && (!skill.onTerra || isOnTerraReally()) &&
                                         (anywhere || isTargetOfHatredInSight(skill.to, skill.from, true));
    if (can) return castSkill(skill.id, 0), true;
  }
  return false;
}

// --- How

void QZEnemyObj::castSkill(unsigned id, unsigned short phase) {
  if (phase == 0 ? !setState(ENEMY_STATE_SKILL) : id != currSkillID_) return;
  currSkillID_ = id;
  currSkillPhase_ = phase;
  skillStep(id, phase);
}

bool QZEnemyObj::skillHasNextPhase(unsigned id, unsigned short phase) const {
  const EnemySkill* skill = kind().findSkill(id);
  return skill && phase + 1 < (skill->strike == Strike::THROW ? 2 : skill->phases);
}

void QZEnemyObj::skillStep(unsigned id, unsigned short phase) {
  const EnemySkill* skill = kind().findSkill(id);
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

void QZEnemyObj::skillEnd(unsigned id) {
  if (const EnemySkill* skill = kind().findSkill(id)) setGuard(skill->guard, false, id);
  if (!getVisible()) setVisible(true);
  resetLocalBB();
}

/// Answers which one it was.
unsigned QZEnemyObj::forgetSkill() {
  currSkillPhase_ = 0;
  return std::exchange(currSkillID_, 0);
}

// --- Its parts

void QZEnemyObj::showPose(unsigned skill, unsigned short phase) {
  constexpr int kFirst = 4;
  constexpr float kSwing = .5f;  // where nobody has drawn one
  const auto& poses = kind().poses;
  auto pose = std::find_if(poses.begin(), poses.end(), [&](const EnemyPose& one) { return one.skill == skill; });
  if (pose == poses.end()) return endPhaseAfter(kSwing);
  while (phase-- > 0 && pose + 1 != poses.end() && pose[1].skill == skill) ++pose;
  const int key = kFirst + static_cast<int>(pose - poses.begin());
  if (!getSkeletonAnimation() && !getAnimationByKey(key)) endPhaseAfter(kSwing);
  switchAnimation(key, true);
}

float QZEnemyObj::damageCoefficient(Power power) const {
  if (power.of == Power::ATTACK) return getAttackValue() * power.factor + power.plus;
  return power.of == Power::LEVEL && QZGlobalManager::sharedManager()->getCurrentLevelId() == kEndlessTower
             ? getEnemyData()->damageCoeffByLevelInEndless(static_cast<float>(getLevel()), power.factor)
             : power.factor;
}

template <class Bullet>
Bullet* QZEnemyObj::load(unsigned bulletId, const Shot& shot) {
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

QZEnemyBullet* QZEnemyObj::blow(unsigned bulletId, const Shot& shot) {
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

QZEnemyBullet* QZEnemyObj::shoot(unsigned bulletId, const Shot& shot) {
  auto* bullet = load<QZEnemyBulletProjectile>(bulletId, shot);
  if (bullet) bullet->launch(shot.from);
  return bullet;
}

void QZEnemyObj::endPhaseAfter(float seconds) {
  scheduleObjSelectorOnce(&QZEnemyObj::manualCurrentStateEndTimer, seconds);
}

void QZEnemyObj::setGuard(Guard guard, bool on, unsigned skill) {
  if (guard == Guard::SUPER_ARMOUR) setSuperArmorEnabled(on, skill);
  if (guard == Guard::INVINCIBLE) setInvincibleEnabled(on, skill);
}

void QZEnemyObj::shakeMap(const EnemyShake& shake) const {
  QZGameLayer* layer = getGameLayer();
  if (layer && shake.times)
    layer->shakeMap(static_cast<MAP_SHAKE_DIRECTION>(shake.direction), shake.times, shake.amplitude, shake.delay,
                    false);
}
