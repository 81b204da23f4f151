/*
 * Describes pets 222 to 225 as rows that grow from each other, all run by one class. Its besides()
 * adds the healing and the shield to the steps, both when the skill is cast and when the ultimate
 * repeats it. The shield is a pair of buffs, one on the pet and one on its master, and the pet
 * listens to the end of its own buff and to the damage of its master. Whatever ends the shield
 * goes through dropShield().
 */
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/pets/kinds/combo_pet.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"

// The elephant family: it heals itself, and takes a part of its master's damage.

using namespace rows;

namespace {

constexpr unsigned kTusk = 222000, kBath = 222010, kShield = 222020, kQuake = 222030, kMarch = 222040;
constexpr unsigned kShielded = 200122, kBathWater = 222011;

class Elephant final : public ComboPet, public QZGameObjEventDelegate, public QZBuffDelegate {
  unsigned ultimate() const override { return kMarch; }
  const std::vector<ComboPart>& encores() const override {
    // With both bath and quake learned, they take turns, three times each. With the quake alone,
    // the second, third and fourth parts become quakes and the rest is left out. Steps 0 and 1 of
    // the quake contain just the first of its two stamps.
    static const std::vector<ComboPart> all{{kShield, {0}},
                                            {.skill = kBath, .steps = {0, 1}, .instead = kQuake},
                                            {kQuake, {0, 1}},
                                            {.skill = kBath, .steps = {0, 1}, .instead = kQuake, .needs = kQuake},
                                            {.skill = kQuake, .steps = {0, 1}, .needs = kBath},
                                            {.skill = kBath, .steps = {0, 1}, .needs = kQuake},
                                            {.skill = kQuake, .steps = {0, 1}, .needs = kBath}};
    return all;
  }

  bool mayCast(unsigned skill) const override {
    // only if the pet has lost at least its attack value in HP
    return skill != kBath || getHP() + getAttackValue() <= getSumHPBase();
  }
  void besides(unsigned skill, unsigned short step) override {
    if (skill == kBath && step == 1) bathe();
    if (skill == kShield) shieldMaster();
  }
  void bathe() {
    // The healing is a multiple of the attack value that stands in the bullet's data. Without that
    // record nothing is healed.
    if (const auto* water = gameData().getBulletDataByID(kBathWater))
      increaseHP(water->effectValue * getAttackValue(), true);
  }

  // --- The shield, which lasts while both the pet and its master have it

  void shieldMaster() {
    // Cleared before the new shield is given, as dropShield() would otherwise take the new buff
    // from the master.
    removeBuff(kShielded, true), dropShield();  // the previous shield may still be active
    QZGameObj* master = getMaster();
    if (!isFightable(master) || !give(kShielded, *master)) return;
    const Ref<QZBuffObj> own(QZBuffFactory::sharedFactory()->createBuff(kShielded, *this));
    if (!own || !own->applyToTarget(this, master)) return;
    // The pet starts listening only when both have their buff, so a failed attempt leaves no
    // listener behind.
    own->setDelegate(this);
    master->addGameObjEventDelegate(this);
  }
  void buffDidEnd(QZBuffObj*) override { dropShield(); }
  void objectWillExitMap() override {
    ComboPet::objectWillExitMap();
    dropShield();
  }
  void dropShield() {
    // Holds the master while its listener and buff are removed. Several events can lead here for
    // the same shield, so it must bear being called again.
    const Ref<QZGameObj> master(getMaster());
    if (!master) return;
    master->removeGameObjEventDelegate(this);
    if (!master->isDead()) master->removeBuff(kShielded, true);
  }
  void objWillBeTokenDamage(QZGameObj*, QZGameObj*, float& damage) override {
    constexpr float kShare = 1 / 3.f;
    // Of 90 damage the pet takes 30 and leaves 60. With 11 HP it takes only 10 and leaves 80, and
    // with 1 HP it takes nothing.
    const float share = mayAct() ? std::min(damage * kShare, getHP() - 1) : 0;  // this can't kill the pet
    if (share <= 0) return;
    increaseHP(-share, true);
    damage -= share;
  }
};

/// Stamps twice, and the ground explodes on both sides.
std::vector<Step> quakes(const Fire& burst) {
  // The first step has no explosion; it is the half second before the first stamp.
  return {{.lasts = .5f}, {.lasts = 1, .fires = {burst}}, {.lasts = 1, .fires = {burst}}};
}

// The bath is armoured only in its first step. The second, in which it heals, sets the guard to
// NONE.
const PetClass<Elephant> pet222{
    222,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 14},
     .poses = {{kTusk}, {kTusk}, {kBath}},
     .skills = {{.id = kTusk, .to = 2500, .steps = {{}, {.fires = {{.flies = true}}}}},
                {.id = kBath,
                 .to = 3600,
                 .guard = ARMOUR,
                 .steps = {{}, {.lasts = .1f, .fires = {{.survivesInterrupt = true}}, .guard = NONE}}}}}};

const PetClass<Elephant> pet223{
    223, grown(pet222.kind,
               {.closeRangeSqr = 1000,
                .coreRect = {-19, 4, 35, 37},
                .sprOffset = {0, 21},
                .poses = {{kShield}},
                .skills = {
                    {.id = kShield, .steps = blow({.harmless = true})},
                    {.id = kTusk, .to = 2500, .steps = {{}, {.fires = {{.bullet = 2, .survivesInterrupt = true}}}}}}})};

// The five explosions start 140 points to one side and move on by 70: -140, -70, 0, 70, 140.
const PetClass<Elephant> pet224{224,
                                grown(pet223.kind, {.closeRangeSqr = 1000,
                                                    .coreRect = {-13, 4, 45, 44},
                                                    .sprOffset = {0, 27},
                                                    .poses = {{kQuake}},
                                                    .skills = {{.id = kQuake,
                                                                .to = 121000,
                                                                .guard = ARMOUR,
                                                                .steps = quakes({.from = {.y = FEET, .plus = {-140, 0}},
                                                                                 .times = 5,
                                                                                 .way = {70, 0},
                                                                                 .survivesInterrupt = true})}}})};

// The march has a single step of its own, so the repeated skills begin at step 1.
const PetClass<Elephant> pet225{
    225,
    grown(pet224.kind,
          {.closeRangeSqr = 2500,
           .coreRect = {-23, -6, 65, 64},
           .sprOffset = {0, 27},
           .poses = {{kQuake, .1f, true}},
           .skills = {{.id = kQuake,
                       .to = 121000,
                       .guard = ARMOUR,
                       .steps = quakes({.bullet = 2,
                                        .from = {.y = FEET, .plus = {-140, 0}},
                                        .times = 5,
                                        .way = {70, 0},
                                        .scatter = {0, 10},
                                        .survivesInterrupt = true})},
                      {.id = kTusk, .to = 2500, .steps = {{}, {.fires = {{.bullet = 3, .survivesInterrupt = true}}}}},
                      {.id = kMarch, .guard = SAFE | FIRM, .steps = {{.lasts = 1}}}},
           .scale = .8f},
          {kQuake, kShield, kTusk, kBath, kMarch})};

}  // namespace
