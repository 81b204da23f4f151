#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

class QZArtifactDisplayLayer;

/// The board of the hero's artifact: its picture and attributes on the left, upgrades on the right. During a fight the
/// player can only view and mount it.
class QZArtifactInfoBoardLayer : public QZBoardFrameLayer {
 public:
  static QZArtifactInfoBoardLayer* create() { return make<QZArtifactInfoBoardLayer>(); }
  bool init() override;

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;
  void updateContent_impl(const QZError* error) override;
  const char* getTabNavigatorActiveBgImg() override { return "tab_active_bg_blue.png"; }
  const char* getTabNavigatorInActiveBgImg() override { return "tab_inactive_bg_blue.png"; }

 private:
  Ref<QZArtifactDisplayLayer> display_;
};
