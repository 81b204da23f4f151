#include <algorithm>
#include <string>

#include "Classes/lib/attributes.h"
#include "Classes/lib/server_time.h"
#include "server/action.h"
#include "server/letters.h"

// Relays: levels whose bosses several players wear down in turns. They are in `World::shared`, by number:
//   {"7": {"creator", "expires", "spot": the checkpoint, with the remaining HP of the bosses,
//          "shares": {rid: damage in percent}, "killers": {rid: number of bosses},
//          "runs": {rid: a player who has entered and not reported yet; "refund": what the player got back},
//          "left": {rid: time}}}

namespace server {
namespace {

constexpr int kLevel = 700136, kKey = 503131;
constexpr int kOpenAtOnce = 50, kEntriesADay = 5, kFreeADay = 1;
constexpr long kLasts = kSecondsPerDay;
constexpr long kLongestRun = 200, kRest = 60;  // seconds: of a fight, and before the same player may return

std::string keyOf(const RequestContext& context) { return std::to_string(ridOf(context)); }

/// Returns the open relays. Removes those whose time is over.
Json::Value& openRelays(RequestContext& context) {
  Json::Value& all = context.world.shared("relays");
  if (!all.isObject()) all = Json::objectValue;
  for (const std::string& id : all.getMemberNames())
    if (timeIn(all[id]["expires"]) <= context.now) all.removeMember(id);
  return all;
}

Json::Value& bossesOf(Json::Value& spot) { return spot["emitterinfo"]["unqeidset"]["ut2"]; }

double progressOf(const Json::Value& relay) {
  double all = 0;
  for (const Json::Value& share : relay["shares"]) all += share.asDouble();
  return std::min(all, 100.);
}

// --- Price of an entry

/// Returns how often the player may still enter today: {"left", "free"}. "free" is how many entries need no key.
Json::Value& entriesOf(RequestContext& context) {
  Json::Value& entries = context.today("relays");
  if (!entries.isMember("left")) entries["left"] = kEntriesADay, entries["free"] = kFreeADay;
  return entries;
}

/// Returns the number of refunded entries. They don't expire.
Json::Value& refundsOf(const RequestContext& context) { return context.role["relayrefunds"]; }
int freeOnesOf(RequestContext& context) { return number(entriesOf(context)["free"]) + number(refundsOf(context)); }

int keysOf(const RequestContext& context) {
  int keys = 0;
  for (const Json::Value& item : context.role["savedata"]["bag"]["item"])
    if (item.isObject() && number(item[DATA_ID]) == kKey) keys += number(item[ITEM_AMOUNT]);
  return keys;
}

void pay(RequestContext& context, Json::Value& run) {
  Json::Value& entries = entriesOf(context);
  run["free"] = freeOnesOf(context) > 0, run["keys"] = keysOf(context);
  entries["left"] = number(entries["left"]) - 1;
  Json::Value& free = number(entries["free"]) > 0 ? entries["free"] : refundsOf(context);
  free = std::max(0, number(free) - 1);
}

/// Refunds entries without a report: the game has ended, or its reply got lost. A paid entry comes back as a free one.
/// If the report still arrives, `takeBack` cancels the refund.
void refundLostRuns(RequestContext& context) {
  for (Json::Value& relay : openRelays(context)) {
    if (!relay["runs"].isMember(keyOf(context))) continue;
    Json::Value& run = relay["runs"][keyOf(context)];
    if (run.isMember("refund")) continue;
    Json::Value& entries = entriesOf(context);
    const bool hasPaid = run["free"].asBool() || keysOf(context) < number(run["keys"]);
    run["refund"]["day"] = entries["day"];
    run["refund"]["free"] = hasPaid ? 1 : 0;
    entries["left"] = number(entries["left"]) + 1;
    refundsOf(context) = number(refundsOf(context)) + (hasPaid ? 1 : 0);
  }
}

/// Cancels a refund, since the report of the run has arrived after all.
void takeBack(RequestContext& context, const Json::Value& refund) {
  if (!refund) return;
  Json::Value &entries = entriesOf(context), &refunds = refundsOf(context);
  if (refund["day"] == entries["day"]) entries["left"] = std::max(0, number(entries["left"]) - 1);
  refunds = std::max(0, number(refunds) - number(refund["free"]));
}

// --- Rewards of a relay

Json::Value forBoss() { return things({{502123, 1}, {503020, 1}}); }
Json::Value forShare(double share) {
  const auto part = [share](int all) { return std::max(1, static_cast<int>(all * share)); };
  return things({{503031, part(60000)}, {503035, part(1500)}, {502126, part(3)}});
}

Json::Value rewards() {
  Json::Value all;
  all["boss_rewards"] = forBoss();
  all["contribution_rewards"] = forShare(1);
  return all;
}

/// Sends the rewards by mail to all players who have done damage.
void reward(World& world, const Json::Value& relay) {
  for (const std::string& rid : relay["shares"].getMemberNames()) {
    const double share = relay["shares"][rid].asDouble();
    Json::Value* role = world.findRole(rid);
    if (!role || share <= 0) continue;
    Json::Value things = forShare(share / 100);
    for (int bosses = number(relay["killers"][rid]); bosses > 0; --bosses)
      for (const Json::Value& thing : forBoss()) things.append(thing);
    sendLetter(*role, "转轮真身副本已完成，这是您的奖励。", things);
  }
}

// --- Lists

void listLevels(RequestContext& context) {
  refundLostRuns(context);
  const Json::Value& entries = entriesOf(context);
  Json::Value& level = context.reply["level_list"].append({});
  level["levelid"] = kLevel;
  level["level_name"] = "转轮真身";
  level["level_desc"] = "两尊真身，一人之力难以撼动。前人伤它几分，后人便少费几分力气。";
  level["remain_times"] = entries["left"];
  level["free_times"] = std::min(freeOnesOf(context), number(entries["left"]));
  level["progress_upper_limit"] = kOpenAtOnce;
  level["consume"] = things({{kKey, 1}})[0];
  level["rewards"] = rewards();
}

/// Returns the relays' numbers, the newest first.
std::vector<std::string> idsOf(const Json::Value& relays) {
  std::vector<std::string> ids = relays.getMemberNames();
  std::ranges::sort(ids, std::greater(), [](const std::string& id) { return std::stoi(id); });
  return ids;
}

void listRelays(RequestContext& context) {
  Json::Value& list = context.reply["progress_list"] = Json::arrayValue;
  const Json::Value& all = openRelays(context);
  for (const std::string& id : idsOf(all)) {
    Json::Value& relay = list.append({});
    relay["progress_id"] = std::stoi(id);
    relay["creator"] = all[id]["creator"];
    relay["progress_expire_time"] = all[id]["expires"];
    relay["progress_per"] = progressOf(all[id]);
    relay["progress_rewards"] = rewards();
  }
}

// --- Entering a relay

/// Returns the reason why the player can't enter a relay now, or null. Only one player at a time can be in it.
const char* whyNot(RequestContext& context, const std::string& id) {
  const Json::Value& all = openRelays(context);
  if (number(entriesOf(context)["left"]) < 1) return "今天的挑战次数已用完";
  if (freeOnesOf(context) < 1 && keysOf(context) < 1) return "没有进入副本的钥匙";
  if (id == "0") return static_cast<int>(all.size()) < kOpenAtOnce ? nullptr : "副本数量已达上限";
  if (!all.isMember(id)) return "副本已完成或已过期";
  for (const Json::Value& run : all[id]["runs"])
    if (!run.isMember("refund") && timeIn(run["since"]) + kLongestRun > context.now)
      return "有玩家正在副本中，请稍后再来";
  return timeIn(all[id]["left"][keyOf(context)]) + kRest > context.now ? "刚从此副本出来，请稍后再来" : nullptr;
}

std::string create(RequestContext& context) {
  Json::Value& all = openRelays(context);
  const std::string id = all.empty() ? "1" : std::to_string(std::stoi(idsOf(all).front()) + 1);
  Json::Value& relay = all[id];
  relay["creator"] = context.role["rolename"];
  relay["expires"] = Json::Int64(context.now + kLasts);
  relay["spot"] = context.request["spotdata"];
  return id;
}

/// Lets the player into a relay, or creates one. The mode kAnew is free and never refused. Only
/// `GAME_FLOOR=1 ./play --level 700136` uses it.
void enterRelay(RequestContext& context) {
  constexpr int kAnew = 2;
  const bool isAnew = context.number("mode") == kAnew;
  std::string id = std::to_string(context.number("progress_id"));
  refundLostRuns(context);
  if (const char* why = isAnew ? nullptr : whyNot(context, id)) return context.refuse(refused, why);
  if (id == "0") id = create(context);
  Json::Value& relay = openRelays(context)[id];
  Json::Value& run = relay["runs"][keyOf(context)] = Json::objectValue;
  run["since"] = Json::Int64(context.now);
  run["bosses"] = bossesOf(relay["spot"]);
  if (!isAnew) pay(context, run);
  if (!isAnew && !run["free"].asBool()) context.reply["consume"] = things({{kKey, 1}});
  context.reply["progress_id"] = std::stoi(id);
  Json::Value& spot = context.reply["spotdata"] = relay["spot"];
  spot["progress_per"] = progressOf(relay);
  spot["contribution_per"] = relay["shares"].get(keyOf(context), 0);
}

// --- Leaving a relay

/// Subtracts from the bosses the damage of a player's run. Other players may have hurt them, too. Returns whether all
/// bosses are dead.
bool hurt(Json::Value& relay, const std::string& rid, const Json::Value& run, Json::Value now) {
  double taken = 0;
  bool isDone = true;
  for (Json::Value& boss : bossesOf(relay["spot"])) {
    const auto hpIn = [&](const Json::Value& bosses) {
      const auto isIt = [&](const Json::Value& one) { return one["unqeid"] == boss["unqeid"]; };
      const auto found = std::find_if(bosses.begin(), bosses.end(), isIt);
      return found == bosses.end() ? 0 : number((*found)["unqelefthp"]);
    };
    const int left = number(boss["unqelefthp"]), lost = std::clamp(hpIn(run["bosses"]) - hpIn(bossesOf(now)), 0, left);
    taken += lost;
    boss["unqelefthp"] = left - lost;
    if (left == lost && lost > 0) relay["killers"][rid] = number(relay["killers"][rid]) + 1;
    isDone &= left == lost;
  }
  const double all = relay["spot"]["sumhpbase"].asDouble();
  relay["shares"][rid] = relay["shares"].get(rid, 0).asDouble() + (all > 0 ? 100 * taken / all : 100);
  return isDone;
}

void leaveRelay(RequestContext& context) {
  context.reply["list"] = Json::arrayValue;
  context.reply["point"] = context.role["point"];
  Json::Value& all = openRelays(context);
  const std::string id = std::to_string(context.number("progress_id")), rid = keyOf(context);
  Json::Value run;
  if (all.isMember(id) && all[id]["runs"].removeMember(rid, &run)) {
    takeBack(context, run["refund"]);
    all[id]["left"][rid] = Json::Int64(context.now);
    if (hurt(all[id], rid, run, context.request["spotdata"])) {
      reward(context.world, all[id]);
      all.removeMember(id);
      context.reply["msg"] = "副本已完成，奖励将通过邮箱发送";
    }
  }
  listRelays(context);
}

const Actions relays = {{"relaylevellist", "{}", listLevels},
                        {"relayprogresslist", "{}", listRelays},
                        {"levelenter 700136", R"({"state": 0, "record": 1})", enterRelay},
                        {"lvvictory 700136", R"({"discardcost": 40})", leaveRelay}};

}  // namespace
}  // namespace server
