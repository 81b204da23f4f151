#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// A window with a paper background and an ornament in each corner.
class PaperWindow : public QZAlertFrameLayer {
 protected:
  Node* createFrameNodeWithFrameSize(Size size) override;
  void doLayout() override;
};
