#pragma once
#include "Classes/battle/battle_field.h"
#include "engine/draw/sprite.h"

/// A soft spot on the ground beneath each fighter, smaller the higher he is: it tells a flying foe from a leaping one,
/// and where a leap will end. All of them are one node of the map, and one draw call.
class GroundShadows : public Sprite {
 public:
  static GroundShadows* create(BattleField& field) { return make<GroundShadows>(field); }
  bool init(BattleField& field);
  void draw(Canvas& canvas) override;

 private:
  void drawBeneath(const QZGameObj* fighter, const Rect& view, Canvas& canvas) const;

  Weak<BattleField> field_;
};
