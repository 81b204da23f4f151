#pragma once
#include <json/value.h>

#include <functional>

class QZError;

// Fields that all requests and replies have in common. Each module registers its own before `main`, with static objects
// of these types.

/// A field in the body of every request. If the sender has set the same field, that value stays.
///   const RequestField session("session", [] { return login().getSession(); });
class RequestField {
 public:
  RequestField(const char* key, std::function<Json::Value()> value);
  static void addAllTo(Json::Value& body);
};

/// A function that reads its fields from every reply with valid JSON, even if the server has refused the request.
class ReplyField {
 public:
  explicit ReplyField(std::function<void(const Json::Value& reply)> read);
  static void readAllOf(const Json::Value& reply);
};

/// A handler for a reply's error code, whichever manager has sent the request. If it returns true, the request's
/// `QZErrorHandler` isn't called. Then it must also end the waiting indicator.
class ReplyCode {
 public:
  using Handler = std::function<bool(QZError* error)>;
  ReplyCode(int code, Handler handler);
  static bool handle(QZError* error);
};
