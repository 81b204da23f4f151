#pragma once
#include "Classes/ui/buttons/single_button.h"
#include "Classes/ui/windows/alert_frame_layer.h"

class QZPowerBall;
class QZRichTextFormatLabel;

/// A window for adding spirit to the hero's karma: a glass ball fills up, with ten levels to a stage.
class QZSpiritPourWindow : public QZAlertFrameLayer {
 public:
  static QZSpiritPourWindow* create() {
    return makeWith<QZSpiritPourWindow>([](auto& window) { return window.initWithFrameSize({260, 270}); });
  }
  bool initWithFrameSize(Size size) override;
  QZSingleButton* getPourButton() const { return pour_; }  ///< null for a hired hero
  using QZAlertFrameLayer::getCloseButton;

 protected:
  void loadLayerResources() override;

 private:
  void windowWillBeRemoved() override;
  void update();
  void pour(Object*);
  void poured();
  void explain(Object*);

  Ref<Label> quality_;
  Ref<QZRichTextFormatLabel> cost_;
  Ref<QZPowerBall> ball_;
  Ref<Node> glow_, base_;
  Ref<QZSingleButton> pour_, glass_;
};
