#pragma once
#include "Classes/items/bag/bag.h"
#include "Classes/pictures/animation.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

/// Something spins and shines, then the player sees what he has won. Nothing else can be touched until then.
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
