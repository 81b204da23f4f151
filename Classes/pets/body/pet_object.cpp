/*
 * Implements the body of a Pet: its attributes, recovery, hyper state and changes of state. init
 * takes HP and MP from the Pet and attaches the body to it, and cleanup gives them back together
 * with the cooldowns. Attributes combine getOwnAttributes or base_ with the bonuses in buffs_, and
 * many of them pass through battleRecord on the way out. News from the Pet arrives in petChanged,
 * which adjusts HP and MP before telling the delegate. Entering and leaving a map must stay
 * paired, since the master's pace is changed and restored there.
 */
#include "Classes/pets/body/pet_object.h"

#include <algorithm>

#include "Classes/ai/tree_factory.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/find.h"
#include "Classes/pets/drops.h"
#include "Classes/pets/wild/strengths.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/objects/game_spr.h"

const QZSkilledObj::Family QZPetObject::kFamily{
    .casting = CASTING,
    .approaching = APPROACHING,
    .poses = {{"rest"}, {"walk"}, {"hurt"}, {"jump", false}, {"fall"}, {"die", false}}};

constexpr float kHyperFactor = 1.5f;

bool QZPetObject::init(Pet* pet, Scheduler* scheduler, ActionManager* actionManager) {
  const float hp = pet->getHP(), mp = pet->getMP();
  pet_ = pet;
  if (!QZSkilledObj::init(&pet->getData(), scheduler, actionManager)) return false;
  QZGameObj::setLevel(static_cast<unsigned>(pet->getLevel()));
  // Set after the base init and the level, so that the pet's stored HP is what remains.
  setHP(hp);
  mp_ = mp;
  pet->setBody(this);
  if (const std::string& tree = getPetData().ai_file; !tree.empty())
    setTree(QZBehaviorTreeNodeFactory::sharedFactory()->createBTNodeFromFile(tree));
  return true;
}

/// Stores HP, MP and cooldowns in the pet.
void QZPetObject::cleanup() {
  // Keeps the body alive until the end, in case detaching it from the pet or the base cleanup
  // drops the last other reference.
  const Ref<Object> alive(this);
  // If the pet has another body by now, this one must not overwrite its HP, MP and cooldowns.
  if (pet_->getBody() == this) {
    const float hp = getHP(), mp = mp_;
    pet_->setBody(nullptr);
    pet_->rest(hp, mp, cooldowns());
  }
  QZSkilledObj::cleanup();
  buffs_.reset();
  setBlockApproach(false);
  setBlockStr(false);
}

// --- Attributes

QZCookedNum<float>* QZPetObject::getBuffBonus(BONUS bonus) {
  using P = PetPropPlus;
  // Maps a bonus to the field of buffs_ that collects it. A bonus that isn't listed gives null, so
  // callers must expect that.
  static const std::map<BONUS, P::Bonus> kWhich{{HP_BASE, &P::hp},
                                                {MP_BASE, &P::mp},
                                                {STR, &P::str},
                                                {DEF, &P::def},
                                                {MAG_DEF, &P::magDefRate},
                                                {CRITICAL, &P::critical},
                                                {HP_RECOVER, &P::hpRecover},
                                                {ATTACK, &P::attack},
                                                {SELF_DAMAGE, &P::selfDamageRate}};
  const P::Bonus* which = findAt(kWhich, bonus);
  // `which` points to a pointer to member: the inner * reads it, and .* applies it to buffs_.
  return which ? &(buffs_.**which) : nullptr;
}

float QZPetObject::getSumHPBase() const {
  // The bonus is added before the rate: 1000 HP plus 200 at a rate of 1.5 gives 1800. The minimum
  // of 1 holds even if negative bonuses exceed the pet's own HP.
  return battleRecord().recordBossMinHPBase(this, std::max(1.f, (getOwnAttributes().hp + buffs_.hp) * hpRate_));
}

float QZPetObject::getSumDef() const {
  return battleRecord().recordBossMinDef(this, getOwnAttributes().def + buffs_.def);
}

float QZPetObject::getSumMagDefRate() const {
  return battleRecord().recordBossMinMagDef(this, base_.magDefRate + gain(&PetPropPlus::magDefRate));
}

float QZPetObject::getSumCritical() const {
  // A wild pet has its basic critical rate, without bonuses and without a record.
  if (!pet_->isOwned()) return base_.critical;
  return battleRecord().recordPetMaxCritical(this, base_.critical + gain(&PetPropPlus::critical));
}

float QZPetObject::getAttackValue() const {
  const float attack = getSumStr() + gain(&PetPropPlus::attack);
  // Hyper state multiplies the bonus too: a strength of 300 plus 100 attack gives 600.
  return battleRecord().recordPetMaxAttackValue(this, attack * (hyper_ ? kHyperFactor : 1));
}

float QZPetObject::getCriticalBonusFactor() const {
  constexpr float kUsual = 2;
  return battleRecord().recordPetMaxCriticalBonusFactor(this, kUsual + getSumCriticalDamageRate());
}

Attributes QZPetObject::getOwnAttributes() const {
  // Told attributes replace the whole set. Otherwise HP, strength and defence are read from the
  // Pet at each call, so a new level takes effect without copying anything, while the three rates
  // stay those in base_.
  if (isTold_) return base_;
  return {pet_->getSumHPBase(), pet_->getSumStr(), pet_->getSumDef(), base_.magDefRate, base_.dodge, base_.critical};
}

void QZPetObject::setOwnAttributes(const Attributes& told) {
  base_ = told;
  isTold_ = true;
  // Must come last, because getSumHPBase uses the told values only once base_ and isTold_ are set.
  setHP(getSumHPBase());
}

void QZPetObject::setLevelInEndlessLevel(unsigned floor) { growInTower(*this, floor); }

void QZPetObject::multiplyHpWithRate(float rate) {
  // Rates accumulate: 2 and then 1.5 make 3. Current HP grows by the same factor, so the pet keeps
  // its share of full HP.
  hpRate_ *= rate;
  setHP(getHP() * rate);
}

void QZPetObject::strengthen(QZEnemyBullet& bullet) const {
  bullet.setCriticalRate(getSumCritical());
  bullet.setCriticalBonus(getCriticalBonusFactor());
}

void QZPetObject::increaseMP(float amount, bool showGain, bool showLoss) {
  // MP stays between 0 and the maximum, so a cost above what is left empties it without going
  // below zero.
  mp_ = std::clamp(mp_ + amount, 0.f, getSumMPBase());
  if (amount > 0 ? showGain : showLoss) addNumberToken_impl(amount, amount > 0 ? TOKEN_MP : TOKEN_MP_LOST);
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objMPChanged(this);
}

void QZPetObject::scheduleNecessaryObjSelectors() {
  constexpr float kRecoverInterval = 1;
  QZSkilledObj::scheduleNecessaryObjSelectors();
  if (getGameLayer()) scheduleObjSelector(&QZPetObject::recoverSchedule, kRecoverInterval);
}

/// Shows the jumping and falling animations, but not for small steps.
void QZPetObject::gravitySchedule(float seconds) {
  constexpr float kStep = -2;
  QZSkilledObj::gravitySchedule(seconds);
  // Other states, such as casting or being hurt, keep their own animation.
  if (getState() != IDLE && !isMovingNaturally()) return;
  const float speed = getVelocity().y;
  if (getIsOnTerra())
    switchAnimation(getState() == IDLE ? POSE_REST : POSE_WALK);
  else if (speed > 0 || speed < kStep)
    switchAnimation(speed > 0 ? POSE_JUMP : POSE_FALL);
}

/// Recovers HP and MP. A negative recovery can't kill the pet.
void QZPetObject::recoverSchedule(float) {
  if (isDead()) return;
  increaseMP(getSumMPRecover());
  // The lower bound is what would leave 1 HP: with 30 HP and a recovery of -50 the change is -29.
  increaseHP(std::max(getSumHPRecover() * healPercent_, 1 - getHP()), false);
}

// --- Hyper state

void QZPetObject::enterHyperStateFor(float seconds) {
  // Less than a second is ignored, and fractions are cut: 3.7 lasts 3 seconds.
  if (seconds < 1 || !isFightable(this)) return;
  scheduleObjSelectorOnce(&QZPetObject::leaveHyperState, std::trunc(seconds));
  // If the pet is already in hyper state, only its end is scheduled anew; pace, armour and ghosts
  // are in place.
  if (std::exchange(hyper_, true)) return;
  // refreshPace reads hyper_, so the flag has to change first, here and when leaving.
  refreshPace();
  setSuperArmorEnabled(true, HYPER);
  static_cast<QZGameSpr*>(getSprite())->setFollowingGhostsEnabled(true);
}

void QZPetObject::leaveHyperState(float) {
  // Leaving a map calls this directly, perhaps long before the time is up, so the timer must be
  // cancelled here.
  unscheduleObjSelector(&QZPetObject::leaveHyperState);
  if (!std::exchange(hyper_, false)) return;
  refreshPace();
  setSuperArmorEnabled(false, HYPER);
  static_cast<QZGameSpr*>(getSprite())->setFollowingGhostsEnabled(false);
}

void QZPetObject::refreshPace() {
  // Starts from the record each time, so repeated calls don't add up. A pace of 4 with a bonus of
  // 0.25 gives 5, or 7.5 in hyper state.
  setPaceLength(getPetData().pace_len * (1 + gain(&PetPropPlus::paceRate)) * (hyper_ ? kHyperFactor : 1));
}

/// Passes changes of the Pet on to the delegate of its body.
void QZPetObject::petChanged(News news) {
  const Weak<QZGameObjDelegate> delegate = getDelegate();
  if (news == NewExp) return delegate ? delegate->objEXPChanged(this) : void();
  const float hp = getHP();
  if (news == NewLevel) QZGameObj::setLevel(static_cast<unsigned>(pet_->getLevel())), showLevelUpTip();
  // New attributes on a map don't heal: 800 HP stay 800, or become 600 if that is the new maximum.
  // Other news, or being in a town, fills HP and MP completely.
  const bool whole = news != NewAttributes || getTownLayer();
  setHP(whole ? getSumHPBase() : std::min(hp, getSumHPBase()));
  mp_ = whole ? getSumMPBase() : std::min<float>(mp_, getSumMPBase());
  if (!delegate) return;
  if (news == NewLevel) delegate->objLevelChanged(this);
  delegate->objHPChanged(this);
  delegate->objMPChanged(this);
}

void QZPetObject::leaveLoot(Point place) { dropLootsOfPet(*this, place); }

// --- States

void QZPetObject::setState_impl() {
  // Holds the body while the base class handles the new state, which may release it.
  const Ref<QZPetObject> alive(this);
  // Dying costs an owned pet all its MP and one life, and marks the pets for saving. Clones are
  // left out, so their death doesn't cost the real pet a life.
  if (getState() == DYING && pet_->isOwned() && !getIsClone()) {
    mp_ = 0;
    pet_->increaseLife(-1);  // without HP it is badly hurt, or dead
    savedGame().setSaveFlag(SavedGame::SAVE_PETS);
  }
  if (isDead()) endUltimateAnimation();
  QZSkilledObj::setState_impl();
  // The state is read again after the base class has run, so following starts only if the pet is
  // still in that state.
  if (getState() == FOLLOWING) followMaster();
}

void QZPetObject::objectWillEnterMap() {
  QZSkilledObj::objectWillEnterMap();
  setGravityEffectEnabled(true);
  refreshPace();
  // Gives the master the pet's pace bonus; objectWillExitMap takes the same amount back.
  refreshMastersPace(true);
}

void QZPetObject::objectWillExitMap() {
  QZSkilledObj::objectWillExitMap();
  // Ends hyper state now, so that neither its pace nor its timer outlasts the map.
  leaveHyperState(0);
  endUltimateAnimation();
  refreshMastersPace(false);
}

void QZPetObject::objectWillEnterTown() {
  QZSkilledObj::objectWillEnterTown();
  // In a town followInTown sets the movement itself, so gravity is off and the pet counts as
  // standing on the ground.
  setGravityEffectEnabled(false);
  setIsOnTerra(true);
}
