#pragma once
#include <functional>
#include <string_view>

#include "Classes/net/http_request.h"

namespace engine {
class Node;
class Scene;
}  // namespace engine
class QZNetWorkResponse;

inline constexpr std::string_view TAG_REQUEST_APP_INFO_FROM_APPSTORE = "REQUEST_APP_INFO_FROM_APPSTORE";
inline constexpr std::string_view TAG_REQUEST_SERVER_INFO = "REQUEST_SERVER_INFO";

/// Counts open requests, uploads changed data, and shows errors. Announced requests are described in
/// announced_requests.cpp.
class Requests : public QZErrorHandler, public QZHttpRequestDelegate {
 public:
  enum ErrorAlertType : int { ALERT_OK_CANCEL = 0, ALERT_OK = 1 };

  void observeEvents();
  void registerErrorHandler(std::string_view tag, QZErrorHandler* handler);

  /// Shows an alert with the error. The player's choice is passed to the error's handlers.
  Node* showErrorAlert(QZError* error, bool showClose, ErrorAlertType type);

  /// Requests without a reply so far. Those in the background don't count.
  int getRequestWaitingResponeCnt() const { return waiting_; }
  void setRequestWaitingResponeCnt(int count) { waiting_ = count; }

  /// Sets whether the player's data is uploaded at the next call of `tryCommitUserDataOnScene`.
  void needCommitUserData(bool need) { commit_ = need; }
  /// Uploads the player's data if that was requested. Returns true if an upload has begun: `event` will end its waiting
  /// indicator.
  bool tryCommitUserDataOnScene(Scene* scene, std::string_view event);

  // Used for announced requests without an error handler, and for requests with the game as their delegate.
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;
  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;

  // --- Public API, unused in this repository
  /// Sends the last announced request again. Returns null if there is none. Without `force`, it also returns null
  /// during a fight or the start-up.
  QZHttpRequest* trySendCache(bool force);
  /// Returns whether no manager has unsaved data that an upload would miss. Always true here.
  bool isManagersCacheEmpty() const { return true; }

 private:
  void _requestDidPosted(QZHttpRequest* request);
  void _requestDidFinished(QZNetWorkResponse* response);
  void _requestDataDidHandled(QZNetWorkResponse* response);
  void _bagInfoChanged(Object*);
  void _roleInfoChanged(Object*);
  void _petsInfoChanged(Object*);
  void throwError(QZError* error);
  void forgetCache(const std::string& tag);

  int waiting_ = 0;
  bool commit_ = false;
};
