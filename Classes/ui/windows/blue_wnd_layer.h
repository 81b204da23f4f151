/*
 * Declares a window that loads its own sprite sheets and takes its look and opening animation from
 * a set of style bits. The style and size passed to the factory go to initWithBaseStyle, and
 * strong references keep the window's parts. The two transition callbacks end the window's phases:
 * one gives the content its touches back, the other takes the window off its parent.
 */
#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/self_control_resources_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

class QZScale9WithShadingSprite;

/// The blue window of the title screen. Positions in it are relative to its centre.
class QZBlueWndLayer : public QZSelfControlResourcesLayer, public QZBoardProtocol {
 public:
  // Each value is a separate bit, so styles combine with |: 0x1 | 0x100 = 0x101 asks for a close
  // button and the spring effect.
  enum STYLE : unsigned {
    STYLE_CLOSE_BUTTON = 0x1,
    STYLE_PLAIN_MASK = 0x10,
    STYLE_FOCUSED_MASK = 0x20,
    STYLE_SPRING = 0x100,  ///< opens with a spring effect; without this and STYLE_ZOOM, there is no animation
    STYLE_ZOOM = 0x200,
  };
  static constexpr int kCloseTag = 1000;

  static QZBlueWndLayer* createWithBaseStyle(unsigned style, Size size) {
    return makeWith<QZBlueWndLayer>([&](auto& window) { return window.initWithBaseStyle(style, size); });
  }
  virtual bool initWithBaseStyle(unsigned style, Size size);

  Size getWndSize() const { return wndSize_; }
  void setWndSize(Size size);
  void setCloseBtnVisible(bool visible);
  // Needs an existing close button, since the reference is followed directly.
  bool isCloseBtnVisible() const { return closeButton_->isVisible(); }
  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDeleage);

  virtual void addExtenseComponent(Node* node);
  void closeClicked(Object* sender) override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;
  virtual void doLayout();
  virtual void onComponentTouched(Object* sender);
  virtual void startEnterTransitionAni();
  virtual void startExitTransitionAni();
  Node& getContentNode() const { return *contentNode_; }

 private:
  void onEnterTransitionAniDone() { rest(false); }
  // The parent may hold the last reference, so use no member after this call.
  void onExitTransitionAniDone() { removeFromParent(); }

  unsigned style_ = 0;
  Size wndSize_;
  Ref<Node> maskNode_, contentNode_;
  Ref<QZScale9WithShadingSprite> frameSprite_;
  Ref<QZSingleButton> closeButton_;
  Ref<QZSprite> separator_;
};
