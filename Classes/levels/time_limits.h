#pragma once
#include <map>
#include <set>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/event.h"
#include "Classes/lib/fields.h"

class QZSubLevelData;

/// A level has opened or closed because of the time, or the server has sent other times or entries.
inline constexpr Event<> QZ_EVENT_TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE{"TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE"};

/// When a group of levels is open: once, for at most a day, or on certain days of each week. These days can be limited
/// to a longer period. A day begins at five o'clock.
class QZTimeLimitLevelInfo : public Object {
 public:
  static const Fields<QZTimeLimitLevelInfo>& fields();
  void finish(const Json::Value& row, Problems& problems);

  struct Entry {
    static const Fields<Entry>& fields();
    QZCookedNum<int> remainTimes, requiredLevel;  ///< entries left, and the role level needed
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
  const std::string& getTimeString() const { return timeString; }  ///< text for the player
  /// Returns null if this period doesn't contain the level.
  const Entry* find(int level) const;
  bool isEnterChanceUsedUp(int level) const;

  QZCookedNum<time_t> startTime, endTime;
  std::vector<QZCookedNum<int>> days;  ///< 0: Sunday
  std::map<int, Entry> levels;
  std::string timeString;
};

/// A level in the list of its place.
struct ListedLevel {
  Ref<const QZSubLevelData> level;
  Ref<const QZTimeLimitLevelInfo> time;  ///< null: no time limit
};

/// The levels that are only open at certain times, and how often the player may enter them. Various replies of the
/// server contain this data. If several periods contain a level, the current one counts, otherwise the first.
class TimeLimits final : public Feature<TimeLimits> {
 public:
  static const std::vector<RequestType> kRequests;

  using Info = Ref<const QZTimeLimitLevelInfo>;
  /// Replaces all periods. Invalid ones are left out.
  void refreshTimeLimitLevelInfo(const Json::Value& list);
  const std::vector<Info>& getTimeLimitLevelInfos() const { return infos_; }
  /// Updates the remaining entries of each level.
  void refreshRemainTimes(const Json::Value& times);

  // --- Levels
  /// `otherwise`: result if there is no period for the level.
  bool isTimeLimitLevelOpened(int id, bool otherwise) const;
  int getTimeLimitLevelRemainTimes(int id) const;
  /// Returns false and the reason if the level can't be entered now.
  bool isTimeLimitLevelFitEnterCondition(int id, std::string* reason) const;

  // --- Places
  bool isTimeLimitSuperLevelEmpty(int superId) const;  ///< none of its levels has a time limit
  /// Returns false if one of its levels with a time limit is open, and entries are left.
  bool isTimeLimitSuperLevelLocked(int superId) const;
  /// Returns true once for each opening of a place, so that it is announced only once.
  bool isNews(int superId) { return shown_.insert(superId).second; }
  /// Returns the levels of a place that have a time limit, from top to bottom: open ones first.
  std::vector<ListedLevel> getTimeLimitLevels(int superId) const;

 private:
  const QZTimeLimitLevelInfo* find(int level) const;
  void changed();
  void watch(float);

  std::vector<Info> infos_;
  std::set<int> shown_;  // places whose opening was already shown
  time_t nextChange_ = QZTimeLimitLevelInfo::kNever;
};

inline TimeLimits& timeLimits() { return *TimeLimits::sharedManager(); }
