/*
 * Builds the entries of the handbook and answers where gear comes from. An entry exists when a
 * handbook row and the gear record it names are both found and the record meets the caller's
 * condition on slot and hero. Origins work through a shared table with one way per type: other
 * modules fill it by constructing ItemOrigin objects, and the lock test and the jump read it.
 * Names don't depend on that table, so an origin can be named before its way is registered.
 */
#include "Classes/items/handbook/illustrated_manager.h"

#include <algorithm>
#include <array>

#include "Classes/account/hiring.h"
#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/items/item.h"
#include "Classes/lib/account_interfaces.h"

using M = QZItemIllustratedManager;

// --- Entries

template <class Record, class Condition>
static M::Entries pick(Condition condition) {
  M::Entries entries;
  for (const auto& row : gameData().queryDataListByType(ITEM_ILLUSTRATED_DATA)) {
    // The condition is tested on the gear record that the row's item_id names, but the item is
    // created from the handbook row itself. Rows for which no record of the wanted class is found
    // are skipped.
    const int about = static_cast<const QZItemIllustratedData&>(*row).item_id;
    const auto* record = gameData().findData<Record>(static_cast<unsigned>(about));
    if (record && condition(*record)) entries.emplace_back(createItemByData(row));
  }
  // A stable sort keeps entries of equal grade in the order of their rows.
  std::stable_sort(entries.begin(), entries.end(),
                   [](const auto& one, const auto& other) { return one->getGrade() < other->getGrade(); });
  return entries;
}

M::Entries M::getRoleEquipItemIllustrateds(int type) {
  const int hero = hiring().getIsUsingHireRole() ? hiring().getBattleRoleId() : session().getCurrentRoleDataID();
  return pick<QZEquipData>(
      [=](const QZEquipData& record) { return (type < 0 || record.equip_type == type) && record.isFor(hero); });
}

M::Entries M::getPetEquipItemIllustrateds(int type) {
  return pick<QZPetEquipData>([=](const QZPetEquipData& record) { return type < 0 || record.equip_type == type; });
}

// --- Origins

namespace {

std::array<ItemOrigin::Way, ItemOrigin::TYPE_COUNT>& ways() {
  // The table is a local static, so it exists as soon as the first ItemOrigin registers itself,
  // even if that happens in another file during static initialisation.
  static std::array<ItemOrigin::Way, ItemOrigin::TYPE_COUNT> all{};
  return all;
}
/// Returns null if no module has registered this type of origin.
const ItemOrigin::Way* wayTo(int type) {
  // The range is checked before the index is used. A way without `go` counts as not registered.
  return 0 <= type && type < ItemOrigin::TYPE_COUNT && ways()[type].go ? &ways()[type] : nullptr;
}

bool stay(const std::string& why) {
  notices().showGameTip(why);
  return false;
}
bool tellOfCampaigns(int) { return stay("仅在特殊活动中获得"); }
const ItemOrigin recharges({.type = ItemOrigin::RECHARGE_CAMPAIGN, .go = tellOfCampaigns});
const ItemOrigin gifts({.type = ItemOrigin::GIFT_CAMPAIGN, .go = tellOfCampaigns});
const ItemOrigin disasters({.type = ItemOrigin::PASSED_DISASTER, .go = [](int) { return stay("魂器7阶可渡劫"); }});

}  // namespace

// A second registration for the same type replaces the first one.
ItemOrigin::ItemOrigin(const Way& way) { ways()[way.type] = way; }

std::string M::getOriginName(int type, int value) {
  // The index is the type. LEVEL has an empty place here because its name comes from the level's
  // record; types outside the enum also reach that lookup.
  constexpr const char* kNames[] = {"", "商城", "神秘店铺", "鬼城商铺", "仙盟商店", "充值活动", "活动礼包", "渡劫"};
  static_assert(std::size(kNames) == ItemOrigin::TYPE_COUNT);
  if (ItemOrigin::LEVEL < type && type < ItemOrigin::TYPE_COUNT) return kNames[type];
  const auto* level = gameData().getData<QZSubLevelData>(static_cast<unsigned>(value));
  return level ? level->name : "";
}

bool M::isOriginLocked(int type, int value) {
  const ItemOrigin::Way* way = wayTo(type);
  return !way || (way->isLocked && way->isLocked(value));
}

bool M::gotoOrigin(int type, int value) {
  // This test has to stay first: an unregistered type counts as locked, so wayTo() can't return
  // null in the last line.
  if (isOriginLocked(type, value)) return stay(getOriginName(type, value) + "尚未解锁");
  if (gameStates().isInGameScene()) return stay("关卡中不可跳转");
  return !gameStates().isInLoadingScene() && wayTo(type)->go(value);
}
