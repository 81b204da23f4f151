#pragma once
#include <functional>

#include "Classes/app/game_states.h"
#include "Classes/heroes/role_info_desc.h"

/// Somebody to fight, from a reply, a peer or a recording. His weapon, fashion and skills lie in `desc`.
struct Rival {
  Ref<QZRoleInfoDesc> desc;  ///< null: the player himself
  int rid = -1, power = 0;
  /// A blow hurts him by this share more: who has held an island for long is tired.
  float weariness = 0;

  /// Without a `desc` when the reply doesn't describe a hero.
  static Rival read(const Json::Value& reply);
};

/// A fight of one against one, from its managers' side: who meets whom, and what follows. The scene asks for it when it
/// loads (battle/duels/pk_scene.h).
struct DuelSetup {
  Rival left = {}, right = {};  ///< what they don't say, the reply about them does
  /// The numbers that were drawn in a fight which is shown again, and their bounds: with them it goes as it went.
  struct Chance {
    std::vector<uint32_t> drawn;
    uint32_t lowest = 0, highest = 0;
  } chance = {};
  /// Where they meet. Its row in game_states.cpp leads to a kind of fight.
  GameStates::GLOBAL_STATE place = GameStates::STATE_TO_PK;
  /// How the server hears who has won: a request whose row is `Grants`, and whose step tells the player what came of
  /// it. None: nobody need know, as among friends.
  std::function<bool(bool won)> report = {};
  const char* unreported = "获取结果奖励失败";  ///< what he reads when that has failed
  std::function<void()> goHome = {};
};
