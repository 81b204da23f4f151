#pragma once

#include "Classes/lib/cooked_num.h"
#include "Classes/lib/event.h"

class QZRoleObj;

inline constexpr Event<> QZ_EVENT_GAME_OBJ_EXIT_HYPER_STATE{"GAME_OBJ_EXIT_HYPER_STATE"};

/// It fills while a hero gives and takes damage, and slowly runs out again. A full one waits until he lets go of it:
/// then he is in the hyper state, faster and stronger for ten seconds, and what he wears may add something.
class HyperGauge {
 public:
  static constexpr float kFull = 100;
  explicit HyperGauge(QZRoleObj& hero) : hero_(hero) {}

  float getEnergy() const { return energy_; }
  bool isHyper() const { return isHyper_; }
  void set(float energy) { energy_ = energy; }
  void increase(float amount);
  void increaseFromDamage(float damage);  ///< that he gives or takes
  void spend(float seconds);
  bool letGo();  ///< false: not now
  void leaveHyperState();

 private:
  QZRoleObj& hero_;
  QZCookedNum<float> energy_;
  bool isHyper_ = false;
};
