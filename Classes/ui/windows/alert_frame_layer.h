#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/self_control_resources_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

/// The base class of most windows: a frame in the middle of a darkened screen, with a round close button. Derived
/// classes add the content, and can override functions that are called when the window closes. The window's delegate
/// then gets tag 0. While the window closes or is disabled, its content gets no touches.
class QZAlertFrameLayer : public QZSelfControlResourcesLayer, public QZBoardProtocol {
 public:
  static QZAlertFrameLayer* createWithFrameSize(Size size) {
    return makeWith<QZAlertFrameLayer>([&](auto& window) { return window.initWithFrameSize(size); });
  }
  virtual bool initWithFrameSize(Size size);

  /// The tag of the mask, and of backgrounds that derived windows add.
  static constexpr int getUselessComponentTag() { return -10000; }

  Size getFrameSize() const { return windowNode_->getContentSize(); }
  void setFrameSize(Size size);
  void addChildToWindow(Node* node) { windowNode_->addChild(node); }
  Node* getChildOfWindowByTag(int tag) const { return windowNode_->getChildByTag(tag); }
  void removeChildFromWindow(int tag) { windowNode_->removeChildByTag(tag); }

  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);
  bool getEnabled() const { return enabled_; }
  void setEnabled(bool enabled);
  virtual void closeWindow();
  void closeClicked(Object*) override { closeWindow(); }

  void onEnter() override;
  void onExit() override;  ///< removes a window that is closing, even if its board is kept

 protected:
  virtual bool canWindowCloseDirectly() { return true; }
  virtual void windowWillBeRemoved() {}
  virtual void windowHasBeenRemoved() {}
  virtual void setEnabled_impl() {}

  virtual Node* createFrameNodeWithFrameSize(Size size);
  virtual void frameNodeSizeChanged(Size size);
  virtual void doLayout();

  Node& getWindowNode() const { return *windowNode_; }
  QZSingleButton& getCloseButton() const { return *closeButton_; }
  /// Positions the window and its frame. Returns the empty node for the ornaments.
  Node& layFrame();

 private:
  void _closingActionsDone() { removeFromParent(); }

  Ref<Node> windowNode_, frameNode_, decorationNode_;
  Ref<QZSingleButton> closeButton_;
  bool enabled_ = true, closing_ = false;
};

/// A window with a golden border.
class QZGoldAlertFrameLayer : public QZAlertFrameLayer {
 public:
  static QZGoldAlertFrameLayer* createWithFrameSize(Size size) {
    return makeWith<QZGoldAlertFrameLayer>([&](auto& window) { return window.initWithFrameSize(size); });
  }

 protected:
  void doLayout() override;
};
