/*
 * Fills a stretchable frame with copies of a small pattern and clips them to the frame's shape.
 * Initialisation finds the pattern, builds the frame and an empty holder for the tiles, then sets
 * the size. Each call of setPreferredSize lays the tiles again.
 */
#include "Classes/pictures/scale9_with_shading_sprite.h"

#include "Classes/pictures/scale9_sprite.h"
#include "engine/core/log.h"
#include "engine/draw/sprite.h"

// Defined here because the Ref to QZScale9Sprite needs the full class, which the header only
// declares.
QZScale9WithShadingSprite::QZScale9WithShadingSprite() = default;
QZScale9WithShadingSprite::~QZScale9WithShadingSprite() = default;

QZScale9WithShadingSprite* QZScale9WithShadingSprite::createWithSpriteFrameName(std::string_view frameName,
                                                                                std::string_view shadingFrameName,
                                                                                const Rect& capInsets) {
  return makeWith<QZScale9WithShadingSprite>(
      [&](auto& sprite) { return sprite.initWithSpriteFrameName(frameName, shadingFrameName, capInsets); });
}

bool QZScale9WithShadingSprite::initWithSpriteFrameName(std::string_view frameName, std::string_view shadingFrameName,
                                                        const Rect& capInsets) {
  shading_ = spriteFrames().find(shadingFrameName);
  if (!shading_) {
    logOnce("missing picture: " + std::string(shadingFrameName));
    return false;
  }
  frame_ = QZScale9Sprite::createWithSpriteFrameName(frameName, capInsets);
  tiles_ = Node::create();
  // The holder needs the flags too, or it would stop colour and opacity on their way to the tiles.
  for (Node* node : {static_cast<Node*>(this), tiles_.get()}) {
    node->setCascadeColorEnabled(true);
    node->setCascadeOpacityEnabled(true);
  }
  addChild(frame_);
  addChild(tiles_);
  setStencil(frame_);
  setPreferredSize(frame_->getPreferredSize());
  return true;
}

void QZScale9WithShadingSprite::setPreferredSize(Size size) {
  // The content size comes first, because the tiles are laid from it.
  setContentSize(size);
  frame_->setPreferredSize(size);
  _updateShadingBatch();
}

void QZScale9WithShadingSprite::_updateShadingBatch() {
  tiles_->removeAllChildren();
  const Size size = getContentSize(), step = shading_->getOriginalSize();
  // With a step of zero, the loops below would never end.
  if (step.width <= 0 || step.height <= 0) return;
  // For width 100 and step 40, columns start at -50, -10 and 30. The last one reaches 70, past the
  // edge at 50, and the stencil cuts it off.
  for (float x = 0; x <= size.width; x += step.width)
    for (float y = 0; y <= size.height; y += step.height) {
      Sprite* tile = Sprite::createWithSpriteFrame(shading_);
      tile->setAnchorPoint({});
      tile->setPosition(x - size.width / 2, y - size.height / 2);
      tiles_->addChild(tile);
    }
}
