#pragma once

#include "Classes/lib/cooked_num.h"
#include "Classes/lib/event.h"

class QZRoleObj;

inline constexpr Event<> QZ_EVENT_GAME_OBJ_EXIT_HYPER_STATE{"GAME_OBJ_EXIT_HYPER_STATE"};

/// Fills while a hero deals and takes damage, and slowly empties. When it is full, the player can use it: the hero is
/// then in the hyper state, faster and stronger for ten seconds, and its equipment may start a hyper skill.
class HyperGauge {
 public:
  static constexpr float kFull = 100;
  explicit HyperGauge(QZRoleObj& hero) : hero_(hero) {}

  float getEnergy() const { return energy_; }
  bool isHyper() const { return isHyper_; }
  void set(float energy) { energy_ = energy; }
  void increase(float amount);
  void increaseFromDamage(float damage);  ///< fills the gauge after damage was dealt or taken
  void spend(float seconds);
  bool letGo();  ///< returns false if it can't be used now
  void leaveHyperState();

 private:
  QZRoleObj& hero_;
  QZCookedNum<float> energy_;
  bool isHyper_ = false;
};
