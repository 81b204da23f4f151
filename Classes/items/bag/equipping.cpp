// Equipping and taking off gear.
#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/player.h"
#include "Classes/app/notices.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/tips/tip_layer.h"

unsigned CURRENT_EQUIP_ID_(int slot) {
  const QZEquipItem* item = bag().equipedItem(slot);
  return item ? item->getRealPreviewID() : 0;
}

// The static_cast relies on `worn_` holding nothing but QZEquipItem, which sortWorn checks before
// it moves a piece there.
QZEquipItem* Bag::equipedItem(int type) const {
  for (const auto& item : worn_)
    if (auto* equip = static_cast<QZEquipItem*>(item.get()); equip->getEquipType() == type) return equip;
  return nullptr;
}

unsigned Bag::equipedItemDataID(int type) const {
  const QZEquipItem* item = equipedItem(type);
  return item ? item->getData()->id.raw() : 0;
}

bool Bag::isCurrentEquipChangeable(int type) const {
  const QZEquipItem* item = equipedItem(type);
  return !item || !item->getIsCoolingDown();
}

// Artifact cores are left out of the sum, while items that aren't QZEquipItem do count.
float Bag::attributeSumFromEquips(const Items& items, std::string_view key) {
  float sum = 0;
  for (const auto& item : items) {
    const auto* equip = dynamic_cast<const QZEquipItem*>(item.get());
    if (!equip || equip->getEquipType() != QZEquipItem::ARTIFACT_CORE) sum += valueOr(item->getAttribute(key));
  }
  return sum;
}

void Bag::addAvailableEquipAttributesToRole(HeroStats* hero) {
  if (hero) hero->refreshWornAttributes();
}

bool Bag::equipItem(QZItem* item, bool showTip) {
  auto* equip = dynamic_cast<QZEquipItem*>(item);
  if (!equip || equip->getIsExpired() || std::find(items_.begin(), items_.end(), item) == items_.end()) return false;
  const auto refuse = [&](const std::string& reason) {
    if (showTip) notices().showGameTip(reason);
    return false;
  };
  const int level = equip->getEquipData()->equip_require_level, type = equip->getEquipType();
  if (playerHero().getLevel() < level) return refuse("装备穿戴等级为" + std::to_string(level));
  if (type == QZEquipItem::ARTIFACT_CORE && equip->getData()->id != ID_DEFAULT_ARTIFACT_CORE_ &&
      !player().isArtifactOpen())
    return refuse("灵物暂未开放，不能装备此道具");

  // `held` keeps the piece alive while it moves between the lists. The old power is read before
  // the swap because the tip shows the difference: from 500 to 620 gives +120.
  const Ref<QZItem> held = item, old = equipedItem(type);
  const int power = powerOf(old);
  if (old) {
    post(QZ_EVENT_EQUIP_UNLOADING, old);
    // The old piece must lose its state before listsChanged. Otherwise sortWorn would find the
    // type still taken and send the new piece back to the bag.
    old->setState(QZItem::InBag);
  }
  item->setState(QZItem::IsWorn);
  listsChanged();  // moves both pieces between bag and hero
  post(QZ_EVENT_EQUIP_EQUIPED, item);
  showPowerChange(powerOf(item) - power);
  return true;
}

// Returns false for a piece that isn't worn. This covers null too, so unloadEquipedItemByType can
// pass on the result for an empty slot unchecked.
bool Bag::unloadEquipedItem(QZItem* item) {
  if (std::find(worn_.begin(), worn_.end(), item) == worn_.end()) return false;
  const Ref<QZItem> held = item;
  post(QZ_EVENT_EQUIP_UNLOADING, item);
  item->setState(QZItem::InBag);
  listsChanged();
  showPowerChange(-powerOf(item));
  return true;
}

void Bag::unloadEquipedItemByType(int type) { unloadEquipedItem(equipedItem(type)); }

/// Moves items between bag and hero, according to their state.
void Bag::sortWorn() {
  // An expired piece doesn't count as worn, whatever its state says, so the next sorting moves it
  // to the bag.
  const auto isWorn = [](const auto& item) { return item->getState() == QZItem::IsWorn && !item->getIsExpired(); };
  // Pieces that stay on keep their order, and the others gather at the end, where they are copied
  // to the bag before `worn_` drops them.
  const auto takenOff = std::stable_partition(worn_.begin(), worn_.end(), isWorn);
  items_.insert(items_.end(), takenOff, worn_.end());
  worn_.erase(takenOff, worn_.end());
  // The predicate also does the moving: it copies a piece to `worn_` and returns true, so that the
  // bag lets go of it. If two pieces of one type claim to be worn, the first in the bag gets the
  // free place.
  std::erase_if(items_, [&](const auto& item) {
    const auto* equip = dynamic_cast<const QZEquipItem*>(item.get());
    if (!equip || !isWorn(item)) return false;
    if (!equipedItem(equip->getEquipType())) return worn_.push_back(item), true;
    item->setState(QZItem::InBag);  // another piece of this type is already worn
    return false;
  });
  addAvailableEquipAttributesToRole(&playerHero());
}

// Sorting comes first, so that lists which refresh after being marked find each piece in its new
// place.
void Bag::listsChanged() {
  sortWorn();
  QZItemDataSourceCache::sharedCache()->markAllAsDirty();
}

void Bag::showPowerChange(int change) const {
  if (!getShowTipPowerChange() || !change) return;
  auto* tip = QZTipConfig::create();
  tip->setTipType(QZTipLayer::TIP_TYPE_UNTOUCHABLE);
  // A negative number brings its own sign, so only a gain needs the plus: -35 is shown as "战斗力
  // -35".
  tip->setTipContent((change > 0 ? "战斗力 +" : "战斗力 ") + std::to_string(change));
  tip->setTipColor(change > 0 ? Color{235, 0, 23} : Color{150, 230, 125});
  notices().showGameTip({tip}, 1.5f);
}

void Bag::setFashionEquipVisible(bool visible) {
  fashionVisible_ = visible;
  savedGame().setSaveFlag(SavedGame::SAVE_BAG);
}
