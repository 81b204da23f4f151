/*
 * Defines the boss with the number 409: a class for the behaviour that needs code, and a table
 * with its skills, poses and simpler shots. Skill steps start the attacks, but the ring attack
 * continues from bullet to bullet: when one vanishes, bulletVinished looks at its number and
 * starts the next. What a later call needs but doesn't receive, the seal and the centre of the
 * ring, is kept in members. The sign on the ground is a companion whose height is corrected
 * separately from the boss's own flight.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"

namespace {

using namespace rows;

/// Floats above a diagram with eight signs, and its swords fly by themselves. Their target is fixed when they appear: a
/// hero that leaves that place is safe.
class QZEnemy409 final : public QZEnemyObj {
  static constexpr unsigned kSeal = 409010, kDive = 409020, kRing = 409030;
  static constexpr unsigned kHoveringSeal = 409011, kPillar = 409012, kHoveringSword = 409031, kHits = 409032,
                            kReturns = 409033, kCloses = 409034, kSign = 409051;
  static constexpr float kSpeed = 20;

  // The check of the target covers all three skills. So if the target is lost after step 0 of the
  // seal skill, the seal hangs there but no pillar follows.
  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    const Ref<QZGameObj> target(getTargetOfHatred());
    if (!isFightable(target)) return;
    // The table gives this skill two steps, so there is one strike. Step 0 lasts .5, longer than
    // the .4 of the seal's way, so that the seal has arrived by then.
    if (id == kSeal) step == 0 ? hangSeal(*target) : strikeUnderSeal();
    if (id == kDive && step == 1) dive(target->getPosition());
    if (id == kRing && step == 1) surround(target->getObjCenter());
  }

  /// Places the seal above the target's current position.
  void hangSeal(const QZGameObj& target) {
    constexpr Point kAbove{0, 70};
    constexpr float kWay = .4f;
    seal_ = shoot(kHoveringSeal, {.harmless = true});
    if (seal_) seal_->movingWithOffset(target.getPosition() - getPosition() + kAbove, kWay, false);
  }
  // Strikes where the seal is, not where the target is now. The seal hangs 70 above the target's
  // old position, so the pillar starts 70 - 41 = 29 above it. Without a seal nothing happens.
  void strikeUnderSeal() {
    constexpr Point kBelow{0, -41};
    if (seal_) blow(kPillar, {.from = seal_->getPosition() + kBelow, .survivesInterrupt = true});
  }

  /// Throws a sword with its point ahead.
  void fling(unsigned sword, Point from, Point to) {
    if (QZEnemyBullet* flying = shoot(sword, {.from = from, .turns = true})) flying->movingWithDestination(to, kSpeed);
  }

  /// Throws two swords, which land on both sides of the target.
  void dive(Point feet) {
    constexpr float kAside = 50;
    constexpr Point kLow{50, 70}, kHigh{50, 100};
    const auto from = [&](Point hand) { return getPosition() + Point{forward(hand.x), hand.y}; };
    constexpr float kAboveFloor = 15;
    // Takes the ground below the target instead of its feet, so that the swords also come down to
    // the floor when the hero is in the air.
    const float floor = groundUnder(feet).y + kAboveFloor;
    // With feet.x = 400, this sword lands between 400 and 450, and the next one between 350 and
    // 400.
    fling(kDive + 1, from(kLow), {feet.x + qzBetween(0, kAside), floor});
    fling(kDive + 2, from(kHigh), {feet.x - qzBetween(0, kAside), floor});
  }

  /// Places eight swords around a position. They close in on it, and return.
  void surround(Point middle) {
    constexpr int kSwords = 8;
    constexpr float kRadius = 150, kApart = .02f;
    // Kept for bulletVinished, which sends the swords here later, even if the target has moved on.
    middle_ = middle;
    for (int i = 0; i < kSwords; ++i) {
      // The swords are 360 / 8 = 45 degrees apart. The direction is reversed below, so that each
      // point faces the centre.
      const Point way = Point::direction(360.f / kSwords * static_cast<float>(i)) * kRadius;
      if (QZEnemyBullet* sword = shoot(kHoveringSword, {.from = middle + way, .delay = kApart * static_cast<float>(i)}))
        sword->rotateAlongDirection(-way);
    }
  }

  // Continues the ring: a hovering sword becomes a closing one, that one a hit where it ended, and
  // the hit a returning sword. Number and place are read before the base call, so they don't
  // depend on what it does with the bullet.
  void bulletVinished(QZEnemyBullet* bullet) override {
    const unsigned number = bullet->getData()->id;
    const Point place = bullet->getPosition();
    QZEnemyObj::bulletVinished(bullet);
    if (number == kHoveringSword) fling(kCloses, place, middle_);
    if (number == kCloses) shoot(kHits, {.from = place});
    if (number == kHits) sheathe();
  }
  void sheathe() {
    constexpr float kBack = 14, kHigh = 100, kFall = .2f;
    // The sword starts kHigh above this point and falls by kHigh, so it ends exactly here, behind
    // the boss's centre.
    const Point hilt = getObjCenter() - Point{forward(kBack), 0};
    if (QZEnemyBullet* sword = shoot(kReturns, {.from = hilt + Point{0, kHigh}, .harmless = true}))
      sword->rotateAlongDirection({0, -1}), sword->movingWithOffset({0, -kHigh}, kFall, false);
  }

  /// Places the sign on the ground, however high the boss is.
  void entered() override {
    if (QZEnemyBullet* sign = companion(0)) sign->setPosition({getPosition().x, groundUnder(getPosition()).y});
  }
  void bulletFollowingLauncher(QZBulletObj* bullet, Point& place) override {
    // Changes only the height. The search for ground starts at the boss's own height, not at that
    // of the sign.
    if (bullet->getData()->id == kSign) place.y = groundUnder({place.x, getPosition().y}).y;
  }

  /// Keeps its distance, but stays within a hero's reach and isn't hidden by the buttons.
  Point getDestinationOfTarget_impl() const override {
    constexpr float kTooNear = 180, kLowest = 20, kHighest = 100;
    const QZGameObj* target = getTargetOfHatred();
    if (!target) return getPosition();
    const Point feet = target->getPosition(), way = getPosition() - feet;
    // Up to 35 to either side of the target and 20 to 90 above its feet. The choice is random, so
    // two calls give different places.
    Point place = feet + Point{35 - qzBetween(0, 70), kLowest + qzBetween(0, 70)};
    // When near, it moves further away along the same line: with way = {100, 50}, by up to 100
    // sideways and 50 upwards. The height is still limited below.
    if (way.length() <= kTooNear) place = getPosition() + Point{way.x * qzBetween(0, 1), way.y * qzBetween(0, 1)};
    constexpr float kButtons = 90;
    // A region of 180 or less would leave no room between the margins, and std::clamp must not get
    // a lower limit above the upper one.
    if (const Rect region = getLimitationRegion(); region.size.width > 2 * kButtons)
      place.x = std::clamp(place.x, region.minX() + kButtons, region.maxX() - kButtons);
    return {place.x, std::clamp(place.y, feet.y + kLowest, feet.y + kHighest)};
  }

  // Weak, since the seal can vanish before the strike.
  Weak<QZEnemyBullet> seal_;
  Point middle_;
};

// In skill 409040 the first row fires at .05 and then every .3, so its sixth shot comes at 1.55.
// The second row starts at 1.85 from the other side, which keeps the same rhythm.
const EnemyClass<QZEnemy409> enemy409{
    409,
    {.closeRangeSqr = 14400,
     .coreRect = {-30, 4, 60, 60},
     .sprOffset = {0, 34},
     .poses = {{409000}, {409010}, {409020}, {409030}, {409040}},
     .skills =
         {{.id = 409000,
           .steps =
               {{.fires = {{.survivesInterrupt = true},
                           {.bullet = 2, .flies = true, .from = {.plus = {20, 0}}, .straight = true, .turns = true}}}}},
          {.id = 409010, .steps = {{.lasts = .5f, .guard = ARMOUR}, {.lasts = 1}}},
          {.id = 409020, .steps = {{.lasts = .5f}, {.lasts = .3f}}},
          {.id = 409030, .steps = {{.guard = ARMOUR}, {.lasts = .2f}}},
          {.id = 409040,
           .steps = {{.guard = ARMOUR},
                     {.lasts = .5f,
                      .fires = {{.bullet = 2,
                                 .flies = true,
                                 .from = {CAMERA, CENTRE, {-210, 130}},
                                 .times = 6,
                                 .apart = .3f,
                                 .way = {70, 0},
                                 .delay = .05f,
                                 .hidden = true},
                                {.bullet = 2,
                                 .flies = true,
                                 .from = {CAMERA, CENTRE, {210, 130}},
                                 .times = 6,
                                 .apart = .3f,
                                 .way = {-70, 0},
                                 .delay = 1.85f,
                                 .hidden = true}}}}}},
     .sequels = {{.bullet = 409042,
                  .when = Sequel::LANDED,
                  .fires = {{.bullet = 1, .flies = true, .from = {.plus = {0, 43}}}}}},
     .companions = {{.bullet = 51, .harmless = true}},
     .superArmorBelow = .9f}};

}  // namespace
