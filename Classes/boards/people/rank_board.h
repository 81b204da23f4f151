#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

/// Who is first on this server: by level, strength, duels and pets; and what rare gift packs have brought to whom.
class QZRankBoardLayer final : public QZBoardFrameLayer {
 public:
  static QZRankBoardLayer* create() { return make<QZRankBoardLayer>(); }
  bool init() override;

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;
  bool requestContentUpdate_impl(bool& needWait) override;
  Size getTabContentLayerSize() override { return {433, 213}; }
  Point getTabNavigatorPos() override;

 private:
  void openGuide(Object*);
};
