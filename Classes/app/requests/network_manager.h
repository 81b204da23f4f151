#pragma once
#include <string_view>

#include "Classes/lib/shared_manager.h"
#include "Classes/net/actions.h"
#include "Classes/net/http_request.h"
#include "Classes/net/response.h"

inline constexpr std::string_view TAG_REQUEST_SAVE_DATA = "REQUEST_SAVE_DATA";

/// Sends requests to the game's servers as encrypted JSON, decrypts the replies, and finds their errors. Managers use
/// it through their base class `Feature` (feature.h).
class QZNetWorkManager final : public Object, public QZHttpRequestDelegate, public SharedManager<QZNetWorkManager> {
 public:
  using ACTION = ::ACTION;

  bool init() { return true; }

  /// Creates a request, and adds the fields that all requests have. Without a `url`, it goes to the action's server.
  QZHttpRequest* newRequestObjWithActionAndJson(const ACTION& action, Json::Value body, std::string_view url,
                                                std::string_view tag) const;

  /// Sends a request. The delegate gets the result in a later frame. Without a delegate, QZ_EVENT_REQUEST_DONE is
  /// posted.
  /// `announce` also posts QZ_EVENT_REQUEST_POSTED, so that the request can be sent again after an error.
  void send(QZHttpRequest* request, QZHttpRequestDelegate* delegate, bool announce);

  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;

  /// Creates a response from a reply. With `decipher`, decrypts it: the game's own servers encrypt their replies.
  QZNetWorkResponse* getQZResponseFormHttpResponse(QZHttpRequest* request, const HttpResponse& response, bool success,
                                                   bool decipher = true) const;

  /// Returns the error of a reply, or null if the request has succeeded. In that case, `out` contains the reply.
  /// Several failed connections in a row kick the player out; failures of `quiet` requests aren't counted. Sets
  /// `handled` to true if the caller needn't show the error.
  QZError* commonResponseAnalysis(QZNetWorkResponse* response, Json::Value& out, bool quiet, bool* handled);

  // --- Public API, unused in this repository
  /// Sends an announced request (announced_requests.cpp).
  void sendJsonValueWithAction(const ACTION& action, Json::Value body, std::string_view url, std::string_view tag,
                               QZErrorHandler* errorHandler);

 private:
  QZError* linkError(const QZNetWorkResponse& response, bool quiet);

  int failuresInRow_ = 0;
};
