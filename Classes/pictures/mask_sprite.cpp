/*
 * Draws its children into a texture and shows that through an alpha mask, optionally with the
 * colours of another picture. Initialisation renders the masks to textures of their own; the first
 * layout creates a texture of the same size for the children, and later ones redraw it. Drawing
 * then hands all textures to the mask shader, which must be loaded before a sprite is created.
 */
#include "Classes/pictures/mask_sprite.h"

#include "Classes/pictures/custom_shaders.h"

namespace {

/// Copies a picture to a texture of its own, so that mask, colours and children have the same texture coordinates.
RenderTexture* alone(Sprite* picture) {
  if (!picture) return nullptr;
  const Size size = picture->getContentSize();
  // Moves the picture's centre to the middle of the texture, so that it fills the texture exactly.
  picture->setPosition(size.width / 2, size.height / 2);
  // The callback owns the picture, because it is needed whenever the texture is drawn again.
  return RenderTexture::create(size, [held = Ref(picture)](Canvas& canvas) { held->visit(canvas); });
}

}  // namespace

QZMaskSprite* QZMaskSprite::create(std::string_view imageFile, std::string_view colorMaskFile) {
  return makeWith<QZMaskSprite>([&](auto& sprite) { return sprite.initWithMaskTextureFile(imageFile, colorMaskFile); });
}

QZMaskSprite* QZMaskSprite::createWithSpriteFrameName(std::string_view frameName, std::string_view colorMaskFrameName) {
  return makeWith<QZMaskSprite>(
      [&](auto& sprite) { return sprite.initWithSpriteFrameName(frameName, colorMaskFrameName); });
}

bool QZMaskSprite::initWithMaskTextureFile(std::string_view imageFile, std::string_view colorMaskFile) {
  return init_impl(Sprite::create(imageFile), colorMaskFile.empty() ? nullptr : Sprite::create(colorMaskFile));
}

bool QZMaskSprite::initWithSpriteFrameName(std::string_view frameName, std::string_view colorMaskFrameName) {
  Sprite* colors = colorMaskFrameName.empty() ? nullptr : Sprite::createWithSpriteFrameName(colorMaskFrameName);
  // A colour frame that was named but not found is an error, and doesn't fall back to the
  // children's own colours.
  if (!colors && !colorMaskFrameName.empty()) return false;
  return init_impl(Sprite::createWithSpriteFrameName(frameName), colors);
}

bool QZMaskSprite::init_impl(Sprite* mask, Sprite* colors) {
  masks_[0] = alone(mask);
  masks_[1] = alone(colors);
  if (!masks_[0] || !initWithTexture(masks_[0]->getTexture())) return false;
  // Render textures are stored upside down, so the sprite is flipped to show them upright.
  setFlipY(true);
  // Keeps the mask as a separate texture, since needsLayout() replaces the sprite's own texture
  // with the picture of the children.
  setAlphaMaskTexture(getTexture());
  if (masks_[1]) setColorMaskTexture(masks_[1]->getTexture());
  setShaderProgram(Shader::find(QZShaderAlphaColorMask));
  return true;
}

void QZMaskSprite::setAutoLayoutEnabled(bool enabled, float interval) {
  if (enabled)
    schedule(&QZMaskSprite::updateLayout, interval);
  else
    unschedule(&QZMaskSprite::updateLayout);
}

void QZMaskSprite::needsLayout() {
  if (layout_) return layout_->redraw();
  // There is nothing to lay out before initialisation has set the mask, and a position may be set
  // earlier than that.
  if (!getAlphaMaskTexture()) return;
  // Has the size of the mask, so one texture coordinate means the same point in both.
  layout_ = RenderTexture::create(getAlphaMaskTexture()->getContentSize(), {this, &QZMaskSprite::visitChildren});
  setTexture(layout_->getTexture());
}

void QZMaskSprite::visitChildren(Canvas& canvas) {
  if (!isVisible()) return;
  for (auto& child : getChildren()) child->visit(canvas);
}

void QZMaskSprite::setPosition(Point position) {
  Sprite::setPosition(position);
  needsLayout();
}

void QZMaskSprite::addChild(Node* child, int z, int tag) {
  Sprite::addChild(child, z, tag);
  needsLayout();
}

// Replaces the usual visit and leaves out the children. They are already in the texture, and would
// otherwise appear a second time, unmasked.
void QZMaskSprite::visit(Canvas& canvas) {
  if (!isVisible()) return;
  const Transform outer = canvas.enter(getTransform());
  draw(canvas);
  canvas.leave(outer);
}

void QZMaskSprite::draw(Canvas& canvas) {
  drawPicture(canvas, {getTexture(), getShaderProgram(), getBlendFunc(), getAlphaMaskTexture(), getColorMaskTexture()});
}
