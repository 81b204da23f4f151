#pragma once
#include <map>
#include <set>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/event.h"
#include "Classes/lib/fields.h"

class QZSubLevelData;

/// A level has opened or closed by the clock, or the server has sent other times.
inline constexpr Event<> QZ_EVENT_TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE{"TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE"};

/// When some levels are open: once, from its start to its end, or on certain days of each week. One that lasts for more
/// than a day is open only on those days, too. A day begins at five.
class QZTimeLimitLevelInfo : public Object {
 public:
  static const Fields<QZTimeLimitLevelInfo>& fields();
  void finish(const Json::Value& row, Problems& problems);

  struct Entry {
    static const Fields<Entry>& fields();
    QZCookedNum<int> remainTimes, requiredLevel;  ///< how often he may still enter, and from which role level on
    std::string desc;
  };
  static constexpr time_t kNever = std::numeric_limits<time_t>::max();
  struct State {
    bool isOpen = false;
    time_t nextChange = kNever;
  };

  State stateAt(time_t now) const;
  bool getIsOpen() const;  ///< by the server's clock
  time_t getStartTime() const { return startTime; }
  const std::string& getTimeString() const { return timeString; }  ///< how the player reads it
  /// Null when it doesn't concern that level.
  const Entry* find(int level) const;
  bool isEnterChanceUsedUp(int level) const;

  QZCookedNum<time_t> startTime, endTime;
  std::vector<QZCookedNum<int>> days;  ///< 0 is Sunday
  std::map<int, Entry> levels;
  std::string timeString;
};

/// A level in the list of its place.
struct ListedLevel {
  Ref<const QZSubLevelData> level;
  Ref<const QZTimeLimitLevelInfo> time;  ///< null: it doesn't go by the clock
};

/// The singleton that knows which levels are open only at times, and how often the player may enter them. The server
/// says so with other answers. Where several times concern a level, the one that runs counts, else the first.
class TimeLimits final : public Feature<TimeLimits> {
 public:
  static const std::vector<RequestType> kRequests;

  using Info = Ref<const QZTimeLimitLevelInfo>;
  /// In place of all that there are. One that can't be read is left out.
  void refreshTimeLimitLevelInfo(const Json::Value& list);
  const std::vector<Info>& getTimeLimitLevelInfos() const { return infos_; }
  /// By level.
  void refreshRemainTimes(const Json::Value& times);

  // --- A level
  /// `otherwise`: when no time is known for it.
  bool isTimeLimitLevelOpened(int id, bool otherwise) const;
  int getTimeLimitLevelRemainTimes(int id) const;
  /// False, and why: he can't go in now.
  bool isTimeLimitLevelFitEnterCondition(int id, std::string* reason) const;

  // --- A place
  bool isTimeLimitSuperLevelEmpty(int superId) const;  ///< no time is known for any of its levels
  /// None of its levels can be entered now: all are closed, or he has used up his entries.
  bool isTimeLimitSuperLevelLocked(int superId) const;
  /// Once for each time that it opens: the player should see it, but not whenever he comes by.
  bool isNews(int superId) { return shown_.insert(superId).second; }
  /// What its list shows, from the top: what is open first.
  std::vector<ListedLevel> getTimeLimitLevels(int superId) const;

 private:
  const QZTimeLimitLevelInfo* find(int level) const;
  void changed();
  void watch(float);

  std::vector<Info> infos_;
  std::set<int> shown_;  // places that he has seen opening
  time_t nextChange_ = QZTimeLimitLevelInfo::kNever;
};

inline TimeLimits& timeLimits() { return *TimeLimits::sharedManager(); }
