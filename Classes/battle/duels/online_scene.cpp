#include "Classes/ai_heroes/auto_player.h"
#include "Classes/ai_heroes/copies.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/duels/pk_hud_layer.h"
#include "Classes/battle/duels/pk_scene.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/features/duels/online/olpk_manager.h"
#include "Classes/features/duels/online/online_duel.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/registry.h"
#include "Classes/net/error.h"
#include "Classes/ui/layout/ask.h"
#include "engine/motion/actions.h"

namespace {

/// A duel between two devices: the host is on the left and the guest on the right on both devices. The player's hero
/// fights a copy of the other hero, which follows the messages of the other device (`PeerFrames`). Both devices begin
/// together, and calculate the result from what both have reported.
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
  /// Tells the other device that this one is ready, or waits for its message.
  virtual void meet() = 0;
  OnlineDuel& getOnlineDuel() const { return *online_; }
  /// Returns to the room after the player has read the message.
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

constexpr const char* kNobodyCame = "等待对方进入PK场超时，将返回房间 ";

const Creator<Scene> host(GameStates::SCENE_ONLINE_PK_HOST, [] { return make<QZOLPKHostScene>(); }),
    deputy(GameStates::SCENE_ONLINE_PK_DEPUTY, [] { return make<QZOLPKDeputyScene>(); });

/// Returns the settings of the duel, with the host on the left.
DuelSetup nextBout() {
  DuelSetup bout;
  if (const OnlineDuel* online = olpks().getDuel()) (online->isHost() ? bout.right : bout.left) = online->getRival();
  return bout;
}

}  // namespace

QZOLPKScene::QZOLPKScene() = default;
QZOLPKScene::~QZOLPKScene() = default;

bool QZOLPKScene::init() {
  online_ = olpks().getDuel();
  if (const auto* rival = olpks().getRival()) rid_ = rival->uid;
  return online_ && QZPKScene::init({.scene = GameStates::SCENE_ONLINE_PK_HOST, .level = kArena, .next = nextBout});
}

/// `./play --rival` starts a second game as the opponent. There an AI controls the player's hero.
Ref<QZRoleObj> QZOLPKScene::makeFighter(const Rival& who) {
  Ref<QZRoleObj> hero = QZPKScene::makeFighter(who);
  if (!who.desc && !appConfig().get("sparring").empty()) hero->setMind(fresh<AutoPlayer>());
  return hero;
}

QZRoleObj* QZOLPKScene::makeRival(const Rival& rival) {
  return createFollower(rival.desc, getFightScheduler(), getFightActionManager());
}

// --- Starting together

void QZOLPKScene::onEnter() {
  constexpr float kTimeout = 10;
  QZPKScene::onEnter();
  observe(this, QZ_EVENT_OLPK_RIVAL_LOSE_CONNECT, &QZOLPKScene::_observeRivalLoseConnect);
  observe(this, QZ_EVENT_OLPK_SOMEONE_QUIT_ROOM, &QZOLPKScene::_observeRivalLoseConnect);
  observe(this, QZ_EVENT_OLPK_DELAY_COUNT_DOWN_TO_BEGIN, &QZOLPKScene::_startCountDownWithDelay);
  observe(this, QZ_EVENT_OLPK_ERROR, &QZOLPKScene::_handleSocketError);
  scheduleOnce(&QZOLPKScene::_needBackToRoomScene, kTimeout);
  schedule(&QZOLPKScene::_autoRefreshLatency, 1);
  if (!olpks().getDuel() || !olpks().getRival()) return leave(0);  // a player has left while the fight loaded
  meet();
}

void QZOLPKScene::onEnterTransitionFinished() { FightScene::onEnterTransitionFinished(); }

void QZOLPKDeputyScene::meet() { getOnlineDuel().deputySendDidEnterOLPKScene(); }

void QZOLPKHostScene::meet() {
  schedule(&QZOLPKHostScene::checkIsDeuptyDidEnterOLPKScene);
  checkIsDeuptyDidEnterOLPKScene(0);
}

void QZOLPKHostScene::checkIsDeuptyDidEnterOLPKScene(float seconds) {
  constexpr float kTimeout = 8;
  waited_ += seconds;
  const bool entered = getOnlineDuel().hasDeputyEntered();
  if (!entered && waited_ < kTimeout) return;
  unschedule(&QZOLPKHostScene::checkIsDeuptyDidEnterOLPKScene);
  entered ? getOnlineDuel().hostSendSyncTime() : backToRoom(kNobodyCame);
}

void QZOLPKScene::_needBackToRoomScene(float) {
  if (!online_->isSyncDone()) backToRoom(kNobodyCame);
}

void QZOLPKScene::_startCountDownWithDelay(Object*) {
  runAction(act::sequence({act::wait(online_->getStartDelay()), act::call([this] { countIn(3); })}));
}

void QZOLPKScene::_autoRefreshLatency(float) {
  if ((asksForLatency_ = !asksForLatency_)) olpks().sendLatencyCheckForPK();
  bars_->updateHostLatency(olpks().getHostLatency());
  bars_->updateDeputyLatency(olpks().getDeputyLatency(1));
}

// --- The fight

/// Makes the hero always run, since the other device is only told about running.
void QZOLPKScene::raiseJoyStickEvent(int unit, int event) {
  if (event >= JOYSTICK_WALK && event < JOYSTICK_RUN) event += JOYSTICK_RUN - JOYSTICK_WALK;
  const bool casts = event == JOYSTICK_MAGIC && weapon_ && weapon_->canBeCastInPK() && weapon_->isReady();
  QZPKScene::raiseJoyStickEvent(unit, event);
  if (casts && fights_) online_->getFrames().magicWeaponHasCast();
}

bool QZOLPKScene::canObjHPChange(QZGameObj* fighter, float amount, bool critical) {
  return online_->getFrames().canObjHPChange(fighter, amount, critical) &&
         QZPKScene::canObjHPChange(fighter, amount, critical);
}

bool QZOLPKScene::objWillGetHurt(QZGameObj* fighter) { return online_->getFrames().objWillGetHurt(fighter); }

bool QZOLPKScene::objWillApplyImpulse(QZGameObj* fighter, const QZImpulse& blow, Point origin, bool mirror,
                                      bool force) {
  return online_->getFrames().objWillApplyImpulse(fighter, blow, origin, mirror, force) &&
         QZPKScene::objWillApplyImpulse(fighter, blow, origin, mirror, force);
}

void QZOLPKScene::objHPChanged(QZGameObj* fighter) {
  QZPKScene::objHPChanged(fighter);
  if (fights_) online_->getFrames().objHPChanged(fighter);
}

void QZOLPKScene::fightGoesOn(float seconds) {
  PeerFrames& frames = online_->getFrames();
  if (!std::exchange(fights_, true)) frames.begin(*getCurRole(), online_->isHost() ? *right_ : *left_);
  const float ahead = frames.advance(seconds);
  if (!over_ && frames.isRivalUnfair()) {
    ui::showTip("对手的数据异常，对战结束");
    return showPKResult(QZOLPKManager::DRAW);
  }
  QZPKScene::fightGoesOn(seconds + ahead);
  if (over_) frames.finish();
}

/// Leaves enough time for the last HP values from the other device to arrive.
float QZOLPKScene::getLastMoment() const {
  return std::max(QZPKScene::getLastMoment(), online_->getFrames().getSettlingTime());
}

/// Surrendering defeats the hero, so that the other device and the server see a normal result.
void QZOLPKScene::surrender() {
  QZRoleObj* hero = getCurRole();
  if (over_ || !hero || hero->isDead()) return;
  if (!fights_) return showPKResult(QZOLPKManager::LOSE);
  hero->setHP(0);
  hero->setState(QZGameObj::DYING);
  objHPChanged(hero);
}

// --- After the fight

void QZOLPKScene::ended(Duel::Result) {
  const PeerFrames& frames = online_->getFrames();
  const duel::Side winner = frames.getWinner();
  showPKResult(winner == duel::NOBODY          ? QZOLPKManager::DRAW
               : winner == frames.getOwnSide() ? QZOLPKManager::WIN
                                               : QZOLPKManager::LOSE);
}

/// Shows the first result, and ignores later ones. The server decides for itself. Of the reported result, it only uses
/// whether it is a draw.
void QZOLPKScene::showPKResult(QZOLPKManager::PK_RESULT result) {
  constexpr float kReadsIt = 2;
  if (std::exchange(leaves_, true)) return;
  over_ = true;
  setEnable(false);
  setResting(PauseReason::PLAYER, true);
  ui::showTip(result == QZOLPKManager::WIN    ? "恭喜上仙取得了胜利 "
              : result == QZOLPKManager::LOSE ? "真可惜，您输了 "
                                              : "您与对手战成了平局");
  ui::ask(
      *this, [&] { return ui::Sent(olpks().sendPKResultToServer(result, rid_)); },
      [this](const QZError* error) {
        ui::showError(error);
        leave(kReadsIt);
      },
      ui::IfNothingSent::callNow);
}

void QZOLPKScene::leave(float seconds) {
  leaves_ = over_ = true;
  runAction(act::sequence({act::wait(seconds), act::call([] {
                             olpks().getIsLoggedInLobby() ? game().setState(GameStates::STATE_ONLINE_PK_ROOM)
                                                          : olpks().returnToSceneWhereFrom();
                           })}));
}

void QZOLPKScene::backToRoom(const std::string& why) {
  constexpr float kReadsWhy = 1.8f;
  if (leaves_) return;
  ui::showTip(why);
  leave(kReadsWhy);
}

/// Ends the duel when the other player has left. A result that is already decided stands. Leaving before the start
/// isn't a defeat.
void QZOLPKScene::_observeRivalLoseConnect(Object*) {
  if (over_) return;
  online_->isSyncDone() ? showPKResult(QZOLPKManager::WIN) : backToRoom(kNobodyCame);
}

void QZOLPKScene::_handleSocketError(QZError* error) {
  const int code = error ? error->getActionErrorCode() : 0;
  const bool leadsOut = code == QZOLPKManager::NO_LOBBY || code == QZOLPKManager::NO_GAME_SERVER;
  if (!leadsOut) return ui::showTip(error ? error->getDesc() : "");
  if (leaves_) return;
  setResting(PauseReason::PLAYER, true);
  backToRoom(error->getDesc());
}

/// Ends the duel with a defeat if the connection was closed while the game was in the background.
void QZOLPKScene::resume() {
  QZPKScene::resume();
  if (!olpks().getIsLoggedInPKGame() || !olpks().getIsLoggedInLobby()) showPKResult(QZOLPKManager::LOSE);
}

void QZOLPKScene::onExit() {
  events().forget(this);
  olpks().logoutFromGame();
  QZPKScene::onExit();
}
