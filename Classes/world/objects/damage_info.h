/*
 * Defines the events about damage to fighters and their healing, and the objects that carry the
 * details to listeners.
 */
#pragma once
#include "Classes/lib/event.h"

class QZGameObj;

struct QZDamageInfo : Object {
  QZDamageInfo(int attackType, float amount, QZGameObj* target, QZGameObj* attacker)
      : attackType(attackType), amount(amount), target(target), attacker(attacker) {}
  int attackType;
  float amount;
  // Plain pointers, which keep neither fighter alive. A listener that stores this object needs
  // references of its own.
  QZGameObj *target, *attacker;  ///< `attacker` may be null
};

struct QZHPRecoverInfo : Object {
  QZHPRecoverInfo(int source, float amount, QZGameObj* target) : source(source), amount(amount), target(target) {}
  int source;
  float amount;
  QZGameObj* target;
};

// The template argument ties these three events to `QZDamageInfo`.
inline constexpr Event<QZDamageInfo> QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE{"GAME_OBJ_WILL_TAKE_DAMAGE"},
    QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE{"GAME_OBJ_HAS_TAKEN_DAMAGE"},
    QZ_EVENT_GAME_OBJ_HAS_HANDLE_DAMAGE{"GAME_OBJ_HAS_HANDLE_DAMAGE"};  ///< posted last, even if the hit was blocked
inline constexpr Event<QZHPRecoverInfo> QZ_EVENT_GAME_OBJ_HAS_RECOVERED_HP{"GAME_OBJ_HAS_RECOVERED_HP"};
