#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "engine/stage/layer.h"

class QZScale9Sprite;

/// The background of an info panel.
class QZInfoContainer : public Node {
 public:
  static QZInfoContainer* create(Size size) { return make<QZInfoContainer>(size); }
  using Node::init;
  bool init(Size size);
  void setBGVisible(bool visible);

 private:
  Ref<QZScale9Sprite> bgSprite_;
};

/// A popover: a panel that opens beside the position that the player has tapped, towards the centre of the screen. A
/// tap elsewhere closes it. If it is higher than the window, it scrolls, except for its foot.
class QZInfoLayer : public Layer {
 public:
  /// `viewRegion`: the tapped position, and the size of the panel including its foot.
  static QZInfoLayer* create(const Rect& viewRegion, float foot = 0) { return make<QZInfoLayer>(viewRegion, foot); }
  using Layer::init;
  bool init(const Rect& viewRegion, float foot);

  void addChildToBg(Node* node) { container_->addChild(node); }
  Node* getChildOfBgByTag(int tag) const { return container_->getChildByTag(tag); }
  Node* getContainer() const { return container_; }
  Node* getFoot() const { return foot_; }  ///< for buttons, which must always be visible
  const Rect& getViewRegion() const { return viewRegion_; }
  Point getScrollViewPosition() const;
  void setScrollViewPosition(Point place);

  /// The part of the screen towards whose centre the panel opens; empty = the whole screen.
  QZ_PROPERTY(Rect, getScreenRegion, setScreenRegion);
  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);

  void onEnter() override;
  bool touchBegan(Touch* touch) override;

 private:
  Rect viewRegion_;
  Ref<Node> panel_, container_, foot_;
};
