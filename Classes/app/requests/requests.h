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

/// Watches every announced request: it is kept to be sent again, and its end reaches whoever cares: good
/// data the managers, errors the handlers of its tag. A Feature announces none: what must not get lost is a deed
/// (owed.h).
class Requests : public QZErrorHandler, public QZHttpRequestDelegate {
 public:
  enum ErrorAlertType : int { ALERT_OK_CANCEL = 0, ALERT_OK = 1 };

  void observeEvents();
  void registerErrorHandler(std::string_view tag, QZErrorHandler* handler);

  /// Once the player has answered, the error's handlers hear how.
  Node* showErrorAlert(QZError* error, bool showClose, ErrorAlertType type);

  /// Sent and not yet answered.
  int getRequestWaitingResponeCnt() const { return waiting_; }
  void setRequestWaitingResponeCnt(int count) { waiting_ = count; }

  /// Sends the last request again. Null when there is none; nor is any sent in a battle, unless forced.
  QZHttpRequest* trySendCache(bool force);

  /// The player's data is uploaded at the next opportunity.
  void needCommitUserData(bool need) { commit_ = need; }
  /// That opportunity. True when an upload went out: `event` ends the wait for it.
  bool tryCommitUserDataOnScene(Scene* scene, std::string_view event);
  /// Whether no manager holds what a save would lose. None ever does.
  bool isManagersCacheEmpty() const { return true; }

  // For requests that name no handler or delegate of their own.
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;
  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;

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
