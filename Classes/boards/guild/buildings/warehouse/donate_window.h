#pragma once
#include "Classes/ui/windows/alert_layer.h"

namespace engine {
class Slider;
}
class QZGiftCell;

/// How many of a material he gives to his guild, and what he gets for them.
///   showOver(*this, DonateWindow::create(material, {this, &WarehousePage::renewBoard}));
class DonateWindow final : public QZAlertLayer {
 public:
  /// Null when the guild doesn't need it. `answered`: he has given something, or has read why not.
  static DonateWindow* create(int material, Callback<> answered) { return make<DonateWindow>(material, answered); }
  using QZAlertLayer::init;
  bool init(int material, const Callback<>& answered);

 private:
  int getAmount() const;
  void amountChanged(Object*);
  void donate(Object*);

  int material_ = 0;
  Callback<> answered_;
  Ref<Slider> slider_;
  Ref<Label> amount_;
  std::vector<Ref<QZGiftCell>> rewards_;
};
