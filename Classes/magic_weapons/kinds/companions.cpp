/*
 * Supports the master through another fighter. One class puts the master's pet into its hyper
 * state and may add buffs; the other creates a follower, strengthens it and dismisses it when its
 * time is over. The follower's timer belongs to the weapon, so a new cast and the cleanup also go
 * through the dismissal.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/enemies/follower.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/ally.h"

// Magic weapons that strengthen the pet, or summon a fighter.

namespace {

/// Makes the pet stronger for a while.
class PetTamer final : public QZMagicWeapon {
 public:
  explicit PetTamer(bool strengthens) : strengthens_(strengthens) {}

 private:
  void castSkill_impl() override {
    constexpr unsigned kCall = 500104, kAnswer = 500105, kStronger = 200510, kTougher = 200511;
    constexpr float kShare = .05f;
    // This bullet appears even if no pet is found afterwards.
    strike(kCall, getPosition());
    const auto* fight = QZGameSceneProtocol::running();
    const auto* mind = master().getMind();
    // A master with a mind uses that mind's pet, even if it has none; only a master without one
    // uses the current pet of the fight.
    auto* pet = dynamic_cast<QZPetObject*>(mind ? mind->getPet() : fight ? fight->getCurPet() : nullptr);
    if (!QZGameObj::isFightable(pet)) return;
    // The effect value is a time here, not a strength. The state and both buffs get the same
    // length.
    const float seconds = getEffectValue();
    pet->enterHyperStateFor(seconds);
    strike(kAnswer, pet->getObjCenter());
    if (!strengthens_) return;
    // The buff is a twentieth of the pet's own value: a strength of 400 gives 20.
    giveBuff(kStronger, pet->getPet().getSumStrWithSkillAndEquip() * kShare, *pet, 0, seconds);
    giveBuff(kTougher, pet->getPet().getSumHpBaseWithSkillAndEquip() * kShare, *pet, 0, seconds);
  }
  bool strengthens_;
};

constexpr MagicWeaponKind kTamer{
    .power = 10, .fiveElements = 2, .mp = 50, .cooldown = 22, .bullets = {500104, 500105}, .inPK = false};
const MagicWeaponClass<PetTamer> weapon500004(500004, kTamer, false), weapon500010(500010, kTamer, true);

/// Summons the ghost of a general, which fights for the master for a while.
class Summoner final : public QZMagicWeapon {
 public:
  explicit Summoner(bool strengthensAll) : strengthensAll_(strengthensAll) {}
  void cleanup() override {
    // A weapon that leaves early must dismiss its fighter itself, since the timer may not run any
    // more.
    dismiss(0);
    sample_ = nullptr;
    itsSkills_.clear();
    QZMagicWeapon::cleanup();
  }

 private:
  static constexpr unsigned kFollower = 391;

  /// Loads the fighter's pictures before it is summoned.
  void objectDidEnterMap() override {
    QZMagicWeapon::objectDidEnterMap();
    // The sample is never placed in the fight. It is held with its skills' samples until the
    // cleanup, so that what they loaded stays in use.
    sample_ = QZEnemyFactory::sharedFactory()->createEnemy(kFollower);
    if (!sample_) return;
    sample_->getSprite(true);
    itsSkills_ = sample_->preloadSkillResource();
  }

  void castSkill_impl() override {
    constexpr float kLasting = 15, kBehind = 50, kAbove = 50;
    dismiss(0);
    follower_ = QZEnemyFactory::sharedFactory()->createEnemy(kFollower);
    if (!follower_) return;
    strengthen(*follower_);
    placeAlly(*follower_, master(), -kBehind, kAbove);
    scheduleObjSelectorOnce(&Summoner::dismiss, kLasting);
  }

  /// Makes the fighter as strong as the hero, or stronger.
  void strengthen(QZEnemyObj& fighter) const {
    auto* follower = dynamic_cast<Follower*>(&fighter);
    if (!follower) return;
    // The effect value serves as a coefficient. The weaker weapon raises only the strength; the
    // other also raises defence and health.
    follower->setStrCoeff(getEffectValue());
    if (!strengthensAll_) return;
    follower->setDefCoeff(getEffectValue());
    follower->setHpCoeff(getEffectValue());
  }

  void dismiss(float) {
    // The timer is removed first, or one left from an earlier cast could dismiss a newer fighter
    // too soon. Calling this without a fighter does no harm, as the member is emptied by the
    // exchange.
    unscheduleObjSelector(&Summoner::dismiss);
    if (const auto follower = std::exchange(follower_, nullptr)) dismissAlly(*follower);
  }

  bool strengthensAll_;
  Ref<QZEnemyObj> follower_, sample_;
  Samples itsSkills_;
};

const MagicWeaponClass<Summoner> weapon500005(500005, {.power = 1, .fiveElements = 1.5f, .mp = 100, .cooldown = 30},
                                              false);
// The quotient makes the power times the factor come out at 1.55, since 1.05 × (1.55 / 1.05) =
// 1.55.
const MagicWeaponClass<Summoner> weapon500011(
    500011, {.power = 1.05f, .fiveElements = 1.55f / 1.05f, .mp = 100, .cooldown = 30}, true);

}  // namespace
