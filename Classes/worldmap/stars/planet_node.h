#pragma once
#include "engine/draw/shader.h"
#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

/// A rotating planet with clouds that move at half the speed. Surface and clouds are strips of one texture, which a
/// shader maps onto a sphere.
class QZPlanetNode final : public engine::Node {
 public:
  static QZPlanetNode* create() { return engine::make<QZPlanetNode>(); }
  bool init() override;
  void setTurns(float turns) { turns_ = turns; }  ///< rotations since the start
  void draw(engine::Canvas& canvas) override;

 private:
  engine::Ref<engine::Shader> shader_;
  engine::Ref<engine::SpriteFrame> land_;
  float turns_ = 0;
};
