#include "Classes/enemies/charger.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_record_manager.h"

// Enemies that run back and forth between the edges of the view. The hero has to jump over them.

namespace {

using namespace rows;

/// An enemy that charges by itself, and when it is ordered to.
template <unsigned kCharge>
class Bull : public QZEnemyObj, public Charger {
 public:
  void charge(const Callback<>& ended) override {
    if (!newStateIsAcceptable(ENEMY_STATE_SKILL)) return ended();
    ended_ = ended;
    told_ = true;
    castSkill(kCharge, 0);
  }

 protected:
  static constexpr unsigned short kRun = 1;

  void skillStep(unsigned id, unsigned short step) override {
    if (told_ && step < kRun) return goTo(kRun);  // skips the pause before an ordered charge
    QZEnemyObj::skillStep(id, step);
    if (told_) setInvincibleEnabled(true, kTold);
  }
  void skillEnd(unsigned) override {
    if (!std::exchange(told_, false)) return;
    setInvincibleEnabled(false, kTold);
    std::exchange(ended_, {})();
  }
  bool runs() const { return getCurrSkillID() == kCharge && getCurrSkillPhase() == kRun; }
  float gravityFactor() const override { return runs() ? 2 : 1; }  // keeps it on the ground

 private:
  static constexpr int64_t kTold = -412;  // key of a protection

  bool told_ = false;
  Callback<> ended_;
};

/// A young golden calf. Its breath keeps heroes away. When it butts the ground, stones shoot up below distant heroes.
class QZEnemy412 final : public Bull<412000> {};

const EnemyClass<QZEnemy412> enemy412{
    412,
    {.closeRangeSqr = 2500,
     .coreRect = {-20, 4, 40, 40},
     .sprOffset = {0, 34},
     .poses = {{412000}, {412000, .1f, true}, {412010}, {412020}},
     .skills = {{.id = 412000, .steps = {{}, {.fires = {{.flies = true, .holds = true}}, .guard = ARMOUR, .runs = 10}}},
                {.id = 412010, .steps = thrown()},
                {.id = 412020, .steps = {{}, {.lasts = kAtOnce, .fires = {{.from = {TARGET}}}, .needsTarget = true}}}},
     .superArmorBelow = .9f}};

/// An old ox. While it draws breath it is unprotected: a hit then stops the skill, so that the hero keeps its HP and no
/// stones come.
class QZEnemy415 final : public Bull<415020> {
  static constexpr unsigned kDrain = 415010, kLife = 415011, kDust = 415022;

  void skillStep(unsigned id, unsigned short step) override {
    constexpr float kEvery = .3f;
    Bull::skillStep(id, step);
    if (runs()) scheduleObjSelector(&QZEnemy415::kickUpDust, kEvery);
    if (getCurrSkillID() == kDrain && step == 1) drain();
  }
  void skillEnd(unsigned id) override {
    unscheduleObjSelector(&QZEnemy415::kickUpDust);
    Bull::skillEnd(id);
  }

  void kickUpDust(float) {
    constexpr float kBehind = 30;
    if (qzChance() < .5f)
      shoot(kDust, {.from = getObjCenter() - Point{forward(kBehind), 0}, .survivesInterrupt = true});
  }

  /// Takes a part of the target's HP, in five lights.
  void drain() {
    constexpr float kShare = .05f, kWide = 10;
    constexpr int kLights = 5;
    const Ref<QZGameObj> prey(getTargetOfHatred());
    if (!isFightable(prey)) return;
    const float taken = prey->takeDamageFromAttacker(this, UNREDUCED, kShare * prey->getHP(), false);
    battleRecord().recordSufferDamage(taken, prey, kDrain);
    light_ = taken / kLights;
    for (int left = kLights; left > 0; --left) {
      const Point place = prey->getObjCenter() + Point{qzBetween(-kWide, kWide), qzBetween(-kWide, kWide)};
      shoot(kLife, {.target = this, .from = place, .harmless = true});
    }
  }
  void bulletTracingReachDestination(QZEnemyBullet* light) override {
    if (mayAct() && light_ > 0) increaseHP(light_, true);
    light->vanish();
  }
  void bulletTraceStopped(QZEnemyBullet* light) override { light->vanish(); }
  void bulletTracingTargetWasDead(QZEnemyBullet* light) override { light->vanish(); }

  QZCookedNum<float> light_;  // HP of one light
};

const EnemyClass<QZEnemy415> enemy415{
    415,
    {.closeRangeSqr = 22500,
     .coreRect = {-30, 4, 60, 60},
     .sprOffset = {0, 34},
     .poses = {{415000}, {415010}, {415020}, {415020, .1f, true}, {415030}},
     .skills = {{.id = 415000,
                 .steps =
                     {{.fires =
                           {{.flies = true, .from = {.plus = {50, 0}}, .delay = .4f, .hidden = true},
                            {.bullet = 2, .flies = true, .from = {.plus = {50, 0}}, .delay = .4f, .hidden = true}}}}},
                {.id = 415010, .steps = {{}, {.lasts = .3f, .guard = ARMOUR, .needsTarget = true}}},
                {.id = 415020,
                 .steps = {{},
                           {.fires = {{.flies = true, .holds = true}},
                            .guard = ARMOUR,
                            .runs = 10,
                            .shake = {.direction = 1, .times = 8}}}},
                {.id = 415030,
                 .steps = {{},
                           {.lasts = kAtOnce,
                            .fires = {{.flies = true, .from = {.plus = {-150, 0}}, .times = 5, .way = {75, 0}}},
                            .needsTarget = true}}}},
     .superArmorBelow = .9f}};

/// A tiger. It is invincible while it spins. It leaps to a place in front of its target and looks for the hero only
/// then: behind it the hero is safe.
class QZEnemy420 final : public QZEnemyObj {
  static constexpr unsigned kPounce = 420010;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    const QZGameObj* target = getTargetOfHatred();
    if (id != kPounce || step != 0 || !target) return;
    constexpr float kBefore = 80, kSpeed = 9.5f;
    const Point place = target->getPosition(), own = getPosition();
    movingWithDestination({place.x + (place.x < own.x ? kBefore : -kBefore), own.y}, kSpeed);
  }
  void objReachedDestinationInDirectionX() override {
    QZEnemyObj::objReachedDestinationInDirectionX();
    if (getCurrSkillID() == kPounce && getCurrSkillPhase() == 0) endStepAfter(kMoveInterval);
  }
};

const EnemyClass<QZEnemy420> enemy420{
    420,
    {.closeRangeSqr = 12100,
     .coreRect = {-30, 4, 60, 60},
     .sprOffset = {0, 34},
     .poses = {{420000, .1f, true}, {420010, .1f, true}, {420010}, {420020}, {420030}},
     .skills = {{.id = 420000,
                 .guard = SAFE,
                 .steps = {{.fires = {{.from = {.plus = {-15, 0}}, .survivesInterrupt = true, .holds = true}},
                            .runs = 10}}},
                {.id = 420010,
                 .guard = ARMOUR,
                 .steps = {{.lasts = .5f, .dash = {1, 0}, .dashes = .5f},  // skillStep sets the target
                           {.fires = {{}}, .turnsToTarget = true}}},
                {.id = 420020, .steps = shot({.from = {.plus = {82, -9}}, .delay = .32f, .hidden = true})},
                {.id = 420030}},
     .superArmorBelow = .9f}};

}  // namespace
