/*
 * Passes its blending on to its children, both when they are added and when it changes, replacing
 * what a child had set itself.
 */
#include "engine/draw/sprite_batch.h"

namespace engine {

bool SpriteBatch::init(Texture* texture) {
  texture_ = texture;
  return texture && Node::init();
}

void SpriteBatch::addChild(Node* child, int z, int tag) {
  if (child) child->setBlendFunc(getBlendFunc());
  Node::addChild(child, z, tag);
}

void SpriteBatch::setBlendFunc(Blend blend) {
  Node::setBlendFunc(blend);
  for (auto& child : getChildren()) child->setBlendFunc(blend);
}

}  // namespace engine
