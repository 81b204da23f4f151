/*
 * Carries loot through its life on the map, from entering the fight to its removal. Entering
 * starts the lifetime timer; flyToHero replaces it with a timer that chases the current hero.
 * Contact, expiry and a failed chase end in leave, which lets the sprite play a last animation
 * while the object goes at once. Subclasses decide what the hero gets and how the sprite departs.
 */
#include "Classes/world/loot/loot.h"

#include "Classes/app/sound_manager.h"
#include "Classes/data/built_in_data.h"
#include "Classes/lib/failure.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

static QZGameObj* heroHere() {
  const auto* fight = QZGameSceneProtocol::running();
  return fight ? fight->getCurRole() : nullptr;
}

bool QZLoot::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!dynamic_cast<const QZLootData*>(data)) {
    reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10005)");
    // Replacing data of a wrong type keeps the cast in lootData() valid.
    data = getDefaultDataByType(LOOT_DATA);
  }
  if (!QZMovableObj::init(data, scheduler, actionManager)) return false;
  setLifecycle(lootData().lifecycle);
  return true;
}

void QZLoot::enterFight(Point place) {
  auto* fight = QZGameSceneProtocol::running();
  if (fight && fight->getCurGameLayer()) fight->placeOnMap(POOL_LOOT, *this, place);
}

void QZLoot::objectDidEnterMap() {
  awake();
  if (getLifecycle() > 0) scheduleObjSelectorOnce(&QZLoot::lifeEndsSchedule, getLifecycle());
}

// --- Taken or expired

bool QZLoot::hasCollidedWith(QZGameObj& other) {
  const Ref<QZGameObj> hero = heroHere();
  // Other fighters can't take loot. If the transfer is refused, nothing has happened yet: no
  // sound, no message to the delegate, no removal.
  if (hero != &other || !transferLootToRole(*hero)) return false;
  sounds().playSfx("SfxPickUp");
  if (QZLootDelegate* delegate = getLootDelegate()) delegate->lootCollisionWithRole(this);
  leave(true);
  return true;
}

void QZLoot::leave(bool taken) {
  // Removal from the pool may drop the last reference, but cleanup() still needs the object.
  const Ref<Object> alive(this);
  if (QZMovableSpr* sprite = getSprite()) {
    sprite->stopAllActions();
    sprite->runAction(act::sequence({leavingAction(taken), act::removeSelf()}));
    // The sprite is given up here and removes itself after its last action.
    releaseSprite();
  }
  if (auto* fight = QZGameSceneProtocol::running()) fight->removeElementFromPool(POOL_LOOT, this, true);
  cleanup();
}

// --- Flying to the hero

void QZLoot::flyToHero() {
  constexpr float kInterval = .1f, kPace = 8.5f, kLongest = 45;  // `kLongest` is in frames
  // This includes the lifetime timer, so flying loot no longer expires.
  sleep();                                                       // stops all other timers
  awake();
  const QZGameObj* hero = heroHere();
  // From 900 points away, the pace is 900 / 45 = 20; from 300 it would be 6.7, so 8.5 applies. It
  // is set once and doesn't grow if the hero runs away.
  setPaceLength(hero ? std::max(kPace, hero->getObjCenter().distance(getPosition()) / kLongest) : kPace);
  scheduleObjSelector(&QZLoot::approachTargetSchedule, kInterval);
}

void QZLoot::approachTargetSchedule(float) {
  const QZGameObj* hero = heroHere();
  if (!hero || (hero->isDead() && !isKept())) return leave(false);
  if (hero->isDead()) return;  // spirit and items wait until the hero is revived
  // Set anew on each call, because the hero moves.
  setDestinationPosition(hero->getObjCenter());
  approachDestination();
  handleCollision();
}

// --- Looks

/// Returns false if there is no picture with this number.
bool QZLoot::showPicture(unsigned id) {
  const std::string name = std::to_string(id);
  // Frequent loot shares one sheet: orbs, peaches, plain equipment.
  const bool common = (id >= 510000 && id <= 510099) || (id >= 502000 && id <= 502002) ||
                      (id >= 1000 && id < 10000 && (id % 1000 == 300 || id % 1000 == 500));
  // A sheet or file may load without containing the picture, so the first frame is checked too.
  // 2300 is looked up in the shared sheet, 2301 in a file of its own.
  return (common ? addFrameAnimation(0, "battle_element/common_loot/common_loot.plist", name, false)
                 : addFrameAnimation(0, "battle_element/loot/loot_" + name + ".png", {}, false)) &&
         getAnimationByKey(0)->getSpriteFrameByIndex(0, 0);
}

void QZLoot::loadFrameStyleImgResource_impl() {
  // The first number with a picture wins: the one set on this object, then the record's picture,
  // then the record's id. Zeros are skipped.
  for (const unsigned id : {static_cast<unsigned>(getResourceID()), lootData().resource_id, lootData().id.raw()})
    if (id && showPicture(id)) return;
  constexpr float kSmall = .6f;
  if (getItem() && addFrameAnimation(0, getItem()->getItemImgPath(), {}, false))  // the icon shown in the bag
    getAnimationByKey(0)->setScale(kSmall);
}

Point reachable(const QZGameObj& fighter, Point at) {
  constexpr float kMargin = 20;
  const Rect region = fighter.getLimitationRegion();
  if (region.size == Size{}) return at;
  // In a region from x = 100 to 500, 90 becomes 120 and 495 becomes 480. The height is limited
  // only from below. If the region is narrower than both margins, the left one wins.
  return {std::max(region.minX() + kMargin, std::min(at.x, region.maxX() - kMargin)),
          std::max(at.y, region.minY() + kMargin)};
}
