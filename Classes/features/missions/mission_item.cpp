/*
 * Builds missions from JSON, merges later server data into them and moves them through their
 * states. createSaved sets the kind and id and lets the virtual load fill in the rest; create then
 * applies the same JSON again as server data. Progress enters through updateTargetProgress, which
 * ends in updateMissionState, where the times are checked and becomeComplete posts the completion
 * event. Derived classes replace parts of this path: bounties pick a boss, time-limited missions
 * compare exact seconds, and story missions take their targets from the data table and ignore
 * times.
 */
#include "Classes/features/missions/mission_item.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/features/missions/mission_kinds.h"
#include "Classes/heroes/power.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "Classes/lib/random.h"
#include "Classes/lib/server_time.h"

namespace {

/// Reads a flat list: id, number, id, number, … An incomplete pair at the end is ignored.
std::vector<std::pair<int, int>> pairsOf(const Json::Value& list) {
  std::vector<std::pair<int, int>> pairs;
  Problems problems;
  readValue(list, pairs, problems);
  return pairs;
}

// The flat lists hold no content type, so a target read from them counts kills.
MissionTarget killsOf(int id, int count, int done = 0) {
  MissionTarget target;
  target.what.content_type = MissionTarget::KILLS;
  target.what.mission_target = id, target.what.mission_value = count;
  target.done = done;
  return target;
}

// Calls the setter if the key is present, so a reply that leaves a field out keeps the mission's
// current value.
template <class Set>
void readNumber(const Json::Value& json, const char* key, Set set) {
  if (json.isMember(key)) set(getIntValueFromJson(json[key], 0));
}

/// Returns null for an enemy that this version doesn't know.
const QZEnemyData* recordOf(int foe) { return gameData().findData<QZEnemyData>(static_cast<unsigned>(foe)); }

// The last second that still belongs to the current game day. One second more would be the next
// day, and a daily mission would expire a day late.
time_t endOfToday() { return qzGetGameDayStart() + kSecondsPerDay - 1; }
/// Returns 1 for a time on a past day, 0 for today, and -1 for a future day.
int relationTo(time_t time) { return qzGetRelationshipBetweenTodayAndSpecifiedDay(time, true, kGameDayBegins); }

}  // namespace

// --- Reading missions from the server and from saved data

QZMissionItem* QZMissionItem::createSaved(const MissionKind& kind, const Json::Value& json) {
  if (!json.isObject() || getIntValueFromJson(json["tid"], 0) <= 0) return nullptr;
  QZMissionItem* mission = kind.create();
  // The kind and id must be set before load, because a story mission looks up its table record by
  // id there.
  mission->kind_ = &kind;
  mission->setMissionID(getIntValueFromJson(json["tid"], 0));
  mission->load(json);
  return mission;
}

/// Creates a mission from the server's data, which may contain all saved fields, too.
QZMissionItem* QZMissionItem::create(const MissionKind& kind, const Json::Value& json) {
  QZMissionItem* mission = createSaved(kind, json);
  if (mission) mission->updateFromRawMissionJson(json);
  return mission;
}

int QZMissionItem::getMissionType() const { return kind_->type; }

void QZMissionItem::load(const Json::Value& json) {
  // A state outside the enum's range is moved to its nearest end here, whereas mergeState ignores
  // such a number.
  readNumber(json, "state", [this](int state) { setState(std::clamp<int>(state, NOT_OPEN, LOCKED)); });
  targets_.clear();
  const auto done = pairsOf(json["targetprogress"]);
  // Joins the two flat lists by id: target [501, 3, 502, 1] with targetprogress [501, 2] gives 2
  // of 3 for 501 and 0 of 1 for 502.
  for (const auto& [id, count] : pairsOf(json["target"])) {
    const auto reached = std::ranges::find(done, id, &std::pair<int, int>::first);
    targets_.push_back(killsOf(id, count, reached == done.end() ? 0 : reached->second));
  }
  title_ = base64_decode(getStringValueFromJson(json["encodetitle"])).value_or("");
  // This class doesn't save a start time, so a loaded mission starts with the current game day.
  // The end is saved, which lets updateMissionState notice that a mission from an earlier day has
  // expired.
  start_ = qzGetGameDayStart();
  end_ = getLongValueFromJson(json["endtime"], endOfToday());
  startIsTold_ = getIntValueFromJson(json["isserverstarttime"], 0) != 0;
  endIsTold_ = getIntValueFromJson(json["isserverendtime"], 0) != 0;
}

// The description, stars, aura and rewards aren't written, so a loaded mission has just their
// defaults until server data is read.
Json::Value QZMissionItem::serializedJsonValue() const {
  Json::Value json;
  json["tid"] = getMissionID();
  json["state"] = getState();
  json["endtime"] = Json::Int64(end_);
  json["encodetitle"] = base64_encode(title_);
  json["isserverstarttime"] = startIsTold_ ? 1 : 0;
  json["isserverendtime"] = endIsTold_ ? 1 : 0;
  json["target"] = json["targetprogress"] = Json::arrayValue;
  for (const auto& [what, done] : targets_) {
    const int id = what.mission_target;
    json["target"].append(id), json["target"].append(what.mission_value.raw());
    json["targetprogress"].append(id), json["targetprogress"].append(done.raw());
  }
  return json;
}

void QZMissionItem::updateFromRawMissionJson(const Json::Value& json) {
  title_ = getStringValueFromJson(json["title"], title_);
  desc_ = getStringValueFromJson(json["description"], desc_);
  // NOT_OPEN is merged as ACCEPTABLE because updateMissionState works out from the start time
  // whether the mission is open.
  readNumber(json, "state", [this](int told) { mergeState(told == NOT_OPEN ? ACCEPTABLE : told); });
  readTimes(json);
  if (json["target"].isArray()) readTargets(json["target"]);
  readRewards(json);
}

// A time that the server has told stays when a later reply omits it. One that was never told moves
// to the current day with each reply, so an expired daily mission must be restarted before this
// runs.
void QZMissionItem::readTimes(const Json::Value& json) {
  const auto read = [&](const char* key, time_t otherwise, time_t& time, bool& isTold) {
    if (json.isMember(key))
      time = getLongValueFromJson(json[key], otherwise), isTold = true;
    else if (!isTold)
      time = otherwise;
  };
  read("starttime", qzGetGameDayStart(), start_, startIsTold_);
  read("endtime", endOfToday(), end_, endIsTold_);
}

/// Reads the targets, and keeps the player's progress.
void QZMissionItem::readTargets(const Json::Value& json) {
  // The new list is built beside the old one, since it takes its progress from there. With 2 of 3
  // kills, a new count of 5 gives 2 of 5; targets that are no longer listed are dropped.
  Targets targets;
  for (const auto& [id, count] : pairsOf(json)) {
    const auto before = std::ranges::find_if(targets_, [id = id](auto& one) { return one.what.mission_target == id; });
    targets.push_back(killsOf(id, count, before == targets_.end() ? 0 : before->done.raw()));
  }
  targets_ = std::move(targets);
}

// ACCEPTABLE can't undo an acceptance, and a claimed mission gives way to nothing but EXPIRED. A
// mission that is COMPLETED here but ACCEPTED on the server does go back to ACCEPTED; as its
// progress was kept, the next updateMissionState completes it again, without a second event.
void QZMissionItem::mergeState(int told) {
  const int own = getState();
  const bool wasAccepted = own == ACCEPTED || own == COMPLETED || own == CLAIMED;
  const bool counts = told == ACCEPTABLE ? !wasAccepted : told == EXPIRED || own != CLAIMED;
  if (counts && NOT_OPEN <= told && told <= LOCKED) setState(told);
}

void QZMissionItem::readRewards(const Json::Value& json) {
  // A reply without a list of rewards leaves the present ones in place. The same holds for the
  // aura, stars and price below.
  if (json["rewards"].isArray()) {
    gifts_.clear();
    for (const Json::Value& gift : json["rewards"]) {
      const Ref<QZItem> item = createPreviewItemByJson(gift);
      if (!item) continue;
      const auto id = item->getData()->id;
      const auto same = std::ranges::find_if(gifts_, [&](auto& one) { return one->getData()->id == id; });
      if (same != gifts_.end() && item->isStackable())
        (*same)->setAmount(item->getAmount());
      else
        gifts_.push_back(item);
    }
  }
  readAura(json["aura"]);
  readNumber(json, "starlv", [this](int stars) { setLevel(stars); });
  readNumber(json, "upgradeprice", [this](int price) { setUpgradePrice(std::max(price, 0)); });
}

// Accepts [10, 20] as a minimum of 10 and a maximum of 20, and a plain 15 as both. Null changes
// nothing.
void QZMissionItem::readAura(const Json::Value& aura) {
  if (aura.isNull()) return;
  const bool isRange = aura.isArray() && aura.size() == 2;
  setAuraMin(getIntValueFromJson(isRange ? aura[0] : aura, 0));
  setAuraMax(getIntValueFromJson(isRange ? aura[1] : aura, 0));
}

void QZMissionItem::updateGiftItemArr(int id, int amount) {
  const auto gift = std::ranges::find_if(gifts_, [&](auto& one) { return one->getDataID() == id; });
  // A listed item is changed in place; a newly created one is appended below. An id for which no
  // item can be created leaves the list as it was.
  const Ref<QZItem> item = gift == gifts_.end() ? createItemByID(id) : gift->get();
  if (!item) return;
  item->setAmount(static_cast<unsigned>(std::max(amount, 0)));
  if (gift == gifts_.end()) gifts_.push_back(item);
}

// --- Progress

bool QZMissionItem::updateTargetProgress(MissionTarget::Content kind, int id, int amount) {
  if (getState() != ACCEPTED) return false;
  bool counts = false;
  for (auto& [what, done] : targets_) {
    // A wanted id of 0 matches every enemy or level.
    const int wanted = what.mission_target, limit = what.mission_value;
    if (what.content_type != kind || (wanted && wanted != id)) continue;
    // Lowers the old value first so that the sum can't overflow: INT_MAX - 1 plus 5 becomes
    // INT_MAX - 5 plus 5, which is INT_MAX.
    if (kind != MissionTarget::LEVEL_IN_TIME)
      done = std::min(done.raw(), INT_MAX - amount) + amount, counts = true;
    else if (!limit || amount < limit)  // in seconds
      done = 1, counts = true;
  }
  updateMissionState();
  return counts;
}

bool QZMissionItem::isMissionComplete() const {
  // Without the first check a mission with no targets would count as finished, since all_of is
  // true for an empty range.
  return !targets_.empty() && std::ranges::all_of(targets_, &MissionTarget::isReached);
}

void QZMissionItem::becomeComplete() {
  // The targets of a claimed mission stay reached, so without this check its reward could be
  // claimed again.
  if (getState() == CLAIMED || !isMissionComplete()) return;
  setState(COMPLETED);
  // The flag lets the event out once per run of the mission, however often the state is updated.
  // resetMission clears it.
  if (!std::exchange(announced_, true)) post(QZ_EVENT_MISSION_COMPLETE, this);
}

// Compares whole days, so the hour of the start or end doesn't matter. Expiry also applies to
// claimed missions; this is how a daily mission claimed yesterday can be restarted today.
void QZMissionItem::updateMissionState() {
  if (relationTo(end_) > 0) return setState(EXPIRED);
  if (relationTo(start_) < 0) return setState(NOT_OPEN);
  getState() == NOT_OPEN ? setState(ACCEPTABLE) : becomeComplete();
}

void QZMissionItem::resetMission() {
  setState(ACCEPTABLE);
  // Once these flags are cleared, the times below count as defaults again, which readTimes may
  // move to a later day.
  startIsTold_ = endIsTold_ = announced_ = false;
  start_ = qzGetGameDayStart(), end_ = endOfToday();
  for (MissionTarget& target : targets_) target.done = 0;
}

// --- Bounties

void QZWantedMissionItem::load(const Json::Value& json) {
  QZMissionItem::load(json);
  setLastRefreshTime(getLongValueFromJson(json["refreshtime"], 0));
  // getBoss reads the first target, and a bounty has one boss at a time.
  if (targets_.size() > 1) targets_.resize(1);
}

Json::Value QZWantedMissionItem::serializedJsonValue() const {
  Json::Value json = QZMissionItem::serializedJsonValue();
  json["refreshtime"] = Json::Int64(getLastRefreshTime());
  return json;
}

void QZWantedMissionItem::updateFromRawMissionJson(const Json::Value& json) {
  constexpr long kHalfAnHour = 1800;
  QZMissionItem::updateFromRawMissionJson(json);
  setLastRefreshTime(getLongValueFromJson(json["refreshtime"], 0));
  setCountdownSeconds(getLongValueFromJson(json["countdown"], kHalfAnHour));
  if (title_.empty()) title_ = "悬赏BOSS";
  if (desc_.empty()) desc_ = "击退指定BOSS, 获取神秘奖励!";
  if (!json["set"].isArray()) return;
  Problems problems;
  readValue(json["set"], candidates_, problems);
  // Unknown enemies must go before a boss is picked, or the bounty could ask for one that has no
  // record. A boss that is already set stays.
  std::erase_if(candidates_, [](int foe) { return !recordOf(foe); });
  if (targets_.empty()) pickUpNewBossRandomly();
}

const QZGameObjData* QZWantedMissionItem::getCurrentTargetData() const { return recordOf(getBoss()); }

void QZWantedMissionItem::pickUpNewBossRandomly() {
  // The old boss is read before the targets are cleared, because getBoss takes it from there.
  const int before = getBoss();
  targets_.clear();
  if (candidates_.empty()) return;
  size_t drawn = qzRandomIndex(candidates_.size());
  // Moves on to the next candidate if the draw repeats the old boss: with 7, 8, 9 and 8 before,
  // index 1 becomes 2, which is 9. A list of one gives the same boss again, as (0 + 1) % 1 is 0.
  if (candidates_[drawn] == before) drawn = (drawn + 1) % candidates_.size();
  targets_.push_back(killsOf(candidates_[drawn], 1));
}

// Zero or less means that the next bounty is due. With a countdown of 1800 and a refresh at 9000,
// 800 seconds are left at 10000, and the result is -1200 at 12000. A refresh time in the future
// counts as now, and the countdown is limited to a day, so the wait can't exceed one.
long QZWantedMissionItem::getSecsTillNextRefresh() const {
  const long now = qzGetServerNow(), since = now - std::clamp(getLastRefreshTime(), 0L, now);
  return std::clamp<long>(getCountdownSeconds(), 0, kSecondsPerDay) - since;
}

// --- Missions with a time limit

void QZTimeLimitedMissionItem::load(const Json::Value& json) {
  QZMissionItem::load(json);
  level_ = getIntValueFromJson(json["levelid"], 0);
  // Replaces the start of the day that the base class has set. A missing time becomes 0, so the
  // mission counts as begun.
  start_ = getLongValueFromJson(json["starttime"], 0);
}

Json::Value QZTimeLimitedMissionItem::serializedJsonValue() const {
  Json::Value json = QZMissionItem::serializedJsonValue();
  json["levelid"] = level_.raw();
  json["starttime"] = Json::Int64(start_);
  return json;
}

void QZTimeLimitedMissionItem::updateFromRawMissionJson(const Json::Value& json) {
  QZMissionItem::updateFromRawMissionJson(json);
  readNumber(json, "levelid", [this](int level) { level_ = level; });
}

/// A mission whose time ended on an earlier day starts again.
void QZTimeLimitedMissionItem::mergeState(int told) {
  if (getState() == NOT_OPEN || getState() == ACCEPTABLE) return QZMissionItem::mergeState(told);
  // mergeState runs before readTimes, so this still tests the old end. The reset also clears the
  // progress before readTargets would carry it over. For a mission that goes on, the local state
  // wins, unless either side says CLAIMED.
  if (relationTo(end_) > 0) resetMission();
  if (getState() == CLAIMED || told == CLAIMED) setState(told);
}

// Unlike the base class, this compares seconds: the mission still runs at end_ itself and expires
// one second later.
void QZTimeLimitedMissionItem::updateMissionState() {
  const time_t now = qzGetServerNow();
  if (now > end_) return setState(EXPIRED);
  // an accepted mission has begun, even if the server's clock was set back since
  const bool isAccepted = getState() == ACCEPTED || getState() == COMPLETED;
  if (now < start_ && !isAccepted) return setState(NOT_OPEN);
  getState() == NOT_OPEN ? setState(ACCEPTABLE) : becomeComplete();
}

int QZTimeLimitedMissionItem::getMissionEnemy(int level) const {
  if (level != level_ || getState() != ACCEPTED) return 0;
  // Targets are worked through in order, so the next enemy appears once the one before has been
  // defeated often enough.
  const auto missing = std::ranges::find_if_not(targets_, &MissionTarget::isReached);
  return missing == targets_.end() ? 0 : missing->what.mission_target.raw();
}

// --- Story missions

/// The targets are in the table; the progress comes from the server.
void QZStoryMissionItem::load(const Json::Value& json) {
  const auto* record = gameData().findData<QZMissionData>(static_cast<unsigned>(getMissionID()));
  if (!record) return QZMissionItem::load(json);
  title_ = record->name, desc_ = record->desc;
  // Progress is matched by kind and id, since the same id may stand for an enemy in one target and
  // a level in another. The old progress is copied first, and then the server's number replaces it
  // where there is one.
  const Targets before = std::exchange(targets_, {});
  for (const QZMissionContentInfo& what : record->mission_info) {
    MissionTarget& target = targets_.emplace_back();
    target.what = what;
    const auto isIt = [&](int kind, int id) { return kind == what.content_type && id == what.mission_target; };
    for (const MissionTarget& one : before)
      if (isIt(one.what.content_type, one.what.mission_target)) target.done = one.done;
    if (!json["targetprogress"].isArray()) continue;
    for (const Json::Value& one : json["targetprogress"])
      if (isIt(getIntValueFromJson(one["mission_content_type"], 0), getIntValueFromJson(one["mission_target_id"], 0)))
        target.done = getIntValueFromJson(one["mission_progress"], 0);
  }
  readNumber(json, "state", [this](int state) { setState(std::clamp<int>(state, NOT_OPEN, LOCKED)); });
}

Json::Value QZStoryMissionItem::serializedJsonValue() const {
  Json::Value json;
  json["tid"] = getMissionID();
  json["targetprogress"] = Json::arrayValue;
  for (const auto& [what, done] : targets_) {
    Json::Value& progress = json["targetprogress"].append({});
    progress["mission_content_type"] = what.content_type.raw();
    progress["mission_target_id"] = what.mission_target.raw();
    progress["mission_progress"] = done.raw();
  }
  return json;
}

void QZStoryMissionItem::updateFromRawMissionJson(const Json::Value& json) {
  load(json);
  readRewards(json);
  const Json::Value& needs = json["requirement"];
  if (needs.isObject()) {
    setRequireLevel(getIntValueFromJson(needs["level"], 0));
    setRequirePower(getIntValueFromJson(needs["power"], 0));
    Problems problems;
    readValue(needs["complete_levels"], requiredLevels_, problems);
    requiredMissions_.clear();
    if (needs["complete_tids"].isArray())
      for (const Json::Value& one : needs["complete_tids"])
        requiredMissions_[getIntValueFromJson(one["tid"], 0)] = getIntValueFromJson(one["is_complete"], 0) != 0;
  }
  // Comes last because unlocking depends on the requirements read above.
  updateMissionState();
}

// Times are left out on purpose: with a table record start_ and end_ stay 0, and the base version
// would expire the mission at once. While it stays locked its progress is held at 0, so earlier
// kills don't count.
void QZStoryMissionItem::updateMissionState() {
  if (getState() != LOCKED) return becomeComplete();
  checkMissionCondition();
  if (getState() == LOCKED)
    for (MissionTarget& target : targets_) target.done = 0;
}

void QZStoryMissionItem::checkMissionCondition() {
  if (getState() != LOCKED || playerHero().getLevel() < getRequireLevel()) return;
  const auto isWon = [](int level) { return levels().isSubLevelPassed(level); };
  const auto isDone = [](const auto& mission) { return mission.second; };
  // Empty lists of missions or levels count as met. Whether a required mission is finished is
  // known from the server's last reply, not from the local list. The mission goes straight to
  // ACCEPTED.
  if (std::ranges::all_of(requiredMissions_, isDone) && std::ranges::all_of(requiredLevels_, isWon) &&
      GET_CURRENT_ROLE_POWER() >= getRequirePower())
    setState(ACCEPTED);
}
