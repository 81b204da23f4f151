#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// A window in a glowing frame. Touches beside it reach nothing.
class QZGlowAlertLayer : public Layer {
 public:
  static QZGlowAlertLayer* create(Size size) { return make<QZGlowAlertLayer>(size); }
  using Layer::init;
  virtual bool init(Size size);

  void addChildToWindow(Node* node) { windowNode_->addChild(node); }
  /// Of the window; its mask stays over the screen.
  using Layer::setPosition;
  void setPosition(Point position) override { windowNode_->setPosition(position); }

  void onEnter() override;
  void onExit() override;
  bool touchBegan(Touch*) override { return true; }

 protected:
  virtual void windowHasBeenRemoved() {}

 private:
  Ref<Node> mask_, windowNode_;
};
