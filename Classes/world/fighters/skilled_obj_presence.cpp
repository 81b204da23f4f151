/*
 * Applies the settings of a kind once the fighter is in a layer, and takes it out of the fight's
 * pools when it leaves. In between, showPresence() derives sight, collisions and hatred from a few
 * flags, so code that changes a flag calls it afterwards. Bullets in kindCompanions_ last beyond
 * single skills and are shown and hidden with the fighter. Events of bullets lead to
 * fireSequels(), which shoots again through fire() and lends it the bullet's place in lastPlace_.
 */
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/skilled_obj.h"

// Entering and leaving a fight, hiding, companions, and follow-up bullets.

namespace {
// Skill ids are unsigned, so negative numbers can't be mistaken for a skill, and undo() doesn't
// lift these protections.
constexpr int64_t kAlways = -1, kHiddenAway = -2;  // source numbers of protections; skills use their ids
using Field = QZGameFieldDetectionDelegate;
}  // namespace

// --- Entering and leaving

void QZSkilledObj::awake() {
  QZGameObj::awake();
  // entered_ is set only if there is a layer. An earlier call without one leaves the settings for
  // a later call.
  if (getGameLayer() && !std::exchange(entered_, true)) applyKindSettings();
}

void QZSkilledObj::applyKindSettings() {
  const FighterKind& one = kind();
  setSuperArmorEnabled(one.armoured, kAlways);
  setUndragable(one.undragable || one.rooted, kAlways);
  setPercentOfHpToEnterSuperArmor(one.superArmorBelow);
  if (one.scale != 1) setScale(one.scale);
  if (one.ignored) setHoldsUpLevel(false), showPresence();
  for (const unsigned buff : one.buffs) give(buff, *this);
  for (Fire companion : one.companions) {
    // Changes a copy, not the table. The first flag makes fire() put the bullet into companions_,
    // from where it is taken below. The second keeps arm() from marking it as interruptable.
    companion.endsWithSkill = companion.survivesInterrupt = true;
    fire(getResourceNumber() * 1000, companion);
  }
  kindCompanions_.swap(companions_);  // these bullets end with the fighter, not with a skill
  entered();
}

// Guards arm() and fireSequels(). The flag is set during fallen(), so that a dead fighter can
// still shoot from there.
bool QZSkilledObj::mayAct() const { return mayActAfterDeath_ || (getScheduler() && !getSleep() && !isDead()); }

void QZSkilledObj::fall() {
  mayActAfterDeath_ = true;
  fallen();
  mayActAfterDeath_ = false;
  notifyMaster();
}

void QZSkilledObj::notifyMaster() {
  if (auto* master = dynamic_cast<QZSkilledObj*>(getMaster()); isFightable(master)) master->minionFell(*this);
}

// Takes the fighter out of the fight, either with cleanup() or as one that ran away, which is how
// endSkill() uses it after kRunAway. Without a running fight, nothing happens.
void QZSkilledObj::leaveFight(bool forGood) {
  auto* fight = QZGameSceneProtocol::running();
  if (!fight) return;
  // The fighter is still used after it has left the pools, so this reference must come before the
  // loop.
  const Ref<QZSkilledObj> alive(this);
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES, POOL_ENDLESS_ENEMIES, POOL_PLAYER_SIDE_STATIC})
    fight->removeElementFromPool(pool, this, true);
  notifyMaster();
  dropKindCompanions();
  forGood ? cleanup() : fight->enemyRanAway(this);
}

// A double hands the damage it takes to its master. A dead or invincible double passes nothing on.
void QZSkilledObj::passDamageToMaster(QZGameObj* attacker, int type, float value, bool critical) {
  if (!isDouble() || isDead() || getInvincibleEnabled() || !isFightable(master_)) return;
  const Ref<QZGameObj> master(master_);
  master->takeDamageThroughGuards(attacker, type, value, critical);
}

// --- Hiding

void QZSkilledObj::showPresence() {
  // hides_ affects sight alone, away_ affects collisions and hatred, and hiddenAway_ affects both.
  // An ignored kind stays visible but counts as away.
  const bool seen = !hides_ && !hiddenAway_, away = away_ || hiddenAway_ || kind().ignored;
  if (getVisible() != seen) setVisible(seen);
  for (const auto& one : kindCompanions_) one->setVisible(seen);
  setCollisionEnabled(!away && !getSleep() && !isDead());
  setCanNotHatred(away);
}

void QZSkilledObj::hideAway() {
  if (std::exchange(hiddenAway_, true)) return;
  setInvincibleEnabled(true, kHiddenAway);
  showPresence();
  // An approaching fighter would walk on unseen, so the approach is stopped. If IDLE is refused,
  // its schedule and velocity stay as they are.
  if (getState() != family_.approaching || !setState(IDLE)) return;
  unscheduleObjSelector(&QZSkilledObj::approachTargetSchedule);
  // Keeps the vertical speed, so a jump or fall goes on.
  setVelocity({0, getVelocity().y});
}

void QZSkilledObj::comeBack() {
  if (!std::exchange(hiddenAway_, false)) return;
  setInvincibleEnabled(false, kHiddenAway);
  showPresence();
}

// --- Companions

QZEnemyBullet* QZSkilledObj::companion(size_t number) const {
  const bool there = number < kindCompanions_.size() && kindCompanions_[number]->getState() != QZBulletObj::VANISHED;
  return there ? kindCompanions_[number].get() : nullptr;
}

void QZSkilledObj::dropKindCompanions() {
  // The list is emptied before the first bullet vanishes, so code reached from vanish() doesn't
  // change the list in this loop.
  for (const auto& bullet : std::exchange(kindCompanions_, {})) bullet->vanish();
}

// --- Follow-up bullets

void QZSkilledObj::bulletVinished(QZEnemyBullet* bullet) {
  // Bullets removed by interruptSkill() don't start sequels.
  if (!isInterrupting_) fireSequels(*bullet, Sequel::GONE, nullptr);
}

void QZSkilledObj::bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) {
  fireSequels(*bullet, Sequel::HIT, target);
}

void QZSkilledObj::landed(QZBulletObj& bullet) { fireSequels(bullet, Sequel::LANDED, nullptr); }

void QZSkilledObj::fireSequels(QZBulletObj& bullet, Sequel::When when, QZGameObj* hitTarget) {
  constexpr unsigned kOfASkill = 10;
  if (kind().sequels.empty() || !mayAct()) return;
  const Ref<QZSkilledObj> alive(this);
  // The bullet may vanish in the loop, but later rows still read its position.
  const Ref<QZBulletObj> ending(&bullet);
  const unsigned number = bullet.getData()->id;
  for (const Sequel& sequel : kind().sequels) {
    if (sequel.bullet != number || sequel.when != when) continue;
    // fire() overwrites lastPlace_, so the old value is put back after the row. Otherwise, a
    // running skill would go on from the place of this bullet.
    const Point before = std::exchange(lastPlace_, bullet.getPosition());
    for (Fire next : sequel.fires) {
      // In a sequel, SELF means the place of the bullet, not of the fighter. The row is copied, so
      // the table keeps its value.
      if (next.from.x == Spot::SELF) next.from.x = Spot::LAST;
      // Cuts the last digit to get the skill: bullet 310012 belongs to 310010.
      fire(number / kOfASkill * kOfASkill, next);
    }
    lastPlace_ = before;
    QZGameObj* target = hitTarget ? hitTarget : getTargetOfHatred();
    if (sequel.buff && isFightable(target)) give(sequel.buff, *target);
    // A bullet that has hit or landed ends here, but only if a row matches it.
    if (when != Sequel::GONE) bullet.vanish();
  }
}

// --- Other fighters

QZSkilledObj::Targets QZSkilledObj::foes(float radius) const {
  auto* fight = QZGameSceneProtocol::running();
  return fight ? fight->seekTargetInRegion(getObjCenter(), radius, foesToSeek()) : Targets{};
}

QZSkilledObj::Targets QZSkilledObj::friends(float radius) const {
  constexpr int kBothSides = Field::ENEMIES | Field::BOSSES | Field::PLAYER_SIDE;
  auto* fight = QZGameSceneProtocol::running();
  // The XOR swaps the sides: foes on PLAYER_SIDE turn into ENEMIES | BOSSES. It needs foesToSeek()
  // to return no flags besides these three.
  Targets found = fight ? fight->seekTargetInRegion(getObjCenter(), radius, foesToSeek() ^ kBothSides) : Targets{};
  std::erase_if(found, [&](const auto& one) { return one.get() == this; });
  return found;
}

// Deals one more than the HP left, through the target's guards. The record gets the damage really
// taken, not the amount tried.
void QZSkilledObj::slay(QZGameObj& target) {
  if (target.hasBuff(AFTER_REVIVAL) || !isFightable(&target)) return;
  const float enough = target.getHP() + 1;
  const float taken = target.takeDamageThroughGuards(this, UNREDUCED, enough, false);
  battleRecord().recordSufferDamage(taken, &target, this);
}

// Creates the buff with this fighter as its source and scales its effect before applying it.
// Returns false if the factory makes no such buff.
bool QZSkilledObj::give(unsigned id, QZGameObj& target, float factor) {
  const Ref<QZBuffObj> buff(QZBuffFactory::sharedFactory()->createBuff(id, *this));
  if (!buff) return false;
  buff->setEffectValue(buff->getEffectValue() * factor);
  return battles().applyBuffToGameObj(buff, &target, this);
}
