/*
 * Lets loot fall to the ground and hands it to the hero on touch. Entering the map starts two
 * timers: one tests for touch, the other applies gravity until the ground is reached. A touch
 * leads to transferLootToRole, which heals, restores MP or passes an item on to putIntoBag. Its
 * result decides whether the loot leaves the map or stays.
 */
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/draw/sprite_frame.h"
#include "engine/motion/actions.h"

bool QZDropLoot::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZLoot::init(data, scheduler, actionManager)) return false;
  setBodyRect({-8, 4, 16, 16});
  return true;
}

/// Loads the picture, and the icon for the tip that appears when the hero takes the item. No frame may wait for it
/// then.
void QZDropLoot::loadFrameStyleImgResource_impl() {
  QZLoot::loadFrameStyleImgResource_impl();
  if (kind() != ITEM) return;
  const auto* record = gameData().findData<QZObjData>(lootData().id);
  if (const QZItem* item = createMinAttrItemByData(record)) icon_ = textures().load(item->getItemImgPath());
}

void QZDropLoot::objectDidEnterMap() {
  constexpr float kTouchInterval = .1f;
  QZLoot::objectDidEnterMap();
  // This timer goes on after landing, while the gravity timer ends there, so loot can be taken in
  // the air as well as on the ground.
  scheduleObjSelector(&QZDropLoot::updateSensorBBSchedule, kTouchInterval);
  scheduleObjSelector(&QZDropLoot::gravitySchedule, kMoveInterval);
}

void QZDropLoot::gravitySchedule(float) {
  // The speed grows with each tick: from rest and with the default .5, the loot falls by .5, then
  // 1, then 1.5 points.
  velocity_.y -= getAcceleration();
  Point next = getPosition() + Point{0, velocity_.y}, ground;
  if (battles().searchReachablePosWithSolidTest(getPosition(), next, ground, isPosNeedConsiderMapElement())) {
    // Only the height is taken from the hit, so that the loot lands exactly on the ground instead
    // of below it.
    next.y = ground.y;
    velocity_ = {};
    setIsOnTerra(true);
    unscheduleObjSelector(&QZDropLoot::gravitySchedule);
    if (QZLootDelegate* delegate = getLootDelegate()) delegate->lootHitTerra(this);
  }
  setPosition(next);
}

// False leaves the loot where it is, and a later touch tries again. Unknown kinds return true and
// disappear without effect.
bool QZDropLoot::transferLootToRole(QZGameObj& hero) {
  switch (kind()) {
    case HEALTH:
      hero.increaseHP(lootData().value, true);
      return true;
    case MANA:
      hero.increaseMP(lootData().value, true);
      return true;
    case ITEM:
      return putIntoBag();
    default:
      return true;
  }
}

bool QZDropLoot::putIntoBag() {
  constexpr int kWithTip = 1;
  constexpr float kTipLasting = 1.5f;
  const Ref<QZItem> item = getItem() ? getItem() : createItemByID(static_cast<int>(lootData().id.raw()));
  // True, although there is nothing to add: otherwise this loot could never be taken.
  if (!item) return true;
  // Read before the bag gets the item, since its amount may change there.
  const unsigned amount = item->getAmount();
  if (!bag().addItemToBag(item, false, getIsLastChance())) {
    game().showGameTip(Notices::GAME_TIP_FULL_BAG);
    return false;
  }
  const auto* fight = QZGameSceneProtocol::running();
  const auto* level = gameData().getData<QZSubLevelData>(fight ? fight->getLevelId() : 0);
  if (level && level->pickup_effect_type == kWithTip) {
    static std::map<int, Weak<QZItem>> waiting;  // items whose tips aren't shown yet; more of the same is added
    Weak<QZItem>& queued = waiting[item->getIdentify()];
    // If 2 pieces wait for their tip and 3 more are taken, the same tip shows 5. The reference is
    // weak, so once the picture is gone, the next piece gets a new tip.
    if (queued && queued->isStackable()) return queued->setAmount(queued->getAmount() + amount), true;
    const Ref<QZItem> picture = createItemByData(item->getData());  // a copy: the amount in the bag may change
    picture->setAmount(amount);
    queued = picture;
    game().showGameTip({picture}, kTipLasting);
  }
  return true;
}

Action* QZDropLoot::leavingAction(bool taken) const {
  if (!taken) return act::fadeOut(.5f);
  return act::sequence({act::moveBy(1, {0, 60}), act::fadeOut(.3f)});
}

void addSampleLoot(QZMovableObj::Samples& samples, unsigned id, int picture) {
  const auto* record = gameData().getData<QZLootData>(id);
  if (!record) return;
  auto* loot = QZDropLoot::create(record, nullptr, nullptr);
  // Must precede getSprite, because loading the picture looks at this number first.
  loot->setResourceID(picture);
  loot->getSprite(true);
  samples.emplace_back(loot);
}
