#pragma once
#include "Classes/battle/duels/pk_scene.h"
#include "Classes/features/duels/online/olpk_manager.h"

class OnlineDuel;

/// A duel between two devices: the host stands on the left, his deputy on the right, whichever device this is. Here
/// fight the player's hero and a copy of the other one's, which follows what his device tells (`PeerFrames`). Both
/// begin together, and reckon the result from what both have told.
class QZOLPKScene : public QZPKScene {
 public:
  QZOLPKScene();
  ~QZOLPKScene() override;
  using QZPKScene::init;
  bool init() override;

  void onEnter() override;
  void onEnterTransitionFinished() override;
  void onExit() override;
  void resume() override;
  void raiseJoyStickEvent(int unit, int event) override;

  bool isOnline() const override { return true; }
  bool canObjHPChange(QZGameObj* fighter, float amount, bool critical) override;
  bool objWillGetHurt(QZGameObj* fighter) override;
  bool objWillApplyImpulse(QZGameObj* fighter, const QZImpulse& blow, Point origin, bool mirror, bool force) override;
  void objHPChanged(QZGameObj* fighter) override;

 protected:
  /// Tells the other one that this device is ready, or waits for his word.
  virtual void meet() = 0;
  OnlineDuel& getOnlineDuel() const { return *online_; }
  /// Back to the room, after he has read why.
  void backToRoom(const std::string& why);

  Ref<QZRoleObj> makeFighter(const Rival& who) override;
  QZRoleObj* makeRival(const Rival& rival) override;
  Duel::Rules getRules() const override { return {.balanced = false, .tie = Duel::DRAW}; }
  float getLastMoment() const override;
  void fightGoesOn(float seconds) override;
  void ended(Duel::Result result) override;
  void surrender() override;

 private:
  void _startCountDownWithDelay(Object*);
  void _observeRivalLoseConnect(Object*);
  void _handleSocketError(QZError* error);
  void _needBackToRoomScene(float);
  void _autoRefreshLatency(float);
  void showPKResult(QZOLPKManager::PK_RESULT result);
  void leave(float seconds);

  Ref<OnlineDuel> online_;
  bool fights_ = false, leaves_ = false;
  int rid_ = -1;
  bool asksForLatency_ = false;
};

class QZOLPKHostScene final : public QZOLPKScene {
  void meet() override;
  void checkIsDeuptyDidEnterOLPKScene(float seconds);
  float waited_ = 0;
};

class QZOLPKDeputyScene final : public QZOLPKScene {
  void meet() override;
};
