#pragma once
#include "Classes/pets/body/grown.h"

/// A part of an ultimate: steps of another skill.
struct Encore {
  unsigned skill;
  std::vector<unsigned short> steps;  ///< those that it has
  unsigned instead = 0;               ///< as long as it hasn't learnt `skill`; 0: then it leaves this out
  unsigned needs = 0;                 ///< only if it knows this one, too
  bool leaps = false;                 ///< behind another foe first. Nobody is left: that was all
};

/// A pet whose ultimate strings together what it has learnt: first come the steps of its own row, then the encores.
class Virtuoso : public QZPetObject {
 protected:
  virtual unsigned ultimate() const = 0;
  virtual const std::vector<Encore>& encores() const = 0;
  /// What no row can say of a step, also when the ultimate replays it.
  virtual void besides(unsigned /*skill*/, unsigned short /*step*/) {}
  void skillStep(unsigned id, unsigned short step) override;
  bool skillHasNextPhase(unsigned id, unsigned short phase) const override;
  /// At its beginning: it replays what its pet knows by then.
  void chooseTurns();

 private:
  struct Turn {
    unsigned skill;
    unsigned short step;
    bool leaps;
  };
  bool leapToNext();
  void replay(unsigned skill, unsigned short number);
  bool isUltimate(unsigned id) const { return id == ultimate() && kind().findSkill(id); }  // the young have none
  size_t ownSteps() const { return kind().findSkill(ultimate())->steps.size(); }

  std::vector<Turn> turns_;  // of the running ultimate
};
