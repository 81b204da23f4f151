#pragma once
#include <array>

#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

/// Hundreds of stones that circle around the node's children: half of them behind, the others in front. The stones
/// aren't nodes.
class StoneBelt final : public engine::Node {
 public:
  static StoneBelt* create(engine::Size halfAxes) { return engine::make<StoneBelt>(halfAxes); }
  using Node::init;
  bool init(engine::Size halfAxes);
  void setTurns(float turns) { turns_ = turns; }
  void visit(engine::Canvas& canvas) override;

 private:
  struct Stone {
    engine::SpriteFrame* frame;  // owned by the belt
    engine::Point scale, offset;
    float angle, rotation, spin;  // position at the start, and number of its own rotations per circle
  };
  void drawHalf(engine::Canvas& canvas, bool behind) const;
  void draw(engine::Canvas& canvas, const Stone& stone, float angle) const;

  std::array<engine::Ref<engine::SpriteFrame>, 4> frames_;
  std::array<Stone, 600> stones_{};
  engine::Size halfAxes_;
  float turns_ = 0;
};
