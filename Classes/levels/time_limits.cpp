/*
 * Keeps the opening periods sent by the server and works out from them which levels can be entered
 * now. Role data and replies arrive through the two registered readers, which refill infos_ or its
 * entry counts. Both ways end in changed(), which finds the nearest moment at which a period opens
 * or closes, and watch() calls it again once the server's clock has got there. The queries compute
 * their answer from infos_ and the current time, with QZTimeLimitLevelInfo::stateAt deciding for a
 * single period.
 */
#include "Classes/levels/time_limits.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/net/common_fields.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

namespace {

constexpr const char *kTimes = "timelimitlevel", *kEntries = "levelremaintimes";

const RoleMember times({.key = kTimes, .order = 40, .beside = true, .read = [](const Json::Value& list) {
                          timeLimits().refreshTimeLimitLevelInfo(list);
                          return true;
                        }});

// The periods come before the entries. If a reply has both, the other order would write the counts
// into periods that are then thrown away.
const ReplyField news([](const Json::Value& reply) {
  if (reply.isMember(kTimes)) timeLimits().refreshTimeLimitLevelInfo(reply[kTimes]);
  if (reply.isMember(kEntries)) timeLimits().refreshRemainTimes(reply[kEntries]);
});

constexpr int kWeek = 7;

/// The game day that contains a moment.
struct Day {
  explicit Day(time_t moment) {
    // Moves the start of the game day to midnight, so that the calendar gives the right day:
    // Monday 03:00 becomes Sunday 22:00 and counts as Sunday.
    moment -= kBegins * 3600;
    localtime_r(&moment, &parts);
  }
  /// Returns the start of a later day.
  time_t start(int later) const {
    // The day may lie beyond the end of the month, since mktime carries it over: January 30 and 3
    // days later is January 33, which becomes February 2.
    tm begins{.tm_hour = kBegins, .tm_mday = parts.tm_mday + later, .tm_mon = parts.tm_mon, .tm_year = parts.tm_year};
    // Lets mktime find out whether summer time applies on that day. A fixed value could shift the
    // start by an hour.
    begins.tm_isdst = -1;
    return std::mktime(&begins);
  }
  static constexpr int kBegins = 5;  // hour of the day
  tm parts{};
};

}  // namespace

const std::vector<RequestType> TimeLimits::kRequests;

const Fields<QZTimeLimitLevelInfo::Entry>& QZTimeLimitLevelInfo::Entry::fields() {
  static const Fields<Entry> rows{
      {"remaintimes", &Entry::remainTimes}, {"desc", &Entry::desc, IfPresent}, {"lvrequired", &Entry::requiredLevel}};
  return rows;
}

const Fields<QZTimeLimitLevelInfo>& QZTimeLimitLevelInfo::fields() {
  using T = QZTimeLimitLevelInfo;
  static const Fields<T> rows{{"start", &T::startTime},
                              {"end", &T::endTime},
                              {"days", &T::days},
                              {"levels", &T::levels},
                              {"timestr", &T::timeString, IfPresent}};
  return rows;
}

void QZTimeLimitLevelInfo::finish(const Json::Value&, Problems& problems) {
  // The text begins with a colon because refreshTimeLimitLevelInfo puts it behind the words of its
  // log line.
  if ((startTime == 0) != (endTime == 0)) problems.push_back(": start and end belong together");
  std::erase_if(days, [](int day) { return day < 0 || day >= kWeek; });
}

// Returns whether the period is open at `now`, and the next moment at which to look again. A start
// of 0 means no outer limits. Otherwise the end itself no longer belongs to the period, and after
// it nothing changes any more.
QZTimeLimitLevelInfo::State QZTimeLimitLevelInfo::stateAt(time_t now) const {
  constexpr time_t kLongestAtOnce = kSecondsPerDay;
  const bool isForEver = startTime == 0;
  if (!isForEver && now < startTime) return {false, startTime};
  if (!isForEver && now >= endTime) return {};
  const time_t end = isForEver ? kNever : endTime.raw();
  // A period of up to a day is one single opening, so its weekdays are ignored.
  if (!isForEver && end - startTime <= kLongestAtOnce) return {true, end};

  const Day today(now);
  // The remainder wraps the week: Friday is 5, and three days later 8 % 7 gives 1, Monday.
  const auto isListed = [&](int later) {
    return std::find(days.begin(), days.end(), (today.parts.tm_wday + later) % kWeek) != days.end();
  };
  const bool isOpen = isListed(0);
  // Looks for the first day that differs from today. With days 6 and 0 on a Saturday, Sunday is
  // the same and Monday differs, so it is open until Monday at five, or until the end if that is
  // earlier.
  for (int later = 1; later <= kWeek; ++later)
    if (isListed(later) != isOpen) return {isOpen, std::min(end, today.start(later))};
  // All weekdays are alike here: either each is listed and only the end closes the period, or none
  // is and it stays closed.
  return {isOpen, isOpen ? end : kNever};
}

bool QZTimeLimitLevelInfo::getIsOpen() const { return stateAt(qzGetServerNow()).isOpen; }

const QZTimeLimitLevelInfo::Entry* QZTimeLimitLevelInfo::find(int level) const { return findAt(levels, level); }

// A level that isn't in this period counts as not used up.
bool QZTimeLimitLevelInfo::isEnterChanceUsedUp(int level) const {
  const Entry* entry = find(level);
  return entry && entry->remainTimes <= 0;
}

// --- Data from the server

void TimeLimits::refreshTimeLimitLevelInfo(const Json::Value& list) {
  infos_.clear();
  // Anything but an array becomes an empty list, so all periods are gone afterwards.
  for (const Json::Value& one : list.isArray() ? list : Json::Value()) {
    const Ref<QZTimeLimitLevelInfo> info = fresh<QZTimeLimitLevelInfo>();
    Problems problems;
    QZTimeLimitLevelInfo::fields().read(one, *info, problems);
    for (const std::string& problem : problems) logError("a level's opening time" + problem);
    if (problems.empty()) infos_.emplace_back(info);
  }
  changed();
}

void TimeLimits::refreshRemainTimes(const Json::Value& times) {
  if (!times.isObject()) return;
  // The keys are level ids as text. A level that isn't mentioned keeps its count, and one in
  // several periods gets the new count in each. The cast is needed because infos_ holds its
  // periods as const.
  for (const auto& info : infos_)
    for (auto& [level, entry] : const_cast<QZTimeLimitLevelInfo&>(*info).levels)
      if (const Json::Value& left = times[std::to_string(level)]; !left.isNull())
        entry.remainTimes = getIntValueFromJson(left, 0);
  changed();
}

/// Finds the time of the next change, and checks each second whether it has come.
void TimeLimits::changed() {
  nextChange_ = QZTimeLimitLevelInfo::kNever;
  for (const auto& info : infos_) nextChange_ = std::min(nextChange_, info->stateAt(qzGetServerNow()).nextChange);
  // Forgets places that have locked again, so that isNews reports their next opening.
  std::erase_if(shown_, [this](int place) { return isTimeLimitSuperLevelLocked(place); });
  Scheduler* clock = director().getScheduler();
  if (nextChange_ == QZTimeLimitLevelInfo::kNever)
    clock->cancelAll(this);
  else
    clock->schedule(this, &TimeLimits::watch, {.interval = 1});
  // Comes last, so that listeners who ask back find the new state.
  post(QZ_EVENT_TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE);
}

void TimeLimits::watch(float) {
  // The new nextChange_ lies after the current time, so a change is announced once and not again
  // each second.
  if (qzGetServerNow() >= nextChange_) changed();
}

// --- Levels

const QZTimeLimitLevelInfo* TimeLimits::find(int level) const {
  const QZTimeLimitLevelInfo* first = nullptr;
  for (const auto& info : infos_) {
    if (!info->find(level)) continue;
    if (info->getIsOpen()) return info;
    if (!first) first = info;
  }
  return first;
}

bool TimeLimits::isTimeLimitLevelOpened(int id, bool otherwise) const {
  const auto* info = find(id);
  return info ? info->getIsOpen() : otherwise;
}

int TimeLimits::getTimeLimitLevelRemainTimes(int id) const {
  const auto* info = find(id);
  // The inner find can't fail, since the outer one returns a period that contains the level. A
  // result of 0 can also mean that there is no period.
  return info ? info->find(id)->remainTimes.raw() : 0;
}

bool TimeLimits::isTimeLimitLevelFitEnterCondition(int id, std::string* reason) const {
  const auto refuse = [&](const char* why) {
    if (reason) *reason = why;
    return false;
  };
  const auto* level = gameData().getData<QZSubLevelData>(id);
  // Without a period, a level is closed only if its table row demands one. A level without a table
  // row counts as open.
  if (!isTimeLimitLevelOpened(id, !level || !level->time_limit_open)) return refuse("暂未开放");
  const auto* info = find(id);
  if (!info) return true;
  const Hero* hero = player().getHero();
  if ((hero ? hero->getLevel() : 1) < info->find(id)->requiredLevel) return refuse("角色等级不足");
  return !info->isEnterChanceUsedUp(id) || refuse("挑战次数已用完");
}

// --- Places

bool TimeLimits::isTimeLimitSuperLevelEmpty(int superId) const { return getTimeLimitLevels(superId).empty(); }

// A place without any time-limited level counts as locked too, since none_of is true for an empty
// list.
bool TimeLimits::isTimeLimitSuperLevelLocked(int superId) const {
  const auto levels = getTimeLimitLevels(superId);
  return std::none_of(levels.begin(), levels.end(), [](const ListedLevel& one) {
    return one.time->getIsOpen() && !one.time->isEnterChanceUsedUp(static_cast<int>(one.level->id));
  });
}

// Goes through the table rows from the last to the first. A level in two periods is listed twice.
std::vector<ListedLevel> TimeLimits::getTimeLimitLevels(int superId) const {
  std::vector<ListedLevel> all;
  if (const auto* place = gameData().getData<QZLevelData>(superId))
    for (auto level = place->sublevels.rbegin(); level != place->sublevels.rend(); ++level)
      for (const auto& info : infos_)
        if (info->find(static_cast<int>((*level)->id))) all.push_back({*level, info});
  // Open levels are ordered by start, those without a start first. Closed ones share the highest
  // rank, and the stable sort keeps their order from top to bottom.
  const auto rank = [](const ListedLevel& one) {
    return one.time->getIsOpen() ? one.time->getStartTime() : QZTimeLimitLevelInfo::kNever;
  };
  std::stable_sort(all.begin(), all.end(), [&](auto& one, auto& other) { return rank(one) < rank(other); });
  return all;
}
