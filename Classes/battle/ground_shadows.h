#pragma once
#include "Classes/battle/battle_field.h"
#include "engine/draw/sprite.h"

/// Shadows on the ground below all fighters, smaller for higher ones. They show whether an enemy flies or jumps, and
/// where a jump will end. All shadows are one node, and need one draw call.
class GroundShadows : public Sprite {
 public:
  static GroundShadows* create(BattleField& field) { return make<GroundShadows>(field); }
  bool init(BattleField& field);
  void draw(Canvas& canvas) override;

 private:
  void drawBeneath(const QZGameObj* fighter, const Rect& view, Canvas& canvas) const;

  Weak<BattleField> field_;
};
