#include <array>

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/random.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/movable_spr.h"

namespace {

using namespace rows;

/// A giant that never walks. Each skill begins with two signs beside it; when they explode, the hero should be out of
/// reach. While it is invincible, it returns each hit. Its curse swaps left and right for the player.
class QZEnemy478 final : public QZEnemyObj {
  static constexpr unsigned kCurse = 478010, kBolts = 478020, kCall = 478030, kSun = 478040;
  static constexpr unsigned kSign = 478091, kBurst = 478092, kEmbers = 478093, kLargeBurst = 478094;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (step == 0) {
      showSign({75, 55}, -20, .7f);
      showSign({-65, 50}, 20, 1);
    } else if (id == kBolts) {
      throwBolts();
    } else if (id == kCall) {
      callPet();
    } else if (id == kCurse && isFightable(getTargetOfHatred())) {
      constexpr unsigned kConfusion = 200143;
      give(kConfusion, *getTargetOfHatred());
    }
  }

  // --- Signs

  void showSign(Point ahead, float turn, float scale) {
    const Point place = getObjCenter() + Point{forward(ahead.x), ahead.y};
    if (QZEnemyBullet* sign = blow(kSign, {.from = place, .survivesInterrupt = true, .scale = scale}))
      sign->getSprite()->setRotation(forward(turn));
  }

  /// Starts the announced attack, with the direction and the size of its sign.
  void bulletVinished(QZEnemyBullet* bullet) override {
    QZEnemyObj::bulletVinished(bullet);
    const unsigned number = bullet->getData()->id;
    const unsigned next = number == kSign                             ? getCurrSkillID() == kSun ? kLargeBurst : kBurst
                          : number == kBurst || number == kLargeBurst ? kEmbers
                                                                      : 0;
    if (!next || !mayAct() || !bullet->getSprite()) return;
    const float scale = std::abs(bullet->getScaleY()), turn = bullet->getSprite()->getRotation();
    if (QZEnemyBullet* one = blow(next, {.from = bullet->getPosition(), .survivesInterrupt = true, .scale = scale}))
      one->getSprite()->setRotation(turn);
  }

  // --- The attacks that the signs announce

  void throwBolts() {
    constexpr int kMany = 4;
    constexpr float kChest = 60;  // above its centre, so that they also hit distant heroes
    std::vector<float> angles{-60, -40, -20, -10, 10, 20, 40, 60};
    for (int i = 0; i < kMany; ++i)
      shoot(kBolts + 1, {.from = getObjCenter() + Point{0, kChest}, .angle = takeAny(angles), .turns = true});
  }

  /// Summons a pet, which casts its ultimate and leaves.
  void callPet() {
    constexpr std::array kPets{221, 225, 229, 233};
    constexpr int kLevel = 75;
    auto* fight = QZGameSceneProtocol::running();
    const QZGameObj* prey = getTargetOfHatred();
    if (!fight || !isFightable(prey)) return;
    QZGameObj* pet = GangMember::create({.id = anyOf(kPets), .level = kLevel});
    if (!pet) return;
    pet->setPosition(prey->getPosition());
    pet->setGroupIndex(getGroupIndex());
    pet->setGroupIndexOfTarget(getGroupIndexOfTarget());
    fight->newEnemyEmitted(pet, false);
    pet->setTargetOfHatred(getTargetOfHatred());
    if (auto* body = dynamic_cast<QZPetObject*>(pet)) body->onlyCast40Skill();
  }
};

constexpr Spot kHigh{SELF, FLOOR, {150, 180}};

/// Returns a skill that begins with the two signs, as all skills of this boss do.
FighterSkill announced(unsigned id, float cd, Step then, float firstCd = -1) {
  return {.id = id, .cd = cd, .firstCd = firstCd, .steps = {{.guard = ARMOUR}, std::move(then)}};
}

const EnemyClass<QZEnemy478> enemy478{
    478,
    {.closeRangeSqr = 10000,
     .coreRect = {-59, 4, 110, 185},
     .sprOffset = {0, 34},
     .approach = Approach::STAYS,
     .poses = {{478000},
               {478000, .1f, true},
               {478010},
               {478010, .1f, true},
               {478020},
               {478020, .1f, true},
               {478030},
               {478030, .1f, true},
               {478040},
               {478040, .1f, true}},
     .skills = {announced(478040, 40,
                          {.lasts = 5,
                           .fires = {{.flies = true, .from = kHigh, .aimed = true},
                                     {.bullet = 2, .power = {RECORD}, .from = kHigh, .survivesInterrupt = true}},
                           .needsTarget = true}),
                announced(478030, 25, {.lasts = .02f}), announced(478010, 15, {.lasts = .02f}),
                announced(478000, 15, {.lasts = .5f, .fires = {{.survivesInterrupt = true}}, .buffs = {200141, 200142}},
                          20),
                announced(478020, 5, {.lasts = .02f})},
     .sequels = {{.bullet = 478042, .fires = {{.bullet = 3, .power = {RECORD}, .survivesInterrupt = true}}},
                 {.bullet = 478043, .fires = {{.bullet = 4, .power = {RECORD}, .survivesInterrupt = true}}}},
     .brings = {200143}}};

}  // namespace
