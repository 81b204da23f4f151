#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class PromptBox;

/// Opens over the bag when the player uses a card that gives his hero another name.
class QZChangeNameLayer : public QZAlertFrameLayer {
 public:
  static QZChangeNameLayer* create() {
    return makeWith<QZChangeNameLayer>([](auto& window) { return window.initWithFrameSize({306, 148}); });
  }
  bool initWithFrameSize(Size size) override;

 private:
  void rename(Object*);

  Ref<PromptBox> name_;
};
