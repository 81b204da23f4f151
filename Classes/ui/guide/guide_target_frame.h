#pragma once
#include "Classes/data/guide_data.h"
#include "engine/stage/node.h"

class QZScale9Sprite;

/// A frame around the target of a step, and a hand that shows what to do there.
class QZGuideTargetFrame : public Node {
 public:
  static QZGuideTargetFrame* create() { return make<QZGuideTargetFrame>(); }
  bool init() override;

  void setFrameSize(Size size);
  void shine();  ///< for steps in which the player must act; also shows the hand
  void blink();  ///< for steps in which the player only looks; hides the hand
  /// Places the hand. Set the frame's position and size before.
  void setHandTokenDirection(QZGuideStepData::HAND_TOKEN_TYPE corner);
  /// Without an action, the hand only points.
  void setHandAction(Action* action);

 private:
  Ref<QZScale9Sprite> frame_, glow_;
  Ref<Node> hand_;
};
