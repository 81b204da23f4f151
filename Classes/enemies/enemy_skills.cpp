#include "Classes/app/account_roles.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/bullet_data.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/game_obj_data.h"
#include "Classes/data/skill_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/map/game_layer.h"

// How enemies choose skills, and what skills are made of.

void QZEnemyObj::readSkills() {
  descriptions_.clear();
  cooldowns_.clear();
  const unsigned role = static_cast<unsigned>(std::max(1, session().getCurrentRoleDataID()));
  for (const int skill : getEnemyData()->skills) {
    const auto id = static_cast<unsigned>(skill);
    const auto* description = QZDataManager::sharedManager()->getEnemySkillDescDataByID(id * 10 + role);
    if (description) descriptions_.emplace_back(id, description);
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
  for (const EnemySkill& skill : kind().skills) refreshSkillCD(skill.id);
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
  for (const EnemySkill& skill : kind().skills) {
    const bool anywhere = skill.to == FLT_MAX;
    const bool can = skill.cd == 0 ? canCastSkill(skill.id)
                                   : !isSkillOnCD(skill.id) && (!skill.onTerra || isOnTerraReally()) &&
                                         (anywhere || isTargetOfHatredInSight(skill.to, skill.from, true));
    if (!can) continue;
    castSkill(skill.id, 0);
    if (currSkillID_ == skill.id) return true;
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
  const EnemySkill& skill = *kind().findSkill(id);
  if (phase == 0) setGuard(skill.guard, true, id);
  if (phase == 0) showPose(id);
  const bool strikesNow = phase == (skill.strike == Strike::THROW ? 1 : 0);
  if (!strikesNow || skill.strike == Strike::NONE) return;
  shakeMap(skill.shake);
  if (skill.strike == Strike::BLOW) {
    blow(id + 1, skill.power);
    if (kind().hidesInSkill) setVisible(false);
    return;
  }
  const Point start = getObjCenter() + Point{forward(skill.start.x), skill.start.y};
  shoot(id + 1, skill.power, start);
  endPhase();
}

void QZEnemyObj::skillEnd(unsigned id) {
  if (const EnemySkill* skill = kind().findSkill(id)) setGuard(skill->guard, false, id);
  if (!getVisible()) setVisible(true);
  resetLocalBB();
}

void QZEnemyObj::forgetSkill() { currSkillID_ = currSkillPhase_ = 0; }

// --- Its parts

void QZEnemyObj::showPose(unsigned skill, unsigned short phase) {
  constexpr int kFirst = 4;
  const auto& poses = kind().poses;
  for (size_t i = 0; i < poses.size(); ++i)
    if (poses[i].skill == skill && (phase-- == 0 || i + 1 == poses.size() || poses[i + 1].skill != skill))
      return switchAnimation(kFirst + static_cast<int>(i), true);
}

float QZEnemyObj::damageCoefficient(Power power, float coefficient) const {
  if (power == Power::ATTACK) return getAttackValue() * coefficient;
  constexpr unsigned kEndlessTower = 700097;
  return QZGlobalManager::sharedManager()->getCurrentLevelId() == kEndlessTower
             ? getEnemyData()->damageCoeffByLevelInEndless(static_cast<float>(getLevel()), coefficient)
             : coefficient;
}

const QZObjData* QZEnemyObj::findBullet(unsigned id) { return QZDataManager::sharedManager()->getBulletDataByID(id); }

void QZEnemyObj::aim(QZBulletObj& bullet, Power power) {
  bullet.setLauncher(this);
  bullet.setDamageCoefficient(damageCoefficient(power));
  bullet.setCollisionDelegate(getCollisionDelegate());
}

QZEnemyBullet* QZEnemyObj::blow(unsigned bulletId, Power power) {
  auto* bullet = load<QZEnemyBulletClose>(bulletId, power);
  if (!bullet) return nullptr;
  // Arm and bullet swing together.
  const float interval = bullet->bulletData()->aniInterval;
  if (QZAnimation* pose = getAnimationByKey(getCurrentAnimationKey()); pose && interval > 0) {
    pose->setDelayPerUnit(interval);
    switchAnimation(getCurrentAnimationKey(), true);
  }
  bullet->launch();
  markBulletInterruptable(bullet);
  return bullet;
}

QZEnemyBullet* QZEnemyObj::shoot(unsigned bulletId, Power power, Point start) {
  auto* bullet = load<QZEnemyBulletProjectile>(bulletId, power);
  if (bullet) bullet->launch(start);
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
