#pragma once
#include <string_view>

#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

namespace engine {

/// Holds any number of sprites that show one texture and are blended alike. Drawing is no faster for
/// it: the canvas brings together all that fits.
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
