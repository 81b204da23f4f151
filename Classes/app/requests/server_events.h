#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

namespace Json {
class Value;
}

/// Announcements that the server sends with the player's data: running events, the link to an activity, and whether the
/// play time is measured.
class ServerEvents : public virtual Watchable {
 public:
  void handleEventListRefresh(const Json::Value& reply);

  QZ_PROPERTY(std::string, getActivityEntryURL, setActivityEntryURL);
  QZ_PROPERTY(std::string, getActivityURLName, setActivityURLName);
  QZ_PROPERTY(std::string, getActivityTitle, setActivityTitle);
  QZ_PROPERTY(std::string, getActivityDesc, setActivityDesc);

  // Play time: seconds since the last server time. Every request contains both.
  void startDetectTime();
  void clearTimeDetect();
  float getDetectTime() const { return detectTime_; }
  /// Reads the server's time from a reply, if the reply has it.
  void readServiceTime(const Json::Value& reply);
  QZ_PROPERTY(bool, getIsDetectTimeOpened, setIsDetectTimeOpened);
  QZ_PROPERTY(long, getLastRecordServiceTime, setLastRecordServiceTime);

 private:
  void _detectTimeSchedule(float seconds) { detectTime_ += seconds; }

  float detectTime_ = 0;
};
