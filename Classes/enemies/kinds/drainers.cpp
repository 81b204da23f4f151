/*
 * Defines the flower with the number 380. Its two draining skills each draw a DrainLine to the
 * target and hand it a method of this class, which takes one sip of HP or MP per call. The other
 * skills need no code and come from the table alone.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/fighters/drain_line.h"

// Enemies that drain a hero for some seconds, unless it runs away.

namespace {

using namespace rows;

/// A flower with two tendrils: the pink one drains HP, the blue one MP. While it blooms it is invincible.
class QZEnemy380 final : public QZEnemyObj {
  static constexpr unsigned kDrinkBlood = 380000, kDrinkMana = 380010;

  // Both draining skills have a single step, so each cast draws one line, and none without a
  // fightable target.
  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    QZGameObj* prey = getTargetOfHatred();
    if (!isFightable(prey)) return;
    if (id == kDrinkBlood) DrainLine::draw(*this, *prey, {}, {this, &QZEnemy380::drinkBlood});
    if (id == kDrinkMana) DrainLine::draw(*this, *prey, {.colour = {50, 50, 255}}, {this, &QZEnemy380::drinkMana});
  }

  void drinkBlood(QZGameObj& prey) {
    constexpr float kSip = .2f;
    // With an attack value of 500, one sip asks for 100 HP. The record gets the returned amount,
    // which is what was really taken.
    const float taken = prey.takeDamageFromAttacker(this, UNREDUCED, kSip * getAttackValue(), false, false);
    battleRecord().recordSufferDamage(taken, &prey, this);
  }

  void drinkMana(QZGameObj& prey) {
    constexpr float kSip = .5f;
    // A negative increase: with an attack value of 500, the prey loses 250 MP.
    prey.increaseMP(-kSip * getAttackValue(), true, true);
  }
};

constexpr Fire seed(float ahead, float up) { return {.flies = true, .from = {.plus = {ahead, up}}}; }

// The range is squared: 44100 is a distance of 210.
const EnemyClass<QZEnemy380> enemy380{
    380,
    {.closeRangeSqr = 44100,  // from this distance it can drain
     .coreRect = {-32, 4, 64, 57},
     .sprOffset = {0, 34},
     .poses = {{380000}, {380010}, {380020}, {380030}, {380030}},
     .skills = {{.id = 380000, .steps = {{.fires = {{.from = {TARGET}, .harmless = true}}}}},
                {.id = 380010, .steps = {{.fires = {{.bullet = 2, .from = {TARGET}, .harmless = true}}}}},
                {.id = 380020, .guard = ARMOUR, .steps = blow({.bullet = 380011, .survivesInterrupt = true})},
                {.id = 380030,
                 .steps = {{.fires = {{.bullet = 2, .harmless = true, .holds = true}}, .guard = SAFE},
                           {.fires = {seed(30, 50), seed(70, 0), seed(-30, -10), seed(-60, 25)}}}}},
     .superArmorBelow = .9f}};

}  // namespace
