#pragma once
#include <string_view>

#include "Classes/lib/game.h"

class QZGameObj;

inline constexpr std::string_view QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE = "GAME_OBJ_WILL_TAKE_DAMAGE";
inline constexpr std::string_view QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE = "GAME_OBJ_HAS_TAKEN_DAMAGE";
/// The last word on a blow, whatever came of it.
inline constexpr std::string_view QZ_EVENT_GAME_OBJ_HAS_HANDLE_DAMAGE = "GAME_OBJ_HAS_HANDLE_DAMAGE";
inline constexpr std::string_view QZ_EVENT_GAME_OBJ_HAS_RECOVERED_HP = "GAME_OBJ_HAS_RECOVERED_HP";

/// The payload of the events about damage.
struct QZDamageInfo : Object {
  QZDamageInfo(int attackType, float amount, QZGameObj* target, QZGameObj* attacker)
      : attackType(attackType), amount(amount), target(target), attacker(attacker) {}
  int attackType;
  float amount;
  QZGameObj *target, *attacker;  ///< the attacker may be none
};

struct QZHPRecoverInfo : Object {
  QZHPRecoverInfo(int source, float amount, QZGameObj* target) : source(source), amount(amount), target(target) {}
  int source;
  float amount;
  QZGameObj* target;
};
