/*
 * Announces a killing as an event whose payload names the killed object and its attacker.
 */
#pragma once
#include "Classes/lib/event.h"

class QZGameObj;

struct QZKillingsInfo : Object {
  QZKillingsInfo(QZGameObj* attacker, QZGameObj* killed) : attacker(attacker), killed(killed) {}
  QZGameObj *attacker, *killed;  ///< `attacker` may be null
};

inline constexpr Event<QZKillingsInfo> QZ_EVENT_GAME_OBJ_KILLED{"GAME_OBJ_KILLED"};
