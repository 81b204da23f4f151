/*
 * Keeps the player's missions of all kinds in one list and brings them up to date from the
 * server's lists, the guild's building, saved data and game events. New lists pass through
 * refresh, which updates known missions in place, and then through renew, which restarts and
 * accepts daily missions and bounties. Requests carry the mission's id and mostly a type number,
 * by which findAsked finds the mission again when the reply arrives, as the list may have changed
 * meanwhile. Kills and won levels go to updateMissionsProgresses, and changes are announced
 * through changed.
 */
#include "Classes/features/missions/mission_manager.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/app/game_states.h"
#include "Classes/app/requests/day_of.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/features/guild/buildings/missions.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/find.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/paying/pay.h"
#include "Classes/paying/prices.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/field/killings_info.h"

namespace {

constexpr std::string_view TAG_REQUEST_MISSION_LIST = "REQUEST_MISSION_LIST",
                           TAG_REQUEST_MISSION_REQUEST_TO_ACCEPT_MISSION = "REQUEST_MISSION_REQUEST_TO_ACCEPT_MISSION",
                           TAG_REQUEST_UPGRADE_MISSION_LEVEL = "REQUEST_UPGRADE_MISSION_LEVEL",
                           TAG_REQUEST_MISSION_ACQUIRE_REWARD = "REQUEST_MISSION_ACQUIRE_REWARD",
                           TAG_REQUEST_MISSION_REWARD_AT_ONCE = "REQUEST_MISSION_REWARD_AT_ONCE",
                           TAG_REQUEST_MISSION_PASS_WANTED = "REQUEST_MISSION_PASS_WANTED",
                           TAG_REQUEST_MISSION_REFRESH_WANTED_COUNTDOWN = "REQUEST_MISSION_REFRESH_WANTED_COUNTDOWN";

constexpr unsigned kStoriesOpen = 900037;  // the tutorial that unlocks them

/// The missions in the role's saved data. Story missions are read from each reply to an upload.
const RoleMember members[] = {
    RoleMember({.key = "mire",
                .order = 30,
                .within = "player",
                .read = [](const Json::Value& json) { return missions().deserializeFromJsonValue(json); },
                .write = [] { return missions().serializedJsonValue(); }}),
    RoleMember({.key = "mire",
                .order = 40,
                .flag = SavedGame::SAVE_MISSIONS,
                .write = [] { return missions().serializedMissionJsonValue(); }}),
    RoleMember({.key = "mire",
                .order = 50,
                .beside = true,
                .read = [](const Json::Value& json) { return missions().handleMissionsRefresh(json), true; },
                .renewed = true})};
const GameManager registration({.init = {GameManager::usual, [] { missions(); }}});

// For a guild mission the guild must exist, so callers run isGuildKnown first.
RequestSender::Body fieldsOf(const QZMissionItem& mission) {
  RequestSender::Body fields{{"eid", mission.getMissionID()}};
  if (mission.getKind().isGuilds()) fields.all["gid"] = guilds().getGuild()->getGID();
  return fields;
}
// Adds what claims and star upgrades need. The reply handlers get these fields back: findAsked
// reads the type and id, and isDayOver tells whether the request belongs to an earlier day. A
// bounty names its boss if that has a record.
RequestSender::Body fieldsOf(const QZMissionItem& mission, int type) {
  RequestSender::Body fields = fieldsOf(mission);
  fields.all["type"] = type;
  if (mission.getMissionType() != MissionKind::STORY) fields.all["day"] = dayOfRequest();
  const auto* wanted = dynamic_cast<const QZWantedMissionItem*>(&mission);
  if (wanted && wanted->getCurrentTargetData()) fields.all["bid"] = wanted->getBoss();
  return fields;
}

int priceAtOnce(const QZMissionItem& mission) {
  return store().getPurchaseDirectlyPriceByType(mission.getKind().service);
}

/// Returns a list. The server sends a single bounty without one.
Json::Value listOf(const Json::Value& json) {
  // Null gives an empty list, so callers can loop over the result without a check.
  Json::Value list = json.isArray() ? json : Json::Value(Json::arrayValue);
  if (json.isObject()) list.append(json);
  return list;
}

/// Returns false for a guild mission if the player has left the guild, since the board may still show it.
bool isGuildKnown(const QZMissionItem& mission) {
  return !mission.getKind().isGuilds() || guilds().getGuild() || ui::refuse("仙盟信息获取失败");
}

/// Returns the rewards of a reply, which has three formats for them.
Json::Value rewardsIn(const Json::Value& reply, const QZMissionItem* mission) {
  // The formats can be combined. A reply with an aura of 50 and goods 7 but no amount gives two
  // entries: 50 aura, and as many of item 7 as the mission promised, or 1 if the mission is gone
  // or doesn't list it.
  Json::Value things;
  const auto add = [&](const Json::Value& id, const Json::Value& amount) {
    Json::Value& thing = things.append({});
    thing[DATA_ID] = id, thing[ITEM_AMOUNT] = amount;
  };
  if (reply["rewards"].isArray()) things = reply["rewards"];
  if (const int aura = getIntValueFromJson(reply["aura"], 0); aura > 0) add(ID_REWARD_AURA_, aura);
  if (const int goods = getIntValueFromJson(reply["goods"], 0); goods > 0) {
    unsigned promised = 1;
    for (const auto& gift : mission ? mission->getMissionGiftArr() : QZMissionItem::Gifts())
      if (gift->getDataID() == goods) promised = gift->getAmount();
    add(goods, reply.get("amount", promised));
  }
  return things;
}

}  // namespace

// Claiming, finishing at once and passing a bounty share one action, so the tag decides which
// handler gets the reply.
const std::vector<RequestType> QZMissionManager::kRequests = {
    {23, "tasklist", TAG_REQUEST_MISSION_LIST, UserData | Saves, &QZMissionManager::listReceived},
    {QZ_ACTION_TASK_ACCEPT, TAG_REQUEST_MISSION_REQUEST_TO_ACCEPT_MISSION, UserData | Saves,
     &QZMissionManager::missionAccepted},
    {QZ_ACTION_GUILD_TASK_ACCEPT, TAG_REQUEST_MISSION_REQUEST_TO_ACCEPT_MISSION, UserData | Saves,
     &QZMissionManager::missionAccepted},
    {24, "taskupgrade2", TAG_REQUEST_UPGRADE_MISSION_LEVEL, Spends, &QZMissionManager::starsReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_MISSION_ACQUIRE_REWARD, Grants, &QZMissionManager::rewardReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_MISSION_REWARD_AT_ONCE, Spends | Grants, &QZMissionManager::rewardReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_MISSION_PASS_WANTED, UserData | Saves, &QZMissionManager::wantedPassed},
    {26, "servicetime", TAG_REQUEST_MISSION_REFRESH_WANTED_COUNTDOWN, NoRid, &QZMissionManager::clockReceived}};

bool QZMissionManager::init() {
  observe(this, QZ_EVENT_GAME_OBJ_KILLED, &QZMissionManager::fighterKilled);
  // Guild missions don't mark the board of the player's own missions. Their types, 129 and 130,
  // have the guild bit, which 0 to 3 lack.
  observe(this, QZ_EVENT_MISSION_COMPLETE, [](MissionState* mission) {
    if (!(mission->getMissionType() & MissionState::GUILD_MISSION)) showWarn(BOARD_MISSIONS);
  });
  observe(this, QZ_EVENT_OWN_GUILD_CHANGED, [this](Object*) { guildChanged(); });
  observe(this, QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, [this](QZGuildBuildingInfo*) { readGuilds(); });
  observe(this, QZ_EVENT_ROLE_INFO_CHANGED, [this](Object*) { heroChanged(); });
  showWarn(BOARD_MISSIONS);  // until the player has opened the board once
  return true;
}

// --- Finding missions

QZMissionManager::Missions QZMissionManager::getMissions(MissionKind::Type type) const {
  Missions some;
  std::ranges::copy_if(missions_, std::back_inserter(some), [&](auto& one) { return one->getMissionType() == type; });
  return some;
}

QZWantedMissionItem* QZMissionManager::getWantedMission() const {
  for (const auto& mission : missions_)
    if (auto* wanted = dynamic_cast<QZWantedMissionItem*>(mission.get())) return wanted;
  return nullptr;
}

// Looks through all kinds and returns the first match, whereas find also requires the kind.
QZMissionItem* QZMissionManager::getMissionItemById(int id) const {
  return findIf(missions_, [&](const auto& one) { return one->getMissionID() == id; });
}

QZMissionItem* QZMissionManager::find(const MissionKind& kind, int id) const {
  return findIf(missions_, [&](const auto& one) { return &one->getKind() == &kind && one->getMissionID() == id; });
}

/// Finds the mission of a request. The "type" belongs to a kind, but some guild missions use the numbers of other
/// kinds.
QZMissionItem* QZMissionManager::findAsked(const Json::Value& asked) const {
  const int type = getIntValueFromJson(asked["type"], 0);
  for (const MissionKind& kind : missionKinds()) {
    const bool isIt = type == kind.claim || type == kind.claimAtOnce || type == kind.upgrade;
    // The "gid" field separates numbers that are used twice: 40 is the upgrade of a story mission
    // without it, and finishing a guild's daily mission at once with it. If the kind matches but
    // the mission is no longer listed, the search goes on and may end with null.
    if (!isIt || kind.isGuilds() != asked.isMember("gid")) continue;
    if (QZMissionItem* mission = find(kind, getIntValueFromJson(asked["eid"], 0))) return mission;
  }
  return nullptr;
}

bool QZMissionManager::isAnyComplete(bool ofGuild) const {
  if (ofGuild && !guilds().getGuild()) return false;  // saved data may be older
  return std::ranges::any_of(missions_, [ofGuild](const auto& one) {
    return one->getState() == MissionState::COMPLETED && one->getKind().isGuilds() == ofGuild;
  });
}

// Missions of guilds are included, as they use the same class. Two missions that want the same
// enemy add it twice.
std::vector<int> QZMissionManager::getMissionEnemies(int level) const {
  std::vector<int> enemies;
  for (const auto& mission : missions_)
    if (const auto* limited = dynamic_cast<QZTimeLimitedMissionItem*>(mission.get()))
      if (const int enemy = limited->getMissionEnemy(level)) enemies.push_back(enemy);
  return enemies;
}

// --- The server's list

bool QZMissionManager::fetchMissionListsFromServer() { return sendRequest(TAG_REQUEST_MISSION_LIST); }

// The order matters: reading the list moves an end that the server didn't tell to the current day.
// Yesterday's mission would then no longer look expired and would keep its old progress and state.
// The second refreshDay accepts the missions that have just arrived.
void QZMissionManager::listReceived(const Json::Value& reply) {
  refreshDay();  // restarts daily missions of earlier days before the new list is read
  for (const MissionKind& kind : missionKinds())
    if (!kind.isGuilds()) refresh(kind, reply[kind.list]);
  refreshDay();
}

void QZMissionManager::guildChanged() {
  // Outside a guild its missions must go, since requests for them need the guild's id.
  if (guilds().getGuild()) return readGuilds();
  std::erase_if(missions_, [](const auto& one) { return one->getKind().isGuilds(); });
}

/// Reads the guild's missions from its building for missions.
void QZMissionManager::readGuilds() {
  auto* building = guilds().get<QZGuildMissionBuilding>();
  const Json::Value told = building ? building->takeTasks() : Json::Value();
  // Without a new list from the building the present guild missions stay as they are.
  if (!told.isObject()) return;
  refreshDay();
  for (const MissionKind& kind : missionKinds())
    if (kind.isGuilds()) refresh(kind, told[kind.list]);
  refreshDay();
}

/// Invalid missions are left out, and those that the list no longer contains are removed.
void QZMissionManager::refresh(const MissionKind& kind, const Json::Value& told) {
  // Null means that the reply says nothing about this kind, so its missions stay; an empty list
  // removes them. Story missions are ignored until their tutorial is running or complete.
  if (told.isNull() || (kind.type == MissionKind::STORY && !player().isGuideSequenceComplete(kStoriesOpen) &&
                        player().getCurrentGuideSequenceID() != kStoriesOpen))
    return;
  Missions kept;
  for (const Json::Value& one : listOf(told)) {
    // A known mission is updated rather than created anew, which keeps its progress and the
    // pointers that others hold to it.
    Ref<QZMissionItem> mission = one.isObject() ? find(kind, getIntValueFromJson(one["tid"], 0)) : nullptr;
    readsWell([&] {
      mission ? mission->updateFromRawMissionJson(one) : void(mission = QZMissionItem::create(kind, one));
      return true;
    });
    if (!mission) continue;
    // Merging sets the state without looking at times or progress, so this step decides whether
    // the mission is open, expired or finished.
    mission->updateMissionState();
    kept.push_back(std::move(mission));
  }
  // The missions in kept survive this, because kept holds references of its own. They go back in
  // the server's order.
  std::erase_if(missions_, [&](const auto& one) { return &one->getKind() == &kind; });
  missions_.insert(missions_.end(), kept.begin(), kept.end());
}

/// Updates all missions. Restarts expired daily missions and bounties, and accepts them automatically. Returns whether
/// any was accepted.
static bool renew(const QZMissionManager::Missions& all) {
  using S = MissionState;
  bool isNew = false;
  for (const auto& mission : all) {
    mission->updateMissionState();
    // Time-limited and story missions stop here: the former are accepted by the player, the latter
    // by meeting their requirements.
    if (!mission->getKind().isDaily() && mission->getMissionType() != MissionKind::WANTED) continue;
    // A daily mission claimed yesterday is EXPIRED by now, becomes ACCEPTABLE through the reset
    // and is accepted below. One claimed today stays CLAIMED and is left alone.
    if (mission->isMissionExpired() || mission->getState() == S::NOT_OPEN) mission->resetMission();
    if (mission->getState() != S::ACCEPTABLE) continue;
    // Right after loading a bounty has no candidates yet, so this leaves it without a target. The
    // server's next list brings them, and updateFromRawMissionJson then picks a boss.
    if (auto* wanted = dynamic_cast<QZWantedMissionItem*>(mission.get())) wanted->pickUpNewBossRandomly();
    mission->setState(S::ACCEPTED);
    isNew = true;
  }
  return isNew;
}

void QZMissionManager::refreshDay() {
  // Posts the event only if a mission was accepted, so calling this often doesn't cause needless
  // updates.
  if (renew(missions_)) changed();
}

void QZMissionManager::changed() { post(QZ_EVENT_MISSION_INFO_CHANGED); }

// --- Accepting

bool QZMissionManager::requestToAcceptMission(QZMissionItem* mission) {
  if (mission->getState() != MissionState::ACCEPTABLE) return ui::refuse("无法接受该任务");
  if (!isGuildKnown(*mission)) return false;
  // Acceptance sends no type, so the reply can't go through findAsked; the mission itself is
  // passed along instead.
  Body fields = fieldsOf(*mission);
  fields.all["rolelv"] = playerHero().getLevel();
  const ACTION& action = mission->getKind().isGuilds() ? QZ_ACTION_GUILD_TASK_ACCEPT : QZ_ACTION_TASK_ACCEPT;
  return sendRequest({TAG_REQUEST_MISSION_REQUEST_TO_ACCEPT_MISSION, action}, fields, mission);
}

void QZMissionManager::missionAccepted(const Json::Value& reply, QZMissionItem* mission) {
  const Json::Value& task = reply["task"];
  // Prefers the listed mission with the reply's id to the one held since the request, which a
  // refresh may have removed from the list in the meantime.
  if (task.isObject())
    if (QZMissionItem* another = find(mission->getKind(), getIntValueFromJson(task["tid"], 0))) mission = another;
  if (task.isObject()) mission->updateFromRawMissionJson(task);
  // Must follow the update, which would overwrite the start. The mission now counts from its
  // acceptance, and the start is marked as told so that later replies without one keep it.
  mission->setMissionStartTime(qzGetServerNow());
  // If the reply has already set another state, that one stays.
  if (mission->getState() == MissionState::ACCEPTABLE) mission->setState(MissionState::ACCEPTED);
  changed();
}

// --- Stars

void QZMissionManager::addTo(Json::Value& body) { body["priceversion"] = getPriceVersion(); }

// Both the check in canUpgrade and the purchase use these fields, so affords judges the same
// request that buy sends.
static RequestSender::Body starFieldsOf(const QZMissionItem& mission) {
  RequestSender::Body fields = fieldsOf(mission, mission.getKind().upgrade);
  fields.all["level"] = mission.getLevel();
  return fields;
}

// Tells the player the reason when it returns false, or offers points, so it isn't a silent query.
// The guild is checked first because starFieldsOf reads its id.
bool QZMissionManager::canUpgrade(const QZMissionItem* mission) const {
  if (!isGuildKnown(*mission)) return false;
  if (mission->getLevel() >= QZMissionItem::MAX_LEVEL) return ui::refuse("任务最多只能升到5星哦，亲 ");
  if (!affords(TAG_REQUEST_UPGRADE_MISSION_LEVEL, {mission->getUpgradePrice()}, starFieldsOf(*mission)))
    return offerPoints(), false;
  return mission->getState() != MissionState::CLAIMED || ui::refuse("奖励已经领取过了,您可以刷星其它任务 ");
}

bool QZMissionManager::upgradeMissionLevel(QZMissionItem* mission) {
  return canUpgrade(mission) &&
         buy(TAG_REQUEST_UPGRADE_MISSION_LEVEL, {mission->getUpgradePrice()}, starFieldsOf(*mission));
}

// Returns false if the reply has none of the expected fields. If the mission is gone or its day is
// over, the reply is still valid, but there is nothing left to update.
bool QZMissionManager::starsReceived(const Json::Value& reply, const Json::Value& asked) {
  // Cleared first so that an early return doesn't leave the number from the previous upgrade.
  luckyStars_ = 0;
  if (!hasAnyOf(reply, {"starlv", "rewards", "aura", "upgradeprice"})) return false;
  QZMissionItem* mission = findAsked(asked);
  if (!mission || isDayOver(asked)) return true;
  const int before = mission->getLevel();
  mission->readRewards(reply);
  // Counts the stars beyond the one that was paid for: from 2 to 5 gives 5 - 2 - 1 = 2, from 2 to
  // 3 gives 0. The old level has to be read before readRewards replaces it.
  luckyStars_ = std::max(0, mission->getLevel() - before - 1);
  changed();
  return true;
}

// --- Rewards

bool QZMissionManager::acquireMissionReward(QZMissionItem* mission) {
  return mission->getState() == MissionState::COMPLETED ? claim(mission, false) : ui::refuse("无法领取该任务奖励");
}
bool QZMissionManager::acquireMissionRewardImmediately(QZMissionItem* mission) { return claim(mission, true); }

bool QZMissionManager::claim(QZMissionItem* mission, bool atOnce) {
  // Checked before anything is sent, so the player doesn't claim or pay for rewards that don't fit
  // into the bag.
  if (!hasRoomFor(mission->getMissionGiftArr())) return ui::refuse("背包已满");
  if (!isGuildKnown(*mission)) return false;
  const MissionKind& kind = mission->getKind();
  const Body fields = fieldsOf(*mission, atOnce ? kind.claimAtOnce : kind.claim);
  // The mission goes along with the request so that prophaseHandleAllError can mark it as claimed
  // if the server refuses.
  if (!atOnce) return sendRequest(TAG_REQUEST_MISSION_ACQUIRE_REWARD, fields, mission);
  return buy(TAG_REQUEST_MISSION_REWARD_AT_ONCE, {priceAtOnce(*mission)}, fields, mission);
}

/// Reads the rewards of the next mission of the same kind.
static void readNext(QZMissionItem& mission, const Json::Value& reply) {
  const auto read = [&](const char* key, auto take) {
    if (reply.isMember(key)) take(getIntValueFromJson(reply[key], 0));
  };
  read("starlv", [&](int stars) { mission.setLevel(stars); });
  mission.readAura(reply["aurareset"]);
  read("soulreset", [&](int spirit) { mission.updateGiftItemArr(ID_REWARD_SPIRIT_, spirit); });
  read("expreset", [&](int exp) { mission.updateGiftItemArr(ID_REWARD_EXP_, exp); });
}

Outcome QZMissionManager::rewardReceived(const Json::Value& reply, const Json::Value& asked) {
  QZMissionItem* mission = findAsked(asked);
  // The rewards must be worked out before readNext, which changes the gift amounts that rewardsIn
  // may fall back on. They are taken even if the mission is gone.
  const Outcome outcome = takeRewards(rewardsIn(reply, mission));
  // After a change of day the mission has started again, so a late reply must not mark the new run
  // as claimed.
  if (!outcome || !mission || isDayOver(asked)) return outcome;
  readNext(*mission, reply);
  claimed(*mission);
  return outcome;
}

/// The next bounty appears some time after the last one.
void QZMissionManager::claimed(QZMissionItem& mission) {
  mission.setState(MissionState::CLAIMED);
  // Starts the countdown that getSecsTillNextRefresh measures.
  if (auto* wanted = dynamic_cast<QZWantedMissionItem*>(&mission)) wanted->setLastRefreshTime(qzGetServerNow());
  changed();
}

/// The server refuses a reward that was already claimed, for example on another device.
bool QZMissionManager::prophaseHandleAllError(const QZError* error) {
  constexpr int kWantedClaimed = 1003;
  // Requests sent without a mission, such as star upgrades and the list, give null here and go
  // straight on to the base class.
  auto* mission = dynamic_cast<QZMissionItem*>(error->getUserData());
  // Bounties have a refusal code of their own. With the right code the mission becomes CLAIMED
  // here, so the board stops offering a reward that the server won't give.
  const int code = mission && mission->getMissionType() == MissionKind::WANTED ? kWantedClaimed : codes::refused;
  // A refused acceptance also carries a mission, but says nothing about its reward.
  const bool isClaim = error->getErrorTag() != TAG_REQUEST_MISSION_REQUEST_TO_ACCEPT_MISSION;
  if (mission && isClaim && error->getActionErrorCode() == code) claimed(*mission);
  return Feature::prophaseHandleAllError(error);
}

// --- Bounties

bool QZMissionManager::passWantedMission(QZMissionItem* wanted) {
  // Passing is for a bounty that is still running; a completed one is claimed like other missions.
  if (wanted->getState() != MissionState::ACCEPTED) return false;
  Body fields = fieldsOf(*wanted, wanted->getKind().claim);
  fields.all["op"] = 1;
  return sendRequest(TAG_REQUEST_MISSION_PASS_WANTED, fields, wanted);
}

void QZMissionManager::wantedPassed(const Json::Value& reply) {
  QZWantedMissionItem* wanted = getWantedMission();
  if (!wanted) return;
  // Comes first because it sets the refresh time to now, which the reply's own time then replaces.
  // A missing countdown keeps the former one.
  claimed(*wanted);
  wanted->setLastRefreshTime(getLongValueFromJson(reply["refreshtime"], qzGetServerNow()));
  wanted->setCountdownSeconds(getLongValueFromJson(reply["countdown"], wanted->getCountdownSeconds()));
  readNext(*wanted, reply);
}

bool QZMissionManager::updateWantedMissionCountdown() {
  return getWantedMission() && sendRequest(TAG_REQUEST_MISSION_REFRESH_WANTED_COUNTDOWN);
}

/// Each reply updates the server's time, so another boss may be available.
void QZMissionManager::clockReceived(const Json::Value&) {
  QZWantedMissionItem* wanted = getWantedMission();
  if (!wanted || wanted->getSecsTillNextRefresh() > 0) return;
  // The reset makes the bounty ACCEPTABLE, and refreshDay then picks a boss, accepts it and posts
  // the change. Without the reset, renew would skip a claimed bounty until the next day.
  wanted->resetMission();
  refreshDay();
}

// --- Progress

void QZMissionManager::checkAllMissionCondition() {
  refreshDay();
  for (const auto& mission : missions_) mission->checkMissionCondition();
}

void QZMissionManager::heroChanged() {
  // The event may come for other changes of the hero, so the old level is compared with the new
  // one while it is replaced. A gain in power alone is considered at the next check, for example
  // after a won level.
  if (std::exchange(checkedLevel_, playerHero().getLevel()) != playerHero().getLevel()) checkAllMissionCondition();
}

void QZMissionManager::updateMissionsProgresses(MissionTarget::Content kind, int id, int amount) {
  bool counts = false, isStory = false;
  // Loops over a copy, because a finished mission posts an event whose observers may change the
  // list.
  for (const auto& mission : Missions(missions_)) {
    if (!mission->updateTargetProgress(kind, id, amount)) continue;
    counts = true;
    isStory |= mission->getMissionType() == MissionKind::STORY;
  }
  // Story progress is written by a separate member under this flag, so it has to be marked for
  // saving here.
  if (isStory) savedGame().setSaveFlag(SavedGame::SAVE_MISSIONS);
  if (counts) changed();
}

/// Counts killed enemies for the missions. Allies and heroes don't count.
void QZMissionManager::fighterKilled(QZKillingsInfo* kill) {
  const QZGameObj* killed = kill->killed;
  const QZGameSceneProtocol* fight = gameStates().currentGameScene();
  const QZGameObjData* record = killed ? killed->getObjData() : nullptr;
  // Without a running fight and the player's role there is no side to compare the killed fighter
  // with.
  if (!fight || !fight->getRole() || !record || record->type == ROLE_DATA) return;
  if (killed->getGroupIndex() != fight->getRole()->getGroupIndex())
    updateMissionsProgresses(MissionTarget::KILLS, static_cast<int>(record->id), 1);
}

void QZMissionManager::levelEnded(const GameResultInfo& result) {
  if (!result.won) return;
  // Runs before the progress is added, so a story mission that unlocks now already counts this
  // win.
  checkAllMissionCondition();
  if (result.unhurt) updateMissionsProgresses(MissionTarget::LEVEL_UNHURT, result.subLevelId, 1);
  // Passes the seconds as the amount, which updateTargetProgress compares with the limit: with a
  // limit of 60, 59 counts and 60 doesn't.
  updateMissionsProgresses(MissionTarget::LEVEL_IN_TIME, result.subLevelId, static_cast<int>(result.battleSeconds));
}

// --- Saved data

Json::Value QZMissionManager::serializedJsonValue() const {
  Json::Value json(Json::objectValue);
  for (const MissionKind& kind : missionKinds()) {
    if (!kind.saved) continue;
    // Lists are written even when empty. The bounty is saved as a single object, and its key is
    // missing if there is none; listOf reads both forms.
    if (kind.type != MissionKind::WANTED) json[kind.saved] = Json::arrayValue;
    for (const auto& mission : getMissions(kind.type)) {
      const int state = mission->getState();
      // Missions that aren't accepted yet are left out, as the server's list brings them again.
      // Claimed ones are kept, so they don't look new after loading.
      if (state < MissionState::ACCEPTED || state > MissionState::EXPIRED) continue;
      Json::Value& place = json[kind.saved];
      kind.type == MissionKind::WANTED ? place = mission->serializedJsonValue()
                                       : place.append(mission->serializedJsonValue());
    }
  }
  return json;
}

Json::Value QZMissionManager::serializedMissionJsonValue() const {
  Json::Value json;  // null without stories: then the server keeps its data
  // Locked stories have no progress worth sending, since updateMissionState holds it at 0.
  for (const auto& mission : getMissions(MissionKind::STORY))
    if (mission->getState() != MissionState::LOCKED) json["storytask"].append(mission->serializedJsonValue());
  return json;
}

bool QZMissionManager::deserializeFromJsonValue(const Json::Value& json) {
  if (!json.isObject()) return false;
  // Story missions have no saved key and stay in the list; handleMissionsRefresh brings them up to
  // date. The others are replaced as a whole.
  std::erase_if(missions_, [](const auto& one) { return one->getKind().saved != nullptr; });
  for (const MissionKind& kind : missionKinds()) {
    if (!kind.saved) continue;
    for (const Json::Value& one : listOf(json[kind.saved]))
      readsWell([&] {
        QZMissionItem* mission = QZMissionItem::createSaved(kind, one);
        // An entry without a valid id gives null and isn't added; the remaining entries are still
        // read.
        return mission && missions_.emplace_back(mission);
      });
  }
  renew(missions_);  // not a change to save: each device does the same
  return true;
}

void QZMissionManager::handleMissionsRefresh(const Json::Value& json) {
  // Other kinds in the reply are ignored, so their local progress is untouched. If "storytask" is
  // missing, refresh keeps the present stories.
  if (json.isObject()) refresh(missionKind(MissionKind::STORY), json["storytask"]);
}
