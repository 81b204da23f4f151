/*
 * Creates a translucent copy of a hero that acts for a limited time in the caster's name. init()
 * copies the outfit and must come before appear(), which puts the double on the caster's map. Its
 * bullets are launched as the caster's and their hits are passed on to the caster, while the end
 * of a bullet's collision ends the double's own phase.
 */
#include "Classes/heroes/body/double.h"

#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/movable_spr.h"

bool HeroDouble::init(QZRoleObj* caster, int roleId, float lifetime) {
  caster_ = caster;
  lifetime_ = lifetime;
  if (!QZRoleObj::init(Hero::create(roleId), caster->getScheduler(), caster->getActionManager())) return false;
  QZRoleInfoDesc &own = *getRoleInfoDesc(), &original = *caster->getRoleInfoDesc();
  own.setSuitID(original.getSuitID());
  own.setWeaponID(original.getWeaponID());
  own.setWingID(original.getWingID());
  return true;
}

void HeroDouble::appear(Point position) {
  QZGameLayer* layer = caster_->getGameLayer();
  if (layer) setLimitationRegion(layer->getLevelTotalRegion());
  setCollisionDelegate(caster_->getCollisionDelegate());
  addSpriteToMap(layer, position);
  constexpr uint8_t kLikeAShadow = 170;
  getSprite()->setOpacity(kLikeAShadow);
  setOrientation(caster_->getOrientation());
  awake();
  setCollisionEnabled(false);
}

void HeroDouble::objectWillEnterMap() {
  QZRoleObj::objectWillEnterMap();
  setCameraPushEnabled(false);
  if (!hasFeet()) setGravityEffectEnabled(false);
}

void HeroDouble::scheduleNecessaryObjSelectors() {
  // Without feet the usual timers are left out, but the lifetime still runs.
  if (hasFeet()) QZGameObj::scheduleNecessaryObjSelectors();
  scheduleObjSelectorOnce(&HeroDouble::lifeEndsTimer, lifetime_);
}

void HeroDouble::lifeEndsTimer(float) {
  const Ref<QZRoleObj> alive(this);
  // If the caster is gone, the double has to clean up by itself.
  caster_ ? caster_->removeControllableObject(this) : cleanup();
}

/// A double finishes the action that it has begun.
void HeroDouble::setState_impl() {
  if (hasFeet()) QZRoleObj::setState_impl();
  if (getState() == CASTING) unscheduleObjSelector(&HeroDouble::lifeEndsTimer);
}

void HeroDouble::arm(QZRoleBullet& bullet) const {
  if (caster_) caster_->arm(bullet);
  bullet.setScaleX(getScaleX());
}

void HeroDouble::commonBulletProcess(QZRoleBullet* bullet, Point start) {
  if (!caster_) return;
  if (start == kNoPlace) start = getObjCenter();
  // The offset in the bullet's record must point to the side that the double faces, which may differ from the hero's.
  const float ahead = bullet->bulletData()->offset.x + bullet->getBulletOffset().x;
  // The launch counts from the caster's side: with an offset of 30, scale 1 here and -1 there, the
  // start moves by 60, which turns -30 into 30. Equal scales add nothing.
  start.x += ahead * (getScaleX() - caster_->getScaleX());
  bullet->setLauncher(caster_);
  bullet->setRoleBulletDelegate(this);
  bullet->launch(start);
  // The launcher is the caster, whom the bullet would otherwise follow instead of the double.
  bullet->setFollowLauncherEnabled(false);
}

void HeroDouble::collisionDurationEnd(QZRoleBullet* bullet) {
  // phaseEnds() can end the skill and remove the double with it.
  const Ref<QZRoleObj> alive(this);
  phaseEnds();
  bullet->vanish();
}

void HeroDouble::collisionEventTriggerd(QZRoleBullet* bullet, unsigned hitTargetCount) {
  if (caster_) caster_->collisionEventTriggerd(bullet, hitTargetCount);
}

void HeroDouble::bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) {
  if (caster_) caster_->bulletHitTarget(bullet, target);
}
