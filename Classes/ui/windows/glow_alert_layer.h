#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// A window in a glowing frame. It blocks touches beside it.
class QZGlowAlertLayer : public Layer {
 public:
  static QZGlowAlertLayer* create(Size size) { return make<QZGlowAlertLayer>(size); }
  using Layer::init;
  virtual bool init(Size size);

  void addChildToWindow(Node* node) { windowNode_->addChild(node); }
  /// Moves only the window: the mask keeps covering the screen.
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
