#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

/// A window on paper, with an ornament in each corner. It reports 0 when it closes.
class PaperWindow : public QZAlertFrameLayer {
 public:
  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);

 protected:
  Node* createFrameNodeWithFrameSize(Size size) override;
  void doLayout() override;
  void windowWillBeRemoved() override;
};
