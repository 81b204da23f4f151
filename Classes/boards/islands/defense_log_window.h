#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class QZListTableCell;

/// The log of attacks on the player's islands. The player can fight some of the attackers in return.
class QZSnatchWarLogLayer final : public QZAlertFrameLayer {
 public:
  using Avenge = Callback<int, const std::string&>;  ///< receives the attacker's id and name

  static QZSnatchWarLogLayer* create(Avenge avenge) { return make<QZSnatchWarLogLayer>(std::move(avenge)); }
  using QZAlertFrameLayer::init;
  bool init(Avenge avenge);

 private:
  Avenge avenge_;
};
