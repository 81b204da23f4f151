/*
 * Makes traps load a bullet, show it and let it fly. `setBullet` creates the bullet, readies it
 * and either launches it at once or starts a timer that looks for the hero. When the hero is near,
 * that timer stops, the bullet flies, and a second timer calls `setBullet` again, which closes the
 * cycle. The bullet reads its trap's record through its launcher, so `setLauncher` must come
 * before `ready` and `launch`.
 */
#include "Classes/world/mechanisms/trap.h"

#include "Classes/data/data_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

namespace {
// Resource 7 gives "levels/map_traps/trap_7/trap_7.plist". Traps and their bullets share this
// scheme.
std::string pathOf(unsigned resource) {
  const std::string trap = "trap_" + std::to_string(resource);
  return "levels/map_traps/" + trap + "/" + trap + ".plist";
}
}  // namespace

bool QZTrap::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  // `trapData` uses a static cast, which is valid only because other records, and null, are
  // refused here.
  if (!dynamic_cast<const QZTrapData*>(data) || !QZMovableObj::init(data, scheduler, actionManager)) return false;
  setVisible(trapData()->isShowTrap);
  return true;
}

void QZTrap::cleanup() {
  // Only a bullet still held here vanishes with the trap. A waiting trap gives its bullet away
  // when it shoots, so a bullet in flight stays.
  if (const auto bullet = std::exchange(loaded_, nullptr)) bullet->vanish();
  picture_ = nullptr;
  QZMovableObj::cleanup();
}

void QZTrap::setBullet() {
  const QZTrapData& data = *trapData();
  const auto* record = gameData().getBulletDataByID(data.bullet_id);
  if (!record) return;
  loaded_ = make<QZTrapBullet>(record, getScheduler(), getActionManager());
  loaded_->setLauncher(this);
  loaded_->setDirection({data.directionX, data.directionY});
  loaded_->ready();
  picture_ = loaded_->getAnimationByKey(0);
  if (waitsForHero())
    scheduleObjSelector(&QZTrap::trapBulletUpdateSchedule, kMoveInterval);
  else
    loaded_->launch();
}

/// Returns whether the hero is near. The current hero counts, which may have changed since the trap was loaded.
bool QZTrap::testLaunchCondition() const {
  const auto* fight = QZGameSceneProtocol::running();
  const QZMovableObj* hero = fight ? fight->getCurRole() : nullptr;
  // Height is ignored. With a range of 200 and the trap at x = 500, the hero counts from just
  // above 300 to just below 700.
  return hero && std::abs(hero->getPosition().x - getPosition().x) < static_cast<float>(trapData()->detect_range);
}

void QZTrap::trapBulletUpdateSchedule(float) {
  constexpr float kLoading = 3;
  if (!testLaunchCondition()) return;
  // Without this, the search would go on during the reload. `setBullet` starts it again.
  unscheduleObjSelector(&QZTrap::trapBulletUpdateSchedule);
  scheduleObjSelectorOnce(&QZTrap::trapBulletSetReadySchedule, kLoading);
  if (const auto bullet = std::exchange(loaded_, nullptr)) bullet->launch();
}

void QZTrap::loadFrameStyleImgResource_impl() {
  constexpr float kFrame = .1f;
  auto* description = QZAnimationDesc::create(pathOf(trapData()->resource_id));
  if (!description) return;
  auto* animation = QZAnimation::create({description}, this, kFrame);
  animation->setIfLoop(true);
  addAnimation(animation, 0);
}

QZMovableSpr* QZTrap::createSpr_impl() {
  QZMovableSpr* sprite = QZMovableObj::createSpr_impl();
  sprite->setRotation(static_cast<float>(trapData()->rotation));
  return sprite;
}

// --- Bullets of traps

std::string QZTrapBullet::imgResPath_impl() const { return pathOf(bulletData()->resource_id); }

void QZTrapBullet::ready() {
  constexpr float kComingOut = .5f;
  addSpriteToMap(trap()->getGameLayer(), trap()->getPosition());
  if (!trap()->waitsForHero()) return;
  if (QZAnimation* picture = getAnimationByKey(0)) picture->displayStaticFrame(0);  // not playing yet
  const Point offset = bulletData()->offset * 2;
  getSprite()->setRotation(static_cast<float>(trap()->trapData()->rotation));
  // The direction scales the offset on each axis: offset (10, 4) is doubled to (20, 8), and
  // direction (1, 0) then moves the sprite by (20, 0).
  getSprite()->runAction(
      act::moveTo(kComingOut, getPosition() + Point{offset.x * getDirection().x, offset.y * getDirection().y}));
}

void QZTrapBullet::launch(Point) {
  constexpr float kWay = 100;  // duration of the flight in frames
  awake();
  // The hero may come near before the sprite has finished coming out. The flight then starts from
  // where the sprite is now.
  getSprite()->stopAllActions();
  setPosition(getSprite()->getPosition());  // `ready` has moved only the sprite
  setDestinationPosition(getPosition() + getDirection() * kWay);
  setVelocity(getDirection());
  if (trap()->waitsForHero()) scheduleObjSelectorOnce(&QZTrapBullet::vanishSchedule, bulletData()->movingDuration);
  enterFight();
}

/// Takes a share of the target's maximum HP, so that a trap hurts heroes of all levels alike.
bool QZTrapBullet::hasCollidedWith(QZGameObj& target) {
  constexpr float kShare = .1f;
  // With 2000 maximum HP and an effect value of 1.5, the damage is 300.
  const float damage = target.getSumHPBase() * kShare * bulletData()->effectValue;
  const float taken = target.takeDamage(QZGameObj::UNREDUCED, damage, false);
  battleRecord().recordSufferDamage(taken, &target, this);
  if (taken != 0) {
    if (!target.getIsPaused()) target.setState(QZGameObj::HURT);
    target.applyImpulse(impulse(), getPosition(), target.getOrientation() == 0);
  }
  // Contacts count even if they did no damage. Bullets of the other kind of trap never get as far
  // as the counter.
  if (getLauncher() && trap()->waitsForHero() && ++hitTicks_ >= bulletData()->maxHurtCount) setCollisionEnabled(false);
  return true;
}
