#pragma once
#include <functional>
#include <map>

#include "Classes/world/objects/cooldowns.h"
#include "Classes/world/objects/movable_obj.h"

class QZRoleObj;

/// What a hero is casting: a blow of his combo, or a skill, which goes from phase to phase; and how long he waits until
/// he can do so again. Phases start and end each other from within bullets, timers and animations: a skill's number and
/// phase are stored before anything of it happens.
class Casting {
 public:
  explicit Casting(QZRoleObj& hero) : hero_(hero) {}
  void forget() { skill_ = 0, comboStep_ = 0, chanted_.clear(), later_.clear(), cooldowns_.clear(); }

  unsigned getSkill() const { return skill_; }                 ///< the row's number; 0 = none
  unsigned getButton() const { return skill_ ? button_ : 0; }  ///< what he was asked for
  int getPhase() const { return phase_; }
  void begin(unsigned skill, unsigned button) { skill_ = skill, button_ = button, phase_ = 0; }
  void end(bool interrupted);

  // --- Blows
  bool attack();
  void startAttack();
  unsigned getNextBlow() const;
  void setComboStep(size_t step) { comboStep_ = step; }

  // --- Skills
  bool isAvailable(unsigned button) const;
  bool cast(unsigned button);
  /// The phase that the player asks for, where that skill runs already.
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

  // --- Whom it means: where he stood, here and for who plays the hero elsewhere
  void setAim(Point place) { aim_ = place; }
  void setToldAim(Point place) { toldAim_ = place; }
  Point getToldAim() const { return toldAim_; }

  // --- Waiting for the next one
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
  size_t comboStep_ = 0;  // of the next blow
  float chantLasts_ = 0;
  std::map<unsigned, float> chanted_;  // by skill
  struct Later {
    float left;
    std::function<void()> step;
  };
  std::vector<Later> later_;
  Point aim_ = kNoPlace, toldAim_ = kNoPlace;
  Cooldowns cooldowns_;
};
