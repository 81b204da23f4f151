#pragma once
#include "Classes/features/guild/buildings/upgrade.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// What it takes to raise a building of the guild: materials from its warehouse, or points to have it at once.
class QZGuildBuildingUpgradeAlertLayer final : public QZAlertFrameLayer {
 public:
  /// How he wants it raised. The window closes then.
  using Chosen = Callback<bool>;  // at once?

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
