#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

namespace Json {
class Value;
}

/// What the server announces with the player's data: running events, the entry of an activity, and
/// whether the play time is to be measured.
class ServerEvents : public virtual Watchable {
 public:
  void handleEventListRefresh(const Json::Value& reply);

  QZ_PROPERTY(std::string, getActivityEntryURL, setActivityEntryURL);
  QZ_PROPERTY(std::string, getActivityURLName, setActivityURLName);
  QZ_PROPERTY(std::string, getActivityTitle, setActivityTitle);
  QZ_PROPERTY(std::string, getActivityDesc, setActivityDesc);

  // The game clock: seconds of play since the last server time. Both go out with every request.
  void startDetectTime();
  void clearTimeDetect();
  float getDetectTime() const { return detectTime_; }
  /// Every reply may bring the server's time.
  void readServiceTime(const Json::Value& reply);
  QZ_PROPERTY(bool, getIsDetectTimeOpened, setIsDetectTimeOpened);
  QZ_PROPERTY(long, getLastRecordServiceTime, setLastRecordServiceTime);

 private:
  void _detectTimeSchedule(float seconds) { detectTime_ += seconds; }

  float detectTime_ = 0;
};
