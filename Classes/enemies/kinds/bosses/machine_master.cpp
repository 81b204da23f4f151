/*
 * A boss that fights through summoned machines, together with two walls that it can call. The
 * share of HP left picks the one skill it may cast: the first step lifts the boss, and the second
 * calls the machines and lasts until machines_ is empty. A machine that reaches minionFell leaves
 * that list and, if dead, costs the boss HP, which moves the fight on to the next skill. During
 * the wall skill each update also measures the gap between the walls, and opens a hole or kills
 * the target.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/find.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/map/game_layer.h"

// A boss that controls machines, and the walls that close in on the hero.

namespace {

using namespace rows;

/// Doesn't attack itself: it rises into the air and summons machines. While there are any, the boss only loses HP when
/// a machine is destroyed: as many as the machine had. At the end, only whirlwinds protect the boss.
class QZEnemy427 final : public QZEnemyObj {
  static constexpr unsigned kTurrets = 427000, kWalls = 427010, kThunder = 427030, kWinds = 427040;
  static constexpr unsigned kLeftWall = 448, kRightWall = 449;

  // Exactly one skill is allowed at a time. With 500 of 1000 HP the share is .5, so it is
  // kThunder; a share of exactly .6 also gives kThunder, since the comparisons are strict.
  bool mayCast(unsigned skill) const override {
    const float health = getHP() / getSumHPBase();
    return skill == (health > .6f ? kTurrets : health > .4f ? kThunder : health > .2f ? kWalls : kWinds);
  }

  // Step 0 is the rise, so the machines come with step 1. The base call can end or replace the
  // skill, hence the check of the current id. If no machine could be summoned, the skill has to
  // end here: its step lasts forever, and no minionFell would follow.
  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (getCurrSkillID() != id || step == 0 || id == kWinds) return;
    callMachines(id);
    if (machines_.empty()) endSkill();
  }

  void callMachines(unsigned skill) {
    constexpr float kInside = 20, kOutside = 80;
    if (!getGameLayer()) return;
    const Rect view = getGameLayer()->cameraRegionToMapSpace();
    // In a view from x = 0 to 480, middle.x is 240, quarter.x 120 and edge.x 320. The walls then
    // start at 560 and -80, each 80 outside the view, and the thunder machines stand at 340 and
    // 140.
    const Point middle = view.center(), quarter{view.size.width / 4, 0}, edge{view.size.width / 2 + kOutside, 0};
    const Point floor = groundUnder({middle.x, getPosition().y});
    const struct {
      unsigned skill, kind;
      Point place;
    } kAll[] = {{kTurrets, 446, middle + quarter},
                {kTurrets, 447, middle - quarter},
                {kTurrets, 450, placeOf({TARGETS_BACK, FEET, {50, 0}})},
                {kThunder, 451, middle + quarter - Point{kInside, 0}},
                {kThunder, 451, middle - quarter + Point{kInside, 0}},
                {kWalls, kRightWall, floor + edge},
                {kWalls, kLeftWall, floor - edge}};
    for (const auto& [called, kind, place] : kAll)
      if (called == skill)
        if (QZEnemyObj* machine = summon(kind, place)) {
          // 1 for a machine left of the middle, otherwise 0. A ClosingWall adopts this value as
          // its lasting direction in its first skill step.
          machine->setOrientation(place.x < middle.x ? 1 : 0);
          machines_.emplace_back(machine);
        }
  }

  // The machine is taken off the list before the damage is dealt, so that fallen() no longer meets
  // it if the damage kills the boss. A machine that left without dying costs no HP, but still
  // counts towards the end of the skill.
  void minionFell(QZSkilledObj& machine) override {
    std::erase_if(machines_, [&](const auto& one) { return !one || one == &machine; });
    if (machine.isDead()) takeDamageThroughGuards(getTargetOfHatred(), UNREDUCED, machine.getSumHPBase(), false);
    if (machines_.empty()) endSkill();
  }
  void fallen() override {
    for (const auto& one : machines_)
      if (isFightable(one)) one->setState(DYING);
  }

  // --- The walls

  void updateGameState(float seconds) override {
    QZEnemyObj::updateGameState(seconds);
    // In phase 0 no wall has been summoned yet, and watchWalls would take both for destroyed.
    if (getCurrSkillID() == kWalls && getCurrSkillPhase() > 0 && isFightable(getTargetOfHatred()) && getGameLayer())
      watchWalls(*getTargetOfHatred());
  }

  const QZEnemyObj* wall(unsigned kind) const {
    return findIf(machines_, [&](const auto& one) { return isFightable(one) && one->getData()->id == kind; });
  }

  /// Kills the hero when the walls have met. If one wall was destroyed, the other one crosses the whole view.
  void watchWalls(QZGameObj& target) {
    constexpr float kTooNear = 100;
    const Rect view = getGameLayer()->cameraRegionToMapSpace();
    const QZEnemyObj *left = wall(kLeftWall), *right = wall(kRightWall);
    // The edge of the view stands in for a missing wall. With the left wall gone and the view
    // starting at 0, the right wall kills once its x is 100 or less.
    const float from = left ? left->getPosition().x : view.minX(), to = right ? right->getPosition().x : view.maxX();
    if (to - from > kTooNear) return openHole(target, !left ? view.minX() : !right ? view.maxX() : view.center().x);
    slay(target);
    // Loops over a copy, because minionFell erases from machines_ if a leaving wall is reported to
    // it.
    for (const auto& one : std::vector(machines_))
      if (one) one->leaveFight(true);
  }

  /// Creates a hole that keeps the hero away from the walls.
  void openHole(QZGameObj& target, float x) {
    constexpr unsigned kHole = 427011;
    constexpr float kFromEdge = 60, kBelow = 80, kNear = 100;
    // One hole at a time: the next can open when the last has vanished.
    if (hole_ && hole_->getState() != QZBulletObj::VANISHED) return;
    const Rect view = getGameLayer()->cameraRegionToMapSpace();
    // Stays 60 inside the view: in a view from 0 to 480, a wanted x of 0 becomes 60.
    const Point place{std::clamp(x, view.minX() + kFromEdge, view.maxX() - kFromEdge), getObjCenter().y - kBelow};
    if (std::abs(target.getPosition().x - place.x) > kNear) hole_ = shoot(kHole, {.target = &target, .from = place});
  }

  std::vector<Weak<QZEnemyObj>> machines_;
  Ref<QZEnemyBullet> hole_;
};

// The dash takes as long as the step, so the boss is at its full height when the next step begins.
Step rise(float high, float seconds) {
  return {.lasts = seconds,
          .guard = SAFE,
          .dash = {0, high},
          .dashes = seconds,
          .floats = true,
          .appears = {CAMERA, OWN_FEET}};
}
/// Lasts until all machines are destroyed.
const Step kConducts{.lasts = kForever, .guard = SAFE, .floats = true};

// In the three skills that call machines, kConducts must stay at index 1, because skillStep
// summons at each step after 0.
const EnemyClass<QZEnemy427> enemy427{
    427,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{427000},
               {427000, .1f, true},
               {427010},
               {427010, .1f, true},
               {427030},
               {427030, .1f, true},
               {427040},
               {427040, .1f, true}},
     .skills = {{.id = 427000, .cd = 4, .firstCd = 1, .onTerra = true, .steps = {rise(30, 1), kConducts}},
                {.id = 427030, .cd = 4, .firstCd = 1, .onTerra = true, .steps = {rise(50, 1), kConducts}},
                {.id = 427010, .cd = 4, .firstCd = 1, .onTerra = true, .steps = {rise(60, 1.4f), kConducts}},
                {.id = 427040,
                 .cd = 1,
                 .onTerra = true,
                 .steps = {rise(70, 1.2f),
                           {.lasts = kForever,
                            .fires = {{.flies = true, .endsWithSkill = true},
                                      {.bullet = 2, .flies = true, .from = {.plus = {0, 110}}, .endsWithSkill = true}},
                            .floats = true}}}},
     .superArmorBelow = .9f,
     .armoured = true,
     .undragable = true,
     .brings = {446, 447, 448, 449, 450, 451}}};

/// Moves through the whole view. Hits slow it down, but it doesn't turn back.
class ClosingWall : public QZEnemyObj {
  static constexpr unsigned kHunter = 473, kDeadly = 449002;

  /// One kind of wall follows the hero, and kills on contact.
  bool isHunter() const { return getData()->id == kHunter; }

  // The direction is stored once and set again before the base call, so a wall that was turned by
  // a hit starts its next step the old way.
  void skillStep(unsigned id, unsigned short step) override {
    if (way_ < 0) way_ = getOrientation();
    if (!isHunter()) setOrientation(way_);
    QZEnemyObj::skillStep(id, step);
    if (isHunter()) blow(kDeadly);
  }
  void updateGameState(float seconds) override {
    QZEnemyObj::updateGameState(seconds);
    if (isHunter()) turnToTarget();
  }
  // The id is read first, so the result doesn't depend on what the base call does with the bullet.
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    const bool isDeadly = bullet->getData()->id == kDeadly;
    QZEnemyObj::bulletHitTarget(bullet, target);
    if (isDeadly) slay(*target);
  }

  int way_ = -1;  // direction of movement
};

// The single step has no end of its own, and firstCd = 0 lets the wall start without waiting.
FighterKind closingWall(unsigned skill) {
  return {.closeRangeSqr = 3600,
          .coreRect = {-20, 4, 50, 45},
          .sprOffset = {0, 15},
          .approach = Approach::STAYS,
          .poses = {{skill, .1f, true}},
          .skills = {{.id = skill, .cd = 2, .firstCd = 0, .steps = {{.lasts = kForever, .fires = {{}}, .runs = 1}}}},
          .rooted = true};
}
const EnemyClass<ClosingWall> enemy448{448, closingWall(448000)}, enemy449{449, closingWall(449000)};

}  // namespace
