/*
 * Sets up enemy 391, which fights alone or serves a master. If it has a master when it enters the
 * map, its stats are derived from the master's. Each update then looks for prey before the base
 * class runs, and walks towards the master afterwards if there is still no target. The flag
 * follows_ links follow and rest, so that only a walk started for the master is ended here.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/follower.h"
#include "Classes/enemies/tough_boss.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/drain_line.h"

// Enemies that can also be summoned to fight for a master.

namespace {

using namespace rows;

/// The ghost of a general. Alone it is a boss that drains MP. With a master, it follows the master and fights nearby
/// enemies.
class QZEnemy391 final : public ToughBoss, public Follower {
  static constexpr unsigned kDrink = 391020;
  static constexpr int64_t kServes = 391;  // key of its super armour

  // Runs the base class first, so that the master's values have the last word in base_. A master
  // with 1000 HP and a coefficient of .5 give 500 HP. magDefRate is a rate, so it is taken over
  // unscaled.
  void objectWillEnterMap() override {
    ToughBoss::objectWillEnterMap();
    const QZGameObj* master = getMaster();
    if (!master) return;
    base_.hp = master->getSumHPBase() * getHpCoeff();
    base_.str = master->getSumStr() * getStrCoeff();
    base_.def = master->getSumDef() * getDefCoeff();
    base_.magDefRate = master->getSumMagDefRate();
    setHP(base_.hp);
  }
  void entered() override { setSuperArmorEnabled(getMaster(), kServes); }

  bool mayCast(unsigned skill) const override { return skill != kDrink || !getMaster(); }

  // With an attack value of 100, step 1 takes 100 MP at once, and each call of sip through the
  // line takes 50 more.
  void skillStep(unsigned id, unsigned short step) override {
    ToughBoss::skillStep(id, step);
    QZGameObj* prey = getTargetOfHatred();
    if (id != kDrink || step != 1 || !isFightable(prey)) return;
    drink(*prey, getAttackValue());
    DrainLine::draw(*this, *prey, {.colour = {50, 50, 255}, .longest = 180}, {this, &QZEnemy391::sip});
  }
  void sip(QZGameObj& prey) { drink(prey, getAttackValue() / 2); }
  static void drink(QZGameObj& prey, float mana) {
    if (prey.getMP() > 0) prey.increaseMP(-mana, true, true);
  }

  // --- Fighting for a master

  void updateGameState(float seconds) override {
    if (getMaster() && !isFightable(getTargetOfHatred())) setTargetOfHatred(preyInSight());
    // The walk has to end before the base class deals with the new target, or its speed and state
    // would carry over into the fight.
    if (follows_ && getTargetOfHatred()) rest();
    ToughBoss::updateGameState(seconds);
    if (getMaster() && !getTargetOfHatred()) follow(*getMaster());
  }

  // The area reaches 160 to both sides, 50 down and 380 up. At (500, 100) it spans x from 340 to
  // 660 and y from 50 to 480.
  QZGameObj* preyInSight() const {
    auto* fight = QZGameSceneProtocol::running();
    return fight ? fight->scanTargets({getPosition() - Point{160, 50}, Size{320, 430}},
                                      foesToSeek() << QZGameFieldDetectionDelegate::SCAN_SHIFT)
                 : nullptr;
  }

  // Only the horizontal distance counts. With the master at 300 and this enemy at 260, the way is
  // 40, so a walk ends, but an enemy that wasn't following is left as it is.
  void follow(const QZGameObj& master) {
    constexpr float kNear = 50;
    const float way = master.getPosition().x - getPosition().x;
    if (std::abs(way) < kNear) return follows_ ? rest() : void();
    // If the state can't change now, nothing has been touched yet, and a later update tries again.
    if (getState() != MOVING && !setState(MOVING)) return;
    follows_ = true;
    startMoving();
    setDestinationPosition(master.getPosition());
    approachDestination();
  }
  void rest() {
    follows_ = false;
    stopMoving();
    // Keeps the vertical speed, so that a fall isn't stopped in the air.
    setVelocity(Point{0, getVelocity().y});
    setState(IDLE);
  }

  bool follows_ = false;
};

const EnemyClass<QZEnemy391> enemy391{
    391,
    {.closeRangeSqr = 2500,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 45},
     .poses = {{391000}, {391010}, {391020}, {391030}},
     .skills = {{.id = 391000,
                 .steps = {{.lasts = .4f}, {.lasts = .3f, .fires = {{.flies = true, .aimed = true}}, .guard = ARMOUR}}},
                {.id = 391010,
                 .steps = {{.lasts = .6f}, {.lasts = .3f, .fires = {{.flies = true, .aimed = true}}, .guard = ARMOUR}}},
                {.id = 391020,
                 .steps = {{.lasts = .4f}, {.lasts = .5f, .fires = {{.harmless = true}}, .guard = ARMOUR}}},
                {.id = 391030,
                 .steps = {{.lasts = .6f}, {.lasts = .5f, .fires = {{.flies = true, .aimed = true}}, .guard = SAFE}}}},
     .superArmorBelow = .8f}};

}  // namespace
