#pragma once
#include <functional>
#include <map>

#include "Classes/world/objects/cooldowns.h"
#include "Classes/world/objects/movable_obj.h"

class QZRoleObj;

/// The attack or skill that a hero is casting, its phase, and the hero's cooldowns. Bullets, timers and landings start
/// and end phases, and can do so inside each other. So the skill and its phase are set before anything else happens.
class Casting {
 public:
  explicit Casting(QZRoleObj& hero) : hero_(hero) {}
  void forget() { skill_ = 0, comboStep_ = 0, chanted_.clear(), later_.clear(), cooldowns_.clear(); }

  unsigned getSkill() const { return skill_; }                 ///< row in the skill table; 0: none
  unsigned getButton() const { return skill_ ? button_ : 0; }  ///< the skill of the button that was pressed
  int getPhase() const { return phase_; }
  void begin(unsigned skill, unsigned button) { skill_ = skill, button_ = button, phase_ = 0; }
  void end(bool interrupted);

  // --- Combo attacks
  bool attack();
  void startAttack();
  unsigned getNextBlow() const;
  void setComboStep(size_t step) { comboStep_ = step; }

  // --- Skills
  bool isAvailable(unsigned button) const;
  bool cast(unsigned button);
  /// Returns the phase that a second press of the button starts in the running skill.
  int phaseAskedFor(unsigned button) const;
  void startPhase(int phase);
  void phaseEnds();
  void endPhaseOnLanding();
  void land();

  void chant(float seconds);
  float chanted() const;
  void goOnChanting(float seconds);
  void later(float seconds, std::function<void()> step);
  void doWhatIsDue(float seconds);

  // --- Position of the target when the skill began: `aim` is found here, `toldAim` is sent by the other device
  void setAim(Point place) { aim_ = place; }
  void setToldAim(Point place) { toldAim_ = place; }
  Point getToldAim() const { return toldAim_; }

  // --- Cooldowns
  float getCooldown(unsigned button) const { return cooldowns_.left(button); }
  void setCooldown(unsigned button, float seconds);
  void refreshCooldown(unsigned button);
  void advanceCooldowns(float seconds);

 private:
  void dropPhase();

  QZRoleObj& hero_;
  unsigned skill_ = 0, button_ = 0;
  int phase_ = 0;
  bool endsOnLanding_ = false;
  size_t comboStep_ = 0;  // index of the next attack in the combo
  float chantLasts_ = 0;
  std::map<unsigned, float> chanted_;  // seconds chanted, by skill
  struct Later {
    float left;
    std::function<void()> step;
  };
  std::vector<Later> later_;
  Point aim_ = kNoPlace, toldAim_ = kNoPlace;
  Cooldowns cooldowns_;
};
