/*
 * Strikes swords at a fixed rhythm while a circle buff, whose gain and duration come from the
 * suit's row, strengthens the hero. begin reads the row, gives the buff and makes the first strike
 * itself; after that strikeSchedule runs on a timer, counts left_ down and ends the skill. struck_
 * counts the strikes made, which decides the side and the pose of the next one. fly loads,
 * launches and moves both the sword and the trail behind it.
 */
#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/hyper_skills/suit_bullet.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/role_bullet.h"
#include "engine/motion/actions.h"

namespace {

using SwordBullet = SuitBullet<QZRoleBulletProjectile>;

/// Swords circle around the hero and strengthen it. Others strike one after the other, from the right and from the
/// left.
class Swords final : public HyperSkill {
  enum Coefficient : unsigned { COUNT, STRENGTH, SECONDS, GAIN };  // columns in the suit's row
  static constexpr unsigned kSword = 809001, kTrail = 809002, kCircle = 200509;

  void begin() override {
    constexpr float kApart = .35f;
    constexpr Point kAbove{0, 5};
    left_ = static_cast<int>(getSkillCoeff(COUNT, 1));
    // Taken once, before the circle is given, so nothing that the circle changes enters the damage
    // of the strikes.
    damage_ = wearer()->getSumStr() * getSkillCoeff(STRENGTH, 0);
    const QZBuffObj* circle = give(kCircle, [&](QZBuffObj& buff) {
      buff.setEffectValue(getSkillCoeff(GAIN, buff.getEffectValue()));
      buff.setDuration(getSkillCoeff(SECONDS, buff.getDuration()));
      buff.setPosition(wearer()->getObjCenter() + kAbove);
    });
    if (Node* picture = circle ? circle->getSprite() : nullptr)
      picture->runAction(act::forever(act::rotateBy(.5f, 30)));
    scheduleObjSelector(&Swords::strikeSchedule, kApart);
    strikeSchedule(0);
  }

  void strikeSchedule(float) {
    constexpr float kGhost = 1.5f;
    // The skill ends one interval after the last strike: with a count of 3, swords start at 0,
    // 0.35 and 0.7 seconds, and the call at 1.05 ends it.
    if (left_-- <= 0 || !wearerFights()) return end();
    strike(struck_++);
    if (QZRoleSpr* sprite = wearer()->getRoleSprite()) sprite->addScaledGhost(kGhost);
  }

  void strike(unsigned number) const {
    constexpr unsigned kPoses = 9;  // pictures of the sword; the next one is its trail
    constexpr Point kBelow{0, -6}, kTrailsEnd{0, 11};
    constexpr float kTrailBehind = 30, kTilt = -27;
    // Strikes 0, 2, 4 come from the right, the others from the left. The side also mirrors the
    // trail through its scale and its tilt.
    const float side = number % 2 == 0 ? 1 : -1;
    const Point center = wearer()->getObjCenter(), start = center + Point{100 * side, 50}, end = center + kBelow;
    if (auto* sword = fly(kSword, 1, start, end, number % kPoses)) sword->setExtraDamage(damage_);
    const Point behind{kTrailBehind * side, 0};
    auto* trail = fly(kTrail, side, start + behind, end + behind + kTrailsEnd, kPoses);
    if (Node* picture = trail ? trail->getSprite() : nullptr) picture->setRotation(kTilt * side);
  }

  /// Starts a sword with the speed in its record, in one fixed pose.
  QZRoleBullet* fly(unsigned id, float scale, Point start, Point end, unsigned pose) const {
    auto* bullet = load<SwordBullet>(id, 0);
    if (!bullet) return nullptr;
    const float speed = bullet->bulletData()->movingDuration;
    bullet->setScaleX(scale);
    bullet->launch(start);
    // Turns the speed into a duration: 120 points at speed 400 take 0.3 seconds. A record without
    // a positive speed counts as 1, which avoids a division by zero.
    bullet->movingWithOffset(end - start, start.distance(end) / (speed > 0 ? speed : 1), false);
    if (QZAnimation* picture = bullet->getAnimationByKey(0)) picture->displayStaticFrame(pose);
    return bullet;
  }

  void preload(Samples& samples) override {
    addSample<SwordBullet>(samples, kSword);
    QZBuffFactory::sharedFactory()->addSample(kCircle, samples);
  }

  int left_ = 0;
  unsigned struck_ = 0;
  float damage_ = 0;
};
const HyperSkillClass<Swords> suit809000{809000};

}  // namespace
