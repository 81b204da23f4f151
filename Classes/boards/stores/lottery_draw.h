#pragma once
#include "Classes/items/bag/bag.h"
#include "Classes/pictures/animation.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

/// The animation of a draw. It blocks touches, and opens a window with the prizes at its end.
class LotteryDraw final : public QZSelfControlResourcesLayer, public QZAnimationDelegate {
 public:
  static LotteryDraw* create(const Bag::Items& won) { return make<LotteryDraw>(won); }
  using QZSelfControlResourcesLayer::init;
  bool init(const Bag::Items& won);
  void onEnter() override;
  void animationFinishedPlaying(QZAnimation*) override { showRewards(0); }

 private:
  void showRewards(float);

  Bag::Items won_;
  Ref<QZAnimation> animation_;
};
