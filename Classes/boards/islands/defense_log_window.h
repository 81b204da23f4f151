#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class QZListTableCell;

/// Who has attacked the player's islands. He may pay some of them back.
class QZSnatchWarLogLayer final : public QZAlertFrameLayer {
 public:
  using Avenge = Callback<int, const std::string&>;  ///< the attacker, and what he is called

  static QZSnatchWarLogLayer* create(Avenge avenge) { return make<QZSnatchWarLogLayer>(std::move(avenge)); }
  using QZAlertFrameLayer::init;
  bool init(Avenge avenge);

 private:
  Avenge avenge_;
};
