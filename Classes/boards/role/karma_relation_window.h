#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// A diagram of the karma paths. Its arrows show which path does more damage to another one, and which does less. A tap
/// on a path explains it.
class QZKarmaRelationDescWindow : public QZAlertFrameLayer {
 public:
  static QZKarmaRelationDescWindow* create() {
    return makeWith<QZKarmaRelationDescWindow>([](auto& window) { return window.initWithFrameSize({436, 285.5f}); });
  }
  bool initWithFrameSize(Size size) override;

  // --- For tutorials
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
