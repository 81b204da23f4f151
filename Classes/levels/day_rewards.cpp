/*
 * Moves the daily reward of a level from TO_EARN through EARNED to TAKEN and claims it from the
 * server. levelWon earns it and claim sends the request, but the state becomes TAKEN only in
 * rewardReceived or, after a refusal, in prophaseHandleAllError. The table kDungeons holds what
 * differs between the two dungeons, including the player's accessors for the state, so both share
 * the same methods.
 */
#include "Classes/levels/day_rewards.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/requests/day_of.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/day_prizes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_QUICKSAND_REWARD = "REQUEST_QUICKSAND_REWARD",
                           TAG_REQUEST_CHAOSGATE_REWARD = "REQUEST_CHAOSGATE_REWARD";

struct Dungeon {
  int firstLevel, levels;
  int claims, firstClaim;  // the request's "type", and its "eid" for the first level
  std::string_view tag;
  int (QZPlayer::*getState)(int level) const;
  void (QZPlayer::*setState)(int level, int state);
  bool (QZPlayer::*beginDay)();
  const DayPrize (*prizes)[kDayPrizes];  // by level
};

// The levels are 700049 to 700052 and 700074 to 700076. The ranges must not overlap, because the
// first match wins. The river has to stay first, since resetQuicksand uses entry 0, and each
// prizes table needs a row for every level.
const Dungeon kDungeons[] = {
    {.firstLevel = 700049,
     .levels = 4,
     .claims = 17,
     .firstClaim = 60001,
     .tag = TAG_REQUEST_QUICKSAND_REWARD,
     .getState = &QZPlayer::getQuicksandDungeonState,
     .setState = &QZPlayer::setQuicksandDungeonState,
     .beginDay = &QZPlayer::refreshQuicksandIfNecessary,
     .prizes = kRiverPrizes},
    {.firstLevel = 700074,
     .levels = 3,
     .claims = 23,
     .firstClaim = 51001,
     .tag = TAG_REQUEST_CHAOSGATE_REWARD,
     .getState = &QZPlayer::getChaosgateDungeonState,
     .setState = &QZPlayer::setChaosgateDungeonState,
     .beginDay = &QZPlayer::refreshChaosgateIfNecessary,
     .prizes = kGatePrizes},
};

template <class Fits>
const Dungeon* findDungeon(Fits fits) {
  const auto dungeon = std::find_if(std::begin(kDungeons), std::end(kDungeons), fits);
  return dungeon == std::end(kDungeons) ? nullptr : &*dungeon;
}

const Dungeon* dungeonOf(int level) {
  return findDungeon(
      [&](const Dungeon& one) { return one.firstLevel <= level && level < one.firstLevel + one.levels; });
}

/// Returns the level whose reward a request claims.
int levelOf(const Json::Value& asked) {
  const int claims = getIntValueFromJson(asked["type"], 0), claim = getIntValueFromJson(asked["eid"], 0);
  const Dungeon* dungeon = findDungeon([&](const Dungeon& one) { return one.claims == claims; });
  // Type 17 with eid 60003 gives 700049 + 60003 - 60001 = 700051. An unknown type gives 0, which
  // belongs to no dungeon, so setState ignores it.
  return dungeon ? dungeon->firstLevel + claim - dungeon->firstClaim : 0;
}

}  // namespace

const std::vector<RequestType> DayRewards::kRequests = {
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_QUICKSAND_REWARD, Grants | ErrorTip, &DayRewards::rewardReceived,
     "获取奖励出错! "},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_CHAOSGATE_REWARD, Grants | ErrorTip, &DayRewards::rewardReceived,
     "获取奖励出错! "}};

// --- Earning a reward

std::optional<DayRewards::State> DayRewards::getState(int level) const {
  const Dungeon* dungeon = dungeonOf(level);
  // Each read runs the dungeon's beginDay first, so levelWon, claim and resetQuicksand decide on
  // the state as it is after the daily refresh.
  if (!dungeon) return {};
  (player().*dungeon->beginDay)();
  return static_cast<State>((player().*dungeon->getState)(level));
}

void DayRewards::setState(int level, State state) {
  if (const Dungeon* dungeon = dungeonOf(level)) (player().*dungeon->setState)(level, state);
}

void DayRewards::levelWon(int level) {
  // A win changes nothing once the reward is EARNED or TAKEN, so repeated wins bring no second
  // one.
  if (getState(level) == TO_EARN) setState(level, EARNED);
}

void DayRewards::resetQuicksand() {
  const Dungeon& river = kDungeons[0];
  for (int level = river.firstLevel; level < river.firstLevel + river.levels; ++level)
    if (getState(level) == TAKEN) setState(level, TO_EARN);
}

// --- Claiming a reward

Bag::Items DayRewards::getRewards(int level) const {
  Bag::Items items;
  const Dungeon* dungeon = dungeonOf(level);
  if (!dungeon) return items;
  for (const auto& [id, amount] : dungeon->prizes[level - dungeon->firstLevel])
    if (QZItem* item = createPreviewItemByID(id)) item->setAmount(amount), items.emplace_back(item);
  return items;
}

bool DayRewards::claim(int level) {
  const Dungeon* dungeon = dungeonOf(level);
  if (!dungeon || getState(level) != EARNED) return false;
  // Which prize it will be is known only from the reply, so each possible one must fit.
  for (const auto& item : getRewards(level))
    if (!bag().isItemAddable(item)) return ui::refuse("背包空间不足");
  // The state stays EARNED until the answer comes. The boxed level tells prophaseHandleAllError
  // which level a failed request was for.
  return sendRequest(
      dungeon->tag,
      {{"type", dungeon->claims}, {"eid", dungeon->firstClaim + level - dungeon->firstLevel}, {"day", dayOfRequest()}},
      box(level));
}

/// Takes the reward from a reply. The river's reply names one item, the gate's has a list.
Outcome DayRewards::rewardReceived(const Json::Value& reply, const Json::Value& asked) {
  Json::Value list = reply["reward"];
  // A bare number such as 5 becomes [{"A2": 5, "A4": 1}], so that takeRewards gets a list for both
  // dungeons.
  if (list.isInt()) {
    Json::Value thing;
    thing["A2"] = list, thing["A4"] = 1;
    (list = Json::arrayValue).append(thing);
  }
  const Outcome outcome = takeRewards(list);
  // A reply that arrives after the day has changed must not mark the new day's reward as taken.
  if (outcome && !isDayOver(asked)) setState(levelOf(asked), TAKEN);
  return outcome;
}

bool DayRewards::prophaseHandleAllError(const QZError* error) {
  const auto* level = dynamic_cast<const Box<int>*>(error->getUserData());
  // Other errors leave the state EARNED, so the player can claim again.
  if (level && error->getActionErrorCode() == codes::refused) setState(level->value, TAKEN);
  return Feature::prophaseHandleAllError(error);
}
