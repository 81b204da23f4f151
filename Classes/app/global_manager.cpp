/*
 * Owns the single global object and its lifetime. The first access through sharedManager creates
 * it and schedules its update, which drives the start-up; gameStates() and notices() return the
 * same object as one of its bases. AppCoreFunctions passes calls from ui/ and net/ on to it, so
 * those modules need not include the app core. The rest purges the other managers in groups and
 * keeps the last fight's result for the result screens.
 */
#include "Classes/app/global_manager.h"

#include "Classes/app/sound_manager.h"
#include "Classes/lib/app_core.h"
#include "Classes/lib/game_managers.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/stage/director.h"

namespace {

Ref<QZGlobalManager>& one() {
  static Ref<QZGlobalManager> manager;
  return manager;
}

/// Implements what the lower modules `ui/` and `net/` need from the app core.
class AppCoreFunctions final : public AppCore {
 public:
  void showTip(const std::string& text, bool swallowsTouch) override {
    QZTipLayer* tip = game().showGameTip(text);
    // Swallowing is only switched off here: with true, the tip keeps what showGameTip chose, which
    // in a fight is off.
    if (tip && !swallowsTouch) tip->setSwallowTouch(false);
  }
  void playTapSound() override { sounds().playSfx("SfxTap"); }
  engine::Scene* getRunningScene() const override { return game()._getRunningScene(); }
  bool isGoingToBeKickedOut() const override { return game().isGoingToBeKickedOut(); }
  void startWaitingUntilEventCome(std::string_view event) override { game().startWaitingUntilEventCome(event); }
};
const Provider<AppCore> provided([]() -> AppCore* {
  static AppCoreFunctions core;
  return &core;
});

}  // namespace

QZGlobalManager* QZGlobalManager::sharedManager() {
  if (!one()) {
    one() = new QZGlobalManager;
    director().getScheduler()->schedule(one().get(), &QZGlobalManager::update);
  }
  return one();
}

GameStates& gameStates() { return *QZGlobalManager::sharedManager(); }
Notices& notices() { return *QZGlobalManager::sharedManager(); }

void QZGlobalManager::purgeSharedManager() {
  GameManager::purgeAll(GameManager::Until::end);  // managers may exist without a global manager
  if (!one()) return;
  // The static is emptied first, while this Ref keeps the object alive until its scheduled calls
  // are cancelled.
  Ref<QZGlobalManager> gone = std::exchange(one(), nullptr);
  director().getScheduler()->cancelAll(gone);
}

void QZGlobalManager::update(float seconds) {
  if (getState() == STATE_START_UP) _init_impl(seconds);
}

void QZGlobalManager::initGameManagers() { GameManager::initAll(); }
void QZGlobalManager::purgeGameManagers() { GameManager::purgeAll(GameManager::Until::newRole); }

void QZGlobalManager::clearManagerForKickToInitScene() {
  // From this progress on, the start-up loads new tables, which must stay.
  if (getInitProgress() >= kUpToDate) return;
  GameManager::purgeAll(GameManager::Until::startUp);
  result_.reset();
}

void QZGlobalManager::showGameResult(const GameResultInfo& result) {
  // Stored before the change of state, so that the result scene can already read it.
  result_ = result;
  setState(STATE_BATTLE_RESULT);
}

void QZGlobalManager::showPKReuslt(const GameResultInfo& result) {
  result_ = result;
  setState(STATE_PK_RESULT);
}
