/*
 * Creates, reads and writes the revisions of saved data, and uses them to decide whether kept data
 * follows the server's save.
 */
#include "Classes/account/revision.h"

#include <random>

#include "Classes/lib/json.h"

long long Revision::newSession() {
  constexpr long long kLast = 1LL << 53;  // JSON readers may take the number as a double
  std::random_device chance;              // the game's own random numbers can repeat after a start
  // Starts at 1, because session 0 stands for data of earlier versions.
  return std::uniform_int_distribution<long long>(1, kLast)(chance);
}

Revision Revision::of(const Json::Value& json) {
  if (!json.isObject()) return {.change = getLongValueFromJson(json, 0)};
  return {getLongValueFromJson(json["session"], 0), getLongValueFromJson(json["change"], 0)};
}

Json::Value Revision::write() const {
  Json::Value json;
  json["session"] = Json::Int64(session);
  json["change"] = Json::Int64(change);
  return json;
}

const Json::Value& revisionOf(const Json::Value& body) {
  const Json::Value& data = body.isObject() ? body["savedata"] : Json::Value::nullSingleton();
  return data.isObject() ? data["revision"] : Json::Value::nullSingleton();
}

bool continuesSave(const Json::Value& kept, const Json::Value& saved) {
  const Json::Value& own = revisionOf(kept);
  const Revision last = Revision::of(revisionOf(saved));
  // If the server has session 7, change 5, then 7/6 passes, and so does session 9 with "before"
  // 7/5, but not with 7/4. A plain number has no "before", hence the type check.
  return Revision::of(own).includes(last) || (own.isObject() && Revision::of(own["before"]) == last);
}
