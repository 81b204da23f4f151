#pragma once
#include "Classes/lib/messages/duel_lobby.h"
#include "Classes/ui/windows/alert_layer.h"

/// A window with the player's results in online duels.
class QZOLPKRoleInfoLayer final : public QZAlertLayer {
 public:
  using Info = duel_lobby::QZMsgBodyPlayerInfo;
  static QZOLPKRoleInfoLayer* create(const Info& info) { return make<QZOLPKRoleInfoLayer>(info); }
  using QZAlertLayer::init;
  bool init(const Info& info);
};
