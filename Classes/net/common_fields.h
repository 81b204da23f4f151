#pragma once
#include <json/value.h>

#include <functional>

class QZError;

// What goes along with every request, and what any reply may bring, belongs to many rooms. Each enters
// its own part here, before `main`, in the file that knows about it.

/// A member of every request's body, unless the sender has set it himself.
///   const RequestField session("session", [] { return login().getSession(); });
class RequestField {
 public:
  RequestField(const char* key, std::function<Json::Value()> value);
  static void addAllTo(Json::Value& body);
};

/// Looks at every reply that could be read, whether the server agreed or refused.
class ReplyField {
 public:
  explicit ReplyField(std::function<void(const Json::Value& reply)> read);
  static void readAllOf(const Json::Value& reply);
};

/// Acts on a reply's code, whoever has asked. True when that was all: then nobody else hears of the error, and
/// the handler has ended the wait for the reply.
class ReplyCode {
 public:
  using Handler = std::function<bool(QZError* error)>;
  ReplyCode(int code, Handler handler);
  static bool handle(QZError* error);
};
