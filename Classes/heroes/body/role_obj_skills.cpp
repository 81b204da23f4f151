// MP costs of attacks and skills, and the helpers for their phases: movement, bullets and targets.
#include "Classes/data/data_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "engine/core/log.h"

// The fallback has no skills and no combo, so each search in it finds nothing, and costs and
// cooldowns come out as 0.
const HeroSkillSet& QZRoleObj::skillSet() const {
  static const HeroSkillSet none;
  return none;
}

void QZRoleObj::blow(unsigned skill) {
  // Must come before strike(), which compares the bullet with the current skill. A blow is its own
  // button, hence the same id twice.
  casting_.begin(skill, skill);
  switchAnimation(animationOfSkill(skill, 0), true);
  strike(skill + 1, {skill});
}

bool QZRoleObj::isSkillCastable(unsigned button) const {
  const HeroSkill* skill = skillSet().find(formOf(button));
  // Blows are in the set too, but have no cast function and can't be started by a skill button.
  return skill && skill->cast;
}

float QZRoleObj::skillCDByID_impl(unsigned id) const {
  const HeroSkill* skill = skillSet().find(id);
  return !skill ? 0 : getIsOnPK() ? skill->cdOnPK : skill->cd;
}

float QZRoleObj::skillRequiredMPByID_impl(unsigned id) const {
  constexpr unsigned kLevelsForOneMore = 5;
  const HeroSkill* skill = skillSet().find(id);
  return skill && skill->mp > 0 ? static_cast<float>(skill->mp) + static_cast<float>(getLevel() / kLevelsForOneMore)
                                : 0;
}

/// A skill may hide the hero. If it is frozen then, end the skill, so that it can be seen.
void QZRoleObj::pauseForDuration(float seconds) {
  // Forced, and done before the base class freezes him. A visible hero keeps his skill and merely
  // stands still in it.
  if (isCastingSkillNaturally() && !getVisible()) setState(HURT, true);
  QZGameObj::pauseForDuration(seconds);
}

// --- Movement

void QZRoleObj::halt() {
  setVelocity(Point{});
  clearImpulse();
  setDestinationPosition(kNoPlace);
}

// endSkill() recognises this by a gravity of 0 and turns it on again.
void QZRoleObj::hover() {
  halt();
  setGravityEffectEnabled(false);
}

void QZRoleObj::dash(Point way, float seconds) { movingWithOffset({forward(way.x), way.y}, seconds, true); }

float QZRoleObj::chance() {
  constexpr float kAgreed = .9731367f;  // the first number of a generator with the seed 1000
  const auto* fight = QZGameSceneProtocol::running();
  // Where devices have to come to the same result, each takes the same fixed number instead of
  // drawing its own.
  return fight && fight->avoidRandomIfPossible() ? kAgreed : qzChance();
}

// --- Bullets

QZRoleBullet* QZRoleObj::strike(unsigned id, const Blow& how) {
  playSkillSfx(how.sound == Blow::kItsOwn ? id : how.sound);
  QZRoleBullet* bullet = createBullet(id);
  if (!bullet) {
    // Bullet 1112 belongs to skill 1110, as 1112 / 10 * 10 = 1110. A missing bullet of some other
    // skill leaves the phase alone. The end is delayed, because strike() is called from within the
    // phase that it would end.
    if (id / 10 * 10 == getCurrSkillID()) endPhaseAfter(kMoveInterval);  // otherwise nothing would end the phase
    return nullptr;
  }
  // Comes before the settings of `how`, since it sets a critical bonus of its own that
  // how.critical then replaces.
  arm(*bullet);
  if (how.critical > 0) bullet->setCriticalBonus(how.critical);
  bullet->setExtraDamage(how.extra);
  bullet->setBulletOffset({-how.ahead.x, how.ahead.y});  // the pictures face left
  bullet->setLaunchDelay(how.delay);
  if (how.angle != 0) bullet->setLaunchAngle(how.angle);
  // A factor on the speed from the bullet's record: 1 leaves it as it is.
  if (how.speed != 1) bullet->setPredefinedVelocity(bullet->getPredefinedVelocity() * how.speed);
  if (how.mirrored) bullet->setScaleX(-getScaleX());
  if (how.target) bullet->setTarget(how.target);
  if (how.to != kNoPlace) bullet->setDestinationPosition(how.to);
  if (auto* flying = dynamic_cast<QZRoleBulletProjectile*>(bullet)) flying->setBezierControlPoint1(how.curve);
  // Bullets marked here are in the pool that endSkill() purges. One that stays outlives its skill.
  if (!how.stays) markBulletInterruptable(bullet);
  // Launched last, when all settings are in place.
  commonBulletProcess(bullet, how.from);
  return bullet;
}

QZRoleBullet* QZRoleObj::createBullet(unsigned id) const {
  using Field = QZGameFieldDetectionDelegate;
  const QZBulletData* record = gameData().getBulletDataByID(id);
  if (!record) logError("no record of bullet " + std::to_string(id));
  if (!record) return nullptr;
  // bulletType is a set of bits. Melee bullets get no conditions for seeking, because only
  // projectiles look for a target by themselves.
  if (record->bulletType & QZBulletObj::MELEE)
    return make<QZRoleBulletClose>(record, getScheduler(), getActionManager());
  auto* bullet = make<QZRoleBulletProjectile>(record, getScheduler(), getActionManager());
  if (!bullet) return nullptr;
  bullet->setSeekCondition(foesToSeek());
  // The foes are shifted into the bits for scanning, and ALIVE is added unshifted.
  bullet->setScanCondition((foesToSeek() << Field::SCAN_SHIFT) + Field::ALIVE);
  return bullet;
}

void QZRoleObj::commonBulletProcess(QZRoleBullet* bullet, Point start) {
  // Launcher and delegate are set before the launch, so that callbacks during it already find
  // them.
  bullet->setLauncher(this);
  bullet->setRoleBulletDelegate(this);
  bullet->launch(start);
}

void QZRoleObj::arm(QZRoleBullet& bullet) const {
  const unsigned id = bullet.getData()->id;
  // Some values come from hero_ and others from this object, so keep the two apart: for a double
  // they may differ. mind_ is optional, and without it the factor is 1.
  bullet.setDamageCoefficient(getBulletDamageCoefByID(id) * (mind_ ? mind_->bulletFactor(id) : 1));
  bullet.setSkillExtraDamage(QZSkillManager::computeStrPlusByBulletID(hero_->getRoleInfoDesc(), static_cast<int>(id)));
  bullet.setCriticalRate(getSumCritical());
  bullet.setCriticalExtraDamage(hero_->getSumCriticalExtraDamage());
  bullet.setCriticalBonus(getCriticalBonusFactor());
  bullet.setAdditionBloodSuckingRate(hero_->getSumBloodSuckingRate());
  bullet.setCriticalBloodSuckingRate(hero_->getSumCriticalBloodSuckingRate());
}

// --- Bullet callbacks. While the hero is frozen, no phase starts.

void QZRoleObj::collisionDurationEnd(QZRoleBullet* bullet) {
  // A late bullet of an earlier skill doesn't match and just vanishes, without ending the phase of
  // the present one. While he is frozen, the end is scheduled instead of carried out.
  if (!getSleep() && !isDead() && bullet->getData()->id / 10 * 10 == getCurrSkillID())
    getIsPaused() ? endPhaseAfter(0) : phaseEnds();
  bullet->vanish();
}

void QZRoleObj::collisionEventTriggerd(QZRoleBullet* bullet, unsigned hitTargetCount) {
  if (!getSleep() && !isDead() && !getIsPaused()) skillBulletTriggeredCollision(*bullet, hitTargetCount);
}

void QZRoleObj::bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) {
  // Unlike the two callbacks above, this one also counts hits while he is frozen.
  if (!getSleep() && !isDead()) skillBulletHitTarget(*bullet, *target);
}

// --- Buffs

float QZRoleObj::effectOf(unsigned buff) {
  const auto* record = gameData().getBuffDataByID(buff);
  return record ? record->effect_value.raw() : 0;
}

void QZRoleObj::give(unsigned id, float value) {
  QZBuffObj* buff = QZBuffFactory::sharedFactory()->createBuff(id, *this);
  if (!buff) return logError("no buff " + std::to_string(id));
  // The value has to be set before the buff is applied, so that it replaces the usual one from the
  // start.
  buff->setEffectValue(value);
  buff->applyToTarget(this, nullptr);
}

// --- Targets

/// Returns the visible part of the map. Where all devices must find the same target, returns an area around the hero
/// instead.
Rect QZRoleObj::view(Size size) const {
  const QZGameLayer* layer = getGameLayer();
  if (!layer) return {};
  const auto* fight = QZGameSceneProtocol::running();
  if (fight && fight->avoidRandomIfPossible())
    return {{getPosition().x - size.width / 2, -layer->getEarthBelow()}, size};
  // Centred in the camera's view: 960 wide with a size of 800 starts at 80.
  return layer->screenRegionToMapSpace({{(layer->getCameraViewWidth() - size.width) / 2, 0}, size});
}

QZGameObj* QZRoleObj::targetAhead(const Ahead& where) {
  using Field = QZGameFieldDetectionDelegate;
  QZGameSceneProtocol* fight = QZGameSceneProtocol::running();
  if (!fight || !getGameLayer()) return nullptr;
  // An aim told by another device comes first: the foe nearest to that place is taken, without a
  // scan of his own surroundings.
  if (const Point told = casting_.getToldAim(); told != kNoPlace) return fight->seekNearestTarget(told, foesToSeek());
  const Rect seen = view(where.reach);
  const float from = where.from == kNoPlace ? getPosition().x : where.from.x;
  const bool right = (where.orientation < 0 ? getOrientation() : where.orientation) == 1;
  // Reaches from a little behind him to the edge of the view. At x 500 with `behind` 50 and a view
  // from 100 to 900, he covers 450 to 900 facing right, and 100 to 550 facing left.
  const float left = right ? from - where.behind : seen.minX(), end = right ? seen.maxX() : from + where.behind;
  // The width is held at 0 or more, because `from` may lie beyond the edge of the view.
  const Rect area{left, seen.minY() - where.below, std::max(0.f, end - left),
                  seen.size.height + where.below + where.above};
  // Facing left, the scan begins at the right end, which is the hero's side of the area.
  QZGameObj* target = fight->scanTargets(area, foesToSeek() << Field::SCAN_SHIFT | (right ? 0 : Field::FROM_RIGHT));
  // Kept so that the order for the other devices can name the place.
  if (target) casting_.setAim(target->getPosition());
  return target;
}
