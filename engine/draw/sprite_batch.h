#pragma once
#include <string_view>

#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

namespace engine {

/// A parent for sprites with the same texture and blending. It isn't faster than a plain node: the canvas joins draw
/// calls anyway.
class SpriteBatch : public Node {
 public:
  static SpriteBatch* create(std::string_view file) { return make<SpriteBatch>(textures().load(file)); }
  static SpriteBatch* createWithTexture(Texture* texture) { return make<SpriteBatch>(texture); }
  bool init(Texture* texture);

  Texture* getTexture() const { return texture_; }
  void addChild(Node* child, int z, int tag) override;
  using Node::addChild;
  void setBlendFunc(Blend blend) override;

 private:
  Ref<Texture> texture_;
};

}  // namespace engine
