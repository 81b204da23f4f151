#pragma once
#include <functional>

#include "Classes/app/game_states.h"
#include "Classes/heroes/role_info_desc.h"

/// An opponent, from a reply, another device or a recording. `desc` contains the hero with its gear and skills.
struct Rival {
  Ref<QZRoleInfoDesc> desc;  ///< null: the player's own hero
  int rid = -1, power = 0;
  /// Additional damage taken, as a share. Grows each time that the same player or guild holds an island again.
  float weariness = 0;

  /// `desc` is null if the reply doesn't contain a hero.
  static Rival read(const Json::Value& reply);
};

/// The settings of a duel: the two heroes, and what happens afterwards. Managers create it, and the scene reads it
/// while loading (battle/duels/pk_scene.h).
struct DuelSetup {
  Rival left = {}, right = {};  ///< missing values are taken from the reply about the opponent
  /// The random numbers of a recorded fight with their limits, so that a replay is the same.
  struct Chance {
    std::vector<uint32_t> drawn;
    uint32_t lowest = 0, highest = 0;
  } chance = {};
  /// The game state that loads the duel's scene (game_states.cpp).
  GameStates::GLOBAL_STATE place = GameStates::STATE_TO_PK;
  /// Reports the result to the server with a request whose row is `Grants`, and tells the player the outcome. Empty if
  /// no report is needed, as among friends.
  std::function<bool(bool won)> report = {};
  const char* unreported = "获取结果奖励失败";  ///< message if that fails
  std::function<void()> goHome = {};
};
