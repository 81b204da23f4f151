/*
 * Draws a picture in three by three pieces, so that its corners keep their size while the middle
 * stretches. Each create function leads to `initWithSpriteFrame`, and `setSpriteFrame` stores the
 * frame and its middle part. Nothing is computed ahead: `draw` cuts both axes from the stored
 * frame and the current content size, then writes nine quads.
 */
#include "engine/draw/nine_patch.h"

#include "engine/draw/canvas.h"
#include "engine/draw/shader.h"

namespace engine {
namespace {

/// The cuts along one axis: in the picture (0 to 1) and in the node.
struct Cuts {
  float picture[4], node[4];
};

// The clamps keep both cuts within the picture even if the insets reach beyond it. With a picture
// of 30, a middle from 10 to 20 and a node of 100, the node cuts are 0, 10, 90, 100. With a node
// of 10, `shrink` is .5 and they are 0, 5, 5, 10, so the middle vanishes.
Cuts cut(float whole, float middleStart, float middleSize, float size) {
  const float start = std::clamp(middleStart, 0.f, whole), end = std::clamp(middleStart + middleSize, start, whole);
  // If the node is smaller than both borders, they shrink.
  const float borders = start + whole - end, shrink = borders > size ? size / borders : 1;
  return {{0, start / whole, end / whole, 1}, {0, start * shrink, size - (whole - end) * shrink, size}};
}

}  // namespace

NinePatch::NinePatch() { setAnchorPoint({.5f, .5f}); }

NinePatch* NinePatch::create(std::string_view file, const Rect& capInsets) {
  return makeWith<NinePatch>([&](NinePatch& patch) { return patch.initWithFile(file, capInsets); });
}

NinePatch* NinePatch::createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
  return makeWith<NinePatch>([&](NinePatch& patch) { return patch.initWithSpriteFrame(frame, capInsets); });
}

NinePatch* NinePatch::createWithSpriteFrameName(std::string_view name, const Rect& capInsets) {
  return makeWith<NinePatch>([&](NinePatch& patch) { return patch.initWithSpriteFrameName(name, capInsets); });
}

bool NinePatch::initWithFile(std::string_view file, const Rect& capInsets) { return initWithFile(file, {}, capInsets); }

bool NinePatch::initWithFile(std::string_view file, const Rect& rect, const Rect& capInsets) {
  Texture* texture = textures().load(file);
  if (!texture) return false;
  const Rect all({}, texture->getContentSize());
  return initWithSpriteFrame(SpriteFrame::create(texture, rect == Rect() ? all : rect), capInsets);
}

bool NinePatch::initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
  if (!frame) return false;
  setSpriteFrame(frame, capInsets);
  return true;
}

bool NinePatch::initWithSpriteFrameName(std::string_view name, const Rect& capInsets) {
  return initWithSpriteFrame(spriteFrames().find(name), capInsets);
}

void NinePatch::setSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
  if (!frame) return;
  const Size size = frame->getRect().size;
  // This test must come before `frame_` is assigned, or the first frame would never set the size.
  if (!frame_) setContentSize(size);
  frame_ = frame;
  // Without insets, the middle third replaces any earlier insets.
  middle_ = capInsets == Rect() ? Rect(size.width / 3, size.height / 3, size.width / 3, size.height / 3) : capInsets;
}

void NinePatch::draw(Canvas& canvas) {
  if (!frame_ || !canvas.shows(getDisplayedOpacity())) return;
  const Size whole = frame_->getRect().size, size = getContentSize();
  const Cuts across = cut(whole.width, middle_.minX(), middle_.size.width, size.width);
  // Insets count y down, but the node counts y up: in a height of 30, a middle from 5 to 15 starts
  // 30 - 15 = 15 above the bottom.
  const Cuts up = cut(whole.height, whole.height - middle_.maxY(), middle_.size.height, size.height);
  const Transform inTexture = frame_->getPlaceInTexture();
  const uint32_t color = premultiplied(getDisplayedColor(), getDisplayedOpacity());

  Vertex* vertex = canvas.quads({frame_->getTexture(), getShaderProgram(), getBlendFunc()}, 9);
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column)
      for (int corner = 0; corner < 4; ++corner) {
        // Corners run lower left, lower right, upper left, upper right.
        const int x = column + corner % 2, y = row + corner / 2;
        const Point place = canvas.transform()({across.node[x], up.node[y]});
        const Point texel = inTexture({across.picture[x], up.picture[y]});
        *vertex++ = {place.x, place.y, texel.x, texel.y, color};
      }
}

}  // namespace engine
