#pragma once
#include "Classes/app/game_states.h"

/// Remembers the guild's town or the guilds' map before a fight, and returns to it. From any other scene, the way back
/// leads to the home town.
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
  /// Goes to the home town if that scene is no longer allowed: the player may have been removed from the guild.
  void go() const {
    gameStates().setState(to_);
    if (gameStates().getState() != to_) gameStates().setState(GameStates::STATE_TO_TOWN);
  }

 private:
  GameStates::GLOBAL_STATE to_ = GameStates::STATE_TO_TOWN;
};
