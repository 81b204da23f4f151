/*
 * Plays the animation for one or for several winnings, then replaces itself with the window that
 * lists them. The end of the animation, or the first tick if there is none, leads to
 * `showRewards`.
 */
#include "Classes/boards/stores/lottery_draw.h"

#include "Classes/boards/items/rewards_window.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/effects/focused_mask_layer.h"

using namespace ui;

bool LotteryDraw::init(const Bag::Items& won) {
  constexpr float kFrame = .1f;
  if (!QZSelfControlResourcesLayer::init()) return false;
  won_ = won;
  const std::string name = won.size() == 1 ? "one_lottery_ani" : "ten_lottery_ani";
  const Ref<QZAnimationDesc> frames =
      QZAnimationDesc::create("interface/layers/layer_lottery_board/" + name + "/" + name + ".plist");
  if (frames) animation_ = QZAnimation::create({frames}, this, kFrame);
  lay(*this, {{QZFocusedMaskLayer::createWithMaskOpacity(255), at(0, 0)}});
  if (animation_) lay(*this, {{animation_, at(kCentre)}});
  return true;
}

void LotteryDraw::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  // Without frames the rewards wait for the next tick, because `showRewards` removes this node
  // from its parent, which shouldn't happen while it is still entering.
  animation_ ? animation_->play(0, 0) : scheduleOnce(&LotteryDraw::showRewards, 0);
}

void LotteryDraw::showRewards(float) {
  // Keeps the node alive until the method ends, although `removeFromParent` may drop the last
  // other reference.
  const Ref<Node> alive(this);
  QZCampaignRewardsLayer* rewards = createRewardsWindow(won_, won_.size() == 1 ? "获得 " + won_[0]->getName() : "");
  rewards->setIsPreview(false);
  // Must come before the removal, after which there is no parent to show the window on.
  showOver(*getParent(), rewards);
  removeFromParent();
}
