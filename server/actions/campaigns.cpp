/*
 * Answers requests for campaigns and hands out their rewards, from two JSON tables that are parsed
 * anew each time. Both halves work alike: one function fills in the state of each target or pack
 * from the role, the listing handlers reply with the result, and the giving handlers build the
 * same data again, look up the requested "eid" and check it before they give anything. Claims are
 * looked up in the role's "claimed" record under names made by nameOf(). Both tables share that
 * record and the same prefix, so an "eid" must not occur twice.
 */
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "server/orders.h"
#include "server/road.h"
#include "server/wins.h"

// Campaigns: one for each kind of target, and those for players who buy points.

namespace server {
namespace {

/// The campaigns. Each target can be claimed once, one with "daily" once a day.
constexpr const char* kCampaigns = R"([
  {"title": "冲级有礼", "type": 3, "eventtime": "长期有效", "rewardtime": "长期有效", "desc": "修行之路漫漫，每到一处驿站都有一份心意。",
   "targets": [{"eid": 101, "text": "达到1级", "state": 0, "target": 1, "reward": [503031, 300, 503101, 1]},
               {"eid": 102, "text": "达到10级", "state": 0, "target": 10, "reward": [503102, 1, 503035, 500]},
               {"eid": 103, "text": "达到30级", "state": 0, "target": 30, "reward": [502123, 5, 503104, 2]},
               {"eid": 104, "text": "达到50级", "state": 0, "target": 50, "reward": [502124, 5, 503104, 4]},
               {"eid": 105, "text": "达到70级", "state": 0, "target": 70, "reward": [502125, 5, 503104, 6]},
               {"eid": 106, "text": "达到90级", "state": 0, "target": 90, "reward": [502126, 5, 503104, 10]}]},
  {"title": "以物易物", "type": 10, "eventtime": "本月", "rewardtime": "本月", "desc": "老君炼丹缺料，愿拿药水和仙气来换。",
   "targets": [{"eid": 201, "text": "3个竹节换1瓶经验", "costs": [503106, 3], "reward": [503101, 1]},
               {"eid": 202, "text": "3000灵魂换1个仙气瓶", "costs": [503031, 3000], "reward": [503104, 1]}]},
  {"title": "兑换码", "type": 1, "eventtime": "", "rewardtime": "", "desc": "公告、论坛里常藏着兑换码，输入即可领取礼包。",
   "targets": [{"eid": 301, "text": "请输入兑换码", "state": 4, "rewardp": [{"attr": {"A2": 503103}, "num": 2}]}]},
  {"title": "今日有礼", "type": 7, "eventtime": "今天", "rewardtime": "今天", "desc": "今日登录，人人有份。",
   "targets": [{"eid": 401, "text": "今日登录", "daily": true, "state": 1, "reward": [503031, 200]}]},
  {"title": "联机切磋", "type": 7, "eventtime": "每天", "rewardtime": "每天", "desc": "与别的玩家联机对战一场，不论胜负。",
   "targets": [{"eid": 402, "text": "联机对战一场", "daily": true, "fought": true, "state": 1, "reward": [503031, 1000, 503104, 1]}]},
  {"title": "攻略征集", "type": 11, "eventtime": "本月", "rewardtime": "", "desc": "写下你的修行心得。",
   "targets": [{"eid": 501, "text": "看看怎么参加", "state": 3, "url": "https://example.com/strategy"}]}])";
constexpr const char* kCode = "XIANYOU";

// The values of "state" in the table and in replies. A target with wantsCode keeps that state in
// the list even after a claim.
enum State : int { unmet = 0, claimable = 1, claimed = 2, wantsCode = 4 };

std::string nameOf(const RequestContext& context, const Json::Value& target) {
  // A daily target has another name each day, so an old claim doesn't block a new one: on day
  // 20000, target 401 is stored as "campaign 401 on 20000". The test is for presence, so even
  // "daily": false would count as daily.
  return "campaign " + target["eid"].asString() +
         (target["daily"] ? " on " + std::to_string(context.claimedDay()) : "");
}

/// Returns false if a target still needs an online duel on the claimed day. A later duel counts, too, since only the
/// last one is known.
bool isDue(const RequestContext& context, const Json::Value& target) {
  // After a duel on day 12, claims for days 11 and 12 pass, but one for day 13 doesn't.
  return !target["fought"].asBool() || context.claimedDay() <= number(context.role["online"]["day"]);
}

Json::Value campaignsOf(const RequestContext& context) {
  Json::Value all = *parseJson(kCampaigns);
  for (Json::Value& campaign : all)
    for (Json::Value& target : campaign["targets"]) {
      // Replaces only the first amount, so the second pair of target 402 stays as written. A daily
      // target therefore needs a "reward" list that starts with an item and its amount. Since
      // give() uses the same list, players get the amount that list() shows at their level.
      if (target["daily"]) target["reward"][1] = convertWins(.7, ID_REWARD_SPIRIT_, levelOf(context));
      // A target that is neither claimed nor waiting for a duel keeps the state from the table, so
      // 401 starts each day as claimable.
      if (context.role["claimed"].isMember(nameOf(context, target)) && target["state"] != wantsCode)
        target["state"] = claimed;
      else if (!isDue(context, target))
        target["state"] = unmet;
    }
  return all;
}

void list(RequestContext& context) { context.reply["event"] = campaignsOf(context); }

// Serves several action names without looking at which one was used: the "eid" alone picks the
// target. A wrong code or a missing duel is refused before claim() is called, so neither uses up
// the claim.
void give(RequestContext& context) {
  const int eid = context.number("eid");
  for (const Json::Value& campaign : campaignsOf(context))
    for (const Json::Value& target : campaign["targets"]) {
      if (target["eid"] != eid) continue;
      if (target["state"] == wantsCode && context.text("exchangecode") != kCode)
        return context.refuse(refused, "兑换码无效");
      if (!isDue(context, target)) return context.refuse(refused, "今天还没有联机对战");
      if (!context.claim(nameOf(context, target))) return;
      // The keys hold different formats, a flat list of ids and amounts in "reward" and a list of
      // objects in "rewardp", so each is passed on under its own name.
      for (const char* key : {"reward", "rewardp"})
        if (target.isMember(key)) context.give(key, target[key]);
      return;
    }
  context.refuse(refused, "活动已结束");
}

// --- Campaigns for players who buy points

/// By type. Type 0 is this week's campaign. The others reward the first purchase, the sum of all, and a large one.
constexpr const char* kRecharges[] = {
    R"({"packs": [{"eid": 901, "title": "充300点券", "required": 300, "reward": [{"A2": 503104, "A4": 2}]},
        {"eid": 902, "title": "充3000点券", "required": 3000, "reward": [{"A2": 503104, "A4": 5}, {"A2": 502000, "A4": 5}]}]})",
    R"({"desc": "首次充值任意金额，即可领取新手豪礼。", "packs": [{"eid": 911, "title": "首充即送", "required": 1,
        "reward": [{"A2": 502122, "A4": 2}, {"A2": 503101, "A4": 5}, {"A2": 503103, "A4": 1}, {"A2": 503104, "A4": 1},
                   {"A2": 502000, "A4": 3}]}]})",
    R"({"desc": "活动期间充值的点券累积计算，多充多送！", "url": "https://example.com/recharge", "packs": [
        {"eid": 921, "title": "累积500点券", "required": 500, "reward": [{"A2": 503102, "A4": 1}, {"A2": 503035, "A4": 50}]},
        {"eid": 922, "title": "累积2000点券", "required": 2000, "reward": [{"A2": 503004, "A4": 2}, {"A2": 503104, "A4": 2}]},
        {"eid": 923, "title": "累积5000点券", "required": 5000, "reward": [{"A2": 502126, "A4": 10}]}]})",
    R"({"desc": "单笔充值达到指定数额，即可领取红包。", "packs": [{"eid": 931, "title": "单笔1000点券", "required": 1000,
        "reward": [{"A2": 503020, "A4": 1}]}]})"};
// The types are indices into kRecharges, so its order matters. Types 1 and 2 need no names,
// because both compare the sum of all purchases.
enum Recharge : int { current = 0, single = 3 };

/// Returns the name under which a claim is stored. Packs of this week's campaign can be claimed again each week.
std::string nameOf(const RequestContext& context, int type, const Json::Value& pack) {
  // In week 2857, pack 901 is stored as "campaign 901 in week 2857", while pack 911 is "campaign
  // 911" for good.
  return nameOf(context, pack) +
         (type == current ? " in week " + std::to_string(RequestContext::weekOf(context.claimedDay())) : "");
}

Json::Value rechargeOf(const RequestContext& context, int type) {
  Json::Value campaign = *parseJson(kRecharges[type]);
  // The amount that counts depends on the type. For example, with purchases of 2500 in total, the
  // unclaimed packs 921 and 922 are claimable, and 923, which requires 5000, is unmet.
  const int has = type == current ? boughtInClaimedWeek(context)
                                  : number(context.role[type == single ? "largestrecharge" : "recharged"]);
  // The claim is tested before the amount, so a claimed pack stays claimed whatever the amount is
  // now.
  for (Json::Value& pack : campaign["packs"])
    pack["state"] = context.role["claimed"][nameOf(context, type, pack)] ? claimed
                    : has >= pack["required"].asInt()                    ? claimable
                                                                         : unmet;
  return campaign;
}

void listRecharges(RequestContext& context) {
  // Leaves out type 0, which tellCurrent() describes. The keys are strings, so the reply gets an
  // object with "1" to "3", not an array.
  for (int type = current + 1; type <= single; ++type)
    context.reply["campaigns"][std::to_string(type)] = rechargeOf(context, type);
}
void tellCurrent(RequestContext& context) {
  context.reply["reward"] = rechargeOf(context, current)["packs"];
  context.reply["point"] = boughtInClaimedWeek(context);
  const tm date = context.date();  // the campaign begins on Monday at 5:00, and lasts a week
  // tm_wday counts from Sunday, so (tm_wday + 6) % 7 is the number of days since Monday: 0 on
  // Monday, 6 on Sunday. On a Wednesday at 10:20:30 by `date`, this takes off 2 days and 37,230
  // seconds.
  const long monday =
      context.now - (date.tm_wday + 6) % 7 * kSecondsPerDay - date.tm_hour * 3600 - date.tm_min * 60 - date.tm_sec;
  context.reply["starttime"] = Json::Int64(monday), context.reply["endtime"] = Json::Int64(monday + 7 * kSecondsPerDay);
}

void giveForRecharge(RequestContext& context) {
  for (int type = current; type <= single; ++type) {
    const Json::Value campaign = rechargeOf(context, type);
    for (const Json::Value& pack : campaign["packs"]) {
      if (pack["eid"] != context.number("eid")) continue;
      // Only an unmet pack is refused here. A claimed one goes on to claim(), whose result decides
      // whether the reward is given.
      if (pack["state"] == unmet) return context.refuse(refused, "充值数额不足");
      if (context.claim(nameOf(context, type, pack))) context.give("rewardarr", pack["reward"]);
      return;
    }
  }
  context.refuse(refused, "活动已结束");
}

const Actions campaigns = {{"event", "{}", list},
                           {"receivereward 16", "{}", give},
                           {"receivereward 20", "{}", give},
                           {"receivereward 32", "{}", give},
                           {"receivereward 45", "{}", give},
                           {"allpointevents", "{}", listRecharges},
                           {"pointevent", "{}", tellCurrent},
                           {"receivereward 0", "{}", giveForRecharge},
                           {"receivereward 28", "{}", giveForRecharge},
                           {"receivereward 29", "{}", giveForRecharge},
                           {"receivereward 30", "{}", giveForRecharge}};
const Greeting running([](RequestContext& context) {
  constexpr int kFrom = 15;
  // Appends, so that entries already in the list stay. Level 15 itself is enough.
  if (levelOf(context) >= kFrom) context.reply["eventlist"].append(1);
});

}  // namespace
}  // namespace server
