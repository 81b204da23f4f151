#pragma once
#include "engine/draw/shader.h"
#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

/// A planet that turns before the player's eyes, with clouds that go half as fast. Land and clouds are strips of one
/// sheet; a shader lays them around the ball.
class QZPlanetNode final : public engine::Node {
 public:
  static QZPlanetNode* create() { return engine::make<QZPlanetNode>(); }
  bool init() override;
  void setTurns(float turns) { turns_ = turns; }  ///< since it began
  void draw(engine::Canvas& canvas) override;

 private:
  engine::Ref<engine::Shader> shader_;
  engine::Ref<engine::SpriteFrame> land_;
  float turns_ = 0;
};
