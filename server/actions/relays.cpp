#include <algorithm>
#include <string>

#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "server/action.h"
#include "server/letters.h"

// Relays: a level whose bosses several players wear down in turns. They belong to nobody, and lie in `World::shared`:
//   {"7": {"creator", "expires", "spot": where the last one has left off,
//          "shares": {rid: how much of it he has done, in percent}, "killers": {rid: how many bosses},
//          "runs": {rid: he has gone in, and hasn't reported yet; "refund": what he has again for it},
//          "left": {rid: when}}}

namespace server {
namespace {

constexpr int kLevel = 700136, kKey = 503131;
constexpr int kOpenAtOnce = 50, kEntriesADay = 5, kFreeADay = 1;
constexpr long kLasts = kSecondsPerDay;
constexpr long kLongestRun = 200, kRest = 60;  // seconds: of a fight, and until the same player may come again

std::string keyOf(const Visit& visit) { return std::to_string(ridOf(visit)); }

/// Those whose time is over have failed.
Json::Value& openRelays(Visit& visit) {
  Json::Value& all = visit.world.shared("relays");
  if (!all.isObject()) all = Json::objectValue;
  for (const std::string& id : all.getMemberNames())
    if (timeIn(all[id]["expires"]) <= visit.now) all.removeMember(id);
  return all;
}

Json::Value& bossesOf(Json::Value& spot) { return spot["emitterinfo"]["unqeidset"]["ut2"]; }

double progressOf(const Json::Value& relay) {
  double all = 0;
  for (const Json::Value& share : relay["shares"]) all += share.asDouble();
  return std::min(all, 100.);
}

// --- What an entry costs

/// How often he may still go in today, and how often for nothing.
Json::Value& entriesOf(Visit& visit) {
  Json::Value& entries = visit.today("relays");
  if (!entries.isMember("left")) entries["left"] = kEntriesADay, entries["free"] = kFreeADay;
  return entries;
}

/// What he has again for entries that got lost stays until he uses it.
Json::Value& refundsOf(const Visit& visit) { return visit.role["relayrefunds"]; }
int freeOnesOf(Visit& visit) { return number(entriesOf(visit)["free"]) + number(refundsOf(visit)); }

int keysOf(const Visit& visit) {
  int keys = 0;
  for (const Json::Value& item : visit.role["savedata"]["bag"]["item"])
    if (item.isObject() && number(item[DATA_ID]) == kKey) keys += number(item[ITEM_AMOUNT]);
  return keys;
}

void pay(Visit& visit, Json::Value& run) {
  Json::Value& entries = entriesOf(visit);
  run["free"] = freeOnesOf(visit) > 0, run["keys"] = keysOf(visit);
  entries["left"] = number(entries["left"]) - 1;
  Json::Value& free = number(entries["free"]) > 0 ? entries["free"] : refundsOf(visit);
  free = std::max(0, number(free) - 1);
}

/// Whoever is back without a report was killed, or has never heard that he might go in. What he has given for it, he
/// has again as a free entry, unless the report still comes.
void refundLostRuns(Visit& visit) {
  for (Json::Value& relay : openRelays(visit)) {
    if (!relay["runs"].isMember(keyOf(visit))) continue;
    Json::Value& run = relay["runs"][keyOf(visit)];
    if (run.isMember("refund")) continue;
    Json::Value& entries = entriesOf(visit);
    const bool hasPaid = run["free"].asBool() || keysOf(visit) < number(run["keys"]);
    run["refund"]["day"] = entries["day"];
    run["refund"]["free"] = hasPaid ? 1 : 0;
    entries["left"] = number(entries["left"]) + 1;
    refundsOf(visit) = number(refundsOf(visit)) + (hasPaid ? 1 : 0);
  }
}

/// He has had his fight after all.
void takeBack(Visit& visit, const Json::Value& refund) {
  if (!refund) return;
  Json::Value &entries = entriesOf(visit), &refunds = refundsOf(visit);
  if (refund["day"] == entries["day"]) entries["left"] = std::max(0, number(entries["left"]) - 1);
  refunds = std::max(0, number(refunds) - number(refund["free"]));
}

// --- What a relay gives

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

/// It comes by mail, to all who have had a part in it.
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

void listLevels(Visit& visit) {
  refundLostRuns(visit);
  const Json::Value& entries = entriesOf(visit);
  Json::Value& level = visit.reply["level_list"].append({});
  level["levelid"] = kLevel;
  level["level_name"] = "转轮真身";
  level["level_desc"] = "两尊真身，一人之力难以撼动。前人伤它几分，后人便少费几分力气。";
  level["remain_times"] = entries["left"];
  level["free_times"] = std::min(freeOnesOf(visit), number(entries["left"]));
  level["progress_upper_limit"] = kOpenAtOnce;
  level["consume"] = things({{kKey, 1}})[0];
  level["rewards"] = rewards();
}

/// The newest first.
std::vector<std::string> idsOf(const Json::Value& relays) {
  std::vector<std::string> ids = relays.getMemberNames();
  std::ranges::sort(ids, std::greater(), [](const std::string& id) { return std::stoi(id); });
  return ids;
}

void listRelays(Visit& visit) {
  Json::Value& list = visit.reply["progress_list"] = Json::arrayValue;
  const Json::Value& all = openRelays(visit);
  for (const std::string& id : idsOf(all)) {
    Json::Value& relay = list.append({});
    relay["progress_id"] = std::stoi(id);
    relay["creator"] = all[id]["creator"];
    relay["progress_expire_time"] = all[id]["expires"];
    relay["progress_per"] = progressOf(all[id]);
    relay["progress_rewards"] = rewards();
  }
}

// --- In

/// Why he can't go in now; nothing when he can. There is room for one at a time.
const char* whyNot(Visit& visit, const std::string& id) {
  const Json::Value& all = openRelays(visit);
  if (number(entriesOf(visit)["left"]) < 1) return "今天的挑战次数已用完";
  if (freeOnesOf(visit) < 1 && keysOf(visit) < 1) return "没有进入副本的钥匙";
  if (id == "0") return static_cast<int>(all.size()) < kOpenAtOnce ? nullptr : "副本数量已达上限";
  if (!all.isMember(id)) return "副本已完成或已过期";
  for (const Json::Value& run : all[id]["runs"])
    if (!run.isMember("refund") && timeIn(run["since"]) + kLongestRun > visit.now)
      return "有玩家正在副本中，请稍后再来";
  return timeIn(all[id]["left"][keyOf(visit)]) + kRest > visit.now ? "刚从此副本出来，请稍后再来" : nullptr;
}

std::string create(Visit& visit) {
  Json::Value& all = openRelays(visit);
  const std::string id = all.empty() ? "1" : std::to_string(std::stoi(idsOf(all).front()) + 1);
  Json::Value& relay = all[id];
  relay["creator"] = visit.role["rolename"];
  relay["expires"] = Json::Int64(visit.now + kLasts);
  relay["spot"] = visit.request["spotdata"];
  return id;
}

/// `./play --level` begins anew, and is let in at any time.
void enterRelay(Visit& visit) {
  constexpr int kAnew = 2;
  const bool isAnew = visit.number("mode") == kAnew;
  std::string id = std::to_string(visit.number("progress_id"));
  refundLostRuns(visit);
  if (const char* why = isAnew ? nullptr : whyNot(visit, id)) return visit.refuse(refused, why);
  if (id == "0") id = create(visit);
  Json::Value& relay = openRelays(visit)[id];
  Json::Value& run = relay["runs"][keyOf(visit)] = Json::objectValue;
  run["since"] = Json::Int64(visit.now);
  run["bosses"] = bossesOf(relay["spot"]);
  if (!isAnew) pay(visit, run);
  if (!isAnew && !run["free"].asBool()) visit.reply["consume"] = things({{kKey, 1}});
  visit.reply["progress_id"] = std::stoi(id);
  Json::Value& spot = visit.reply["spotdata"] = relay["spot"];
  spot["progress_per"] = progressOf(relay);
  spot["contribution_per"] = relay["shares"].get(keyOf(visit), 0);
}

// --- Out

/// What he has taken from them since he went in; somebody else may have been there, too. True when none is left.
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

void leaveRelay(Visit& visit) {
  visit.reply["list"] = Json::arrayValue;
  visit.reply["point"] = visit.role["point"];
  Json::Value& all = openRelays(visit);
  const std::string id = std::to_string(visit.number("progress_id")), rid = keyOf(visit);
  Json::Value run;
  if (all.isMember(id) && all[id]["runs"].removeMember(rid, &run)) {
    takeBack(visit, run["refund"]);
    all[id]["left"][rid] = Json::Int64(visit.now);
    if (hurt(all[id], rid, run, visit.request["spotdata"])) {
      reward(visit.world, all[id]);
      all.removeMember(id);
      visit.reply["msg"] = "副本已完成，奖励将通过邮箱发送";
    }
  }
  listRelays(visit);
}

const Actions relays = {{"relaylevellist", "{}", listLevels},
                        {"relayprogresslist", "{}", listRelays},
                        {"levelenter 700136", R"({"state": 0, "record": 1})", enterRelay},
                        {"lvvictory 700136", R"({"discardcost": 40})", leaveRelay}};

}  // namespace
}  // namespace server
