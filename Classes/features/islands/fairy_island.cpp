/*
 * Turns the server's JSON into islands and into entries of the defense log. `create` checks the
 * data, sets what identifies an island, and then calls `deserializeAndUpdateFromJsonValue`, which
 * can be called again later for the parts that change. The simple fields come from the tables in
 * `fields()`; holder, rewards and losses are read by hand, since they need a decision or an item.
 */
#include "Classes/features/islands/fairy_island.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/read_each.h"

const Fields<QZFairyIslandInfo>& QZFairyIslandInfo::fields() {
  using I = QZFairyIslandInfo;
  static const Fields<I> rows{{"occupant_data_id", &I::getOccupantDataID_},
                              {"reset_time", &I::getRestTime_},
                              {"wastage_num", &I::getContinuousOccupyCount_},
                              {"wastage_base", &I::getOccupyWastage_},
                              {"taoismtype", &I::getTaoismType_}};
  return rows;
}

// An id that isn't listed counts as MATERIAL, so each product gets a type.
QZFairyIslandInfo::ISLAND_TYPE QZFairyIslandInfo::typeOf(int yield) {
  switch (yield) {
    case ID_REWARD_SPIRIT_:
      return SPIRIT;
    case ID_POINT_:
      return POINT;
    case ID_REWARD_AURA_:
      return AURA;
    case ID_EXPLOITS_:
      return EXPLOIT;
    case ID_GHOST_COIN_:
      return GHOST_COIN;
    default:
      return MATERIAL;
  }
}

// The type is the index, so the keys must keep the order of `ISLAND_TYPE`: GHOST_COIN is 4 and
// gives "ghost_coin". A new type needs a key here, or the access runs past the array.
const char* QZFairyIslandInfo::keyOf(ISLAND_TYPE type) {
  constexpr const char* kKeys[] = {"spirit", "point", "aura", "exploit", "ghost_coin", "material"};
  return kKeys[type];
}

// Three times in a row at 20 percent give 60; 600 times would give 12,000 and are cut to 10,000.
// `1ll` makes the product 64 bits wide, so it can't overflow before the clamp.
int QZFairyIslandInfo::getWeariness() const {
  constexpr long long kMax = 10'000;
  return static_cast<int>(std::clamp(1ll * getContinuousOccupyCount() * getOccupyWastage(), 0ll, kMax));
}

QZFairyIslandInfo* QZFairyIslandInfo::create(const Json::Value& json) {
  if (!json.isObject()) return nullptr;
  const Ref<QZItem> yield = createItemByJson(json["reward"]);
  // Checked before the island is made, so no half-filled object gets out. Later updates don't set
  // number, name, level, type or product again.
  if (!yield || !json.isMember("island_id") || !json.isMember("name") || !json.isMember("level")) return nullptr;
  auto* island = fresh<QZFairyIslandInfo>();
  island->setIslandNumber(getIntValueFromJson(json["island_id"], 0));
  island->setIslandName(getStringValueFromJson(json["name"]));
  island->setIsLandLevel(getIntValueFromJson(json["level"], 0));
  island->setIslandType(typeOf(yield->getIdentify()));
  island->setIslandOutPut(yield);
  island->deserializeAndUpdateFromJsonValue(json);
  return island;
}

void QZFairyIslandInfo::deserializeAndUpdateFromJsonValue(const Json::Value& json) {
  if (!json.isObject()) return;
  // Must run first: it sets the data id by which the monster is looked up below.
  updateRecord(*this, json);
  // A role id of 0 means that no player holds the island, which makes the holder a monster.
  const int holder = getIntValueFromJson(json["occupant_id"], 0);
  setOccupantID(holder);
  if (holder) {
    const bool isOwn = holder == savedGame().getCurrentNumRid();
    setOccupantType(isOwn ? HELD_BY_PLAYER : HELD_BY_OTHER);
    setOccupantName(qzForeignName(getStringValueFromJson(json["occupant_name"])));
    setOccupantFightPower(getIntValueFromJson(json["occupant_power"], 0));
  } else {
    const auto* monster = gameData().findData<QZEnemyData>(getOccupantDataID());
    setOccupantType(HELD_BY_MONSTER);
    setOccupantName(monster ? monster->name : "神秘怪物");
  }
  setProspectiveReward(createItemByJson(json["reward_total"]));
  setCurrentReward(createItemByJson(json["cur_reward"]));
  setCurrentSnatchLoss(createItemByJson(json["loss_reward"]));
}

const Fields<QZFairyIslandDefenseInfo>& QZFairyIslandDefenseInfo::fields() {
  using D = QZFairyIslandDefenseInfo;
  // `loss_reward` is listed without a member, because `finish` reads it.
  static const Fields<D> rows{
      {"island_id", &D::islandNumber, Required}, {"name", &D::islandName, Required},
      {"occupant_id", &D::occupantID, Required}, {"occupant_name", &D::occupantName, readForeignName, Required},
      {"result", &D::result, Required},          {"can_revenge", &D::canRevenge, Required},
      {"snatch_time", &D::snatchTime, Required}, {"loss_reward"}};
  return rows;
}

void QZFairyIslandDefenseInfo::finish(const Json::Value& json, Problems&) {
  lossReward = createItemByJson(json["loss_reward"]);
  // Looks at the JSON and not at `lossReward`, so a loss still counts if no item could be made
  // from it.
  hasLost = json["loss_reward"].isObject();
}
