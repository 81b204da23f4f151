#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/net/error.h"
#include "Classes/net/serializable.h"
#include "Classes/net/waits.h"
#include "engine/net/http_messages.h"

class QZHttpRequest;
struct RequestType;

/// Receives the result of a request. If the delegate is destroyed before the reply comes, it isn't called.
class QZHttpRequestDelegate : public virtual Watchable {
 public:
  virtual void requestFinished(QZHttpRequest*, const HttpResponse&) {}
  virtual void requestFailed(QZHttpRequest*, const HttpResponse&) {}
};

class HttpRequestPlus : public HttpRequest {
  QZ_PROPERTY(int, getErrorCode, setErrorCode);
};

/// A request to one of the game's servers. It can be saved as JSON, to be sent again after a restart.
class QZHttpRequest final : public HttpRequestPlus, public QZSerializableObj {
 public:
  QZ_PROPERTY(Weak<QZErrorHandler>, getErrorHandler, setErrorHandler);
  /// Data for the sender, which gets it back with the reply. The request keeps it alive.
  QZ_PROPERTY(Ref<Object>, getUserData, setUserData);
  QZ_PROPERTY(const RequestType*, getRow, setRow);       ///< row in its manager's table (feature.h), or null
  QZ_PROPERTY(Json::Value, getFields, setFields);        ///< fields of the body that the sender has set
  QZ_PROPERTY(Ref<Question>, getQuestion, setQuestion);  ///< the question that it belongs to (waits.h), or null
  /// Newest change of the player's data before the request; with `UserData`, the newest one that the reply confirms.
  QZ_PROPERTY(unsigned, getLastChange, setLastChange);
  QZ_PROPERTY(unsigned, getRound, setRound);               ///< the sender's round; see `RequestSender::forgetAsked`
  QZ_PROPERTY(bool, isQuiet, setQuiet);                    ///< sent in the background, without a waiting indicator
  QZ_PROPERTY(long long, getTransaction, setTransaction);  ///< transaction number, or 0 (transactions.h)

  /// Ends the wait for a reply that isn't needed any more.
  void endWait();

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;
};
