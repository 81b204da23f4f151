/*
 * Shows one sprite frame as one quad. The initialisers and setters of the picture end in `show`,
 * which stores the frame, takes over its original size and calls `layOut`. That computes the quad
 * and its texture corners, and `draw` only passes them on with the current colour. So code that
 * changes the frame or a flip must lay out again.
 */
#include "engine/draw/sprite.h"

#include "engine/draw/shader.h"

namespace engine {

Sprite::Sprite() { setAnchorPoint({.5f, .5f}); }
Sprite::~Sprite() = default;

Sprite* Sprite::create(std::string_view file) {
  return makeWith<Sprite>([&](Sprite& sprite) { return sprite.initWithFile(file); });
}

Sprite* Sprite::createWithTexture(Texture* texture) {
  return makeWith<Sprite>([&](Sprite& sprite) { return sprite.initWithTexture(texture); });
}

Sprite* Sprite::createWithSpriteFrame(SpriteFrame* frame) {
  return makeWith<Sprite>([&](Sprite& sprite) { return sprite.initWithSpriteFrame(frame); });
}

Sprite* Sprite::createWithSpriteFrameName(std::string_view name) {
  return makeWith<Sprite>([&](Sprite& sprite) { return sprite.initWithSpriteFrameName(name); });
}

bool Sprite::initWithTexture(Texture* texture) {
  return texture && initWithTexture(texture, Rect({}, texture->getContentSize()));
}

bool Sprite::initWithTexture(Texture* texture, const Rect& rect) { return initWithTexture(texture, rect, false); }

bool Sprite::initWithTexture(Texture* texture, const Rect& rect, bool rotated) {
  auto* frame = make<SpriteFrame>(texture, rect, rotated, Point{}, rect.size);
  if (!frame) return false;
  show(frame);
  return true;
}

bool Sprite::initWithSpriteFrame(SpriteFrame* frame) {
  // The frame that `initWithTexture` makes here knows no rotation, offset or original size, and
  // `setSpriteFrame` then replaces it with the given one. Both are virtual, so overrides of either
  // take part.
  if (!frame || !initWithTexture(frame->getTexture(), frame->getRect())) return false;
  setSpriteFrame(frame);
  return true;
}

bool Sprite::initWithSpriteFrameName(std::string_view name) { return initWithSpriteFrame(spriteFrames().find(name)); }

bool Sprite::initWithFile(std::string_view file) { return initWithTexture(textures().load(file)); }

bool Sprite::initWithFile(std::string_view file, const Rect& rect) {
  return initWithTexture(textures().load(file), rect);
}

void Sprite::setSpriteFrame(SpriteFrame* frame) { show(frame); }

void Sprite::show(SpriteFrame* frame) {
  // Showing the same frame again changes nothing, so a content size set by hand survives.
  if (frame == frame_.get()) return;
  frame_ = frame;
  // With null, `layOut` returns early and leaves the old quad in place, so `texture_` must become
  // null to stop `drawPicture`.
  texture_ = frame ? frame->getTexture() : nullptr;
  if (frame) setContentSize(frame->getOriginalSize());
  layOut();
}

Texture* Sprite::getTexture() const { return frame_ ? frame_->getTexture() : nullptr; }

void Sprite::setTexture(Texture* texture) {
  show(texture ? SpriteFrame::create(texture, Rect({}, texture->getContentSize())) : nullptr);
}

void Sprite::setTextureRect(const Rect& rect, bool rotated) {
  if (frame_) show(make<SpriteFrame>(frame_->getTexture(), rect, rotated, Point{}, rect.size));
}

void Sprite::setFlipX(bool flip) {
  flipX_ = flip;
  layOut();
}

void Sprite::setFlipY(bool flip) {
  flipY_ = flip;
  layOut();
}

void Sprite::layOut() {
  if (!frame_) return;
  const Rect& rect = frame_->getRect();
  const Size full = frame_->getOriginalSize();
  Point offset = frame_->getOffset();
  // A flip mirrors the offset from the centre. With a full width of 100, a picture of 60 and an
  // offset of 5, x is 20 + 5 = 25, or 20 - 5 = 15 when flipped.
  if (flipX_) offset.x = -offset.x;
  if (flipY_) offset.y = -offset.y;
  picture_ = {(full.width - rect.size.width) / 2 + offset.x, (full.height - rect.size.height) / 2 + offset.y,
              rect.size.width, rect.size.height};

  const Transform place = frame_->getPlaceInTexture();
  // A flip swaps only the texture coordinates: flipped in x, left is 1 and right is 0.
  const float left = flipX_, right = !flipX_, bottom = flipY_, top = !flipY_;
  corners_ = {{place({left, bottom}), place({right, bottom}), place({left, top}), place({right, top})}};
}

void Sprite::draw(Canvas& canvas) { drawPicture(canvas, {texture_, getShaderProgram(), getBlendFunc()}); }

void Sprite::drawPicture(Canvas& canvas, const Paint& paint) {
  if (!texture_ || !canvas.shows(getDisplayedOpacity())) return;
  canvas.quad(paint, picture_, corners_, premultiplied(getDisplayedColor(), getDisplayedOpacity()));
}

}  // namespace engine
