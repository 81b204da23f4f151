/*
 * Defines two enemies, 431 and 435, each with a class and a table. Both start a bullet in a skill
 * step and react to it later in a callback: the spider lady when a web hits, the peacock when a
 * plume vanishes. The spider lady also keeps a list of her webs, to limit their number. The
 * peacock shows or hides its companion, the wheel of light, at each step and at the end of a
 * skill.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/objects/movable_spr.h"

// Enemies whose shots stay dangerous after a miss.

namespace {

using namespace rows;

/// A lady with the legs of a spider. Its webs appear at the target's position, grow, and hurt a hero that touches them;
/// there are at most three. Its flying claw heals it when it hits.
class QZEnemy431 final : public QZEnemyObj {
  static constexpr unsigned kWebs = 431010, kWeb = 431011, kTears = 431012;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (id == kWebs && step == 1 && isFightable(getTargetOfHatred())) spin(*getTargetOfHatred());
  }
  void spin(const QZGameObj& prey) {
    constexpr size_t kMax = 3;
    // Webs that have vanished by themselves stay in the list until now. They have to go first, or
    // they would count towards the limit and a live web would be removed too early.
    std::erase_if(webs_, [](const auto& one) { return one->getState() == QZBulletObj::VANISHED; });
    // Makes room before the new web is shot: with three live webs, the oldest goes. The temporary
    // Ref keeps it alive through vanish(), even if the list changes meanwhile.
    if (webs_.size() >= kMax) Ref<QZEnemyBullet>(webs_.front())->vanish(), webs_.erase(webs_.begin());
    if (QZEnemyBullet* web = shoot(kWeb, {.from = prey.getObjCenter()})) webs_.emplace_back(web);
  }
  // A web is used up by its first hit: it is replaced by a tear at the same place and of the same
  // size, so a web that has grown longer tears larger. Other bullets get only the base treatment.
  void bulletHitTarget(QZEnemyBullet* web, QZGameObj* target) override {
    QZEnemyObj::bulletHitTarget(web, target);
    if (web->getData()->id != kWeb || !web->getSprite()) return;
    const float size = std::abs(web->getSprite()->getScaleY());
    blow(kTears, {.target = target, .from = web->getPosition(), .survivesInterrupt = true, .scale = size});
    web->vanish();
  }
  void objectWillExitMap() override {
    // The list holds strong references, which would otherwise keep the webs alive after their
    // owner has left the map.
    webs_.clear();
    QZEnemyObj::objectWillExitMap();
  }

  std::vector<Ref<QZEnemyBullet>> webs_;  // oldest first
};

const EnemyClass<QZEnemy431> enemy431{
    431,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{431000}, {431010}, {431010}, {431020}, {431020}, {431030}, {431030}},
     .skills = {{.id = 431000, .steps = blow({.survivesInterrupt = true})},
                {.id = 431010, .steps = {{}, {.needsTarget = true}}},
                {.id = 431020, .steps = {{}, {.fires = {{.flies = true}}}}},
                {.id = 431030,
                 .steps = {{},
                           {.fires = {{.flies = true, .from = {.plus = {60, 0}}, .aimed = true, .turns = true}},
                            .needsTarget = true}}}},
     .superArmorBelow = .9f}};

/// A peacock. Its wheel of light disappears while it spreads its feathers and attacks. The thrown feathers have to be
/// dodged twice: they stop in the air, and then follow the hero from there.
class QZEnemy435 final : public QZEnemyObj {
  static constexpr unsigned kGreatEye = 435010, kPlumes = 435020, kTwoSuns = 435030;  // skills
  static constexpr unsigned kEye = 435011, kPlume = 435022, kHuntingPlume = 435023;   // bullets

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    // The base call may have ended the skill or moved it on. Without this check, an outdated step
    // could hide the wheel after skillEnd has shown it again.
    if (getCurrSkillID() != id || getCurrSkillPhase() != step) return;
    // Hidden in step 0 of the plumes and in step 1 of the two suns. Each following step shows it
    // again.
    showAura(!(id == kPlumes && step == 0) && !(id == kTwoSuns && step == 1));
    if (id == kGreatEye && step == 1) throwEye();
  }
  // Needed when a skill ends during a step that hides the wheel.
  void skillEnd(unsigned) override { showAura(true); }
  void showAura(bool shown) {
    if (QZEnemyBullet* aura = companion(0)) aura->setVisible(shown);
  }

  /// Throws the great eye to the middle of the view, where it opens.
  void throwEye() {
    constexpr float kSpeed = 4;
    // The eye itself is harmless. What follows it, another bullet and a buff, is the sequel of
    // 435011 in the table.
    if (QZEnemyBullet* eye = shoot(kEye, {.harmless = true})) eye->movingWithDestination(placeOf({CAMERA}), kSpeed);
  }
  // Turns each vanished plume into a hunting one that starts at the same place. If there is no
  // fightable target at that moment, the plume is simply gone.
  void bulletVinished(QZEnemyBullet* bullet) override {
    QZEnemyObj::bulletVinished(bullet);
    QZGameObj* target = getTargetOfHatred();
    if (bullet->getData()->id != kPlume || !isFightable(target)) return;
    // Uses arm() and not shoot(), so that the bullet can still be set up before launch() sends it
    // off.
    QZEnemyBullet* plume =
        arm(kHuntingPlume, {.flies = true, .target = target, .from = bullet->getPosition(), .turns = true});
    if (!plume) return;
    plume->setIsDodgeTimesCountIntoMaxHitCount(true);
    plume->launch();
  }
};

// Skill 435020 throws five plumes: four from 45 degrees on in turns of 90, so at 45, 135, 225 and
// 315, and one at -90. Their number, 435022, is the one bulletVinished waits for.
const EnemyClass<QZEnemy435> enemy435{
    435,
    {.closeRangeSqr = 40000,
     .sprOffset = {0, 34},
     .poses = {{435000}, {435010}, {435020}, {435030}},
     .skills = {{.id = 435000,
                 .cd = 1,
                 .steps = {{},
                           {.lasts = .1f,
                            .fires = {{.flies = true, .aimed = true, .straight = true}},
                            .turnsToTarget = true,
                            .needsTarget = true}}},
                {.id = 435010, .cd = 18, .steps = {{}, {.lasts = .3f, .needsTarget = true}}},
                {.id = 435020,
                 .cd = 12,
                 .steps = {{.fires = {{.power = {RECORD}, .survivesInterrupt = true}}, .guard = ARMOUR},
                           {.lasts = .5f,
                            .fires = {{.bullet = 2, .flies = true, .times = 4, .turn = 90, .angle = 45},
                                      {.bullet = 2, .flies = true, .angle = -90}},
                            .needsTarget = true}}},
                {.id = 435030,
                 .cd = 4,
                 .onTerra = true,
                 .steps = {{},
                           {.lasts = kMoveInterval},
                           {.lasts = .5f,
                            .fires = {{.bullet = 2, .flies = true, .aimed = true}, {.flies = true, .aimed = true}},
                            .needsTarget = true}}}},
     .sequels = {{.bullet = 435011, .fires = {{.bullet = 2, .flies = true}}, .buff = 200124}},
     .companions = {{.bullet = 2, .harmless = true}}}};

}  // namespace
