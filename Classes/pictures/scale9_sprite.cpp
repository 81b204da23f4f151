/*
 * Shows a nine-patch from a file or a sprite frame and falls back to a small red square when
 * loading fails. The create functions go through makeWith, which runs the matching init method on
 * the new object. The square is drawn once, and later fallbacks reuse its texture.
 */
#include "Classes/pictures/scale9_sprite.h"

#include "engine/core/log.h"
#include "engine/draw/render_texture.h"
#include "engine/draw/shapes.h"

QZScale9Sprite::QZScale9Sprite() {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
}

// With two arguments, the rect is the cap insets, not the picture's area.
QZScale9Sprite* QZScale9Sprite::create(std::string_view file, const Rect& capInsets) {
  return create(file, {}, capInsets);
}

QZScale9Sprite* QZScale9Sprite::create(std::string_view file, const Rect& rect, const Rect& capInsets) {
  return makeWith<QZScale9Sprite>([&](auto& sprite) { return sprite.initWithFile(file, rect, capInsets); });
}

QZScale9Sprite* QZScale9Sprite::createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
  return makeWith<QZScale9Sprite>([&](auto& sprite) { return sprite.initWithSpriteFrame(frame, capInsets); });
}

QZScale9Sprite* QZScale9Sprite::createWithSpriteFrameName(std::string_view name, const Rect& capInsets) {
  return makeWith<QZScale9Sprite>([&](auto& sprite) { return sprite.initWithSpriteFrameName(name, capInsets); });
}

Texture* QZScale9Sprite::getDefaultTexture() {
  // The Ref lives on the heap and is never deleted, so the texture is kept until the program ends.
  static const auto* picture = new Ref(RenderTexture::create({42, 42}, [](Canvas& canvas) {
    drawPolygon(canvas, {{0, 42}, {0, 0}, {42, 0}, {42, 42}}, {255, 0, 0, 128}, 1, kWhite);
  }));
  return (*picture)->getTexture();
}

bool QZScale9Sprite::initWithDefaultTexture() {
  Texture* texture = getDefaultTexture();
  // Calls the base class by name, because this class's own initWithSpriteFrame would come back
  // here if the frame failed, without end.
  return NinePatch::initWithSpriteFrame(SpriteFrame::create(texture, Rect({}, texture->getContentSize())));
}

bool QZScale9Sprite::initWithFile(std::string_view file, const Rect& rect, const Rect& capInsets) {
  if (NinePatch::initWithFile(file, rect, capInsets)) return true;
  logOnce("missing picture: " + std::string(file));
  return initWithDefaultTexture();
}

bool QZScale9Sprite::initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
  return NinePatch::initWithSpriteFrame(frame, capInsets) || initWithDefaultTexture();
}

bool QZScale9Sprite::initWithSpriteFrameName(std::string_view name, const Rect& capInsets) {
  if (!spriteFrames().find(name)) logOnce("missing picture: " + std::string(name));
  return NinePatch::initWithSpriteFrameName(name, capInsets);
}

void QZScale9Sprite::setShaderProgram(Shader* shader) {
  NinePatch::setShaderProgram(shader);
  // A child of this class passes the shader on to its own children in turn.
  for (auto& child : getChildren()) child->setShaderProgram(shader);
}
