/*
 * Collects transformed vertices and hands them to the device in batches. A batch grows while
 * shape, paint and region stay the same and the buffer has space; anything else flushes it first.
 * Clips, masks and targets save the outer region on one stack, so they must be closed in reverse
 * order, before `end`. A mask needs `beginMask`, its shapes, `useMask`, the content and then
 * `endMask`.
 */
#include "engine/draw/canvas.h"

#include <algorithm>

#include "engine/draw/late_pictures.h"
#include "engine/draw/shader.h"
#include "engine/draw/texture.h"

namespace engine {
namespace {

constexpr size_t kMaxVertices = 65536;  // limit of 16-bit indices

constexpr std::string_view kMaskShader = R"(
varying vec2 v_texCoord;
varying vec4 v_fragmentColor;
uniform sampler2D u_texture;
uniform float u_threshold;
void main() {
  if (texture2D(u_texture, v_texCoord).a <= u_threshold) discard;
  gl_FragColor = v_fragmentColor;
})";

Shader* maskShader() {
  static auto* one = new Ref<Shader>(Shader::create("mask", kMaskShader));
  return *one;
}

Canvas* running = nullptr;

}  // namespace

Canvas::Canvas() : vertices_(kMaxVertices) {}
Canvas::~Canvas() = default;
Canvas* Canvas::current() { return running; }

void Canvas::begin(Size size) {
  ++frame_;
  // Another canvas may be running; `end` makes it current again.
  before_ = std::exchange(running, this);
  transform_ = {};
  region_ = {};
  region_.size = size;
  outer_.clear();
  used_ = 0;
  drawCalls_ = 0;
}

void Canvas::end() {
  flush();
  running = before_;
}

// The vertices count as used at once, so the caller must fill them all before the next call, which
// may flush or reallocate the buffer. With 65534 in use, a request for 4 flushes and starts again
// at index 0.
Vertex* Canvas::room(const Paint& paint, Shape shape, size_t count) {
  if (used_ + count > kMaxVertices || shape != shape_ || !(paint == paint_)) {
    flush();
    paint_ = paint;
    shape_ = shape;
    if (count > vertices_.size()) vertices_.resize(count);  // a single mesh larger than the buffer
  }
  Vertex* first = vertices_.data() + used_;
  used_ += count;
  return first;
}

void Canvas::picture(const Paint& paint, const Rect& rect, const Rect& inTexture, uint32_t color) {
  const float left = inTexture.minX(), right = inTexture.maxX(), top = inTexture.minY(), bottom = inTexture.maxY();
  // Texture y runs down but world y runs up, so the lower corners get the larger texture y.
  quad(paint, rect, {{{left, bottom}, {right, bottom}, {left, top}, {right, top}}}, color);
}

void Canvas::quad(const Paint& paint, const Rect& rect, const Corners& inTexture, uint32_t color) {
  Vertex* v = quads(paint);
  const Transform& t = transform_;
  const Point corner = t(rect.origin);
  // The edges as transformed vectors, without the translation: adding them to one corner gives the
  // other three.
  const Point right{t.a * rect.size.width, t.b * rect.size.width}, up{t.c * rect.size.height, t.d * rect.size.height};
  v[0] = {corner.x, corner.y, inTexture[0].x, inTexture[0].y, color};
  v[1] = {corner.x + right.x, corner.y + right.y, inTexture[1].x, inTexture[1].y, color};
  v[2] = {corner.x + up.x, corner.y + up.y, inTexture[2].x, inTexture[2].y, color};
  v[3] = {corner.x + right.x + up.x, corner.y + right.y + up.y, inTexture[3].x, inTexture[3].y, color};
}

uint32_t Canvas::programFor(const Paint& paint) const {
  // Only writing a mask (1) discards pixels by alpha. Wiping it (-1) has to reach all pixels, so
  // it uses the ordinary shader.
  if (region_.maskChange <= 0) return (paint.shader ? paint.shader : Shader::standard())->getId();
  return maskShader()->getId();
}

/// Returns whether all textures are loaded. A render target is drawn only once, so it waits for them.
static bool isThere(const Paint& paint, const Region& region) {
  const auto all = {paint.texture, paint.second, paint.third};
  return std::ranges::all_of(all,
                             [&](auto* one) { return !one || latePictures().ensureLoaded(*one, region.target != 0); });
}

void Canvas::flush() {
  if (used_ == 0) return;
  if (!isThere(paint_, region_)) {
    // The batch is dropped, not kept for later: its shapes appear only if they are drawn again
    // once the textures are loaded.
    used_ = 0;
    return;
  }
  const uint32_t first = paint_.texture ? paint_.texture->getId() : 0;
  const auto orFirst = [&](const Texture* texture) { return texture ? texture->getId() : first; };
  Device::current().draw({.shape = shape_,
                          .vertices = {vertices_.data(), used_},
                          .program = programFor(paint_),
                          .textures = {first, orFirst(paint_.second), orFirst(paint_.third)},
                          .blend = paint_.blend,
                          .region = region_});
  used_ = 0;
  ++drawCalls_;
}

void Canvas::change(const Region& region) {
  if (region == region_) return;
  // Must come before the assignment, since `flush` draws with `region_`.
  flush();
  region_ = region;
}

void Canvas::pushClip(const Rect& world) {
  outer_.push_back(region_);
  Region inner = region_;
  // Nested clips can only shrink: 0 to 100 with 80 to 150 inside leaves 80 to 100.
  inner.clip = region_.clipped ? region_.clip.intersection(world) : world;
  inner.clipped = true;
  change(inner);
}

void Canvas::popClip() {
  const Region outer = outer_.back();
  outer_.pop_back();
  change(outer);
}

void Canvas::beginMask(float alphaThreshold) {
  maskShader()->setUniform("u_threshold", {alphaThreshold});
  outer_.push_back(region_);
  Region writing = region_;
  writing.maskChange = 1;
  change(writing);
}

void Canvas::useMask() {
  // Starts from the saved region, which ends the writing, and leaves it on the stack for
  // `endMask`. From mask level 0, the shapes are written at 0 and the content is drawn at 1.
  Region inside = outer_.back();
  ++inside.mask;
  change(inside);
}

void Canvas::endMask() {
  // Restores the stencil: draws one quad over everything where this mask allowed drawing.
  Region wiping = region_;
  wiping.maskChange = -1;
  change(wiping);
  // The quad is in target coordinates, so the current transform must not move it.
  const Transform place = std::exchange(transform_, {});
  picture({}, Rect({}, region_.size), {}, 0xffffffffu);
  transform_ = place;
  popClip();
}

void Canvas::pushTarget(uint32_t target, Size size) {
  outer_.push_back(region_);
  // A fresh region: outer clips and masks don't apply inside the target.
  Region inner;
  inner.target = target;
  inner.size = size;
  change(inner);
  outerPlaces_.push_back(std::exchange(transform_, {}));
}

void Canvas::popTarget() {
  popClip();
  transform_ = outerPlaces_.back();
  outerPlaces_.pop_back();
}

void Canvas::clear(ColorA color) {
  // Earlier shapes must be drawn first, or they would appear on top of the cleared area.
  flush();
  const float a = color.a / 255.f;
  // Premultiplied: red 255 with opacity 51 becomes 0.2, 0, 0, 0.2.
  Device::current().clear(region_, {color.r / 255.f * a, color.g / 255.f * a, color.b / 255.f * a, a});
}

}  // namespace engine
