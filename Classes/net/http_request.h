#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/net/error.h"
#include "Classes/net/serializable.h"
#include "Classes/net/waits.h"
#include "engine/net/http_messages.h"

class QZHttpRequest;
struct RequestType;

/// Hears how its requests ended. One that has died meanwhile is simply not told.
class QZHttpRequestDelegate : public virtual Watchable {
 public:
  virtual void requestFinished(QZHttpRequest*, const HttpResponse&) {}
  virtual void requestFailed(QZHttpRequest*, const HttpResponse&) {}
};

class HttpRequestPlus : public HttpRequest {
  QZ_PROPERTY(int, getErrorCode, setErrorCode);
};

/// A request to one of the game's servers. As JSON it outlives the program, to be sent again.
class QZHttpRequest final : public HttpRequestPlus, public QZSerializableObj {
 public:
  QZ_PROPERTY(Weak<QZErrorHandler>, getErrorHandler, setErrorHandler);
  /// The sender's own business: it comes back with the answer. Lives as long as the request.
  QZ_PROPERTY(Ref<Object>, getUserData, setUserData);
  QZ_PROPERTY(const RequestType*, getRow, setRow);       ///< of its manager's table (feature.h); null for others
  QZ_PROPERTY(Json::Value, getFields, setFields);        ///< that make it this request, in its body among others
  QZ_PROPERTY(Ref<Question>, getQuestion, setQuestion);  ///< whose answer somebody waits for (waits.h), or null
  QZ_PROPERTY(unsigned, getLastChange, setLastChange);   ///< of the player's data that it brings along
  QZ_PROPERTY(unsigned, getRound, setRound);             ///< of its sender, who may have begun anew since
  QZ_PROPERTY(bool, isQuiet, setQuiet);                  ///< sent in the background: nobody waits because of it
  QZ_PROPERTY(long long, getTransaction,
              setTransaction);  ///< its number if it `Spends` or is `Grants` (transactions.h), else 0

  /// Its answer comes too late for anybody.
  void letGo();

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;
};
