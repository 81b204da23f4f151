/*
 * Launches projectiles on behalf of the master: a single one, a pair of arrows, or a series fired
 * by a timer. The classes load a bullet, give it a target or a destination and control points for
 * its curve, and launch it last, when its path is set. If there is no enemy, the arrows and the
 * series outside PK still fly, to points near the master. The series ends by its own timer, or
 * sooner if the master can't fight.
 */
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

// Magic weapons that shoot, with their master's strength.

namespace {

using Detection = QZGameFieldDetectionDelegate;

// Stretches a draw to a range: chance(80, 150) gives 150 for a draw of 0 and 230 for a draw of 1.
float chance(float width = 1, float from = 0) { return from + width * qzChance(); }

class Thrower final : public QZMagicWeapon {
  void castSkill_impl() override {
    if (auto* bullet = load<QZMagicBulletProjectile>(500102)) bullet->launch();
  }
};
// Places left free in the array stay 0, which objectDidEnterMap skips when it loads the samples.
constexpr MagicWeaponKind thrower(std::array<unsigned, 3> bullets) {
  return {.power = 1,
          .powerByEnhancement = .1f,
          .fiveElements = 1.5f,
          .mp = 30,
          .cooldown = 15,
          .bullets = bullets,
          .facesTarget = true};
}
const MagicWeaponClass<Thrower> weapon500002(500002, thrower({500102}));

/// Shoots two arrows in high curves at two different enemies.
class TwinArrows final : public QZMagicWeapon, public QZBulletDelegate {
  void castSkill_impl() override {
    auto* fight = QZGameSceneProtocol::running();
    if (!fight || !getGameLayer()) return;
    constexpr float kReach = 284;  // half the width of a 16:9 screen
    const auto foes = fight->seekTargetInRegion(getObjCenter(), kReach, master().foesToSeek());
    const Point center = master().getObjCenter(), sides[] = {{-30, 0}, {30, 0}}, starts[] = {{-20, 30}, {-23, 40}};
    for (unsigned i = 0; i < 2; ++i) {
      // With a single foe, both arrows aim at it, since min(1, 0) = 0. The empty list is handled
      // first, because size() - 1 would wrap around. Without foes, the arrows go 30 to either side
      // of the master.
      QZGameObj* foe = foes.empty() ? nullptr : foes[std::min<size_t>(i, foes.size() - 1)].get();
      shoot(500106 + i, foe, foe ? foe->getObjCenter() : center + sides[i], center + starts[i]);
    }
  }

  void shoot(unsigned id, QZGameObj* foe, Point destination, Point start) {
    auto* bullet = load<QZMagicBulletProjectile>(id);
    if (!bullet) return;
    bullet->setDestinationPosition(destination);
    if (foe) {
      // Each call draws anew, so the two control points differ. They lie up to 50 to either side
      // of the foe and 150 to 230 above its position.
      const auto above = [&] { return foe->getPosition() + Point{chance(100, -50), chance(80, 150)}; };
      bullet->setTarget(foe);
      bullet->setBezierControlPoint1(above());
      bullet->setBezierControlPoint2(above());
    }
    bullet->setAutoRotation(true);
    // The delegate receives the contact with the ground, where the arrow is stopped.
    bullet->setBulletDelegate(this);
    bullet->setHitTerraTypeStopMoving(QZBulletObj::TERRA_STOPS_BOTTOM);
    bullet->launch(start);
  }

  /// The arrow sticks in the ground.
  void bulletBottomCenterHitTerra(QZBulletObj* bullet) override {
    constexpr float kDeep = 3;
    const Point way = bullet->getVelocity();
    // An arrow without velocity is already stuck. Going on would have no direction to follow.
    if (way == Point{}) return;
    bullet->setPosition(bullet->getPosition() + way.normalized() * kDeep);
    bullet->setVelocity({});
  }
};
const MagicWeaponClass<TwinArrows> weapon500008(500008, thrower({500106, 500107}));

/// Stays visible, and shoots for a while.
class Turret final : public QZMagicWeapon {
  enum { REST, CAST, SHOOT };

  bool hidesWhenCast() const override { return false; }
  void castSkill_impl() override {
    constexpr float kInterval = 2, kLasting = 20;
    switchAnimation(CAST);
    // The first shot comes at once, the next after 2, 4, 6 seconds and so on, until 20 seconds
    // have passed. The cooldown of 30 is longer, so the next cast can't overlap with this one.
    shootSchedule(0);
    scheduleObjSelector(&Turret::shootSchedule, kInterval);
    scheduleObjSelectorOnce(&Turret::lifeTimeEnd, kLasting);
  }

  // Also called early by shootSchedule, so it removes both timers; a remaining one could fire into
  // a later cast. The weapon stays hidden until cooldownTimer shows it again.
  void lifeTimeEnd(float) {
    unscheduleObjSelector(&Turret::shootSchedule);
    unscheduleObjSelector(&Turret::lifeTimeEnd);
    switchAnimation(REST);
    setVisible(false);
  }

  void shootSchedule(float) {
    constexpr unsigned kBouncing = 500108, kAround = 500109, kInPK = 500110;
    auto* fight = QZGameSceneProtocol::running();
    if (!masterFights() || !fight) return lifeTimeEnd(0);
    switchAnimation(SHOOT, true);
    const int seek = master().foesToSeek();
    QZGameObj* foe = fight->seekNearestTarget(getObjCenter(), seek);
    const bool inPK = master().getIsOnPK();
    // In PK, no foe means no shot this time, but the timer goes on and looks again after the
    // interval.
    if (!foe && inPK) return;
    // Without a foe the bullet flies a free curve. With one, it bounces outside PK and doesn't in
    // PK.
    auto* bullet = load<QZMagicBulletProjectile>(!foe ? kAround : inPK ? kInPK : kBouncing);
    if (!bullet) return;
    if (foe) {
      bullet->setTarget(foe);
      bullet->setSeekCondition(seek);
      bullet->setScanCondition((seek << Detection::SCAN_SHIFT) + Detection::ALIVE);
      bullet->setIsBouncingItself(!inPK);
      bullet->setBouncingItselfDuration(1);
    } else {
      curveAround(*bullet);
    }
    bullet->launch();
  }

  /// Lets the bullet fly a random curve if there is no target.
  void curveAround(QZMagicBulletProjectile& bullet) const {
    const auto side = [] { return chance() < .49f ? 1.f : -1.f; };
    const float x = side(), y = side();
    const Point center = master().getObjCenter();
    const float right = chance(80, 100), up = chance(20, 40);
    bullet.setDestinationPosition(center + Point{x * right, y * up});
    const float back = chance(50, 100), high = chance(40, 100);
    const Point first = center + Point{-x * back, high};
    const float on = chance(40, 60), higher = chance(80, 100);
    bullet.setBezierControlPoint1(first);
    bullet.setBezierControlPoint2(first + Point{x * on, higher});
    bullet.setAutoRotation(true);
  }

  void loadFrameStyleImgResource_impl() override {
    // The chain stops at the first sheet that fails, so the animations looked up below may be
    // missing and are checked.
    addFrameAnimation(REST, sheet("_bo"), {}, false) && addFrameAnimation(CAST, sheet("_cast_sk"), {}, false) &&
        addFrameAnimation(SHOOT, sheet("_launch_bullet"), {}, false);
    constexpr float kSmaller = .6f;
    for (const int key : {CAST, SHOOT})
      if (QZAnimation* animation = getAnimationByKey(key)) animation->setScale(kSmaller);
  }
};
const MagicWeaponClass<Turret> weapon500012(
    500012, {.power = .2f, .fiveElements = 1.5f, .mp = 100, .cooldown = 30, .bullets = {500108, 500109, 500110}});

}  // namespace
