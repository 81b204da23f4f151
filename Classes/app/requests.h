#pragma once
#include <string_view>

#include "Classes/lib/game.h"

namespace engine {
class Node;
class Scene;
}  // namespace engine
class QZError;
class QZErrorHandler;

/// Watches every request to the game server: its errors reach the player, its data the managers.
class Requests {
 public:
  enum ErrorAlertType : int { ALERT_OK_CANCEL = 0, ALERT_OK = 1 };

  void registerErrorHandler(std::string_view tag, QZErrorHandler* handler);
  Node* showErrorAlert(QZError* error, bool showClose, ErrorAlertType type);

  /// Sent and not yet answered.
  int getRequestWaitingResponeCnt() const { return waiting_; }
  void setRequestWaitingResponeCnt(int count) { waiting_ = count; }

  /// The server throws the player out: he reads why, and is back at the login or at the very start.
  void kickOutByError(QZError* error);
  bool isGoingToBeKickedOut() const { return false; }

  /// The player's data is uploaded at the next opportunity.
  void needCommitUserData(bool need) { commit_ = need; }
  /// True when there was something to upload; `event` ends the wait.
  bool tryCommitUserDataOnScene(Scene* scene, std::string_view event);
  bool isManagersCacheEmpty() const;

  /// Sends the last request again. Not in a battle, unless forced.
  bool trySendCache(bool force);

 private:
  int waiting_ = 0;
  bool commit_ = false;
};
