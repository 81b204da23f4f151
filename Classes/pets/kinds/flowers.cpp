/*
 * Describes pets 214 to 217 as rows that grow from each other; only the last needs a class of its
 * own. There the other learned skills change what the rain does: one makes the petals seek, one
 * makes them bind, and one lets thorns grow. The effects form a chain of callbacks, from the
 * petal's hit over the end of the buff to the thorns.
 */
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/pets/body/grown.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"

// The flower family: it spits seeds, binds near enemies, and in the last stage lets petals rain.

using namespace rows;

namespace {

constexpr unsigned kSeed = 214000, kBurr = 214010, kPollen = 214020, kThorns = 214030, kRain = 214040;
constexpr unsigned kPetal = 214041, kSeekingPetal = 214042, kThornAtPrey = 214043, kEntwined = 200123;

/// Fires petals that bind the enemies they hit. When an enemy is free again, thorns grow there.
class GreatFlower final : public QZPetObject, public QZBuffDelegate {
  bool knows(unsigned skill) const { return getPet().isSkillHasLearned(static_cast<int>(skill)); }

  void skillStep(unsigned id, unsigned short step) override {
    // The row has two steps, so the petals fall once, at step 1. A third step would let them fall
    // again.
    if (id == kRain) step == 0 ? runUltimateAnimation() : letPetalsRain();
    QZPetObject::skillStep(id, step);
  }

  /// Fires the petals. They home in on enemies once the pet has learned the burr skill.
  void letPetalsRain() {
    constexpr size_t kPetals = 6;
    constexpr float kReach = 5000;
    constexpr Point kFirst{-130, 180}, kNext{52, 0};
    const bool seek = knows(kBurr);
    const Targets prey = seek ? foes(kReach) : Targets{};
    // Seeking petals are one for each enemy found, six at most, and none if there is no enemy. The
    // others are always six.
    const size_t count = seek ? std::min(kPetals, prey.size()) : kPetals;
    for (size_t i = 0; i < count; ++i)
      shoot(seek ? kSeekingPetal : kPetal,
            {.target = seek ? prey[i].get() : nullptr, .from = getPosition() + kFirst + kNext * static_cast<float>(i)});
  }

  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    const unsigned id = bullet->getData()->id;
    if (id == kPetal || id == kSeekingPetal) {
      // The petal goes at its first hit, so that it doesn't strike further enemies on its way.
      bullet->vanish();
      // Without the pollen skill nothing is bound, and the thorns come at once instead of after
      // the buff.
      knows(kPollen) ? entwine(*target) : growThorns(*target);
    }
    QZPetObject::bulletHitTarget(bullet, target);
  }

  void entwine(QZGameObj& prey) {
    if (!mayAct()) return;
    const Ref<QZBuffObj> buff(QZBuffFactory::sharedFactory()->createBuff(kEntwined, *this));
    if (!buff) return;
    // Set before the buff is applied, so that buffWillEnd() is in place whenever the buff ends.
    buff->setDelegate(this);
    buff->applyToTarget(&prey, this);
  }
  void buffWillEnd(QZBuffObj* buff) override {
    // Runs while the buff still knows its target, which gives the thorns their place. The
    // reference holds the enemy meanwhile.
    if (const Ref<QZGameObj> prey = buff->getTarget(); prey && buff->getData()->id == kEntwined) growThorns(*prey);
  }
  void growThorns(QZGameObj& prey) {
    // Asked here since the buff may outlast the pet's ability to act, and since both ways to the
    // thorns pass through this method.
    if (mayAct() && knows(kThorns)) blow(kThornAtPrey, {.from = prey.getObjCenter(), .survivesInterrupt = true});
  }
};

const PetClass<QZPetObject> pet214{
    214,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 7},
     .poses = {{kSeed}, {kBurr}},
     .skills = {{.id = kSeed, .to = 40000, .steps = thrown()}, {.id = kBurr, .to = 40000, .steps = thrown()}}}};

const PetClass<QZPetObject> pet215{
    215, grown(pet214.kind,
               {.closeRangeSqr = 1300,
                .coreRect = {-19, 4, 35, 37},
                .sprOffset = {0, 21},
                .poses = {{kPollen}},
                .skills = {{.id = kPollen, .to = 10000, .steps = blow({.power = {.factor = 0}})}}},
               {kSeed, kBurr, kPollen})};

// From this stage on it spits two seeds at a time, but only at near enemies.
const PetClass<QZPetObject> pet216{
    216, grown(pet215.kind,
               {.closeRangeSqr = 1300,
                .coreRect = {-22, 4, 44, 50},
                .sprOffset = {0, 27},
                .poses = {{kThorns}, {kThorns, .1f, true}},
                .skills = {{.id = kSeed, .to = 2500, .steps = thrown({.bullet = 2, .times = 2, .apart = .15f})},
                           {.id = kBurr, .to = 40000, .steps = thrown({.times = 2, .apart = .15f})},
                           {.id = kThorns,
                            .to = 1300,
                            .steps = {{.fires = {{.power = {RECORD}},
                                                 {.bullet = 2,
                                                  .from = {.y = FEET, .plus = {-110, 0}},
                                                  .times = 2,
                                                  .way = {55, 0}},
                                                 {.bullet = 2,
                                                  .from = {.y = FEET, .plus = {55, 0}},
                                                  .times = 2,
                                                  .way = {55, 0}}}},
                                      {.lasts = 1}}}}},
               {kBurr, kPollen, kSeed, kThorns})};

// The first step of the rain is protected and lasts a second for the ultimate's animation; the
// petals fall in the second. The seeds start 30 points further along than in the stage before.
const PetClass<GreatFlower> pet217{
    217, grown(pet216.kind,
               {.closeRangeSqr = 1300,
                .coreRect = {-22, 4, 44, 50},
                .sprOffset = {-5, 28},
                .poses = {{kRain}},
                .skills = {{.id = kSeed,
                            .to = 2500,
                            .steps = thrown({.bullet = 2, .from = {.plus = {30, 0}}, .times = 2, .apart = .15f})},
                           {.id = kRain, .steps = {{.lasts = 1, .guard = SAFE, .pose = 1}, {.pose = 0}}}}},
               {kBurr, kPollen, kSeed, kThorns, kRain})};

}  // namespace
