#pragma once
#include <array>

#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

/// Hundreds of stones that circle around what lies in it: half of them pass behind it, the others in front. They have
/// no nodes of their own.
class StoneBelt final : public engine::Node {
 public:
  static StoneBelt* create(engine::Size halfAxes) { return engine::make<StoneBelt>(halfAxes); }
  using Node::init;
  bool init(engine::Size halfAxes);
  void setTurns(float turns) { turns_ = turns; }
  void visit(engine::Canvas& canvas) override;

 private:
  struct Stone {
    engine::SpriteFrame* frame;  // the belt holds all four
    engine::Point scale, offset;
    float angle, rotation, spin;  // where it began, and how often it tumbles in a turn of the belt
  };
  void drawHalf(engine::Canvas& canvas, bool behind) const;
  void draw(engine::Canvas& canvas, const Stone& stone, float angle) const;

  std::array<engine::Ref<engine::SpriteFrame>, 4> frames_;
  std::array<Stone, 600> stones_{};
  engine::Size halfAxes_;
  float turns_ = 0;
};
