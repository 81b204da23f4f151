#pragma once
#include "Classes/features/guild/buildings/upgrade.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The window to upgrade a building of the guild. An upgrade takes materials from the warehouse. For a price, it is
/// completed at once.
class QZGuildBuildingUpgradeAlertLayer final : public QZAlertFrameLayer {
 public:
  /// Called when the player has chosen how to upgrade. True means "at once".
  using Chosen = Callback<bool>;

  using QZAlertFrameLayer::init;
  bool init(QZGuildBuildingUpgradeInfo* info, Chosen chosen);

 private:
  void showBuilding();
  void showMaterials();
  void showWays();
  void choose(Object* button);

  Ref<QZGuildBuildingUpgradeInfo> info_;
  Chosen chosen_;
};
