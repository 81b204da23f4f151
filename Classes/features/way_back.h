#pragma once
#include "Classes/app/global_manager.h"

/// Where the player was when he went to fight others, and how he gets there again:
///   void enterLobby() { wayBack_.remember(), game().setState(STATE_LOBBY); }
///   void leaveLobby() { wayBack_.go(); }
class WayBack {
 public:
  void remember() {
    const GameStates::GLOBAL_STATE now = game().getState();
    to_ = now == GameStates::STATE_GUILD_TOWN  ? GameStates::STATE_TO_GUILD_TOWN
          : now == GameStates::STATE_GUILD_MAP ? GameStates::STATE_TO_GUILD_MAP
                                               : GameStates::STATE_TO_TOWN;
  }
  /// To the home town where that is closed to him: his guild may have thrown him out meanwhile.
  void go() const {
    game().setState(to_);
    if (game().getState() != to_) game().setState(GameStates::STATE_TO_TOWN);
  }

 private:
  GameStates::GLOBAL_STATE to_ = GameStates::STATE_TO_TOWN;
};
