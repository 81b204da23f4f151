/*
 * Creates magic weapons by id, keeps them beside their master and runs their skill and its
 * cooldown. The kinds are registered in a table, and a weapon keeps a pointer to its numbers
 * there. After accompany, a timer moves the weapon behind the master. castSkill checks and pays
 * for the skill and leaves the effect to castSkill_impl; subclasses build that from strike,
 * giveBuff and bullets of their own. The item carries a mark while the weapon cools down, which
 * has to be removed when the two part.
 */
#include "Classes/magic_weapons/magic_weapon.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/bullets/role_bullet.h"
#include "engine/motion/actions.h"

namespace {

struct Kind {
  MagicWeaponKind kind;
  QZMagicWeapon::Creator create;
};
std::map<unsigned, Kind>& kinds() {
  // Kind 0 serves ids without a kind of their own. As a static inside the function, the table
  // exists at the first call, even if that comes while static objects of another file are being
  // created.
  static std::map<unsigned, Kind> all{
      {0, {{.mp = 20, .cooldown = 12}, []() -> QZMagicWeapon* { return fresh<QZMagicWeapon>(); }}}};
  return all;
}

constexpr float kFollowInterval = .1f;

}  // namespace

void QZMagicWeapon::registerKind(unsigned id, const MagicWeaponKind& kind, Creator creator) {
  // If an id is registered twice, the first kind stays.
  kinds().emplace(id, Kind{kind, std::move(creator)});
}

QZMagicWeapon* QZMagicWeapon::createMagicWeaponByID(unsigned id, Scheduler* scheduler, ActionManager* actionManager) {
  const auto* record = gameData().findData<QZMagicWeaponData>(id);
  const auto at = kinds().find(id);
  const Kind& kind = at == kinds().end() ? kinds().at(0) : at->second;
  QZMagicWeapon* weapon = kind.create();
  // Entries of a map don't move when others are added, so the pointer stays valid. It must be set
  // before setItem, because updateEffectValue reads it.
  weapon->kind_ = &kind.kind;
  return weapon->init(record, scheduler, actionManager) ? weapon : nullptr;
}

QZMagicWeapon* QZMagicWeapon::createMagicWeaponByItem(QZItem* item, Scheduler* scheduler,
                                                      ActionManager* actionManager) {
  QZMagicWeapon* weapon = item ? createMagicWeaponByID(item->getData()->id, scheduler, actionManager) : nullptr;
  if (weapon) weapon->setItem(item);
  return weapon;
}

// The item can outlive the weapon, and without its timer nothing else here would remove the mark.
QZMagicWeapon::~QZMagicWeapon() { markItem(false); }

void QZMagicWeapon::cleanup() {
  markItem(false);
  cooldownElapsed_ = 0;
  samples_.clear();
  setMaster(nullptr);
  QZMovableObj::cleanup();
}

// --- Item

void QZMagicWeapon::setItem(QZItem* item) {
  // The old item is unmarked while it is still known, since cooldownTimer reaches only the current
  // one. A null item is allowed and counts as enhancement 0.
  markItem(false);
  item_ = item;
  updateEffectValue();
}

bool QZMagicWeapon::hasFiveElements() const {
  constexpr int kWood = 2;
  for (const char* element : {FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3})
    if (item_ && static_cast<int>(valueOr(item_->getAttribute(element))) == kWood) return true;
  return false;
}

void QZMagicWeapon::updateEffectValue() {
  const float enhancement = item_ ? valueOr(item_->getAttribute(ENHANCEMENT)) : 0;
  // The enhancement loses its fraction: 3.7 counts as 3.
  setEffectValue(kind_->powerOf(static_cast<unsigned>(enhancement), hasFiveElements()));
}

void QZMagicWeapon::markItem(bool coolsDown) const {
  if (item_) item_->setIsCoolingDown(coolsDown);
}

// --- Movement

void QZMagicWeapon::accompany(QZRoleObj& master) {
  // The scheduler and the master must be set before the weapon enters the map and wakes, because
  // its place and its timers depend on them.
  setScheduler(master.getScheduler());
  setActionManager(master.getActionManager());
  setMaster(&master);
  addSpriteToMap(master.getGameLayer(), master.getPosition());
  awake();
}

Point QZMagicWeapon::backPosition() const { return master().getObjCenter() - Point{master().forward(30), 0}; }

void QZMagicWeapon::objectDidEnterMap() {
  // An id of 0 is a free place. The samples are never launched; they load the pictures before the
  // first cast and are held until the cleanup.
  for (const unsigned id : kind_->bullets)
    if (const QZObjData* record = id ? findBullet(id) : nullptr)
      samples_.emplace_back(make<QZMagicBulletClose>(record, nullptr, nullptr))->getSprite(true);
  if (!getMaster()) return;
  setPosition(backPosition());
  setScaleX(master().getScaleX());
  setFloating(true);
}

void QZMagicWeapon::scheduleNecessaryObjSelectors() {
  scheduleObjSelector(&QZMagicWeapon::followMasterScheduler, kFollowInterval);
}

/// Follows the master, faster if it is far away.
void QZMagicWeapon::followMasterScheduler(float) {
  if (!getMaster() || !getSprite()) return;
  const Point place = backPosition();
  // It floats only when exactly in place; any difference ends the floating and starts the
  // approach.
  setFloating(place == getPosition());
  if (floats_) return;
  setScaleX(master().getScaleX());
  setDestinationPosition(place);
  // The pace is a fifth of the distance, but at least 2: 100 away gives 20, and 5 away gives 2
  // instead of 1. Without the minimum, the last steps would become ever smaller.
  setPaceLength(std::max(2.f, place.distance(getPosition()) / 5));
  approachDestination();
}

void QZMagicWeapon::setFloating(bool floats) {
  QZAnimation* picture = getSprite() ? getSprite()->getAnimation() : nullptr;
  // An unchanged state returns here, so the timer doesn't restart the movement each time. Without
  // a picture, floats_ keeps its value and a later call can try again.
  if (!picture || std::exchange(floats_, floats) == floats) return;
  picture->stopAllActions();
  // The movement may have been stopped halfway, and as its steps are relative, the offset would
  // otherwise remain.
  picture->setPosition(0, 0);
  if (floats) picture->runAction(act::forever(act::sequence({act::moveBy(.8f, {0, 16}), act::moveBy(.8f, {0, -16})})));
}

// --- Skill

bool QZMagicWeapon::masterFights() const { return QZGameObj::isFightable(getMaster()); }

bool QZMagicWeapon::isReady() const {
  return cooldownElapsed_ == 0 && masterFights() && master().getMP() >= getMpRequired();
}

bool QZMagicWeapon::castSkill() {
  if (!isReady()) return false;
  // The MP are spent even if the skill then finds no target.
  master().increaseMP(-getMpRequired());
  if (hidesWhenCast()) setVisible(false);
  castSkill_impl();
  // Zero means ready, so a tiny value marks the cooldown as running before the timer's first call.
  cooldownElapsed_ = FLT_EPSILON;
  markItem(true);
  scheduleObjSelector(&QZMagicWeapon::cooldownTimer, 0);
  return true;
}

void QZMagicWeapon::cooldownTimer(float seconds) {
  cooldownElapsed_ += seconds;
  // The delegate is told before the check, so it also gets the last value, which is above the
  // cooldown.
  if (auto* delegate = getDelegate()) delegate->magicWeaponCDDidUpdate(this, cooldownElapsed_, kind_->cooldown);
  if (cooldownElapsed_ <= kind_->cooldown) return;
  cooldownElapsed_ = 0;
  setVisible(true);
  markItem(false);
  unscheduleObjSelector(&QZMagicWeapon::cooldownTimer);
}

void QZMagicWeapon::collisionDurationEnd(QZRoleBullet* bullet) { bullet->vanish(); }

const QZObjData* QZMagicWeapon::findBullet(unsigned id) { return gameData().getBulletDataByID(id); }

void QZMagicWeapon::aim(QZRoleBullet& bullet) {
  // The master counts as the launcher, while the bullet's own events come back to this weapon,
  // where subclasses handle hits and the end of collisions.
  bullet.setLauncher(&master());
  bullet.setCollisionDelegate(master().getCollisionDelegate());
  bullet.setRoleBulletDelegate(this);
}

void QZMagicWeapon::arm(QZRoleBullet& bullet) const {
  master().arm(bullet);
  // Set after the master has armed the bullet, so that this value stands. An attack value of 200
  // and an effect value of 1.5 give 300.
  bullet.setDamageCoefficient(master().getAttackValue() * getEffectValue());
}

QZRoleBullet* QZMagicWeapon::strike(unsigned id, Point start) {
  const QZObjData* record = findBullet(id);
  auto* bullet = record ? make<QZMagicBulletClose>(record, getScheduler(), getActionManager()) : nullptr;
  if (!bullet) return nullptr;
  aim(*bullet);
  bullet->launch(start);
  return bullet;
}

QZBuffObj* QZMagicWeapon::giveBuff(unsigned id, float effect, QZGameObj& target, float delay, float duration) {
  QZBuffObj* buff = QZBuffFactory::sharedFactory()->createBuff(id, *this);
  if (!buff) return nullptr;
  buff->setEffectValue(effect);
  // A duration of 0 leaves the buff its own. Both values are set before the buff is applied, and a
  // buff that can't be applied is returned as null, so callers must check.
  if (duration > 0) buff->setDuration(duration);
  return buff->applyToTarget(&target, nullptr, delay) ? buff : nullptr;
}

// --- Pictures

std::string QZMagicWeapon::sheet(const std::string& part) const {
  const auto& data = static_cast<const QZMagicWeaponData&>(*getData());
  // A record without a resource id uses its own id. For 500012, the part "_bo" gives
  // magic_weapons/magic_500012/magic_500012_bo/magic_500012_bo.plist, and no part gives
  // magic_weapons/magic_500012/magic_500012.plist.
  const std::string name = "magic_" + std::to_string(data.resource_id ? data.resource_id : data.id.raw());
  const std::string own = name + part;
  return "magic_weapons/" + name + (part.empty() ? "" : "/" + own) + "/" + own + ".plist";
}

void QZMagicWeapon::loadFrameStyleImgResource_impl() { addFrameAnimation(0, sheet(), {}, false); }
