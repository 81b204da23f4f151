/*
 * Fetches the checkpoints of tower and hall with one request and splits the reply: the runs go to
 * the level manager, while the ranking and the player's own result stay here. The static functions
 * use no fields of this class; they work out floors and prices from the current run, the level
 * manager and the store. A reset that the server reports arrives as a reply code and is handed on
 * to the level manager.
 */
#include "Classes/levels/tower/tower_manager.h"

#include "Classes/app/global_manager.h"
#include "Classes/items/item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/common_fields.h"
#include "Classes/paying/store_manager.h"

namespace {

constexpr std::string_view TAG_REQUEST_ENDLESS_LEVEL_DATA = "REQUEST_ENDLESS_LEVEL_DATA";

const ReplyCode reset{codes::towerReset, [](QZError* error) {
                        // This text is only a fallback for a reply without a message, and has to
                        // be set before the error is passed on below.
                        if (!error->getErrorData()["errorMsg"].isString()) error->setDesc("夺回昆仑山已重置");
                        TowerManager::handleEndlessLevelResetByServer(error);
                        return true;
                      }};

}  // namespace

const std::vector<RequestType> TowerManager::kRequests = {
    {QZ_ACTION_LEVEL_DATA, TAG_REQUEST_ENDLESS_LEVEL_DATA, UserData | Saves, &TowerManager::dataReceived}};

const Fields<TowerManager::Climber>& TowerManager::Climber::fields() {
  static const Fields<Climber> rows{{"username", &Climber::name}, {"lv_num", &Climber::floors}};
  return rows;
}

bool TowerManager::requestEndlessLevelData() {
  Json::Value both = Json::arrayValue;
  both.append(kEndlessTower), both.append(kGuardsHall);
  return sendRequest(TAG_REQUEST_ENDLESS_LEVEL_DATA, {{"levelids", both}});
}

void TowerManager::dataReceived(const Json::Value& reply, const Json::Value&) {
  levels().readLevelSpotInfos(reply["lvdata"], {kEndlessTower, kGuardsHall});
  ranks_ = readEach<Climber>(reply["level_endless_rank"]);
  ownFloors_ = getIntValueFromJson(reply["my_endless_info"]["lv_num"], 0);
}

int TowerManager::getLastFightingFloorInEndlessLevel() {
  const auto* run = towerRun();
  return run ? run->getCurFloorIndex() : 1;
}

// --- Jumps

int TowerManager::getJumpableFloor() {
  // With a highest floor of 41, 41 / 2 + 1 gives 21, and the jump leads to the first floor of the
  // block looked up for it.
  return QZLevelEndlessSpotInfo::baseFloorIndexFromSub(levels().getHighestFloorIndex() / 2 + 1);
}

/// Up to floor 40 a jump costs spirit, above that points. After a reset the run itself costs points, which include a
/// jump up to floor 40.
Ref<QZItem> TowerManager::getJumpFloorCost(int floor, bool reset) {
  constexpr int kForSpirit = 40;
  using Store = QZStoreManager;
  const auto price = [](Store::PURCHASE_DIRECTLY_TYPE service, int times) {
    return Store::sharedManager()->getPriceOf(service, times);
  };
  const bool isHigh = floor > kForSpirit;
  Store::Price cost{0, 0};
  // Floor 30 costs its price in spirit, or after a reset just the price of the run in points.
  // Floor 50 costs its price in points, and after a reset both prices are added, which works
  // because both are in points.
  if (isHigh || !reset) cost = price(isHigh ? Store::JUMP_FLOOR : Store::JUMP_FLOOR_FOR_SPIRIT, floor);
  const Store::Price again = reset ? price(Store::JUMP_FLOORS, 1) : Store::Price{0, 0};
  const Ref<QZItem> item = createPreviewItemByID(isHigh || reset ? ID_POINT_ : ID_REWARD_SPIRIT_);
  const long long sum = cost.now + again.now;
  // A sum of 0 counts as unknown, too, so no jump is offered for free. The upper limit keeps the
  // cast below from changing the amount.
  if (!item || !cost.isKnown() || !again.isKnown() || sum <= 0 || sum > INT_MAX) return nullptr;
  item->setAmount(static_cast<unsigned>(sum));
  return item;
}

// --- Resets

void TowerManager::handleEndlessLevelResetByServer(const QZError* error) {
  const int current = static_cast<int>(game().getCurrentLevelId());
  // The hall is named only if the current level belongs to it. In any other level the reset is
  // reported for the tower.
  levels().levelResetByServer(levels().ownerOf(current) == kGuardsHall ? kGuardsHall : kEndlessTower, error);
}
