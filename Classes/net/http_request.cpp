/*
 * Saves a request as JSON, restores it, and ends its wait. The JSON holds the method, body,
 * address, tag and headers, but not the handler, user data, row or question. Restoring validates
 * first, so rejected JSON leaves the object unchanged.
 */
#include "Classes/net/http_request.h"

#include "Classes/lib/game_events.h"

void QZHttpRequest::endWait() {
  if (getQuestion()) events().post(QZ_EVENT_GO_ON);
  // Without a question, a second call posts no event.
  setQuestion(nullptr);
}

Json::Value QZHttpRequest::serializedJsonValue() const {
  Json::Value json;
  json["requesttype"] = static_cast<int>(method);
  json["requestdata"] = body;
  json["requestdatasize"] = Json::UInt64(body.size());
  json["requesturl"] = url;
  json["requesttag"] = tag;
  json["requestheaders"] = Json::arrayValue;
  for (const auto& line : headers) json["requestheaders"].append(line);
  return json;
}

bool QZHttpRequest::isValidData(const Json::Value& json) const {
  // In a const value a missing key reads as null, so it fails its type check.
  if (!json.isObject() || !json["requesttype"].isIntegral() || !json["requestheaders"].isArray()) return false;
  for (const char* text : {"requestdata", "requesturl", "requesttag"})
    if (!json[text].isString()) return false;
  return true;
}

bool QZHttpRequest::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  // Any number other than that of `get` becomes `post`.
  method = json["requesttype"] == static_cast<int>(Method::get) ? Method::get : Method::post;
  body = json["requestdata"].asString();  // ignores "requestdatasize": the string has its own length
  url = json["requesturl"].asString();
  tag = json["requesttag"].asString();
  headers.clear();
  for (const auto& line : json["requestheaders"])
    if (line.isString()) headers.push_back(line.asString());
  return true;
}
