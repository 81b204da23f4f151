/*
 * Runs two enemies that draw the corpses on the field together and rise from them, and a third
 * that raises the HP of the bosses and leaves a burning soul. They share a base that loads a
 * second skeleton; the two risers cast their rise as soon as they enter and use that skeleton as
 * the stirring ground. The hooks for skill steps, hits and skill ends go by step number, so the
 * step tables and the numbers in the hooks must change together.
 */
#include "Classes/enemies/corpses.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "engine/motion/actions.h"

// A boss that rises from corpses, and the enemies that leave them.

namespace {

using namespace rows;

constexpr unsigned kGiant = 439;
// In seconds: how long the corpses fly, and how long the boss or the giant then takes to rise.
constexpr float kGathers = 3.1f, kRises = 1.1f, kGiantGathers = 3, kGiantRises = .4f;

/// An enemy with a second skeleton, which is loaded with the first: "skeleton/439020.json".
class TwoFigures : public QZEnemyObj {
 protected:
  explicit TwoFigures(unsigned figure) : number_(figure) {}
  void loadSkeletonStyleImgResource_impl() override {
    QZEnemyObj::loadSkeletonStyleImgResource_impl();
    figure_ = QZSkeletonAnimation::create("skeleton/" + std::to_string(number_) + ".json");
  }
  /// Returns the second skeleton for adding to the map. It runs with the fight's time.
  QZSkeletonAnimation* takeFigure() const {
    if (!figure_) return nullptr;
    // A node can have one parent at most, so it is detached first. The reference in figure_ keeps
    // it alive meanwhile.
    figure_->removeFromParent();
    figure_->setAnimationScheduler(getScheduler());
    figure_->setActionManager(getActionManager());
    return figure_;
  }

  Ref<QZSkeletonAnimation> figure_;

 private:
  unsigned number_;
};

/// An enemy that rises out of the shaking ground. Until then it is invisible and invincible.
class Riser : public TwoFigures {
 protected:
  explicit Riser(unsigned rise) : TwoFigures(rise), rise_(rise) {}
  // Moves to the ground before casting, because the first step of the rise already takes this
  // position as the place where corpses gather.
  void entered() override {
    setPosition(groundUnder(getPosition()));
    castSkill(rise_, 0);
  }
  bool mayCast(unsigned skill) const override { return skill != rise_; }
  void objectWillExitMap() override {
    // The figure hangs on the map layer and not on this enemy, so it has to be taken off
    // separately if the enemy leaves early.
    if (figure_) figure_->removeFromParent();
    TwoFigures::objectWillExitMap();
  }
  void stirGround(const char* animation, float seconds) {
    constexpr int kBeforeEnemies = 201;
    QZGameLayer* layer = getGameLayer();
    QZSkeletonAnimation* ground = layer ? takeFigure() : nullptr;
    if (!ground) return;
    ground->setPosition(getPosition());
    ground->setAnimation(animation, false);
    layer->addGameNodeToMap(ground, kBeforeEnemies);
    ground->runAction(act::sequence({act::wait(seconds), act::removeSelf()}));
  }

 private:
  unsigned rise_;
};

/// Collects all corpses on the field and rises, out of the last giant if there is one. Its hands reach far along the
/// ground, but it runs to where its target was a moment ago.
class QZEnemy433 final : public Riser {
 public:
  QZEnemy433() : Riser(kRise) {}

 private:
  static constexpr unsigned kLunge = 433000, kHunt = 433010, kAmbush = 433020, kRise = 433040;  // skills
  static constexpr unsigned kGrasps = 433001, kGraspsFromBehind = 433021, kSoulThief = 433031;  // bullets
  static constexpr unsigned kTornSoul = 433032, kPuff = 433041, kLifeComesBack = 200016;        // buffs
  static constexpr unsigned short kAtPrey = 2;                                                  // a step of the hunt

  void skillStep(unsigned id, unsigned short step) override {
    Riser::skillStep(id, step);
    // The call above may already have ended the skill or moved it on; then the work for the old
    // step must not start.
    if (getCurrSkillID() != id || getCurrSkillPhase() != step) return;
    if (id == kRise) step == 0 ? gather() : rise();
    if (id == kHunt) step == 0 ? beginHunt() : step == kAtPrey ? strikeAtPrey() : seekPrey();
    // Hides for a whole number of seconds: a draw of 0.4 gives 1, 2.7 gives 3, and a draw of
    // exactly 3 would give 4 but is cut to 3.
    if (id == kAmbush && step == 1) endStepAfter(std::min(3.f, 1 + std::floor(qzBetween(0, 3))));
    if (id == kAmbush && step == 3) showPose(kLunge, 1);
  }
  /// After a lunge or an ambush, further blows only follow if it has hit.
  bool skillHasNextPhase(unsigned id, unsigned short step) const override {
    // Steps refused here are reached through goTo instead: step 1 of the lunge and step 3 of the
    // ambush after a hit, step 2 of the hunt from its timer. The hunt passes by itself from 0 to 1
    // and from 2 to 3, where it seeks again.
    if (id == kLunge) return false;
    if (id == kAmbush) return step < 2;
    if (id == kHunt) return step == 0 || step == kAtPrey;
    return Riser::skillHasNextPhase(id, step);
  }
  void skillEnd(unsigned) override {
    // Runs whichever skill ends, so neither the timer nor the walk outlasts the hunt.
    unscheduleObjSelector(&QZEnemy433::hunt);
    stand();
  }

  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    const unsigned number = bullet->getData()->id;
    Riser::bulletHitTarget(bullet, target);
    if (number != kGrasps && number != kGraspsFromBehind && number != kSoulThief) return;
    bullet->vanish();
    if (!mayAct()) return;
    if (number == kSoulThief) return stealLife(*target);
    // A bullet can land after its skill has ended, so the running skill is compared too. Otherwise
    // a late hit would push a different skill to this step.
    if (getCurrSkillID() == kLunge && number == kGrasps) goTo(1);
    if (getCurrSkillID() == kAmbush && number == kGraspsFromBehind) goTo(3);
  }

  // --- Rising

  void gather() {
    auto bodies = battles().getCorpseOnScene(true);
    grave_ = nullptr;
    // The last giant in the list wins; earlier ones stay in the list and fly in with the other
    // corpses.
    for (const auto& body : bodies)
      if (kindOfCorpse(*body) == kGiant) grave_ = body;
    // The chosen giant must not fly, since it marks the goal and is removed in rise.
    std::erase(bodies, grave_);
    gatherCorpses(bodies, grave_ ? grave_->getPosition() : getPosition(), kGathers, {this, &QZEnemy433::bodyArrived});
  }
  void bodyArrived() { puff(grave_ ? grave_->getPosition() : getPosition()); }
  void puff(Point ground) { blow(kPuff, {.from = ground + Point{0, 20}, .harmless = true, .survivesInterrupt = true}); }
  void rise() {
    // Empties grave_ but keeps the body alive to the end of this block. The boss moves first,
    // because the turn, the puff and the stirred ground below work from its new position.
    if (const auto grave = std::exchange(grave_, nullptr)) {
      setPosition(grave->getPosition());
      grave->removeFromParent();
    }
    turnToTarget();
    puff(getPosition());
    stirGround("zh001", kRises);
  }

  // --- Hunting: with super armour, it strikes up to five times

  void beginHunt() { hunted_ = 0, strikes_ = 0; }
  void seekPrey() {
    // Lets the first tick choose a destination at once. The time hunted and the strikes carry on
    // from the previous search.
    lookAgain_ = 0;
    scheduleObjSelector(&QZEnemy433::hunt, kMoveInterval);
  }
  void strikeAtPrey() {
    unscheduleObjSelector(&QZEnemy433::hunt);
    stand();
    ++strikes_;
  }
  // One tick of the seeking steps. The 15 seconds cover the whole hunt without its strikes, as the
  // timer is off during them. After the fifth strike, the next tick ends the skill. The
  // destination is renewed about once a second, so the boss lags behind a moving target.
  void hunt(float seconds) {
    constexpr float kLongest = 15, kReach = 180, kLooksEvery = 1;
    constexpr int kMaxStrikes = 5;
    hunted_ += seconds;
    if (!isFightable(getTargetOfHatred()) || hunted_ > kLongest || strikes_ >= kMaxStrikes) return endSkill();
    if (isTargetOfHatredInSight(kReach * kReach, 0, true)) return goTo(kAtPrey);
    lookAgain_ -= seconds;
    if (lookAgain_ <= 0) lookAgain_ = kLooksEvery, setDestinationPosition(getDestinationOfTarget_impl());
    approachDestination();
  }
  void stand() {
    destination_ = kNoPlace;
    // Keeps the vertical speed so that a fall goes on, and leaves the velocity alone during a
    // push, which would otherwise stop.
    if (!isPushed()) setVelocity({0, getVelocity().y});
  }

  /// Takes all but 5 % of the target's HP. The target regains them after a while if it survives.
  void stealLife(QZGameObj& target) {
    constexpr float kLeft = .05f;
    // With 1000 base HP and 400 left, the surplus is 400 - 50 = 350. With 40 left it is -10: the
    // torn soul still appears, but nothing is taken.
    const float surplus = target.getHP() - kLeft * target.getSumHPBase();
    if (!isFightable(&target)) return;
    blow(kTornSoul, {.from = target.getObjCenter(), .harmless = true, .survivesInterrupt = true});
    if (surplus <= 0) return;
    const float taken = target.takeDamage(UNREDUCED, surplus, false, true);
    battleRecord().recordSufferDamage(taken, &target, this);
    // Passes on what the target really lost, which may differ from the surplus asked for.
    give(kLifeComesBack, target, taken);
  }

  Ref<Node> grave_;
  float hunted_ = 0, lookAgain_ = 0;  // seconds
  int strikes_ = 0;
};

// Must stay above enemy433, which reads it at start-up: objects in one file are initialised in the
// order of their definition.
const std::vector<Fire> kThreeBlows{{.bullet = 433002}, {.bullet = 433003}, {.bullet = 433004}};

// The hooks above count on this order of steps. The hunt seeks in 1 and 3 and strikes in 2; the
// ambush hides in 1, appears in 2 and adds its blows in 3.
const EnemyClass<QZEnemy433> enemy433{
    433,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{433000, .1f, true}, {433000}, {433010}, {433010, .1f, true}, {433010}, {433020}, {433020}, {433030}},
     .skills = {{.id = 433000,
                 .steps = {{.lasts = .6f, .fires = {{}}, .dash = {100, 0}, .dashes = .6f}, {.fires = kThreeBlows}}},
                {.id = 433010,
                 .guard = ARMOUR,
                 .steps = {{.fires = {{.bullet = 3}}},
                           {.lasts = 15},
                           {.fires = {{.bullet = 1}, {.bullet = 2}}},
                           {.lasts = 15, .pose = 1}}},
                {.id = 433020,
                 .steps = {{},
                           {.lasts = 1, .guard = SAFE, .hides = true, .pose = 0},
                           {.fires = {{}},
                            .turnsToTarget = true,
                            .needsTarget = true,
                            .appears = {TARGETS_BACK, FEET, {50, 0}},
                            .pose = 1},
                           {.lasts = .6f, .fires = kThreeBlows, .needsTarget = true}}},
                {.id = 433030, .steps = shot({.aimed = true, .turns = true})},
                {.id = 433040,
                 .guard = SAFE,
                 .steps = {{.lasts = kGathers, .hides = true, .floats = true},
                           {.lasts = kRises, .hides = true, .floats = true}}}},
     .superArmorBelow = .9f,
     .brings = {200016}}};

/// A woman in white, who doubles the remaining HP of the bosses: defeat this enemy first. Its soul burns on where it
/// fell.
class QZEnemy438 final : public TwoFigures {
 public:
  QZEnemy438() : TwoFigures(438020) {}

 private:
  enum Soul : int { FLARES, BURNS };

  void loadSkeletonStyleImgResource_impl() override {
    TwoFigures::loadSkeletonStyleImgResource_impl();
    if (!figure_) return;
    figure_->setKeyMap({{FLARES, {"43802001"}}, {BURNS, {"43802002", true}}});
    figure_->setDelegate(this);
  }
  // Hangs the soul on the enemy's own sprite, so it stays with the body. When the flare has
  // finished, animationFinishedPlaying switches to the burning.
  void fallen() override {
    QZSkeletonAnimation* soul = getSprite() && leavesSomething() ? takeFigure() : nullptr;
    if (!soul) return;
    soul->setAnimationByKey(FLARES);
    getSprite()->addChild(soul);
  }
  void animationFinishedPlaying(QZAnimation* animation) override {
    if (animation != figure_) return TwoFigures::animationFinishedPlaying(animation);
    if (animation->getAniKey() == FLARES) figure_->setAnimationByKey(BURNS);
  }

  void skillStep(unsigned id, unsigned short step) override {
    constexpr unsigned kBlessing = 438010;
    TwoFigures::skillStep(id, step);
    auto* fight = QZGameSceneProtocol::running();
    if (id != kBlessing || !fight) return;
    // Adds as much as a boss has left: one with 300 HP is given 300 more. The step isn't checked,
    // so another step in this skill would raise the HP again.
    for (const auto& one : fight->getCurElementPoolCluster().getStagedPoolByType(POOL_BOSSES))
      if (auto* boss = dynamic_cast<QZGameObj*>(one.get()); isFightable(boss)) boss->increaseHP(boss->getHP(), true);
  }
};

const EnemyClass<QZEnemy438> enemy438{438,
                                      {.closeRangeSqr = 8100,
                                       .coreRect = {-17, 4, 34, 45},
                                       .sprOffset = {0, 34},
                                       .poses = {{438000}, {438010}},
                                       .skills = {{.id = 438000, .steps = shot({.aimed = true, .hidden = true})},
                                                  {.id = 438010, .steps = blow({.harmless = true})}},
                                       .superArmorBelow = .9f}};

/// A giant made of the corpses on the field. When its HP are low, hits don't interrupt it.
class QZEnemy439 final : public Riser {
 public:
  QZEnemy439() : Riser(kRise) {}

 private:
  static constexpr unsigned kRise = 439020;

  // The corpses fly while the ground stirs, both for 3 seconds. The step lasts 0.4 seconds longer,
  // in which the giant rises.
  void skillStep(unsigned id, unsigned short step) override {
    Riser::skillStep(id, step);
    if (id != kRise || step != 0) return;
    gatherCorpses(battles().getCorpseOnScene(true), getPosition(), kGiantGathers);
    stirGround("animation", kGiantGathers);
  }

  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) override {
    const float taken = Riser::takeDamageFromAttacker(attacker, type, value, critical, silent);
    return standFirm(), taken;
  }
  float takeDamage(int type, float value, bool critical, bool silent) override {
    const float taken = Riser::takeDamage(type, value, critical, silent);
    return standFirm(), taken;
  }
  // Called after both ways of taking damage, once the loss is applied. With 10000 base HP the
  // armour comes on below 500. This class doesn't take it off again, so healing above the limit
  // doesn't end it.
  void standFirm() {
    constexpr float kNearlyDead = .05f;
    constexpr int64_t kForEver = -439;  // key of a protection
    if (!isDead() && getHP() < kNearlyDead * getSumHPBase()) setSuperArmorEnabled(true, kForEver);
  }
};

const EnemyClass<QZEnemy439> enemy439{
    kGiant,
    {.closeRangeSqr = 8100,
     .coreRect = {-24, 4, 60, 90},
     .sprOffset = {0, 34},
     .poses = {{439000}, {439010}, {439020}},
     .skills = {{.id = 439000},
                {.id = 439010, .steps = shot({.hidden = true})},
                {.id = 439020,
                 .guard = SAFE,
                 .steps = {{.lasts = kGiantGathers + kGiantRises, .hides = true, .floats = true},
                           {.fires = {{.flies = true, .hidden = true}}, .pose = 0}}}},
     .superArmorBelow = .9f}};

}  // namespace
