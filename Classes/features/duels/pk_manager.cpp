/*
 * Fetches the rivals and the log of challenges, and turns replies that describe a hero into duels.
 * A challenge passes from `startPKGameWithRival` to `challenged` and on to `fight`, which stores
 * the setup in `bout_` and switches the game's state. The setup carries a function that sends the
 * result, and the answer to that ends in `reported`. Duels between friends take the same path
 * without this function. The last list matters to later steps: it sets `times_`, and `fight` falls
 * back on its rivals and power.
 */
#include "Classes/features/duels/pk_manager.h"

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/features/gifts/campaign_manager.h"
#include "Classes/heroes/power.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/lib/foreign_values.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/prices.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_PK_LIST = "REQUEST_PK_LIST", TAG_REQUEST_PK_REFRESH = "REQUEST_PK_REFRESH",
                           TAG_REQUEST_PK_START = "REQUEST_PK_START", TAG_REQUEST_PK_RESULT = "REQUEST_PK_RESULT",
                           TAG_REQUEST_PK_FRIEND = "REQUEST_PK_FRIEND";
constexpr const char* kNobody = "对手信息异常，无法开始战斗";

/// Returns a function that goes back to the current scene and opens the board from which the duel was started.
std::function<void()> backTo(BOARD_ENUM board) {
  return [board] {
    game().setAutoReachUI(GameStates::DEST_DUELS, box(int{board}));
    pks().returnToSceneWhereFrom();
  };
}

}  // namespace

// Both list requests are action 27. The paid one has its own tag, so that it can carry `Spends`
// and end in `refreshed`.
const std::vector<RequestType> QZPKManager::kRequests = {
    {27, "pklist", TAG_REQUEST_PK_LIST, ErrorTip, &QZPKManager::listReceived},
    {27, "pklist", TAG_REQUEST_PK_REFRESH, Spends | ErrorTip, &QZPKManager::refreshed},
    {28, "pkenemy", TAG_REQUEST_PK_START, Spends | ErrorTip, &QZPKManager::challenged},
    {29, "pkwin", TAG_REQUEST_PK_RESULT, Grants, &QZPKManager::reported},
    {150, "pkfriend", TAG_REQUEST_PK_FRIEND, UserData | ErrorTip, &QZPKManager::friendChallenged}};

const Fields<QZPKRivalInfo>& QZPKRivalInfo::fields() {
  using R = QZPKRivalInfo;
  static const Fields<R> rows{{"rid", &R::rid, Required},
                              {"roleid", &R::roleId, IfPresent},
                              {"power", &R::power},
                              {"roundscore", &R::roundScore},
                              {"username", &R::name, readForeignName, IfPresent},
                              {"taoismtype", &R::taoismType}};
  return rows;
}

const Fields<QZPKLogInfo>& QZPKLogInfo::fields() {
  using L = QZPKLogInfo;
  static const Fields<L> rows{{"arid", &L::attackerRid}, {"content", &L::content, IfPresent}, {"state", &L::state}};
  return rows;
}

// --- Rivals

bool QZPKManager::fetchPKInformationFromServer(bool refresh) {
  if (!refresh) return sendRequest(TAG_REQUEST_PK_LIST, {{"refresh", 0}});
  const int price = store().getPurchaseDirectlyPriceByType(QZStoreManager::REFRESH_PK_RIVALS);
  return price != QZStoreManager::kNoPrice && buy(TAG_REQUEST_PK_REFRESH, {.amount = price}, {{"refresh", 1}});
}

void QZPKManager::addTo(Json::Value& body) {
  if (body["refresh"] == 1) body["priceversion"] = getPriceVersion();
}

/// Reads the player's own data, the rivals and the log. A part that the reply lacks stays as it is.
void QZPKManager::listReceived(const Json::Value& reply) {
  if (const Json::Value& own = reply["userdata"]; own.isObject()) {
    message_ = getStringValueFromJson(own["msg"]);
    // Without these fields rank, power and times become -1, not known, while the points below keep
    // their old value: 120 points stay 120.
    rank_ = getIntValueFromJson(own["top"], -1);
    power_ = getIntValueFromJson(own["power"], -1);
    times_ = getIntValueFromJson(own["times"], -1);
    point_ = getIntValueFromJson(own["point"], point_);
    pointRank_ = getIntValueFromJson(own["rank"], pointRank_);
  }
  // An empty array clears the rivals, but a missing one keeps them.
  if (reply["list"].isArray()) rivals_ = readEach<QZPKRivalInfo>(reply["list"]);
  if (reply["log"].isArray()) log_ = readEach<QZPKLogInfo>(reply["log"]);
}

void QZPKManager::refreshed(const Json::Value& reply) {
  listReceived(reply);
  ui::showTip("刷新成功！ ");
}

// --- Challenges

/// Revenge is possible even if no challenges are left today.
bool QZPKManager::startPKGameWithRival(int rid, bool revenge) {
  // `times_` is -1 until a list has arrived, so until then only revenge gets through.
  if (times_ <= 0 && !revenge) return ui::refuse("今日挑战次数已用完了哦，亲 ");
  return sendRequest(TAG_REQUEST_PK_START, {{"enemyrid", rid}, {"revenge", revenge}});
}

/// The start time distinguishes this fight from a later one against the same rival.
Outcome QZPKManager::challenged(const Json::Value& reply, const Json::Value& asked) {
  // The request is copied, since the report is sent after the duel, when `asked` no longer exists.
  // `began` is also fixed here: read inside the body, it would give the end of the duel.
  const auto report = [asked, began = Json::Int64(qzGetServerNow())](bool won) {
    return pks().sendRequest(
        TAG_REQUEST_PK_RESULT,
        {{"enemyrid", asked["enemyrid"]}, {"iswin", won}, {"revenge", asked["revenge"]}, {"time", began}});
  };
  return fight(
      reply,
      {.right = {.rid = getIntValueFromJson(asked["enemyrid"], 0)}, .report = report, .goHome = backTo(BOARD_DUELS)});
}

/// The reward may arrive later, in the next town.
bool QZPKManager::reported(const Json::Value& reply, const Json::Value& asked) {
  // A victory must be answered with a reward or a message, while a defeat may be answered with
  // neither.
  if (asked["iswin"].asBool() && !hasAnyOf(reply, {"aura", "msg"})) return false;
  campaigns().expire();
  Exchange().brings(ID_REWARD_AURA_, std::max(0, getIntValueFromJson(reply["aura"], 0))).takeWhatIsThere();
  if (const std::string words = getStringValueFromJson(reply["msg"]); !words.empty()) ui::showTip(words);
  return true;
}

bool QZPKManager::requestToPKFriend(int rid) { return sendRequest(TAG_REQUEST_PK_FRIEND, {{"frid", rid}}); }

Outcome QZPKManager::friendChallenged(const Json::Value& reply) {
  return fight(reply, {.goHome = backTo(BOARD_FRIENDS)});
}

// --- Entering and leaving

Outcome QZPKManager::fight(const Json::Value& reply, DuelSetup bout) {
  const Rival described = Rival::read(reply);
  // No member has changed yet, so an unreadable reply leaves the previous setup in place.
  if (!described.desc) return kNobody;
  bout.right.desc = described.desc;
  if (bout.right.rid <= 0) bout.right.rid = described.rid;
  if (!bout.right.power) bout.right.power = described.power;
  // The list is the last source, after the caller and the reply. `rid` must be settled first,
  // since it is the key: if rival 1234 comes without power but is listed with 5600, the duel uses
  // 5600.
  if (!bout.right.power) {
    const auto listed = std::ranges::find(rivals_, bout.right.rid, [](const auto& one) { return one.rid.raw(); });
    if (listed != rivals_.end()) bout.right.power = listed->power;
  }
  // The order is the caller's value, `mypower`, the power from the last list and, if that is still
  // -1, the role's current power.
  if (!bout.left.power)
    bout.left.power = getIntValueFromJson(reply["mypower"], power_ > 0 ? power_.raw() : GET_CURRENT_ROLE_POWER());
  if (!bout.goHome) bout.goHome = [] { pks().returnToSceneWhereFrom(); };
  // `bout` has been moved from, so the place is read from `bout_`. The way back is remembered
  // before the state changes, while the current scene is still the one to return to.
  bout_ = std::move(bout);
  wayBack_.remember();
  game().setState(bout_.place);
  return true;
}
