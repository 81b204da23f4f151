#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

class QZSkillManager;

/// The active skills that a hero carries, each in its slot: four for his buttons, and one in reserve. The player drags
/// one to another slot; where one lies already, the two change places.
class SkillSlots : public Control {
 public:
  /// `moved` hears to which slot.
  static SkillSlots* create(Callback<int> moved = {}) { return make<SkillSlots>(std::move(moved)); }
  using Control::init;
  bool init(Callback<int> moved);

  /// Anew whenever they have changed: what has another slot now glides there.
  void show(QZSkillManager& skills);

 protected:
  Node* partUnder(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released() override;

 private:
  Node* iconIn(int slot) const;  ///< null for an empty one
  int nearestSlot(Point place) const;

  Weak<QZSkillManager> skills_;
  std::map<int, Ref<Node>> icons_;  // by skill
  Callback<int> moved_;
  int held_ = 0;  // the slot that a finger takes one out of
};
