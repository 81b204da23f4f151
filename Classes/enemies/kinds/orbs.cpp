/*
 * Sets up the kinds 404, 390 and 389, which are surrounded by harmless bullets, their companions.
 * A companion is addressed by its index in the row and isn't thrown itself: 390 and 389 hide it
 * and release a separate bullet in its place, then show it again later. Enemy 390 remembers these
 * pairs in out_, and 389 remembers the hidden indices in thrown_. Both empty their list in cleanup
 * before the base class cleans up.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/tough_boss.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"

// Enemies that throw orbs or wheels, and have some around them.

namespace {

using namespace rows;

constexpr unsigned kOrb = 390001, kMiddle = 390011;
// Heights are given 34 higher than the offset that results: orb(0, 100, 2) ends up at {0, 66}.
// Both rows that use these orbs have 34 as the height of sprOffset.
constexpr Fire orb(float x, float y, float scale) {
  return {.bullet = kOrb, .from = {.plus = {x, y - 34}}, .scale = scale, .harmless = true};
}
// The order matters: the indices 0 to 7 are the places that enemy 390 throws from. The middle must
// stay last, at index 8, where throwOne doesn't reach it.
const std::vector<Fire> kEightOrbs{
    orb(0, 100, 2),  orb(0, 40, 1.1f),   orb(-90, 60, .8f),
    orb(-60, 70, 1), orb(-30, 80, 1.5f), orb(60, 60, 1),
    orb(90, 60, 1),  orb(30, 80, 1.3f),  {.bullet = kMiddle, .from = {.plus = {-2, -50}}, .harmless = true}};

/// Stands between its orbs, and throws others.
const EnemyClass<QZEnemyObj> enemy404{
    404,
    {.coreRect = {-15, 4, 30, 48},
     .sprOffset = {0, 34},
     .poses = {{404000}},
     .skills = {{.id = 404000, .steps = thrown({.power = {LEVEL, 10}, .scale = 1.2f, .aimed = true})}},
     .companions = kEightOrbs,
     .armoured = true,
     .rooted = true,
     .brings = {kOrb, kMiddle}}};

/// Throws its eight orbs until none is left. Each follows its target for a moment, then stops. When the enemy calls the
/// orbs, they fly back in a straight line, four at a time, and hurt what is in between.
class QZEnemy390 final : public QZEnemyObj {
  static constexpr unsigned kThrow = 390000, kCall = 390010, kThrown = 390002;
  static constexpr size_t kOrbs = 8, kAtOnce = 4;
  // Links an orb in flight to the index of the companion that is hidden for it. The reference
  // keeps the orb usable until the entry is removed.
  struct Thrown {
    size_t place;
    Ref<QZEnemyBullet> orb;
  };

  // Just one of the two skills is possible at a time, so the enemy throws until eight orbs are
  // out, then calls until none is left.
  bool mayCast(unsigned skill) const override { return skill == (callsThem_ ? kCall : kThrow); }

  void skillStep(unsigned id, unsigned short step) override {
    if (id == kThrow && step == 1) throwOne();
    // Step 0 sends the orbs on their way, and the next step, .7 seconds later, removes them.
    if (id == kCall) step == 0 ? call() : takeBack();
    QZEnemyObj::skillStep(id, step);
  }

  // Takes the lowest free place: with 0, 1 and 2 out, the next is 3. If the shot fails, nothing is
  // recorded and the companion stays visible, so a later throw can use the same place.
  void throwOne() {
    const auto isOut = [&](size_t place) {
      return std::any_of(out_.begin(), out_.end(), [=](const Thrown& one) { return one.place == place; });
    };
    size_t place = 0;
    while (place < kOrbs && isOut(place)) ++place;
    QZEnemyBullet* orb = place < kOrbs ? shoot(kThrown, {.target = getTargetOfHatred(), .scale = 1.2f}) : nullptr;
    if (orb) out_.push_back({place, orb}), show(place, false);
    callsThem_ = out_.size() == kOrbs;
  }
  void bulletTraceStopped(QZEnemyBullet* orb) override { orb->setVelocity({}); }

  // Calls the oldest orbs to where the centre is now. coming_ keeps their number for takeBack. An
  // orb that is no longer LAUNCHED isn't moved, but still counts, so its companion comes back too.
  void call() {
    constexpr float kSpeed = 10;
    coming_ = std::min(kAtOnce, out_.size());
    for (size_t i = 0; i < coming_; ++i)
      if (out_[i].orb->getState() == QZBulletObj::LAUNCHED) out_[i].orb->movingWithDestination(getObjCenter(), kSpeed);
  }

  // Removes the entries from out_ before the orbs vanish, so the list is already correct if
  // vanishing leads back into this object. The limit matters if out_ has shrunk since the call:
  // after a cleanup, coming_ may still be 4 while out_ is empty.
  void takeBack() {
    const std::vector<Thrown> back(out_.begin(), out_.begin() + static_cast<long>(std::min(coming_, out_.size())));
    out_.erase(out_.begin(), out_.begin() + static_cast<long>(back.size()));
    for (const Thrown& one : back) one.orb->vanish(), show(one.place, true);
    // With eight orbs out, the first call leaves four and the second leaves none, after which
    // throwing starts again.
    callsThem_ = !out_.empty();
  }

  void show(size_t place, bool visible) const {
    if (QZEnemyBullet* orb = companion(place)) orb->setVisible(visible);
  }

  void cleanup() override {
    // The exchange empties out_ before the first orb vanishes, so the loop runs over a list that
    // nothing else can change.
    for (const Thrown& one : std::exchange(out_, {})) one.orb->vanish();
    callsThem_ = false;
    QZEnemyObj::cleanup();
  }

  std::vector<Thrown> out_;  // oldest first
  size_t coming_ = 0;
  bool callsThem_ = false;
};

const EnemyClass<QZEnemy390> enemy390{390,
                                      {.closeRangeSqr = 2500,
                                       .coreRect = {-30, 4, 60, 60},
                                       .sprOffset = {0, 34},
                                       .poses = {{390000}, {390010}},
                                       .skills = {{.id = 390000, .steps = {{}, {.lasts = .02f}}},
                                                  {.id = 390010, .steps = {{.lasts = .7f}, {.lasts = .02f}}}},
                                       .companions = kEightOrbs,
                                       .armoured = true,
                                       .rooted = true}};

constexpr unsigned kWheel = 389002;
constexpr Fire wheel(float x, float y, float scale) {
  return {.bullet = kWheel, .from = {.plus = {x, y}}, .scale = scale, .harmless = true};
}

/// A boss with five wheels around it. It throws one after the other, and lets ten more spin around itself.
class QZEnemy389 final : public ToughBoss {
  static constexpr unsigned kThrow = 389000, kThrown = 389001, kSign = 389021;
  static constexpr size_t kWheels = 5;

  void skillStep(unsigned id, unsigned short step) override {
    // Without a visible wheel nothing is thrown: the base class is skipped, and the step ends
    // after .02 seconds.
    if (id == kThrow && !takeWheel()) return endStepAfter(.02f);
    QZEnemyObj::skillStep(id, step);
  }

  // Hides the first visible wheel and notes its index, so that bulletVinished can bring it back.
  bool takeWheel() {
    for (size_t i = 0; i < kWheels; ++i)
      if (QZEnemyBullet* wheel = companion(i); wheel && wheel->getVisible()) {
        wheel->setVisible(false);
        thrown_.push_back(i);
        return true;
      }
    return false;
  }

  // Bullets aren't matched to wheels: when a thrown one vanishes, the wheel that has been hidden
  // longest reappears. If 0 and then 2 were hidden, 0 returns first.
  void bulletVinished(QZEnemyBullet* bullet) override {
    ToughBoss::bulletVinished(bullet);
    const unsigned number = bullet->getData()->id;
    // A sign that vanishes while no skill is running, for example after an interruption, releases
    // no wheels.
    if (number == kSign && getCurrSkillID()) letWheelsWhirl(bullet->getPosition());
    if (number != kThrown || thrown_.empty()) return;
    if (QZEnemyBullet* wheel = companion(thrown_.front())) wheel->setVisible(true);
    thrown_.erase(thrown_.begin());
  }

  void letWheelsWhirl(Point middle) {
    constexpr int kMany = 10;
    for (int i = 0; i < kMany; ++i) {
      const Point place = middle + Point{qzBetween(-150, 150), qzBetween(-30, 70)};
      QZEnemyBullet* one = arm(kThrown, {.flies = true, .from = place, .scale = qzBetween(.7f, 1.3f)});
      if (!one) return;
      one->setEnemyBulletDelegate(nullptr);  // otherwise it would count as one of the five thrown wheels
      // Set before the launch, so that the wheel spins on the spot and doesn't fly off.
      one->setPredefinedVelocity({});
      one->launch();
    }
  }

  void cleanup() override {
    // Must come before the base class: if bullets vanish during its cleanup, bulletVinished finds
    // an empty list and returns.
    thrown_.clear();
    ToughBoss::cleanup();
  }

  // Indices of the hidden companions, the one hidden first at the front.
  std::vector<size_t> thrown_;
};

// The number of companions must agree with kWheels, since takeWheel looks only at the indices 0 to
// 4.
const EnemyClass<QZEnemy389> enemy389{
    389,
    {.closeRangeSqr = 2500,
     .coreRect = {-17, 4, 34, 68},
     .sprOffset = {0, 42},
     .poses = {{389000}, {389010}, {389020}, {389020}},
     .skills = {{.id = 389000, .steps = shot()},
                {.id = 389010, .steps = blow({.survivesInterrupt = true, .holds = true})},
                {.id = 389020,
                 .steps = {{}, {.fires = {{.harmless = true, .survivesInterrupt = true, .holds = true}}}}}},
     .companions = {wheel(-55, -10, .8f), wheel(-40, 30, 1), wheel(-10, 10, 2), wheel(20, -14, 1.2f),
                    wheel(35, 35, 1.5f)},
     .superArmorBelow = .8f}};

}  // namespace
