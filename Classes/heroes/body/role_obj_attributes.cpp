/*
 * Supplies a hero's attributes and keeps its body in step with them. Level, sums and bonuses are
 * stored in the Hero, while the body has the current HP and MP. When the Hero changes,
 * `heroChanged` adjusts these and then tells the delegate, so that listeners read the new values.
 * A timer adds recovery and spends the time of a swallowed essence. Damage is first reduced by
 * shields, and what the base class reports as taken fills the hyper gauge.
 */
#include <cmath>

#include "Classes/app/sound_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/lib/find.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/map/game_layer.h"

// Changes only the Hero. The body takes the level over in `heroChanged`, through the base class,
// as this override would send it back.
void QZRoleObj::setLevel(unsigned level) { hero_->setLevel(static_cast<int>(level)); }

/// Passes changes of the Hero on to the delegate of its body.
void QZRoleObj::heroChanged(News news) {
  // Held weakly and tested before each call, because one news can make several calls and the
  // delegate may be gone after the first.
  const Weak<QZGameObjDelegate> delegate = getDelegate();
  const auto tell = [&](void (QZGameObjDelegate::*heard)(QZGameObj*)) {
    if (delegate) (delegate.get()->*heard)(this);
  };
  using D = QZGameObjDelegate;
  switch (news) {
    case NewLevel:
      QZGameObj::setLevel(static_cast<unsigned>(hero_->getLevel()));
      mp_ = getSumMPBase();
      if (isDead()) setHP(0);  // a new level would restore all HP
      tell(&D::objLevelChanged), tell(&D::objEXPChanged), tell(&D::objHPChanged), tell(&D::objMPChanged);
      return showLevelUp();
    case NewExp:
      return tell(&D::objEXPChanged);
    case NewAttributes:
      // In a fight the values are only capped. With 500 HP, a maximum that rises to 600 leaves
      // 500, and one that falls to 400 leaves 400. Elsewhere both are filled up.
      setHP(getGameLayer() ? std::min(getHP(), getSumHPBase()) : getSumHPBase());
      mp_ = getGameLayer() ? std::min<float>(mp_, getSumMPBase()) : getSumMPBase();
      if (isDead()) setHP(0);  // a fallen hero isn't on the map, so loot would restore all HP
      return tell(&D::objHPChanged), tell(&D::objMPChanged);
    case ExpMultipleBegan:
      return tell(&D::objExpMultipleTimeAdded);
    case ExpMultipleEnded:
      return tell(&D::objExpMultipleTimeCleared);
    case EffectBegan:
      return tell(&D::objSpecialEffectDurationAdded);
    case EffectEnded:
      return tell(&D::objSpecialEffectDurationCleared);
    case NewLooks:
      refreshTaoismBaseInfo();
      return refreshLooks();
    case NewRide:
      refreshLooks();
      return ride_.refresh();
  }
}

void QZRoleObj::refreshTaoismBaseInfo() {
  using K = QZKarmaManager;
  const auto karma = getRoleInfoDesc()->getEquipedKarmaArr();
  // The grade depends on the path, and the extras below on both, so this order is fixed.
  const int path = K::calculateTaoismType(karma), grade = K::calculateTaoismGrade(karma, path);
  setTaoismType(path);
  setTaoismGrade(grade);
  setTaoismExtraPlus(K::calculateTaoismExtraPlus(grade, path));
  setTaoismExtraMinus(K::calculateTaoismExtraMinus(grade, path));
}

QZCookedNum<float>* QZRoleObj::getBuffBonus(BONUS bonus) {
  using P = RolePropPlus;
  static const std::map<BONUS, P::Bonus> kWhich{
      {HP_BASE, &P::hpBase},    {MP_BASE, &P::mpBase},       {STR, &P::str},     {DEF, &P::def}, {MAG_DEF, &P::magDef},
      {CRITICAL, &P::critical}, {HP_RECOVER, &P::hpRecover}, {SHIELD, &P::hpExt}};
  // The table holds pointers to members, so the caller gets the Hero's own field and changes it in
  // place. SHIELD leads to the `hpExt` that `trytakePassiveEffect` uses up. A bonus that isn't in
  // the table gives null.
  const P::Bonus* which = findAt(kWhich, bonus);
  return which ? &(hero_->getBuffPropPlus().**which) : nullptr;
}

void QZRoleObj::recover(float hp, float mp) {
  increaseHP(hp, true);
  increaseMP(mp, true);
}

void QZRoleObj::copyHPAndMPValueFromRole(const QZRoleObj& other) {
  // Copied as amounts, not as shares of the maximum.
  setHP(other.getHP());
  mp_ = other.getMP();
}

// --- Attributes. Some are recorded during fights, so that the server can detect cheating

float QZRoleObj::getSumHPBase() const { return battleRecord().recordBossMinHPBase(this, hero_->getSumHPBase()); }
float QZRoleObj::getSumStr() const { return battleRecord().recordMaxPlayerStr(this, hero_->getSumStr()); }
float QZRoleObj::getSumDef() const {
  // Reading the value also records it: the result of the inner recorder passes through the outer
  // one to the caller.
  return battleRecord().recordBossMinDef(this, battleRecord().recordMaxPlayerDef(this, hero_->getSumDef()));
}
float QZRoleObj::getSumMagDefRate() const {
  return battleRecord().recordBossMinMagDef(this,
                                            battleRecord().recordMaxPlayerMagDef(this, hero_->getSumMagDefRate()));
}

float QZRoleObj::getAttackValue() const { return getSumStr() * (getHyperEnabled() ? skillSet().hyperStrength : 1); }

void QZRoleObj::increaseMP(float amount, bool showGain, bool showLoss) {
  if (amount == 0) return;
  const float before = mp_;
  mp_ = std::clamp(before + amount, 0.f, getSumMPBase());
  if (amount > 0 && showGain) addNumberToken_impl(amount, TOKEN_MP);
  // A loss is shown as what was really there to lose: at 30 MP, an amount of -50 leaves 0 and
  // shows -30. A gain is shown in full, even if the maximum cuts it off.
  if (amount < 0 && showLoss) addNumberToken_impl(std::max(amount, -before), TOKEN_MP_LOST);
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objMPChanged(this);
}

void QZRoleObj::autoRecoverSchedule(float seconds) {
  if (isDead()) return;
  if (getGameLayer()) updateSpecialEffectDuration(seconds);
  increaseMP(hero_->getSumMPRecover());
  const float hp = hero_->getSumHPRecover() * getHealPercent();
  // With 10 HP and a recovery of -30, 1 - 10 = -9 is the larger, so 1 HP remains.
  increaseHP(std::max(hp, 1 - getHP()), false);  // a curse can't defeat the hero
}

/// The effect of a swallowed essence only runs during fights.
void QZRoleObj::updateSpecialEffectDuration(float seconds) {
  constexpr unsigned kEssence = 200513;
  // Time is spent before the checks below, so it also runs while the buff is active.
  hero_->spendTime(seconds, getIsOnPK());
  const float left = hero_->getSpecialEffectDuration();
  // Without this test each call would add another buff. If the buff is lost while time remains,
  // the next call creates it again for the rest.
  if (left <= 0 || hasBuff(kEssence)) return;
  const auto* essence = gameData().getData<QZItemData>(static_cast<unsigned>(hero_->getSpecialEffectItemID()));
  QZBuffObj* buff = QZBuffFactory::sharedFactory()->createBuff(kEssence, *this);
  if (!essence || !buff) return;
  buff->setEffectValue(static_cast<float>(essence->gainable_amount));
  // Rounded up, so that 12.3 seconds give a buff of 13 and it doesn't end before the Hero's own
  // count.
  buff->setDuration(std::ceil(left));
  buff->applyToTarget(this, nullptr);
}

void QZRoleObj::setTargetOfHatred(QZGameObj* target) {
  // Without a mind the target is dropped, and `getTargetOfHatred` returns null.
  if (mind_) mind_->setTargetOfHatred(target);
}

float QZRoleObj::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  const float taken = QZGameObj::takeDamageFromAttacker(attacker, type, value, critical, silent);
  // Uses the damage that the base class returns, not the `value` of the blow.
  increaseHyperEnergyFromDamage(taken);
  return taken;
}

/// The duration grows as a copy loses HP.
float QZRoleObj::superArmorSeconds(float hpLeft) const {
  constexpr float kShortest = 1, kLonger = 7;
  // `hpLeft` is a share from 0 to 1: a copy gets 1 second at full HP, 4.5 at half and nearly 8
  // close to defeat.
  return isCopy() ? kShortest + kLonger * (1 - hpLeft) : QZGameObj::superArmorSeconds(hpLeft);
}

/// Lets shields absorb damage before HP is lost.
void QZRoleObj::trytakePassiveEffect(QZGameObj*, float& damage, int) {
  // Leaves before the loop, so that blows on an invincible hero don't use up its shields.
  if (getInvincibleEnabled()) return;
  QZRoleInfoDesc& desc = hero_->getRoleInfoDesc();
  // Shields are used in this order: buffs, equipment, skills. With 30, 50 and 40, a damage of 100
  // takes 30, 50 and 20, which leaves 20 in the last shield and no damage. What remains goes back
  // to the caller through `damage`.
  for (RolePropPlus* source : {&hero_->getBuffPropPlus(), &desc.getEquipPropPlus(), &desc.getSkillPropPlus()}) {
    // `hpExt` must not be negative, since `std::clamp` needs its upper bound to be at least the
    // lower one.
    const float taken = std::clamp<float>(damage, 0, source->hpExt);
    source->hpExt = source->hpExt - taken;
    damage -= taken;
  }
}

// --- Numbers and sounds

std::string QZRoleObj::shownName() const {
  const std::string name = getRoleInfoDesc()->getRoleName();
  return name.empty() ? QZGameObj::shownName() : name;
}

void QZRoleObj::playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) {
  // The sound follows the looks, so a hero in the shape of another is hurt with that one's voice.
  if (type == SFX_HURT)
    sounds().playSfx("SfxRoleGetHurt" + std::to_string(looksLike()));
  else
    QZGameObj::playEffectSfx_impl(type, sound);
}
