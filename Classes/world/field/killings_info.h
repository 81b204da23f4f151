#pragma once
#include <string_view>

#include "Classes/lib/game.h"

class QZGameObj;

inline constexpr std::string_view QZ_EVENT_GAME_OBJ_KILLED = "GAME_OBJ_KILLED";

/// Its payload.
struct QZKillingsInfo : Object {
  QZKillingsInfo(QZGameObj* attacker, QZGameObj* killed) : attacker(attacker), killed(killed) {}
  QZGameObj *attacker, *killed;  ///< the attacker may be none
};
