#pragma once
#include <string_view>

#include "Classes/lib/shared_manager.h"
#include "Classes/net/actions.h"
#include "Classes/net/http_request.h"
#include "Classes/net/response.h"

inline constexpr std::string_view TAG_REQUEST_SAVE_DATA = "REQUEST_SAVE_DATA";

/// Takes requests to the game's servers, enciphered JSON both ways, and reads what every reply has in
/// common. Feature managers describe their requests with a Feature (feature.h) and never come here.
class QZNetWorkManager final : public Object, public QZHttpRequestDelegate, public SharedManager<QZNetWorkManager> {
 public:
  using ACTION = ::ACTION;

  bool init() { return true; }

  /// Ready to be sent: the body with the fields that all requests have. Without a `url` it goes to the action's server.
  QZHttpRequest* newRequestObjWithActionAndJson(const ACTION& action, Json::Value body, std::string_view url,
                                                std::string_view tag) const;

  /// The delegate hears the end, in a later frame. Without one, QZ_EVENT_REQUEST_DONE tells it.
  /// `announce` posts QZ_EVENT_REQUEST_POSTED: then the request can be sent again after an error.
  void send(QZHttpRequest* request, QZHttpRequestDelegate* delegate, bool announce);

  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;

  /// `decipher`: the game's own servers answer so.
  QZNetWorkResponse* getQZResponseFormHttpResponse(QZHttpRequest* request, const HttpResponse& response, bool success,
                                                   bool decipher = true) const;

  /// Null when the server has agreed; `out` is its reply then. Failures in a row throw the player out in the
  /// end, unless they are `quiet`. `handled`: the error has been dealt with, nobody needs to show it.
  QZError* commonResponseAnalysis(QZNetWorkResponse* response, Json::Value& out, bool quiet, bool* handled);

  // --- Public API, unused in this repository
  /// Sends an announced request (announced_requests.cpp).
  void sendJsonValueWithAction(const ACTION& action, Json::Value body, std::string_view url, std::string_view tag,
                               QZErrorHandler* errorHandler);

 private:
  QZError* linkError(const QZNetWorkResponse& response, bool quiet);

  int failuresInRow_ = 0;
};
