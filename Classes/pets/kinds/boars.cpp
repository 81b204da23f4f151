/*
 * Gives each stage of the family, pets 244 to 247, a row of data, most of them grown from the row
 * before, and adds in two classes what a row can't describe. The base class runs a skill step by
 * step; skillStep() adds turning, rockets and the flight to certain step numbers, so the rows and
 * the code must agree on them. Bullets fired here report back through bulletVinished() and
 * bulletHitTarget(). The last stage changes its form by swapping the object that kind() returns,
 * and nearly all of its special cases ask isGod().
 */
#include <algorithm>

#include "Classes/pets/body/grown.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "engine/motion/actions.h"

// The boar family: it shoots bursts and calls down rockets. The last stage rides a burning wheel, and turns into a god
// of thunder for a while.

using namespace rows;

namespace {

constexpr unsigned kSpit = 244000, kBurst = 244010, kRocket = 244020, kFlight = 244030, kThunder = 244040,
                   kFarewell = 244050;
constexpr unsigned kSign = 244021, kFallingRocket = 244023, kFallingBolt = 244026, kThrownBolt = 244051,
                   kStruckBolt = 244052;

class Boar : public QZPetObject {
 protected:
  // The turn comes before the base class runs the step, so that the second half already goes the
  // new way. The rocket skill has no step check: a row with several steps would call rockets at
  // each of them.
  void skillStep(unsigned id, unsigned short step) override {
    constexpr unsigned short kSecondHalf = 2;
    if (id == kBurst && step == kSecondHalf) turnToFoes();
    if (id == kRocket) callRockets();
    QZPetObject::skillStep(id, step);
  }
  virtual void callRockets() {
    for (const auto& one : prey(1)) callRocket(*one, kFallingRocket);
  }

  /// Returns the boar's target and other enemies near the boar.
  Targets prey(size_t most) const {
    constexpr float kReach = 400;
    Targets all;
    // The present target comes first and may be farther away than kReach. If it can't be fought,
    // the list starts empty and the search alone fills it.
    if (isFightable(getTargetOfHatred())) all.emplace_back(getTargetOfHatred());
    auto* fight = QZGameSceneProtocol::running();
    while (fight && all.size() < most) {
      // The enemies found so far are handed to the search, so that it goes on to further ones. The
      // result may be shorter than `most`, or empty.
      QZGameObj* next = fight->seekNearestTarget(getObjCenter(), kReach, foesToSeek(), &all);
      if (!next) break;
      all.emplace_back(next);
    }
    return all;
  }

  /// Lets a rocket fall on the target's position. A mark shows where it will land.
  void callRocket(const QZGameObj& target, unsigned number) {
    constexpr Point kAboveFeet{0, 20}, kHigh{0, 360};
    constexpr float kComes = 2, kAppears = 1, kTurn = 120;
    // The place is fixed here, so a target that walks on can escape: the mark appears at once, the
    // rocket 360 points higher after 2 seconds.
    const Point place = target.getPosition() + kAboveFeet;
    QZEnemyBullet* sign = shoot(kSign, {.from = place, .harmless = true});
    QZEnemyBullet* rocket = shoot(number, {.from = place + kHigh, .delay = kComes, .hidden = true});
    if (!sign || !rocket) return;
    // The pair is noted before the picture is looked up, so that the mark is also removed with its
    // rocket if it has no picture.
    signs_.push_back({rocket, sign});
    Node* picture = sign->getSprite();
    if (!picture) return;
    picture->setScale(2);
    picture->setOpacity(0);
    picture->runAction(
        act::together({act::scaleTo(kAppears, 1), act::fadeIn(kAppears), act::rotateBy(kAppears, kTurn)}));
  }
  void bulletVinished(QZEnemyBullet* bullet) override {
    // Holds the pet until the end of the method, as the calls below may release the last other
    // reference to it.
    const Ref<QZPetObject> alive(this);
    const auto at = std::find_if(signs_.begin(), signs_.end(), [&](const Sign& one) { return one.rocket == bullet; });
    if (at != signs_.end()) {
      // The entry leaves the list before vanish(), because the mark's own end may come back to
      // this method and search the list again. A mark that is already gone gives an empty
      // reference.
      const Ref<QZEnemyBullet> sign(at->sign);
      signs_.erase(at);
      if (sign) sign->vanish();
    }
    QZPetObject::bulletVinished(bullet);
  }

 private:
  struct Sign {
    Weak<QZEnemyBullet> rocket, sign;
  };

  /// Turns round if there is no enemy ahead.
  void turnToFoes() {
    constexpr Size kAhead{568, 80};
    // The area begins at the boar and extends 568 points ahead. At x = 600 it covers 600 to 1168
    // with orientation 1, and 32 to 600 with orientation 0.
    const Point corner = getPosition() - Point{getOrientation() == 1 ? 0 : kAhead.width, 0};
    auto* fight = QZGameSceneProtocol::running();
    if (fight && !fight->scanTargets({corner, kAhead}, foesToSeek() << QZGameFieldDetectionDelegate::SCAN_SHIFT))
      setOrientation(1 - getOrientation());
  }

  std::vector<Sign> signs_;
};

/// Turns into a god with another skeleton for 20 seconds: hits don't interrupt it, and it always knows its two skills.
/// At the end, and when it is defeated, it throws six thunderbolts.
class ThunderBoar final : public Boar {
  static constexpr unsigned kGodsNumber = 248;  // id of its skeleton; there is no such pet
  static const FighterKind kGod;
  // These are indices into the steps of flight(). Inserting or removing a step there means
  // changing them here.
  enum Flight : unsigned short { RISES = 1, TURNS = 6, LETS_GO, FALLS };

  // Compares addresses, not contents: setKind() must get kGod itself, never a copy.
  bool isGod() const { return &kind() == &kGod; }
  unsigned getResourceNumber() const override { return isGod() ? kGodsNumber : Boar::getResourceNumber(); }

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kThunder) becomeGod();
    if (id == kFlight && step == TURNS) setOrientation(1 - getOrientation());
    Boar::skillStep(id, step);
    if (id == kFlight && step == RISES) rise();
    if (id == kFlight && step == LETS_GO) dropWheel();
    if (id == kFarewell) throwThunder();
  }
  // Also covers a flight that ends before LETS_GO. If the wheel was dropped already, the second
  // call does nothing.
  void skillEnd(unsigned id) override {
    if (id == kFlight) dropWheel();
    if (id == kFarewell) becomeBoar();
  }
  void updateGameState(float seconds) override {
    // The dive ends as soon as the boar touches the ground, so that the landing step doesn't wait
    // for the rest of its .9 seconds.
    if (getCurrSkillID() == kFlight && getCurrSkillPhase() == FALLS && getIsOnTerra()) endStep();
    // The time runs only for the god, as the first test stops the others. If casting isn't
    // acceptable at zero, the value stays there or below, and the next update tries again. The
    // farewell throws the bolts in its step and turns the god back when it ends.
    if (isGod() && (godFor_ -= seconds) <= 0 && newStateIsAcceptable(CASTING)) return castSkill(kFarewell, 0);
    Boar::updateGameState(seconds);
  }

  // --- On its wheel

  /// Rises above its master, within the view.
  void rise() {
    constexpr float kHigh = 130, kSeconds = .9f;
    // Without a master, or straight below it, the boar rises vertically and keeps its orientation.
    // The .9 seconds equal the length of the rising step in flight().
    const float way = getMaster() ? getMaster()->getPosition().x - getPosition().x : 0;
    if (way != 0) setOrientation(way > 0 ? 1 : 0);
    movingWithOffset({way, kHigh}, kSeconds, true);
    wheel_ = blow(kFlight + 1, {.from = getPosition(), .survivesInterrupt = true});
  }
  void dropWheel() {
    // The member is cleared before vanish(), so that a further call finds no wheel.
    if (const Ref<QZEnemyBullet> wheel(std::exchange(wheel_, nullptr)); wheel) wheel->vanish();
  }

  // --- The god

  void becomeGod() {
    constexpr float kSeconds = 20;
    godFor_ = kSeconds;
    cooldowns().clear();
    // Must be noted before change(), and not while it is a god already, or the way back would be
    // lost. canCastSkill() refuses kThunder to the god.
    boar_ = &kind();
    change(kGod);
  }
  void becomeBoar() {
    // The test allows calls from the end of the farewell, from defeat and from leaving the map, in
    // whatever order they come.
    if (isGod()) change(*boar_);
  }
  void change(const FighterKind& next) {
    // Comes first, since isGod() gives the new answer only after it, and the lines below rely on
    // that.
    setKind(next);
    setBodyRect(next.coreRect);
    resetLocalBB();
    setSuperArmorEnabled(isGod(), kGodsNumber);
    // The boar's own skeleton keeps running unseen while it is a god. Without a delegate its
    // events can't disturb the god's skills.
    if (QZAnimation* own = getSkeletonAnimation()) own->setDelegate(isGod() ? nullptr : this);
    switchAnimation(POSE_REST, true, 0, 0);
  }

  bool canCastSkill(unsigned id) const override {
    if (!isGod()) return Boar::canCastSkill(id);
    // Whether the skills are learned isn't asked. The record is used without a null check, so kGod
    // must contain both skills.
    return (id == kBurst || id == kRocket) && !isSkillOnCD(id) &&
           isTargetOfHatredInSight(kind().findSkill(id)->to, 0, true);
  }
  void callRockets() override {
    constexpr size_t kRockets = 2;
    if (!isGod()) return Boar::callRockets();
    const Targets all = prey(kRockets);
    // Two enemies get a bolt each, a single one gets both, and without enemies nothing falls.
    for (size_t i = 0; i < kRockets && !all.empty(); ++i) callRocket(*all[i % all.size()], kFallingBolt);
  }

  void throwThunder() {
    constexpr Point kBends[] = {{-150, 60}, {-85, 90}, {-30, 150}, {30, 150}, {85, 90}, {150, 60}};
    constexpr float kSpeed = 360;  // points per second
    const Targets all = prey(std::size(kBends));
    const Point start = getObjCenter();
    for (size_t i = 0; i < std::size(kBends); ++i) {
      auto* one = static_cast<QZEnemyBulletProjectile*>(arm(kThrownBolt, {.flies = true, .turns = true}));
      if (!one) return;
      // With two enemies, bolts 0, 2 and 4 go to the first and the others to the second. Without
      // enemies a bolt flies on past its bend by the same offset: the first ends at (-300, 120)
      // from the start.
      const Point bend = start + kBends[i], end = all.empty() ? bend + kBends[i] : all[i % all.size()]->getObjCenter();
      // The time is that of the straight lines over the bend. For the first bolt without enemies:
      // 2 * 161.6 / 360, about .9 seconds. `more` is what then remains of the bolt's flying time.
      const float seconds = (start.distance(bend) + bend.distance(end)) / kSpeed,
                  more = one->bulletData()->movingDuration - seconds;
      one->addCustomizeAction(act::bezierTo(seconds, bend, bend, end));
      // The curve arrives in the direction from bend to end, so the bolt goes straight on without
      // a kink. With one second left it flies another 360 points.
      if (more > 0) one->addCustomizeAction(act::moveBy(more, (end - bend).normalized() * kSpeed * more));
      one->launch(start);
    }
  }
  /// Heals the boar by a part of the damage of its bolts.
  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    constexpr float kShare = .05f;
    // Damage of 200 heals 10 HP. Only the struck bolt counts, not the thrown one.
    if (bullet->getData()->id == kStruckBolt && mayAct()) increaseHP(kShare * bullet->getSumDamage(), true);
    Boar::bulletHitTarget(bullet, target);
  }

  bool setState(int state, bool force) override {
    // It changes back only if the state will really be taken, or a refused defeat would cost it
    // the god's form. As a boar again it fails isGod(), so a repeated call throws no second
    // volley.
    if (state == DYING && isGod() && (force || newStateIsAcceptable(DYING))) becomeBoar(), throwThunder();
    return Boar::setState(state, force);
  }
  void objectWillExitMap() override {
    becomeBoar();
    dropWheel();
    Boar::objectWillExitMap();
  }

  // --- The god's skeleton

  void loadSkeletonStyleImgResource_impl() override {
    Boar::loadSkeletonStyleImgResource_impl();
    const FighterKind& own = kind();
    // The kind is swapped just while the path and the keys are put together, so that
    // getResourceNumber() answers with the god's number.
    setKind(kGod);
    god_ = QZSkeletonAnimation::createWithAnimationKeyMap(getSkeletonDataFileRelativePath(), composeSkeletonAniMap());
    setKind(own);
    // Without this skeleton the god keeps the boar's looks; switchAnimation() checks for that.
    if (!god_) return;
    god_->setDelegate(this);
    god_->setAnimationScheduler(getScheduler());
  }
  /// The boar's own animation continues, but is hidden.
  void switchAnimation(int key, bool force, float delay, unsigned startFrame) override {
    // Must be asked before the base class is called, which changes the current key.
    const bool isNew = force || key != getCurrentAnimationKey();
    Boar::switchAnimation(key, force, delay, startFrame);
    if (!isGod() || !isNew || !god_ || !getSprite()) return;
    getSprite()->setAnimation(god_);
    god_->setAnimationByKey(key);
  }

  float godFor_ = 0;  // seconds left
  const FighterKind* boar_ = nullptr;
  Ref<QZSkeletonAnimation> god_;
  Weak<QZEnemyBullet> wheel_;
};

/// Lets a rocket explode wherever its flight ends: at an enemy, on the ground or in the air.
std::vector<Sequel> bursts(unsigned rocket, unsigned burst) {
  return {{.bullet = rocket, .when = Sequel::HIT},
          {.bullet = rocket, .when = Sequel::LANDED},
          {.bullet = rocket, .fires = {{.bullet = burst, .from = {.plus = {0, -30}}, .survivesInterrupt = true}}}};
}

std::vector<Step> burst(unsigned bullet) {
  // Five shots, .2 seconds apart from .02 on, leave the last at .82, within the step's second. The
  // first half has index 1 and the second index 2, which Boar::skillStep() expects.
  const Step half{.lasts = 1,
                  .fires = {{.bullet = bullet, .flies = true, .times = 5, .apart = .2f, .delay = .02f, .hidden = true}},
                  .guard = ARMOUR,
                  .pose = 1};
  return {{}, half, half, {.pose = 2}};
}

const PetClass<QZPetObject> pet244{
    244,
    {.closeRangeSqr = 1000,
     .coreRect = {-15, 4, 30, 25},
     .sprOffset = {0, 12},
     .poses = {{kSpit}, {kBurst}},
     .skills = {{.id = kSpit, .to = 2500}, {.id = kBurst, .to = 250000, .steps = thrown()}}}};

const PetClass<Boar> pet245{245,
                            grown(pet244.kind, {.closeRangeSqr = 1600,
                                                .coreRect = {-15, 4, 30, 37},
                                                .sprOffset = {0, 20},
                                                .poses = {{kBurst}, {kBurst, .1f, true}, {kBurst}},
                                                .skills = {{.id = kSpit, .to = 2500, .steps = thrown({.bullet = 2})},
                                                           {.id = kBurst, .to = 250000, .steps = burst(3)}}})};

const PetClass<Boar> pet246{
    246,
    grown(pet245.kind,
          {.closeRangeSqr = 1600,
           .coreRect = {-23, 4, 45, 58},
           .sprOffset = {0, 40},
           .poses = {{kRocket}},
           .skills = {{.id = kRocket, .to = 160000, .onTerra = true, .steps = shot({.bullet = 2, .harmless = true})}},
           .sequels = bursts(kFallingRocket, 4)},
          {kSpit, kBurst, kRocket})};

/// Returns the steps of the flight: the boar shoots from above at one side, then at the other.
std::vector<Step> flight() {
  constexpr float kDown = -50;
  enum Pose : int { GATHERS, HOVERS, KICKS, DIVES, LANDS };
  const Fire light{.bullet = 2, .flies = true, .times = 4, .apart = .1f, .delay = .02f, .angle = kDown, .hidden = true},
      heavy{.bullet = 3, .flies = true, .delay = .2f, .angle = kDown, .hidden = true},
      lights{.bullet = 2, .flies = true, .times = 15, .apart = .1f, .delay = .02f, .angle = kDown, .hidden = true},
      heavies{.bullet = 3, .flies = true, .times = 5, .apart = .3f, .delay = .3f, .angle = kDown, .hidden = true};
  const Step rakes{.lasts = 1.5f, .fires = {lights, heavies}, .floats = true, .pose = HOVERS};
  // Index 6 is the second rake, before which the boar turns round, and index 7 lets the wheel go.
  // The dive is the first step after the rise that doesn't float, so that the boar can come down.
  return {{.pose = GATHERS},
          {.lasts = .9f, .floats = true, .pose = HOVERS},
          {.lasts = .3f, .turnsToTarget = true, .floats = true, .pose = HOVERS},
          {.lasts = .5f, .fires = {light}, .floats = true, .pose = HOVERS},
          {.fires = {heavy}, .floats = true, .pose = KICKS},
          rakes,
          rakes,
          {.floats = true, .pose = KICKS},
          {.lasts = .9f, .pose = DIVES},
          {.fires = {{.bullet = 5, .survivesInterrupt = true}}, .shake = {.times = 1, .amplitude = 5}, .pose = LANDS}};
}

std::vector<Step> thunderclap() { return {{.fires = {{.harmless = true}}, .sound = kThunder}}; }

std::vector<Sequel> godsSequels() {
  std::vector<Sequel> all = bursts(kFallingBolt, 7);
  // The numbers follow the rows: 3 and 5 are the shots of burst(3) and burst(5), 2 and 3 those of
  // flight(). Change them together.
  for (const auto& [bullet, burst] :
       {std::pair{kBurst + 3, 2u}, {kBurst + 5, 6}, {kFlight + 2, 4}, {kFlight + 3, 4}, {kThrownBolt, 2}})
    all.push_back({.bullet = bullet, .when = Sequel::HIT, .fires = {{.bullet = burst, .survivesInterrupt = true}}});
  return all;
}

const PetClass<ThunderBoar> pet247{
    247, grown(pet246.kind,
               {.closeRangeSqr = 1600,
                .coreRect = {-23, 4, 45, 58},
                .sprOffset = {0, 40},
                .poses = {{kFlight}, {kFlight, .1f, true}, {kFlight}, {kFlight, .1f, true}, {kFlight}},
                .skills = {{.id = kSpit, .to = 2500, .steps = thrown({.bullet = 4})},
                           {.id = kFlight, .to = 250000, .guard = ARMOUR, .steps = flight()},
                           {.id = kThunder, .guard = SAFE, .steps = thunderclap()}},
                .sequels = godsSequels(),
                .superArmorBelow = .9f},
               {kThunder, kFlight, kSpit, kBurst, kRocket})};

// Must be defined after pet247, whose sequels it copies during initialization. It contains
// kThunder because that skill is still running when the kind is swapped, and only here is there a
// kFarewell.
const FighterKind ThunderBoar::kGod{
    .closeRangeSqr = 1600,
    .coreRect = {-26, 0, 55, 90},
    .sprOffset = {0, 60},
    .poses = {{kBurst}, {kBurst, .1f, true}, {kBurst}, {kRocket}, {kThunder}, {kFarewell}},
    .skills = {{.id = kBurst, .to = 250000, .steps = burst(5)},
               {.id = kRocket, .to = 160000, .onTerra = true, .steps = shot({.bullet = 5, .harmless = true})},
               {.id = kThunder, .guard = SAFE, .steps = thunderclap()},
               {.id = kFarewell, .guard = SAFE, .steps = {{.lasts = 1}}}},
    .sequels = pet247.kind.sequels,
    .armoured = true};

}  // namespace
