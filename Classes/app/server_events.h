#pragma once
#include <json/value.h>

#include <string>

/// What the server announces with the player's data: running events, an activity's entry, and whether
/// the play time is to be measured.
class ServerEvents {
 public:
  void handleEventListRefresh(const Json::Value& reply);

  const std::string& getActivityEntryURL() const { return entryURL_; }
  void setActivityEntryURL(std::string url) { entryURL_ = std::move(url); }
  const std::string& getActivityURLName() const { return urlName_; }
  void setActivityURLName(std::string name) { urlName_ = std::move(name); }
  const std::string& getActivityTitle() const { return title_; }
  void setActivityTitle(std::string title) { title_ = std::move(title); }
  const std::string& getActivityDesc() const { return desc_; }
  void setActivityDesc(std::string desc) { desc_ = std::move(desc); }

  // The game clock: seconds of play since the last server time; goes out with every request.
  void startDetectTime();
  void clearTimeDetect();
  float getDetectTime() const { return detectTime_; }
  bool getIsDetectTimeOpened() const { return detecting_; }
  void setIsDetectTimeOpened(bool opened) { detecting_ = opened; }
  long getLastRecordServiceTime() const { return lastServiceTime_; }
  void setLastRecordServiceTime(long time) { lastServiceTime_ = time; }

 private:
  void _detectTimeSchedule(float seconds) { detectTime_ += seconds; }

  std::string entryURL_, urlName_, title_, desc_;
  float detectTime_ = 0;
  bool detecting_ = false;
  long lastServiceTime_ = 0;
};
