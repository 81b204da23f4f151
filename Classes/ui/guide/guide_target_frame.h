#pragma once
#include "Classes/data/guide_data.h"
#include "engine/stage/node.h"

class QZScale9Sprite;

/// The frame around what the guide speaks of, with the hand that shows what to do there.
class QZGuideTargetFrame : public Node {
 public:
  static QZGuideTargetFrame* create() { return make<QZGuideTargetFrame>(); }
  bool init() override;

  void setFrameSize(Size size);
  void shine();  ///< something is to be done: with the hand
  void blink();  ///< look at it
  /// Where the hand stands: 0 upper right, 1 lower left, 2 upper left, 3 lower right.
  void setHandTokenDirection(QZGuideStepData::HAND_TOKEN_TYPE side);
  /// Without an action it points.
  void setHandAction(Action* action, QZGuideStepData::HAND_TOKEN_TYPE side);

 private:
  Ref<QZScale9Sprite> frame_, glow_;
  Ref<Node> hand_;
};
