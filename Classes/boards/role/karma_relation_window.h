#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// The paths of karma in a circle, with arrows to those that each of them hurts more, and from those that hurt it less.
/// A tap on one explains it.
class QZKarmaRelationDescWindow : public QZAlertFrameLayer {
 public:
  static QZKarmaRelationDescWindow* create() {
    return makeWith<QZKarmaRelationDescWindow>([](auto& window) { return window.initWithFrameSize({436, 285.5f}); });
  }
  bool initWithFrameSize(Size size) override;

  // --- For lessons
  QZSingleButton* getFirstPath() const { return firstPath_; }
  using QZAlertFrameLayer::getCloseButton;

 protected:
  void loadLayerResources() override;

 private:
  void drawCircle(Node& circle);
  void drawGods(Node& circle);
  QZSingleButton* path(int path);
  void explain(Object* sender);
  void windowWillBeRemoved() override;

  Ref<QZSingleButton> firstPath_;
};
