#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

/// The player's missions, a tab for each kind; the stories only once there are any.
class QZMissionBoardLayer final : public QZBoardFrameLayer {
 public:
  static QZMissionBoardLayer* create() { return make<QZMissionBoardLayer>(); }

 private:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;
  bool requestContentUpdate_impl(bool& needWait) override;
  void updateContent_impl(const QZError* error) override;
  Size getTabContentLayerSize() override { return {417, 230}; }
  Point getTabNavigatorPos() override;
  const char* getTabNavigatorActiveBgImg() override { return "tab_active_bg_l.png"; }
  const char* getTabNavigatorInActiveBgImg() override { return "tab_inactive_bg_l.png"; }
};
