#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

class QZSkillManager;

/// The slots of a hero's active skills: four for the buttons, and a reserve. The player drags skills between them;
/// skills in full slots are swapped.
class SkillSlots : public Control {
 public:
  /// `moved` gets the new slot.
  static SkillSlots* create(Callback<int> moved = {}) { return make<SkillSlots>(std::move(moved)); }
  using Control::init;
  bool init(Callback<int> moved);

  /// Shows the current skills. A skill whose slot has changed glides to the new one.
  void show(QZSkillManager& skills);

 protected:
  Node* partUnder(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released() override;

 private:
  Node* iconIn(int slot) const;  ///< null if the slot is empty
  int nearestSlot(Point place) const;

  Weak<QZSkillManager> skills_;
  std::map<int, Ref<Node>> icons_;  // by skill id
  Callback<int> moved_;
  int held_ = 0;  // the slot that a skill is being dragged from
};
