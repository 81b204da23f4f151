#include "Classes/app/pause.h"

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/windows/msg_box.h"

namespace {

using G = QZGlobalManager;

bool isOnline(G::GLOBAL_STATE state) {
  return (G::STATE_TO_ONLINE_PK_HOST <= state && state <= G::STATE_ONLINE_PK_ROOM) ||
         (G::STATE_TEAM_LOBBY <= state && state <= G::STATE_WORLD_BOSS_WAR);
}

bool isOnlineDuel(G::GLOBAL_STATE state) {
  return state == G::STATE_ONLINE_PK_HOST || state == G::STATE_ONLINE_PK_DEPUTY;
}

/// Returns whether unsaved changes may be uploaded after a pause in this state. The result screen of a battle uploads
/// them with its own requests.
bool mayUpload(G::GLOBAL_STATE state) {
  const auto idle = {G::STATE_START_UP, G::STATE_UPDATE, G::STATE_LOGIN, G::STATE_CREATE_ROLE, G::STATE_BATTLE_RESULT};
  return std::find(idle.begin(), idle.end(), state) == idle.end() && !isOnline(state);
}

}  // namespace

void Pause::pause() { game().setState(G::STATE_PAUSED); }

void Pause::resume() {
  // Without a pause, the reserved state is outdated.
  if (game().getState() == G::STATE_PAUSED) game().setState(G::STATE_RESUMED);
}

void Pause::_pause_impl() {
  sounds().pauseBgm();
  sounds().pauseAllSfxes();
  const auto state = game().getStateReserved();
  if (isOnline(state)) game().dropNextScene();
  post(QZ_EVENT_GAME_PAUSED);
  const bool unsaved = savedGame().getSaveFlag() != 0;
  commitOnResume_ = unsaved && mayUpload(state);
  // The system may kill a paused game at any time, whatever its state.
  if (unsaved) savedGame().keepUnsentUserData();
}

void Pause::_resume_impl() {
  game().assumeState(game().getStateReserved());
  sounds().resumeBgm();
  sounds().resumeAllSfxes();
  post(QZ_EVENT_GAME_RESUMED);
  const auto state = game().getState();

  if (PausableFight* fight = game().getFight(); state == G::STATE_BATTLE) {
    if (fight && !fight->isPausedByPlayer()) fight->resumeFight();
    return;
  }
  // The other players have gone on. A duel shows its result and leaves by itself; team fights return to the town.
  if (PausableFight* duel = game().getFight(); duel && isOnlineDuel(state)) return duel->resumeFight();
  if (isOnline(state)) return game().setStateWithDelay(G::STATE_TO_TOWN, .5f);

  const bool atHome = state == G::STATE_WORLD_MAP || state == G::STATE_TOWN || state == G::STATE_GUILD_TOWN;
  if (atHome && QZMsgBox::countOnStage() == 0) {
    if (game().getToShowCallBoardWhenEnterWorldMapOrTown() && game().showCallBoard(nullptr)) return;
    if (playerRecord().getCurrentGuideSequenceID()) return;
    upload(false);
  } else {
    upload(true);
  }
}

void Pause::upload(bool withTip) {
  if (!commitOnResume_ || !savedGame().sendUserDataToServer(QZ_EVENT_SAVE_DATA_ON_GAME_RESUME)) return;
  game().startWaitingUntilEventCome(savedGame().getUIWaitingEvent());
  if (!withTip) savedGame().needShowSaveTip(false);
}

void Pause::_listenBackToForeground(Object*) {
  if (game().getState() == G::STATE_PAUSED) return;
  sounds().reloadBgm();
  sounds().resumeBgm();
  sounds().resumeAllSfxes();
}
