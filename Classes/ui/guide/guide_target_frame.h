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
  /// Where the hand stands. The frame has its place and size by then.
  void setHandTokenDirection(QZGuideStepData::HAND_TOKEN_TYPE corner);
  /// Without an action it points.
  void setHandAction(Action* action);

 private:
  Ref<QZScale9Sprite> frame_, glow_;
  Ref<Node> hand_;
};
