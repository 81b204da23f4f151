#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/map/game_layer.h"

// Enemies that ram their target.

namespace {

using namespace rows;

/// A burning bird that keeps its distance. It flies between the corners of the view, and burns everything on its way.
/// At the end it dives across the whole view, and dies when it hits the ground.
class QZEnemy436 final : public QZEnemyObj {
  static constexpr unsigned kDive = 436000, kCorners = 436010;
  static constexpr unsigned short kFlight = 1;

  bool flies(unsigned skill) const { return getCurrSkillID() == skill && getCurrSkillPhase() == kFlight; }

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kDive && step == kFlight + 1) return crash();
    QZEnemyObj::skillStep(id, step);
    if (!getGameLayer()) return;
    if (flies(kDive)) dive();
    if (flies(kCorners)) corner_ = {forward(1), 1}, flyToCorner();
  }
  void objReachedDestinationInDirectionX() override {
    QZEnemyObj::objReachedDestinationInDirectionX();
    if (flies(kDive)) endStep();
    if (flies(kCorners)) chooseCorner(), flyToCorner();
  }
  void skillEnd(unsigned) override {
    destination_ = kNoPlace;
    setVelocity({});
  }

  void dive() {
    constexpr float kSpeed = 9;
    const Rect view = getGameLayer()->cameraRegionToMapSpace();
    const bool toTheRight = getPosition().x <= view.center().x;
    setLimitationRegion(getGameLayer()->getLevelTotalRegion());
    movingWithDestination({toTheRight ? view.maxX() : view.minX(), view.minY()}, kSpeed);
  }
  void crash() {
    setVisible(false);
    selfDestruct();
  }

  /// Chooses one of the other corners.
  void chooseCorner() {
    const auto chance = [] { return qzChance() < .5f; };
    const bool across = chance(), upOrDown = !across || chance();
    if (across) corner_.x = -corner_.x;
    if (upOrDown) corner_.y = -corner_.y;
  }
  void flyToCorner() {
    constexpr float kSpeed = 100 / 30.f;
    const Rect view = getGameLayer()->cameraRegionToMapSpace();
    const Size body = kind().coreRect.size;
    const Point way{view.size.width / 2 - body.width, view.size.height / 2 - body.height};
    movingWithDestination(view.center() + Point{corner_.x * way.x, corner_.y * way.y}, kSpeed);
  }

  Point corner_;  // 1 or -1: right or left, up or down
};

const EnemyClass<QZEnemy436> enemy436{
    436,
    {.closeRangeSqr = 0,
     .closeRangeMinSqr = -1,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .approach = {Approach::KEEPS_OFF, 120},
     .poses = {{436000}, {436000, .1f, true}, {436010}, {436010, .1f, true}},
     .skills = {{.id = 436000, .guard = FIRM, .steps = {{}, {.lasts = 4, .fires = {{.flies = true}}}, {}}},
                {.id = 436010,
                 .guard = FIRM,
                 .steps = {{}, {.fires = {{.flies = true, .holds = true}}, .needsTarget = true}}}},
     .armoured = true}};

/// A boar with a barrel of gunpowder on its back. The hero has to jump over it. With few HP left, it runs twice as
/// fast, explodes if it hits the hero, and dies in any case.
class QZEnemy442 final : public QZEnemyObj {
  static constexpr unsigned kRam = 442000, kLastRun = 442020;                      // skills
  static constexpr unsigned kHurls = 442001, kHorns = 442002, kExplodes = 442021;  // bullets

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kLastRun && step == 2) return selfDestruct();
    QZEnemyObj::skillStep(id, step);
    if (getCurrSkillID() == kLastRun && getCurrSkillPhase() == step) showPose(kRam, step);
  }
  void bulletHitTarget(QZEnemyBullet* horns, QZGameObj* target) override {
    QZEnemyObj::bulletHitTarget(horns, target);
    if (horns->getData()->id != kHorns || !mayAct()) return;
    horns->vanish();
    getCurrSkillID() == kLastRun
        ? blow(kExplodes, {.power = {TARGET_HP_BASE}, .target = target, .survivesInterrupt = true})
        : blow(kHurls, {.survivesInterrupt = true});
    if (isCastingSkillNaturally()) endStepAfter(kMoveInterval);
  }
};

std::vector<Step> ram(float seconds) {
  return {{.lasts = .5f, .fires = {{.bullet = 442003, .harmless = true}}},
          {.lasts = seconds,
           .fires = {{.bullet = 442002, .survivesInterrupt = true, .endsWithSkill = true}},
           .dash = {300, 0},
           .dashes = seconds,
           .needsTarget = true}};
}
std::vector<Step> lastRun() {
  std::vector<Step> steps = ram(.65f);
  steps.push_back({});
  return steps;
}

const EnemyClass<QZEnemy442> enemy442{442,
                                      {.closeRangeSqr = 3600,
                                       .coreRect = {-19, 4, 30, 35},
                                       .sprOffset = {0, 34},
                                       .poses = {{442000}, {442000, .1f, true}},
                                       .skills = {{.id = 442020, .guard = ARMOUR, .steps = lastRun()},
                                                  {.id = 442000, .guard = ARMOUR, .steps = ram(1.5f)}}}};

}  // namespace
