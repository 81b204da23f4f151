#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "engine/stage/layer.h"

class QZScale9Sprite;
class QZScrollView;

/// The content of an info panel, on its background.
class QZInfoContainer : public Node {
 public:
  static QZInfoContainer* create(Size size) { return make<QZInfoContainer>(size); }
  using Node::init;
  bool init(Size size);
  void setBGVisible(bool visible);

 private:
  Ref<QZScale9Sprite> bgSprite_;
};

/// A popover: a panel that opens beside the place which the player has tapped, towards the middle of the screen, and
/// closes as soon as he taps elsewhere. One that is higher than the window scrolls.
class QZInfoLayer : public Layer {
 public:
  /// The region's origin is that place, its size the panel's.
  static QZInfoLayer* create(const Rect& viewRegion) { return make<QZInfoLayer>(viewRegion); }
  using Layer::init;
  bool init(const Rect& viewRegion);

  void addChildToBg(Node* node) { container_->addChild(node); }
  Node* getChildOfBgByTag(int tag) const { return container_->getChildByTag(tag); }
  QZInfoContainer* getContainer() const { return container_; }
  const Rect& getViewRegion() const { return viewRegion_; }
  Point getScrollViewPosition() const;
  void setScrollViewPosition(Point place);

  /// The part of the screen whose middle counts; empty = all of it.
  QZ_PROPERTY(Rect, getScreenRegion, setScreenRegion);
  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);

  void onEnter() override;
  bool touchBegan(Touch* touch) override;

 private:
  Rect viewRegion_;
  Ref<QZInfoContainer> container_;
  Ref<QZScrollView> scrollView_;
};
