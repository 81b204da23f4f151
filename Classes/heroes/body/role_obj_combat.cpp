// Blows and skills. A skill's phases start and end each other from within bullets, timers and animations: its number
// and phase are stored before anything of it happens.
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "engine/core/log.h"

const HeroArts& QZRoleObj::arts() const {
  static const HeroArts none;
  return none;
}

const HeroSkill* QZRoleObj::skillByID(unsigned id) const {
  for (const HeroSkill& skill : arts().skills)
    if (skill.id == id) return &skill;
  return nullptr;
}

// --- Blows

bool QZRoleObj::attack() {
  const auto& combo = arts().combo;
  if (!obeys() || combo.empty() || isSkillOnCD(combo.back()) || !setState(ATTACKING)) return false;
  refreshSkillCD(combo.back());
  return true;
}

void QZRoleObj::startAttack() {
  if (!getIsOnTerra()) return blow(arts().jumpAttack);
  constexpr float kForgotten = 1.5f;  // then the combo begins anew
  setVelocity(Point{0, velocity_.y});
  scheduleObjSelectorOnce(&QZRoleObj::normalAttackComboTimer, kForgotten);
  const auto& combo = arts().combo;
  const unsigned skill = combo[comboIndex_];
  comboIndex_ = (comboIndex_ + 1) % combo.size();
  blow(skill);
}

void QZRoleObj::blow(unsigned skill) {
  skill_ = skill;
  phase_ = 0;
  switchAnimation(animationOfSkill(skill, 0), true);
  strike(skill + 1, skill);
}

// --- Skills

bool QZRoleObj::isSkillAvailable(unsigned id) const {
  const HeroSkill* skill = skillByID(id);
  if (!skill || !skill->cast) return false;
  const int next =
      id == skill_ && isCastingSkillNaturally() ? HeroSkill::after(phase_, skill->phases.pressed) : HeroSkill::kNone;
  if (next != HeroSkill::kNone) return mayBegin(id, next);
  return skillRequiredMPByID_impl(id) <= mp_ && mayBegin(id, 0);
}

float QZRoleObj::skillRequiredMPByID_impl(unsigned id) const {
  constexpr unsigned kLevelsForOneMore = 5;
  const HeroSkill* skill = skillByID(id);
  return skill && skill->mp > 0 ? static_cast<float>(skill->mp) + static_cast<float>(getLevel() / kLevelsForOneMore)
                                : 0;
}

bool QZRoleObj::castSkill(unsigned id) {
  const HeroSkill* skill = skillByID(id);
  if (!obeys() || !isSkillAvailable(id)) return false;
  if (isCastingSkillNaturally() && id == skill_) {
    const int next = HeroSkill::after(phase_, skill->phases.pressed);
    if (next != HeroSkill::kNone) startPhase(next);
    return next != HeroSkill::kNone;
  }
  const bool wrongPlace =
      skill->place != HeroSkill::Anywhere && getIsOnTerra() != (skill->place == HeroSkill::OnGround);
  if (isSkillOnCD(id) || wrongPlace || !newStateIsAcceptable(CASTING)) return false;
  skill_ = id;
  setState(CASTING);
  refreshSkillCD(id);
  increaseMP(-skillRequiredMPByID_impl(id));
  startPhase(0);
  return true;
}

void QZRoleObj::startPhase(int phase) {
  const HeroSkill* skill = skillByID(skill_);
  phase_ = phase;
  unscheduleObjSelector(&QZRoleObj::manualSkillPhaseEndTimer);
  if (QZRoleSpr* sprite = getRoleSprite()) sprite->hideChantBar();
  if (const int animation = animationOfSkill(skill_, phase)) switchAnimation(animation);
  (this->*skill->cast)(phase);
}

void QZRoleObj::endPhaseAfter(float seconds) { scheduleObjSelectorOnce(&QZRoleObj::manualSkillPhaseEndTimer, seconds); }

void QZRoleObj::chant(float seconds) {
  endPhaseAfter(seconds);
  if (QZRoleSpr* sprite = getRoleSprite()) sprite->showChantBar(seconds);
}

void QZRoleObj::phaseEnds() {
  const HeroSkill* skill = skillByID(skill_);
  const int next = skill ? HeroSkill::after(phase_, skill->phases.next) : HeroSkill::kNone;
  next == HeroSkill::kNone ? endSkill(false) : startPhase(next);
}

void QZRoleObj::endSkill(bool interrupted) {
  const Ref<Object> alive(this);  // a double ends with its skill
  const unsigned id = std::exchange(skill_, 0);
  if (!id) return;
  const HeroSkill* skill = skillByID(id);
  unscheduleObjSelector(&QZRoleObj::manualSkillPhaseEndTimer);
  purgeInterruptableBulletPool(interrupted);
  setInvincibleEnabled(false, id);
  setSuperArmorEnabled(false, id);
  setUndragable(false, id);
  setVisible(true);
  if (QZRoleSpr* sprite = getRoleSprite()) sprite->hideChantBar();
  if (getGravity() == 0) {
    halt();
    setGravityEffectEnabled(true);
  }
  const bool isBlow = !skill || !skill->cast;
  if (interrupted && QZGlobalManager::sharedManager()->getState() == GameStates::STATE_BATTLE) setSkillCD(id, 0);
  if (QZGameObjDelegate* delegate = getDelegate(); delegate && !isBlow) delegate->objFinishedCastingSkill(this, id);
  skillEnded(id, interrupted);
  if (getState() == CASTING && skill && skill->lasting == kWithoutEnd) stateLockingTimer(0);
}

void QZRoleObj::interruptAnySkillCastingForcibly() {
  if (isCastingSkillNaturally()) endSkill(true);
}

// --- Waiting for the next one

void QZRoleObj::setSkillCD(unsigned skill, float seconds) {
  if (skill && seconds >= 0) cooldowns_.set(skill, seconds);
}

void QZRoleObj::refreshSkillCD(unsigned id) {
  if (const auto* common = QZDataManager::sharedManager()->getData<QZGameObjCommonSkillData>(id))
    return setSkillCD(id, common->skill_cd);
  setSkillCD(id, skillCDByID_impl(id));
}

float QZRoleObj::skillCDByID_impl(unsigned id) const {
  const HeroSkill* skill = skillByID(id);
  return !skill ? 0 : getIsOnPK() ? skill->cdOnPK : skill->cd;
}

void QZRoleObj::skillCooldownSchedule(float seconds) {
  constexpr float kWorthShowing = .2f;
  if (QZGameObjDelegate* delegate = getDelegate())
    for (const auto& [id, left] : cooldowns_.all())
      if (const float all = skillCDByID_impl(id); left > 0 && all > kWorthShowing)
        delegate->objSkillCDPercentageChanged(this, id, std::max(0.f, left - seconds) / all);
  cooldowns_.advance(seconds);
}

// --- What phases are made of

void QZRoleObj::halt() {
  setVelocity(Point{});
  clearImpulse();
  setDestinationPosition(kNoPlace);
}

void QZRoleObj::hover() {
  halt();
  setGravityEffectEnabled(false);
}

void QZRoleObj::dash(Point way, float seconds) { movingWithOffset({forward(way.x), way.y}, seconds, true); }

QZRoleBullet* QZRoleObj::strike(unsigned id, unsigned sound) {
  QZRoleBullet* bullet = createBullet(id);
  playSkillSfx(sound);
  if (bullet) {
    markBulletInterruptable(bullet);
    commonBulletProcess(bullet);
  } else {
    endPhaseAfter(kMoveInterval);  // nobody else would
  }
  return bullet;
}

QZRoleBullet* QZRoleObj::createBullet(unsigned id) const {
  const QZBulletData* record = QZDataManager::sharedManager()->getBulletDataByID(id);
  if (!record) logError("no record of bullet " + std::to_string(id));
  if (!record) return nullptr;
  if (record->bulletType & QZBulletObj::CLOSE)
    return make<QZRoleBulletClose>(record, getScheduler(), getActionManager());
  return make<QZRoleBulletProjectile>(record, getScheduler(), getActionManager());
}

void QZRoleObj::commonBulletProcess(QZRoleBullet* bullet, Point start) {
  arm(*bullet);
  bullet->setLauncher(this);
  bullet->setRoleBulletDelegate(this);
  bullet->launch(start);
}

void QZRoleObj::arm(QZRoleBullet& bullet) const {
  const unsigned id = bullet.getData()->id;
  bullet.setDamageCoefficient(getBulletDamageCoefByID(id));
  bullet.setSkillExtraDamage(QZSkillManager::computeStrPlusByBulletID(hero_->getRoleInfoDesc(), static_cast<int>(id)));
  bullet.setCriticalRate(getSumCritical());
  bullet.setCriticalExtraDamage(hero_->getSumCriticalExtraDamage());
  bullet.setCriticalBonus(getCriticalBonusFactor());
  bullet.setAdditionBloodSuckingRate(hero_->getSumBloodSuckingRate());
  bullet.setCriticalBloodSuckingRate(hero_->getSumCriticalBloodSuckingRate());
}

// --- What they tell

void QZRoleObj::collisionDurationEnd(QZRoleBullet* bullet) {
  if (!getSleep() && !isDead() && bullet->getData()->id / 10 * 10 == skill_) phaseEnds();
  bullet->vanish();
}

void QZRoleObj::collisionEventTriggerd(QZRoleBullet* bullet, unsigned hitTargetCount) {
  if (!getSleep() && !isDead()) skillBulletTriggeredCollision(*bullet, hitTargetCount);
}

void QZRoleObj::bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) {
  if (!getSleep() && !isDead()) skillBulletHitTarget(*bullet, *target);
}

float QZRoleObj::chance() {
  constexpr float kAgreed = .9731367f;  // what a generator that is seeded with 1000 draws first
  const auto* fight = QZGameSceneProtocol::running();
  return fight && fight->avoidRandomIfPossible() ? kAgreed : static_cast<float>(qzRandomInRangef(0, 1));
}
