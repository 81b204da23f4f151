#pragma once
#include "Classes/features/gifts/gift_manager.h"
#include "Classes/ui/windows/glow_alert_layer.h"

/// A day of the month: the first thing that there is for it. A tap shows the rest.
class QZSignInRewardCell : public Node {
 public:
  static constexpr float kSide = 65;
  static QZSignInRewardCell* create(const QZGiftManager::Items& rewards, int day) {
    return make<QZSignInRewardCell>(rewards, day);
  }
  using Node::init;
  bool init(const QZGiftManager::Items& rewards, int day);

  void setIsAccepted();  ///< he came on that day
  void playStampAni();   ///< he has come just now
};

/// All that there is for a day. A tap beside it closes it.
class QZSignInRewardShowLayer : public QZGlowAlertLayer {
 public:
  static QZSignInRewardShowLayer* create(const QZGiftManager::Items& rewards, int day) {
    return make<QZSignInRewardShowLayer>(rewards, day);
  }
  using QZGlowAlertLayer::init;
  bool init(const QZGiftManager::Items& rewards, int day);
  void touchEnded(Touch*) override { removeFromParent(); }
};
