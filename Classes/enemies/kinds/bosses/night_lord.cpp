/*
 * A boss that takes the hero out of the fight for a while and sets it down elsewhere. A hit by the
 * hole starts a chain: swallow, nightFalls, nightHasFallen, dayHasCome and letGo, each started by
 * a timer or by an event of the darkened or lightened scene. Captive holds the hero meanwhile, and
 * a still image plays its way in and out. However the captivity ends, comeOut clears up whatever
 * the chain has left, so each new timer, event or image needs its counterpart there.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/enemies/kinds/bosses/mana.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/fighters/captive.h"
#include "Classes/world/map/game_layer.h"
#include "engine/motion/actions.h"

namespace {

using namespace rows;

/// Opens a hole above the hero, which sucks the hero in if it doesn't leave. The screen turns dark. When it is light
/// again, the hero drops out at another place, where another enemy waits.
class QZEnemy430 final : public QZEnemyObj {
  static constexpr unsigned kTakesMana = 430010, kHole = 430021, kWayOut = 430022;
  static constexpr float kWay = 118, kSeconds = 1;  // distance and duration of the hero's way through a hole

  bool isHoldingHero() const { return captive_ && captive_->isHeld(); }
  // No skill starts while the hero is held, so no other hole can open under way.
  bool mayCast(unsigned) const override { return !isHoldingHero(); }

  void skillStep(unsigned id, unsigned short step) override {
    constexpr unsigned kManaComesBack = 200017;
    QZEnemyObj::skillStep(id, step);
    QZGameObj* target = getTargetOfHatred();
    // The MP are taken at the second step, so a target keeps them if the boss is interrupted
    // during the first.
    if (id != kTakesMana || step == 0 || !isFightable(target)) return;
    if (const float mana = takeMana(*target); mana > 0) give(kManaComesBack, *target, mana);
  }

  void bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) override {
    const bool isHole = bullet->getData()->id == kHole;
    QZEnemyObj::bulletHitTarget(bullet, target);
    QZRoleObj* hero = QZRoleObj::fighting();
    if (isHole && target == hero && isFightable(hero) && hero->isBindable() && !isHoldingHero()) swallow(*hero);
  }

  // --- The hero's way through the holes. `comeOut` is called at its end, also if it is interrupted

  void swallow(QZRoleObj& hero) {
    constexpr float kLongest = 6;
    hero_ = &hero;
    // Until dayHasCome finds a place, an interruption leaves the hero where it was.
    wayOut_ = kNoPlace;
    // Needs hero_, which is set above, and comes before the seizing, so the image shows the hero
    // as it was when swallowed.
    showHero(hero.getPosition(), kWay, true);
    captive_ = Captive::seize(hero, *this, kLongest, Captive::SAFE, {this, &QZEnemy430::comeOut});
    scheduleObjSelectorOnce(&QZEnemy430::nightFalls, kSeconds);
  }
  void nightFalls(float) {
    // Observes before darkening, so the event can't be missed even if it is sent immediately.
    observe(this, QZ_EVENT_GAME_SCENE_HAS_BEEN_DARKENED, &QZEnemy430::nightHasFallen);
    battles().darkenGameWorld();
  }
  void nightHasFallen(Object*) {
    constexpr unsigned kHelper = 443;
    events().forget(this);
    if (QZGameLayer* layer = getGameLayer()) {
      // The background changes while the screen is dark, where the player doesn't see it. The
      // helper waits a quarter of the view right of the camera's position: at 620 if that is 500
      // and the view is 480 wide.
      layer->switchVisibleBG();
      summon(kHelper, ground(layer->getCameraPosition().x + layer->getCameraViewWidth() / 4));
    }
    observe(this, QZ_EVENT_GAME_SCENE_HAS_BEEN_LIGHTENED, &QZEnemy430::dayHasCome);
    battles().lightenGameWorld();
  }
  void dayHasCome(Object*) {
    events().forget(this);
    if (!getGameLayer()) return letGo(0);
    wayOut_ = ground(getGameLayer()->getCameraPosition().x);
    // The hole opens 118 above the ground; the image starts there and needs one second to come
    // down, after which letGo ends the captivity.
    shoot(kWayOut, {.from = wayOut_ + Point{0, kWay}, .harmless = true});
    showHero(wayOut_ + Point{0, kWay}, -kWay, false);
    scheduleObjSelectorOnce(&QZEnemy430::letGo, kSeconds);
  }
  void letGo(float) {
    if (captive_) captive_->release();
  }

  // Works from any stage of the chain. Observers are dropped before the world is lightened, or
  // dayHasCome would run once more and open a way out for a hero that is already free.
  void comeOut() {
    events().forget(this);
    unscheduleObjSelector(&QZEnemy430::nightFalls);
    unscheduleObjSelector(&QZEnemy430::letGo);
    if (const auto still = std::exchange(still_, nullptr)) still->removeFromParent();
    if (battles().isGameWorldDark()) battles().lightenGameWorld();
    const Ref<QZGameObj> hero(std::exchange(hero_, nullptr));
    if (isFightable(hero) && wayOut_ != kNoPlace) hero->setPosition(wayOut_);
  }

  Point ground(float x) const { return groundUnder({x, getObjCenter().y}); }

  /// Shows a still image of the hero that rises and vanishes, or appears and comes down.
  void showHero(Point from, float high, bool vanishes) {
    constexpr int kBehindHoles = 640;
    // There is one image at most: the one from the way in is removed before the next is shown.
    if (const auto before = std::exchange(still_, nullptr)) before->removeFromParent();
    const QZMovableSpr* sprite = hero_ ? hero_->getSprite() : nullptr;
    Node* still = sprite ? sprite->getDisplayingClip() : nullptr;
    if (!still || !getGameLayer()) return;
    // The image runs on the boss's scheduler and action manager, so its movement keeps the boss's
    // time.
    still->setScheduler(getScheduler());
    still->setActionManager(getActionManager());
    still->setPosition(from + sprite->getAnimationPlace());
    const float wide = sprite->getScaleX(), tall = sprite->getScaleY(), small = .2f;
    // On the way in the image shrinks from full size to a fifth, on the way out it grows back.
    // Both are multiplied by the sprite's own scale, so a mirrored or enlarged hero keeps its
    // look.
    const float before = vanishes ? 1 : small, after = vanishes ? small : 1;
    still->setScale(wide * before, tall * before);
    getGameLayer()->addGameNodeToMap(still, kBehindHoles);
    Action* way = act::together({act::moveBy(kSeconds, {0, high}), act::scaleTo(kSeconds, wide * after, tall * after)});
    still->runAction(vanishes ? act::sequence({way, act::hide()}) : way);
    still_ = still;
  }

  Weak<Captive> captive_;
  Weak<QZGameObj> hero_;
  Ref<Node> still_;  // image of the hero
  Point wayOut_ = kNoPlace;
};

// The hole opens 118 above the target's feet, the same distance as kWay, so the rising image ends
// in it. The second step of 430010 is there because skillStep takes the MP at that step.
const EnemyClass<QZEnemy430> enemy430{
    430,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{430000}, {430010}, {430020}},
     .skills =
         {{.id = 430000,
           .steps = {{.lasts = .35f},
                     {.lasts = .3f,
                      .fires = {{.flies = true, .from = {.plus = {45, 0}}, .times = 3, .turn = 30, .angle = -30}}}}},
          {.id = 430010, .firstCd = 9, .steps = {{}, {.lasts = kAtOnce}}},
          {.id = 430020, .firstCd = 3, .steps = shot({.from = {TARGET, FEET, {0, 118}}})}},
     .sequels = {{.bullet = 430021, .fires = {{.bullet = 4, .flies = true, .harmless = true}}}},
     .superArmorBelow = .9f,
     .brings = {443, 200017}}};

}  // namespace
