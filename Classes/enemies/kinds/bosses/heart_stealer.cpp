/*
 * Traps the hero in a heart that is built and burst by a chain of bullet events. A skill step
 * shoots a pulling bullet; when it has dragged the hero in, the pieces fly to their places, enough
 * arrivals start two beats, and the end of a beat bursts the heart and gives the hero a buff. The
 * trapped hero, the pieces and the count of arrivals are shared by these events, and letGo resets
 * them together. The other attacks are a draining thread, a deadly kiss and flames set out in the
 * table.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/fighters/drain_line.h"
#include "Classes/world/map/game_layer.h"

namespace {

using namespace rows;

/// A witch that floats in front of a diagram. It pulls the hero to the middle of the view, where eleven pieces form a
/// heart around the hero. When the heart explodes, the hero turns into another one. The witch's kiss kills but is slow,
/// and its thread breaks if the hero runs.
class QZEnemy384 final : public QZEnemyObj {
  static constexpr unsigned kHeart = 384000, kThread = 384010;
  static constexpr unsigned kPull = 384001, kPiece = 384002, kBeat = 384003, kBurst = 384004, kKiss = 384021;
  static constexpr unsigned kSomebodyElse = 200126;

  void skillStep(unsigned id, unsigned short step) override {
    QZEnemyObj::skillStep(id, step);
    QZGameObj* prey = getTargetOfHatred();
    if (!isFightable(prey)) return;
    if (id == kHeart && step == 1) pull(*prey);
    constexpr DrainLine::Look kLook{.seconds = 5, .longest = 260};
    if (id == kThread) DrainLine::draw(*this, *prey, kLook, {this, &QZEnemy384::drink});
  }

  // A sip is a sixth of the base HP, not of what is left: with 600 base HP it asks for 100, so six
  // full sips equal the whole.
  void drink(QZGameObj& prey) {
    constexpr float kSip = 1 / 6.f;
    const float taken = prey.takeDamageFromAttacker(this, UNREDUCED, kSip * prey.getSumHPBase(), false, false);
    battleRecord().recordSufferDamage(taken, &prey, this);
  }

  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    QZEnemyObj::bulletHitTarget(bullet, target);
    if (bullet->getData()->id != kKiss) return;
    slay(*target);
    bullet->vanish();
  }

  // --- The heart

  /// A piece of the heart: its place there, and the direction, distance and speed of its flight.
  struct Piece {
    Point place, way;
    float distance, speed;
  };
  // The directions are normalised before use, so their length doesn't matter. The first piece
  // starts 90 away along {-38, 113}, about {-29, 85} from its place. The order matters as well:
  // burst finds a piece's direction by its index.
  static constexpr Piece kPieces[] = {
      {{11, 30}, {-38, 113}, 90, 12},   {{32, 42}, {62, 69}, 60, 12},    {{-52, 24}, {-65, 11}, 60, 12},
      {{-11, 30}, {-26, 24}, 60, 12},   {{-42, -4}, {-74, -73}, 60, 12}, {{52, 24}, {80, -23}, 60, 12},
      {{-21, -28}, {-82, -82}, 60, 12}, {{21, -28}, {66, -82}, 60, 12},  {{0, -48}, {69, -70}, 200, 18},
      {{-32, 42}, {-26, 75}, 200, 18},  {{42, -4}, {71, 34}, 240, 24}};

  /// Pulls the hero into the heart, unless the hero is still protected after a revival.
  void pull(QZGameObj& prey) {
    constexpr float kHigh = 123, kBelowMiddle = 40;
    const QZGameLayer* layer = getGameLayer();
    if (!layer || prey.hasBuff(AFTER_REVIVAL)) return;
    // Frees whoever an earlier heart still holds and resets the count before a new one begins.
    letGo();
    prey.disableInvincibleForcely();
    const Point camera = layer->getCameraPosition();
    // With the camera at height 200 the middle is at 160; at 150 it would be 110 and is raised to
    // 123. It is stored because the camera may move before the burst.
    middle_ = {camera.x, std::max(kHigh, camera.y - kBelowMiddle)};  // never below the ground
    shoot(kPull, {.target = &prey, .from = middle_, .hidden = true, .harmless = true});
  }

  void targetHasBeenDragedToDestination(QZBulletObj* bullet, QZGameObj* prey) override {
    if (bullet->getData()->id != kPull || prey_) return;
    constexpr float kLongest = 5;
    prey_ = prey;
    // An upper limit: letGo normally ends the pause sooner, but the hero comes free even if the
    // heart isn't completed.
    prey->pauseForDuration(kLongest);
    for (const Piece& piece : kPieces) {
      const Point place = middle_ + piece.place;
      QZEnemyBullet* one = shoot(kPiece, {.from = place + piece.way.normalized() * piece.distance, .harmless = true});
      // Stops instead of skipping a piece, so that the indexes in pieces_ still match kPieces.
      if (!one) return;
      one->movingWithDestination(place, piece.speed);
      pieces_.emplace_back(one);
    }
  }

  void bulletReachDestination(QZBulletObj* bullet) override {
    constexpr int kEnough = 10;
    constexpr Point kBeside{62, -16};
    // The tenth arrival starts the beats, and the eleventh can't start them again. Pieces that fly
    // apart after the burst arrive too, but by then prey_ is empty and they aren't counted.
    if (bullet->getData()->id != kPiece || !prey_ || ++arrived_ != kEnough) return;
    for (const float side : {-1.f, 1.f})
      shoot(kBeat, {.from = middle_ + Point{side * kBeside.x, kBeside.y}, .harmless = true});
  }

  void bulletVinished(QZEnemyBullet* bullet) override {
    QZEnemyObj::bulletVinished(bullet);
    // Two beats vanish, but the first burst empties prey_, so the second does nothing.
    if (bullet->getData()->id == kBeat && prey_ && mayAct()) burst();
  }

  void burst() {
    constexpr float kShock = .25f, kFar = 400, kSpeed = 10, kTurn = 4;
    // Both are taken over before letGo clears the members. letGo also has to come before the new
    // pause below, which it would otherwise end.
    const Ref<QZGameObj> prey(prey_);
    const auto pieces = std::exchange(pieces_, {});
    letGo();
    shoot(kBurst, {.from = middle_, .harmless = true});
    for (size_t i = 0; i < pieces.size(); ++i) {
      if (pieces[i]->getState() == QZBulletObj::VANISHED) continue;
      pieces[i]->runRotateAction(kTurn, -360);
      pieces[i]->movingWithDestination(middle_ + kPieces[i].way.normalized() * kFar, kSpeed);
    }
    if (!isFightable(prey)) return;
    prey->pauseForDuration(kShock);
    give(kSomebodyElse, *prey);
  }

  void letGo() {
    if (const Ref<QZGameObj> prey{prey_}) prey->endPause();
    prey_ = nullptr;
    arrived_ = 0;
    pieces_.clear();
  }
  void setState_impl() override {
    // The hero must not stay paused when the witch dies; cleanup does the same if she is removed
    // otherwise.
    if (isDead()) letGo();
    QZEnemyObj::setState_impl();
  }
  void cleanup() override {
    letGo();
    QZEnemyObj::cleanup();
  }

  /// Preloads the heroes that the player's hero may turn into.
  Samples preloadSkillResource() override {
    constexpr int kHeroes = 4;
    Samples samples = QZEnemyObj::preloadSkillResource();
    for (int id = 1; id <= kHeroes; ++id) {
      const Ref<QZRoleObj> hero(createRoleByID(id));
      if (!hero) continue;
      hero->getSprite(true);
      samples.emplace_back(hero);
      samples.add(hero->preloadSkillResource());
    }
    return samples;
  }

  Point middle_;
  Weak<QZGameObj> prey_;  // the hero inside the heart
  std::vector<Ref<QZEnemyBullet>> pieces_;
  int arrived_ = 0;
};

/// Returns a flame that burns small for a moment, then flares up.
constexpr Fire flame(unsigned number, float ahead, float high) {
  return {.bullet = number, .flies = true, .from = {CAMERA, FLOOR, {ahead, high}}};
}
Sequel flares(unsigned bullet) {
  return {.bullet = bullet, .fires = {{.bullet = 384004, .flies = true, .harmless = true}}};
}

// The close range is 260 squared, the same as the longest thread. The pull happens in step 1 of
// the heart, while the witch is guarded.
const EnemyClass<QZEnemy384> enemy384{
    384,
    {.closeRangeSqr = 67600,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .approach = {Approach::HOVERS, 180},
     .poses = {{384000}, {384000}, {384010}, {384020}, {384030}, {384040}},
     .skills = {{.id = 384000, .firstCd = 4, .steps = {{}, {.guard = SAFE}}},
                {.id = 384010, .guard = ARMOUR, .steps = {{}}},
                {.id = 384020, .steps = shot({.aimed = true})},
                {.id = 384030,
                 .steps = {{},
                           {.lasts = .02f,
                            .fires = {flame(2, 0, 270), flame(1, 0, 30), flame(3, -30, 270), flame(4, 30, 30),
                                      flame(1, 218, 180), flame(5, -218, 140)}}}},
                {.id = 384040,
                 .steps = shot({.bullet = 2, .from = {.plus = {20, 0}}, .aimed = true, .straight = true})}},
     .sequels = {flares(384031), flares(384032), flares(384033), flares(384034), flares(384035)},
     .companions = {{.bullet = 384041, .harmless = true}},
     .superArmorBelow = .9f,
     .brings = {200126}}};

}  // namespace
