/*
 * Reads announcements and the server's time from replies, and measures the seconds since that
 * time. Each accepted time restarts the measurement while it is switched on, and later requests
 * report both values. `handleEventListRefresh` sets the switch.
 */
#include "Classes/app/requests/server_events.h"

#include "Classes/app/global_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/net/common_fields.h"
#include "engine/stage/director.h"

namespace {

const RequestField kFields[] = {
    {"gametime", [] { return Json::Value(game().getDetectTime()); }},
    {"lastservicetime", [] { return Json::Value(Json::Int64(game().getLastRecordServiceTime())); }}};
const ReplyField kServiceTime([](const Json::Value& reply) { game().readServiceTime(reply); });

}  // namespace

void ServerEvents::readServiceTime(const Json::Value& reply) {
  const long time = getLongValueFromJson(reply["servicetime"], 0);
  // A missing time is read as 0, and leaves the clock and the measurement unchanged.
  if (time <= 0) return;
  qzUpdateServerTimeStamp(time);
  // The server clock above is set even while the measurement is off.
  if (!getIsDetectTimeOpened()) return;
  setLastRecordServiceTime(time);
  startDetectTime();
}

void ServerEvents::handleEventListRefresh(const Json::Value& reply) {
  int running = 0;
  // Collects single bits: [1, 4, 3] gives 5, because 3 isn't one of the accepted values.
  for (const Json::Value& event : reply["eventlist"])
    if (const int bit = getIntValueFromJson(event, 0); bit == 1 || bit == 2 || bit == 4) running |= bit;
  playerRecord().setPointEventId(running);

  if (const Json::Value& entry = reply["activityentry"]; entry.isObject()) {
    if (entry.isMember("url")) {
      setActivityEntryURL(getStringValueFromJson(entry["url"]));
      setActivityURLName(getStringValueFromJson(entry["urlname"]));
    }
    setActivityTitle(getStringValueFromJson(entry["title"]));
    setActivityDesc(getStringValueFromJson(entry["desc"]));
  }

  // Must come before `readServiceTime`, which checks the switch. Without the field, the previous
  // setting remains.
  if (reply.isMember("opendetecttime")) setIsDetectTimeOpened(getIntValueFromJson(reply["opendetecttime"], 0) != 0);
  if (getIsDetectTimeOpened()) return readServiceTime(reply);
  clearTimeDetect();
  setLastRecordServiceTime(0);
}

void ServerEvents::startDetectTime() {
  detectTime_ = 0;
  director().getScheduler()->schedule(&game(), &ServerEvents::_detectTimeSchedule);
}

void ServerEvents::clearTimeDetect() {
  detectTime_ = 0;
  director().getScheduler()->cancel(&game(), &ServerEvents::_detectTimeSchedule);
}
