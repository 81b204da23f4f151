#pragma once
#include "Classes/ui/windows/alert_layer.h"

namespace engine {
class Slider;
}
class QZGiftCell;

/// The window to donate a material to the guild. It shows the rewards for the selected amount.
///   showOver(*this, DonateWindow::create(material, {this, &WarehousePage::noticeSuperBoardToUpdateContent}));
class DonateWindow final : public QZAlertLayer {
 public:
  /// Returns null if the guild doesn't need the material. `answered` is called after the server's reply, even if that
  /// is an error.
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
