#pragma once
#include "Classes/features/gifts/gift_manager.h"
#include "Classes/ui/windows/glow_alert_layer.h"

/// A cell of the sign-in board. It shows the first reward for a sign-in, and a tap shows all of them.
class QZSignInRewardCell : public Node {
 public:
  static constexpr float kSide = 65;
  static QZSignInRewardCell* create(const QZGiftManager::Items& rewards, int day) {
    return make<QZSignInRewardCell>(rewards, day);
  }
  using Node::init;
  bool init(const QZGiftManager::Items& rewards, int day);

  void setIsAccepted();  ///< marks the rewards as received
  void playStampAni();   ///< plays the animation of the stamp, then marks the rewards as received
};

/// A window with all rewards for a sign-in. A tap outside the rewards closes it.
class QZSignInRewardShowLayer : public QZGlowAlertLayer {
 public:
  static QZSignInRewardShowLayer* create(const QZGiftManager::Items& rewards, int day) {
    return make<QZSignInRewardShowLayer>(rewards, day);
  }
  using QZGlowAlertLayer::init;
  bool init(const QZGiftManager::Items& rewards, int day);
  void touchEnded(Touch*) override { removeFromParent(); }
};
