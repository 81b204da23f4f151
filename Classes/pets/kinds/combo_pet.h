#pragma once
#include "Classes/pets/body/grown.h"

/// A part of an ultimate: some steps of a skill.
struct ComboPart {
  unsigned skill;
  std::vector<unsigned short> steps;  ///< steps that the skill doesn't have are left out
  unsigned instead = 0;               ///< used if `skill` isn't learned; 0: this part is left out
  unsigned needs = 0;                 ///< this skill must be learned, too
  bool leaps = false;                 ///< first leaps behind another enemy, or else behind the same one
};

/// A pet whose ultimate repeats the skills that it has learned: first the steps in its own row, then the parts listed
/// here.
class ComboPet : public QZPetObject {
 protected:
  virtual unsigned ultimate() const = 0;
  virtual const std::vector<ComboPart>& encores() const = 0;
  /// Code for a step that can't be described in a row. Also called when the ultimate repeats the step.
  virtual void besides(unsigned /*skill*/, unsigned short /*step*/) {}
  void skillStep(unsigned id, unsigned short step) override;
  bool skillHasNextPhase(unsigned id, unsigned short phase) const override;
  /// Chooses the skills that the ultimate repeats. Called when it starts, since the pet may have learned more.
  void chooseTurns();

 private:
  struct ComboStep {
    unsigned skill;
    unsigned short step;
    bool leaps;
  };
  bool leapToNext();
  void replay(unsigned skill, unsigned short number);
  bool isUltimate(unsigned id) const { return id == ultimate() && kind().findSkill(id); }  // the first stages have none
  size_t ownSteps() const { return kind().findSkill(ultimate())->steps.size(); }

  std::vector<ComboStep> turns_;  // steps of the running ultimate
};
