#pragma once
#include "Classes/app/game_states.h"

/// Where the player was when he went to fight others, and how he gets there again:
///   void enterLobby() { wayBack_.remember(), gameStates().setState(STATE_LOBBY); }
///   void leaveLobby() { wayBack_.go(); }
class WayBack {
 public:
  void remember() {
    const GameStates::GLOBAL_STATE now = gameStates().getState();
    to_ = now == GameStates::STATE_GUILD_TOWN  ? GameStates::STATE_TO_GUILD_TOWN
          : now == GameStates::STATE_GUILD_MAP ? GameStates::STATE_TO_GUILD_MAP
                                               : GameStates::STATE_TO_TOWN;
  }
  /// To the home town where that is closed to him: his guild may have thrown him out meanwhile.
  void go() const {
    gameStates().setState(to_);
    if (gameStates().getState() != to_) gameStates().setState(GameStates::STATE_TO_TOWN);
  }

 private:
  GameStates::GLOBAL_STATE to_ = GameStates::STATE_TO_TOWN;
};
