/*
 * A boss, its illusions and its carriers, in a fight whose stages follow the boss's share of HP.
 * Carriers put bandages on the hero and report each one to the boss, which binds the hero at the
 * third. Later the boss lays clouds and hides while an illusion fights; the fall of the illusion
 * reaches minionFell, which sends the next one or brings the boss back. Illusions are objects of
 * the boss's own class, so many methods first ask which of the two they run for. The boss finds
 * its helpers through minions_, and the clouds through clouds_.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/enemies/kinds/bosses/mana.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/fighters/captive.h"
#include "Classes/world/map/game_layer.h"

// The king of the mummies, and the carriers that wrap the hero in bandages.

namespace {

using namespace rows;

constexpr unsigned kBandage = 200130;  // id of a buff

/// Until it has lost a part of its HP, it is only hurt by hits on the carriers of its bandages. Then clouds cover the
/// view, and the boss disappears. Illusions fight for it, alternately of two kinds: hits on a twin hurt the boss, and
/// defeating a decoy removes some clouds. With few HP left, the boss returns.
class QZEnemy426 final : public QZEnemyObj {
 public:
  /// Called when a bandage was wrapped around the hero. The third one binds the hero.
  void bandaged(QZGameObj& hero) {
    // The carrier gives its bandage before it calls this, so the count includes the new one.
    constexpr size_t kWrapsUp = 3;
    if (hero.buffCount(kBandage) < kWrapsUp) return;
    // This also sends home the carrier that is calling. Each carrier that leaves the map takes its
    // bandage off and returns the MP it holds.
    sendHome(kCarrier);
    wrapUp(hero);
  }

 private:
  static constexpr unsigned kSendCarrier = 426000, kClouds = 426020, kBombs = 426040, kShuttle = 426060,
                            kSendTwin = 426070, kSendDecoy = 426080;                         // skills
  static constexpr unsigned kShroud = 426001, kCloud = 426021, kTwinsAura = 426022;          // bullets
  // kMirage is the id of the boss itself, so only isMirage() tells an illusion from the boss.
  static constexpr unsigned kCarrier = 445, kGuard = 452, kMirage = 426;                     // enemies
  static constexpr unsigned kReflects = 200019, kWrapped = 200020, kManaComesBack = 200018;  // buffs
  static constexpr float kUnwrapsBelow = .7f, kLastStageBelow = .4f;

  float health() const { return getHP() / getSumHPBase(); }
  bool isMirage() const { return isSummoned(); }

  // --- Stages of the fight

  void entered() override {
    isWrapped_ = !isMirage();
    setInvincibleEnabled(isWrapped_, kWrapped);
  }

  // The exchange runs once HP are below .7 and clears the flag, so the unwrapping happens a single
  // time. It comes before the base call, so the next skill is chosen with the protection already
  // gone. An illusion has the flag unset from the start and skips this.
  bool tryCastSkill() override {
    if (health() < kUnwrapsBelow && std::exchange(isWrapped_, false)) {
      setInvincibleEnabled(false, kWrapped);
      removeBuff(kWrapped, true);
      sendHome(kCarrier);
    }
    return QZEnemyObj::tryCastSkill();
  }

  // From .7 upwards the boss can do nothing but send carriers: with two of them a third may come,
  // with three none, and none while a guard lives. Below .7 the clouds come once, illusions are
  // sent down to .4, and bombs and rushes follow under .4. An illusion is left with the skills
  // that aren't named here.
  bool mayCast(unsigned skill) const override {
    constexpr size_t kMaxCarriers = 3;
    if (health() >= kUnwrapsBelow)
      return skill == kSendCarrier && !isMirage() && count(kGuard) == 0 && count(kCarrier) < kMaxCarriers;
    switch (skill) {
      case kSendCarrier:
        return false;
      case kClouds:
        return !isMirage() && !hasLaidClouds_;
      case kSendTwin:
      case kSendDecoy:
        return !isMirage() && health() >= kLastStageBelow;
      case kBombs:
      case kShuttle:
        return !isMirage() && health() < kLastStageBelow;
      default:
        return true;
    }
  }

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    // the skill was cancelled, since there was no target
    if (getCurrSkillID() != id || getCurrSkillPhase() != step) return;
    if (id == kSendCarrier) sendCarrier();
    // Step 0 puts clouds around the boss while it is still visible; steps 1 to 3 spread more over
    // the view while it is hidden.
    if (id == kClouds) step == 0 ? layCloudsAround() : layCloudsOverView(step);
    if (id == kSendTwin || id == kSendDecoy) sendMirage(id == kSendTwin);
    if (id == kShuttle) step == 0 ? seize() : shuttle();
  }

  // The fallen kind isn't stored in the illusion but read from the current skill, so this must
  // happen before endSkill(). If a decoy falls while the boss has 55% of its HP, three clouds go
  // and a twin is sent directly, without waiting for a cooldown. Under 40% up to nine more clouds
  // go, and the boss appears at its target.
  void minionFell(QZSkilledObj& minion) override {
    std::erase_if(minions_, [&](const auto& one) { return !one || one == &minion; });
    if (minion.getData()->id != kMirage) return;
    constexpr size_t kOfDecoy = 3, kAtLast = 9;
    const bool wasDecoy = getCurrSkillID() == kSendDecoy;
    if (wasDecoy) clearClouds(kOfDecoy);
    endSkill();
    if (health() >= kLastStageBelow) return castSkill(wasDecoy ? kSendTwin : kSendDecoy, 0);
    clearClouds(kAtLast);
    setPosition(placeOf({TARGET, FEET}));
  }

  void fallen() override {
    for (const auto& one : minions_)
      if (isFightable(one)) one->setState(DYING);
  }
  void objectWillExitMap() override {
    // Clouds are objects of their own, so they are removed here instead of outlasting the boss.
    clearClouds(clouds_.size());
    QZEnemyObj::objectWillExitMap();
  }

  // --- Summoned enemies

  size_t count(unsigned kind) const {
    // Minions that can no longer fight don't count, so they don't hold up a new carrier.
    return static_cast<size_t>(std::count_if(minions_.begin(), minions_.end(), [&](const auto& one) {
      return isFightable(one) && one->getData()->id == kind;
    }));
  }
  // Summon through this method: a minion that isn't in minions_ is missed by count() and
  // sendHome().
  QZEnemyObj* send(unsigned kind, Point place) {
    QZEnemyObj* one = summon(kind, place);
    if (one) minions_.emplace_back(one);
    return one;
  }
  void sendHome(unsigned kind) {
    // Loops over a copy, since minionFell erases from minions_ if a leaving minion is reported to
    // it.
    for (const auto& one : std::vector(minions_))
      if (isFightable(one) && one->getData()->id == kind) one->leaveFight(true);
  }

  void sendCarrier() {
    constexpr unsigned kThrows = 445000;
    QZEnemyObj* carrier = send(kCarrier, placeOf({TARGET, FEET, {0, 30}}));
    if (!carrier) return;
    // Set for carriers and twins, the two kinds whose wounds hurt the boss, but not for decoys.
    carrier->setDouble(true);
    // Cast directly, so the carrier comes down at once. Its own first step replaces the position
    // given above.
    carrier->castSkill(kThrows, 0);
  }

  /// The boss stays away while the illusion lives.
  void sendMirage(bool isTwin) {
    constexpr float kShare = .1f;
    QZEnemyObj* mirage = send(kMirage, placeOf({TARGETS_BACK, FEET, {50, 0}}));
    // Without an illusion nothing would ever end the endless, hidden step.
    if (!mirage) return endSkill();
    // A tenth of the boss's full HP, not of what it has left: 100 if the base is 1000.
    mirage->setHP(kShare * getSumHPBase());
    if (isTwin) static_cast<QZEnemy426*>(mirage)->becomeTwin();
  }
  void becomeTwin() {
    setDouble(true);
    blow(kTwinsAura, {.harmless = true, .survivesInterrupt = true});
    give(kReflects, *this);
  }

  // --- The bound hero

  void wrapUp(QZGameObj& hero) {
    shroud_ = shoot(kShroud, {.from = hero.getPosition(), .harmless = true});
    if (!shroud_) return;
    // The hero is held for as long as the shroud's own data says, so the two end together. Without
    // a shroud the hero isn't bound at all.
    Captive::seize(hero, *this, shroud_->bulletData()->movingDuration, Captive::EXPOSED, {this, &QZEnemy426::unwrap});
    // Five guards around the hero's centre. While one of them can fight, mayCast sends no new
    // carriers.
    for (const Point place : {Point{-100, -30}, Point{-60, 20}, Point{-10, 60}, Point{60, 20}, Point{100, -30}})
      if (QZEnemyObj* guard = send(kGuard, hero.getObjCenter() + place)) guard->setTargetOfHatred(&hero);
  }
  void unwrap() {
    // The member is emptied before the shroud vanishes, so a repeated call finds nothing to
    // remove.
    if (const auto shroud = std::exchange(shroud_, nullptr)) shroud->vanish();
    sendHome(kGuard);
  }

  // --- Clouds, which hide the fighters behind them

  QZEnemyBullet* layCloud(Point from, float delay) {
    // Returns null if no cloud could be made; a delayed cloud is hidden at first.
    QZEnemyBullet* cloud = shoot(kCloud, {.from = from, .delay = delay, .hidden = delay > 0, .harmless = true});
    if (cloud) clouds_.emplace_back(cloud);
    return cloud;
  }
  void layCloudsAround() {
    constexpr float kDelay = .3f, kRadius = 100;
    // Set at the very start, so the skill isn't cast a second time even if it is interrupted.
    hasLaidClouds_ = true;
    layCloud(getObjCenter(), kDelay);
    // Eight clouds, at 0 to 315 degrees, besides the one in the centre.
    for (float degrees = 0; degrees < 360; degrees += 45)
      layCloud(getObjCenter() + Point::direction(degrees) * kRadius, kDelay);
  }
  /// Sends one cloud to each sixth of the view, each time to another part of it.
  void layCloudsOverView(int turn) {
    constexpr int kColumns = 3, kRows = 2;
    constexpr float kSpeed = 8;
    if (!getGameLayer()) return;
    const Rect view = getGameLayer()->cameraRegionToMapSpace();
    const Size cell{view.size.width / kColumns, view.size.height / kRows};
    for (int i = 0; i < kColumns * kRows; ++i) {
      const float column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
      // Each column is split into thirds, and the turn picks one of them: turns 1, 2 and 3 take
      // the second, the third and the first. For i = 4 in turn 1, column and row are 1; with a
      // chance of .5, x is 1 + 1.5 / 3 = 1.5, which is 240 in a view 480 wide.
      const float x = column + (static_cast<float>(turn % kColumns) + qzChance()) / kColumns;
      QZEnemyBullet* cloud = layCloud(getObjCenter(), 0);
      if (cloud)
        cloud->movingWithDestination(view.origin + Point{x * cell.width, (row + qzChance()) * cell.height}, kSpeed);
    }
  }
  /// Removes the oldest clouds.
  void clearClouds(size_t number) {
    for (; number > 0 && !clouds_.empty(); --number) {
      // This reference keeps the cloud alive after it has left the list, until vanish() is done.
      const Ref<QZEnemyBullet> cloud = clouds_.front();
      clouds_.erase(clouds_.begin());
      cloud->vanish();
    }
  }

  // --- Rushing through the hero, which can't run and has no MP

  void seize() {
    QZGameObj* target = getTargetOfHatred();
    if (!isFightable(target)) return;
    constexpr unsigned kRoots = 200131;
    give(kRoots, *target);
    // The amount taken is passed on to the buff. A target without MP gets no such buff.
    if (const float mana = takeMana(*target); mana > 0) give(kManaComesBack, *target, mana);
  }
  void shuttle() {
    constexpr float kBeyond = 80, kSpeed = 15, kFrame = 1 / 30.f, kTurns = .1f;
    const Point own = getPosition(), target = placeOf({TARGET, OWN_FEET});
    // Aims 80 past the target, on the far side, and keeps its own height. From x = 100 with the
    // target at 300 it rushes to 380; if the target stays, the next rush goes back to 220.
    const Point place = positionLimiter({target.x + (own.x < target.x ? kBeyond : -kBeyond), own.y});
    movingWithDestination(place, kSpeed);
    // The step has no fixed length, so it is set from the distance: 280 at 15 per frame and 30
    // frames per second takes about .62 seconds, plus .1 for turning.
    endStepAfter(std::abs(place.x - own.x) / kSpeed * kFrame + kTurns);
  }

  bool isWrapped_ = false, hasLaidClouds_ = false;
  std::vector<Weak<QZEnemyObj>> minions_;
  std::vector<Ref<QZEnemyBullet>> clouds_;  // oldest first
  Ref<QZEnemyBullet> shroud_;
};

const Step kShuttles{.fires = {{}}, .needsTarget = true, .pose = 1};
// The sign of side mirrors the whole row of bombs, as it sets both the start and the way.
constexpr Fire bombs(float side) {
  return {.flies = true,
          .from = {.plus = {side, 480}},
          .times = 4,
          .apart = .2f,
          .way = {side, 0},
          .delay = .2f,
          .hidden = true};
}

// The first skill after the unwrapping needs its four steps: skillStep uses the number of each.
// The two skills that send illusions last forever and rely on minionFell to end them.
const EnemyClass<QZEnemy426> enemy426{
    426,
    {.closeRangeSqr = 2500,
     .coreRect = {-18, 4, 36, 45},
     .sprOffset = {0, 34},
     .poses = {{426000}, {426010}, {426020}, {426030, .1f, true}, {426040}, {426050}, {426060}, {426060, .1f, true}},
     .skills =
         {{.id = 426000, .cd = 4, .firstCd = 1, .steps = {{.buffs = {200020}}}},
          {.id = 426010, .steps = blow({.survivesInterrupt = true})},
          {.id = 426020,
           .cd = 1,
           .firstCd = 0,
           .guard = SAFE,
           .steps = {{.appears = {CAMERA, OWN_FEET}},
                     {.lasts = 1, .hides = true},
                     {.lasts = 1, .hides = true},
                     {.lasts = 1, .hides = true}}},
          {.id = 426080, .cd = 1, .guard = SAFE, .steps = {{.lasts = kForever, .hides = true}}},
          {.id = 426070, .cd = 1, .guard = SAFE, .steps = {{.lasts = kForever, .hides = true}}},
          {.id = 426030,
           .steps =
               {{.lasts = .3f},
                {.lasts = .5f, .fires = {{.survivesInterrupt = true}}, .dash = {100, 0}, .dashes = .5f, .pose = 0}}},
          {.id = 426050, .steps = blow({.survivesInterrupt = true})},
          {.id = 426040, .steps = {{.fires = {{.flies = true, .from = {.plus = {0, 480}}}, bombs(40), bombs(-40)}}}},
          {.id = 426060,
           .steps = {{.lasts = .5f}, kShuttles, kShuttles, kShuttles, kShuttles, kShuttles, kShuttles, kShuttles}}},
     .sequels = {{.bullet = 426041, .when = Sequel::LANDED, .fires = {{.bullet = 2, .survivesInterrupt = true}}}},
     .superArmorBelow = .9f,
     .undragable = true,
     .brings = {445, 452, 200018, 200019, 200131}}};

/// Comes down on a long bandage and throws others. A hero that is hit loses HP, and has no MP until the carrier is
/// defeated.
class QZEnemy445 final : public QZEnemyObj {
  static constexpr unsigned kRag = 445000, kRope = 445001, kThrown = 445002, kClosesIn = 445004;  // bullets

  // No new descent while the rope of the last one is still there.
  bool mayCast(unsigned) const override { return !rope_ || rope_->getState() == QZBulletObj::VANISHED; }

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    if (step == 0 && getCurrSkillID() == id && isFightable(getTargetOfHatred())) comeDown(*getTargetOfHatred());
  }

  /// Comes down to a height that can be hit from the ground.
  void comeDown(const QZGameObj& target) {
    // Starts 410 above the ground and sinks 270 to a height of 140. The .7 seconds equal the
    // length of step 0, so the throwing starts when the carrier has arrived.
    constexpr float kHigh = 140, kWay = 270, kSeconds = .7f;
    const Point ground = groundUnder(target.getPosition());
    setPosition(ground + Point{0, kHigh + kWay});
    // Needs the new position, as the rope starts at the carrier's centre.
    rope_ = shoot(kRope, {.from = getObjCenter(), .harmless = true});
    movingWithOffset(ground + Point{0, kHigh} - getPosition(), kSeconds, false);
  }

  // A thrown bandage doesn't bind by itself. Its hit creates a second bullet at the hero, and the
  // hit of that one binds.
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    const unsigned number = bullet->getData()->id;
    QZEnemyObj::bulletHitTarget(bullet, target);
    if (target != QZRoleObj::fighting() || !isFightable(target)) return;
    if (number == kThrown) {
      shoot(kClosesIn, {.target = target, .from = target->getPosition() + Point{0, 20}});
      bullet->vanish();
    }
    if (number == kClosesIn) bind(*target);
  }

  void bind(QZGameObj& hero) {
    // Undoes an earlier binding first. If this carrier already holds 80 MP, the hero gets them
    // back and loses them again; otherwise mana_ would be overwritten and the 80 lost. It also
    // leaves one bandage per carrier, so three carriers are needed to bind the hero.
    letGo();
    if (!give(kBandage, hero, growth())) return;
    bound_ = &hero;
    mana_ = takeMana(hero);
    // Has to come last: the boss may send this carrier home during the call, and letGo then needs
    // bound_ and mana_.
    if (auto* king = dynamic_cast<QZEnemy426*>(getMaster())) king->bandaged(hero);
  }
  void letGo() {
    // Both members are emptied first, so a second call does nothing. If the hero no longer exists
    // or can't fight, the MP are dropped.
    const Ref<QZGameObj> hero(std::exchange(bound_, nullptr));
    const float mana = std::exchange(mana_, 0.f);
    if (!isFightable(hero)) return;
    for (const auto& buff : QZGameObj::Buffs(hero->getBuffArray()))
      if (buff->getLauncher() == this && buff->getBuffData()->id == kBandage) hero->removeBuff(buff, true);
    if (mana > 0) hero->increaseMP(mana, true);
  }

  void fallen() override { shoot(kRag, {.from = getObjCenter() - Point{0, 10}, .harmless = true}); }
  void objectWillExitMap() override {
    // Done on leaving the map, which covers a carrier that was defeated as well as one that was
    // sent home.
    letGo();
    QZEnemyObj::objectWillExitMap();
  }

  Ref<QZEnemyBullet> rope_;
  Weak<QZGameObj> bound_;
  float mana_ = 0;  // the hero's MP
};

const EnemyClass<QZEnemy445> enemy445{
    445,
    {.closeRangeSqr = 14400,
     .coreRect = {-20, 4, 40, 50},
     .sprOffset = {0, 34},
     .approach = Approach::STAYS,
     .poses = {{445000}, {445000}},
     .skills = {{.id = 445000,
                 .cd = 2,
                 .steps = {{.lasts = .7f, .needsTarget = true},
                           {.fires = {{.bullet = 2, .flies = true, .delay = .2f, .aimed = true, .hidden = true}},
                            .needsTarget = true}}}},
     .rooted = true,
     .brings = {445000, kBandage}}};

}  // namespace
