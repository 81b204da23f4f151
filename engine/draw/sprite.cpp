#include "engine/draw/sprite.h"

#include <utility>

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
  if (frame == frame_.get()) return;
  frame_ = frame;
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
  if (flipX_) offset.x = -offset.x;
  if (flipY_) offset.y = -offset.y;
  picture_ = {(full.width - rect.size.width) / 2 + offset.x, (full.height - rect.size.height) / 2 + offset.y,
              rect.size.width, rect.size.height};

  const Size whole = texture_->getContentSize();
  const bool turned = frame_->isRotated();
  const float left = rect.minX() / whole.width, top = rect.minY() / whole.height;
  const float right = left + (turned ? rect.size.height : rect.size.width) / whole.width;
  const float bottom = top + (turned ? rect.size.width : rect.size.height) / whole.height;
  auto& [lowerLeft, lowerRight, upperLeft, upperRight] = corners_;
  if (turned) {  // a quarter clockwise: its upper left corner lies at the upper right
    lowerLeft = {left, top}, lowerRight = {left, bottom}, upperLeft = {right, top}, upperRight = {right, bottom};
  } else {
    lowerLeft = {left, bottom}, lowerRight = {right, bottom}, upperLeft = {left, top}, upperRight = {right, top};
  }
  if (flipX_) std::swap(lowerLeft, lowerRight), std::swap(upperLeft, upperRight);
  if (flipY_) std::swap(lowerLeft, upperLeft), std::swap(lowerRight, upperRight);
}

void Sprite::draw(Canvas& canvas) {
  if (!texture_ || getDisplayedOpacity() == 0) return;
  const Transform& t = canvas.transform();
  const uint32_t color = premultiplied(getDisplayedColor(), getDisplayedOpacity());
  const Point corner = t(picture_.origin);
  const Point right{t.a * picture_.size.width, t.b * picture_.size.width};
  const Point up{t.c * picture_.size.height, t.d * picture_.size.height};
  Vertex* v = canvas.quads({texture_, getShaderProgram(), getBlendFunc()});
  v[0] = {corner.x, corner.y, corners_[0].x, corners_[0].y, color};
  v[1] = {corner.x + right.x, corner.y + right.y, corners_[1].x, corners_[1].y, color};
  v[2] = {corner.x + up.x, corner.y + up.y, corners_[2].x, corners_[2].y, color};
  v[3] = {corner.x + right.x + up.x, corner.y + right.y + up.y, corners_[3].x, corners_[3].y, color};
}

}  // namespace engine
