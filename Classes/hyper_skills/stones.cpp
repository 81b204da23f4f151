#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/hyper_skills/suit_bullet.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "engine/motion/actions.h"

namespace {

using StoneBullet = SuitBullet<QZEnemyBulletProjectile>;
constexpr unsigned kFirstSort = 809031, kSorts = 4;

float around(float most) { return qzBetween(-most, most); }

/// Returns a jump by `way`, in a curve of this height.
TimedAction* jump(float seconds, Point way, float height) {
  const Point bend = Point{way.x / 2, 2 * height + way.y / 2} * (2.f / 3);
  return act::bezierBy(seconds, bend, way * (1.f / 3) + bend, way);
}

/// Stones with spirits jump out of the hero and bounce over the ground for a while. A suit throws one, which its row
/// defines; a fashion throws many different ones to both sides.
class Stones final : public HyperSkill, public QZEnemyBulletDelegate, public QZBulletDelegate {
 public:
  Stones() = default;
  Stones(int count, float strength) : left_(count), strength_(strength) {}
  void cleanup() override {
    for (const Stone& stone : std::exchange(stones_, {})) stone.bullet->vanish();
    HyperSkill::cleanup();
  }

 private:
  enum Coefficient : unsigned { STRENGTH = 1, SORT = 6, SIDE = 7 };  // columns in a suit's row
  struct Stone {
    Ref<QZEnemyBulletProjectile> bullet;
    float side;  // 1: to the right
    int landings = 0;
    float rests = 0;  // seconds until it can bounce again
  };

  void begin() override {
    constexpr float kApart = .3f;
    scheduleObjSelector(&Stones::restSchedule, 0);
    if (left_ == 0) {
      const float side = getSkillCoeff(SIDE, 1) == 1 ? 1 : -1;
      release(static_cast<unsigned>(getSkillCoeff(SORT, kFirstSort)), side, getSkillCoeff(STRENGTH, 1.2f));
      return endWithTheLast();
    }
    throwSchedule(0);
    scheduleObjSelector(&Stones::throwSchedule, kApart);
  }

  void throwSchedule(float) {
    const float side = thrown_++ % 2 == 0 ? 1 : -1;
    if (wearerFights())
      release(kFirstSort + std::min(kSorts - 1, static_cast<unsigned>(qzBetween(0, kSorts))), side, strength_);
    if (thrown_ >= left_) stop();
  }

  /// Stones that are already bouncing stay.
  void stop() override {
    unscheduleObjSelector(&Stones::throwSchedule);
    left_ = 0;
    endWithTheLast();
  }
  void endWithTheLast() {
    if (stones_.empty()) end();
  }

  void release(unsigned sort, float side, float strength) {
    constexpr float kHigh = 51, kHigher = 10, kAside = 12, kSmallest = .5f, kLarger = .2f;
    auto* stone = load<StoneBullet>(sort, wearer()->getAttackValue() * strength);
    if (!stone) return;
    stone->setHitTerraTypeStopMoving(QZBulletObj::TERRA_STOPS_BOTTOM);
    stone->setEnemyBulletDelegate(this);
    stone->setBulletDelegate(this);
    stones_.push_back({stone, side});
    stone->launch(wearer()->getObjCenter() + Point{around(kAside), around(kAside)});
    hop(stones_.back(), kHigh + around(kHigher));
    Node* picture = stone->getSprite();
    if (!picture) return;
    picture->setScale(0);
    picture->runAction(act::scaleTo(.15f, kSmallest + qzBetween(0, kLarger)));
    stone->runRotateAction(.4f, 60);
  }

  /// On even ground a stone lands at the end of the first jump. Otherwise it falls further.
  static void hop(const Stone& stone, float height) {
    constexpr float kJump = .8f, kFall = 8;
    const auto way = [&](float x, float y) { return Point{x * stone.side, y}; };
    for (TimedAction* step : {jump(kJump, way(50, 0), height), jump(kJump, way(30, -8 * height), height),
                              jump(kJump, way(10, -16 * height), height), act::moveBy(kFall, {0, -1000})})
      stone.bullet->addCustomizeAction(step);
    stone.bullet->runCustomizeActions(false);
  }

  void bulletBottomCenterHitTerra(QZBulletObj* bullet) override {
    constexpr float kFewest = 5, kMore = 3, kRest = .3f, kHeights[] = {37, 30, 24}, kScatter = 2.5f, kTired = 17;
    const auto stone = std::find_if(stones_.begin(), stones_.end(), [&](auto& one) { return one.bullet == bullet; });
    if (stone == stones_.end()) return;
    if (static_cast<float>(++stone->landings) >= kFewest + qzBetween(0, kMore)) return bullet->vanish();
    if (stone->rests > 0) return;
    stone->rests = kRest;
    standUp(*bullet);
    const auto bounce = static_cast<size_t>(stone->landings - 1);
    hop(*stone, bounce < std::size(kHeights) ? kHeights[bounce] + around(kScatter) : kTired);
  }

  /// Lifts the stone out of the ground, or it would land again at once.
  static void standUp(QZBulletObj& stone) {
    constexpr Point kAbove{0, 40};
    const Point foot = stone.getAABB().origin;
    stone.setPosition(stone.getPosition() + stone.newPositionWithTerraTest(foot + kAbove, foot) - foot);
  }

  void restSchedule(float seconds) {
    for (Stone& stone : stones_) stone.rests -= seconds;
  }

  void bulletVinished(QZEnemyBullet* bullet) override {
    if (std::erase_if(stones_, [&](const Stone& stone) { return stone.bullet == bullet; }) && left_ == 0)
      endWithTheLast();
  }

  void preload(Samples& samples) override {
    for (unsigned sort = 0; sort < kSorts; ++sort) addSample<StoneBullet>(samples, kFirstSort + sort);
  }

  int left_ = 0, thrown_ = 0;
  float strength_ = 0;
  std::vector<Stone> stones_;
};
const HyperSkillClass<Stones> suit809030{809030}, fashion501150{501150, 21, 1.2f}, fashion501160{501160, 21, 2.f};

}  // namespace
