/*
 * Turns shapes, which are functions giving the distance to an edge (negative inside), into pixels.
 * The painting methods go through each(), which measures the shape at every pixel and hands the
 * result to a small function that blends a colour. Places count in points with y upwards, while
 * pixel rows run downwards. The pixels hold colours already multiplied by their alpha until
 * finish() divides it out again.
 */
#include "tools/contentpack/art/drawing.h"

namespace art {
namespace {

// Pixels for each point, in both directions.
constexpr float kScale = 2;
constexpr Point kLight{-.35f, .94f};

/// How much of a pixel lies within an edge at this distance.
float cover(float distance) { return std::clamp(.5f - distance * kScale, 0.f, 1.f); }

float smooth(float part) {
  part = std::clamp(part, 0.f, 1.f);
  return part * part * (3 - 2 * part);
}

/// The same numbers on every machine.
float noise(int x, int y) {
  // Unsigned, so that overflow wraps in a defined way, also for negative places.
  uint32_t n = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
  n = (n ^ n >> 13) * 1274126177u;
  return static_cast<float>((n ^ n >> 16) & 0xffff) / 65535.f;
}

float smoothNoise(float x, float y) {
  const float left = std::floor(x), low = std::floor(y);
  const int i = static_cast<int>(left), j = static_cast<int>(low);
  const float u = smooth(x - left), v = smooth(y - low);
  return std::lerp(std::lerp(noise(i, j), noise(i + 1, j), u), std::lerp(noise(i, j + 1), noise(i + 1, j + 1), u), v);
}

}  // namespace

Colour mix(Colour from, Colour to, float part) {
  Colour result;
  result.r = std::lerp(from.r, to.r, part);
  result.g = std::lerp(from.g, to.g, part);
  result.b = std::lerp(from.b, to.b, part);
  result.a = std::lerp(from.a, to.a, part);
  return result;
}

Drawing::Drawing(Size size)
    : size_(size),
      width_(std::max(1, static_cast<int>(std::ceil(size.width * kScale)))),
      height_(std::max(1, static_cast<int>(std::ceil(size.height * kScale)))),
      pixels_(static_cast<size_t>(width_) * static_cast<size_t>(height_), Colour(0, 0)) {}

void Drawing::blend(size_t pixel, Colour colour, float cover) {
  Colour& under = pixels_[pixel];
  // White at half cover on an empty pixel gives .5 in all four parts, and a second time .75.
  const float alpha = colour.a * cover, rest = 1 - alpha;
  under.r = colour.r * alpha + under.r * rest;
  under.g = colour.g * alpha + under.g * rest;
  under.b = colour.b * alpha + under.b * rest;
  under.a = alpha + under.a * rest;
}

// Two passes, because the height of a sample depends on the shape's top and foot, which are known
// only after all distances are measured.
template <class Ink>
void Drawing::each(const Shape& shape, const Ink& ink) {
  // One more all around, for the slopes at the border.
  const int stride = width_ + 2;
  std::vector<float> field(static_cast<size_t>(stride) * static_cast<size_t>(height_ + 2));
  int top = height_, foot = 0;
  for (int y = -1; y <= height_; ++y)
    for (int x = -1; x <= width_; ++x) {
      const Point place{(static_cast<float>(x) + .5f) / kScale, size_.height - (static_cast<float>(y) + .5f) / kScale};
      const float distance = shape(place);
      field[static_cast<size_t>((y + 1) * stride + x + 1)] = distance;
      if (distance < 0) top = std::min(top, y), foot = std::max(foot, y);
    }
  // At least 1, for shapes of a single row or wholly outside the picture, which would otherwise
  // divide by zero or less.
  const float extent = static_cast<float>(std::max(1, foot - top));
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) {
      const float* at = &field[static_cast<size_t>((y + 1) * stride + x + 1)];
      const float height = std::clamp(static_cast<float>(foot - y) / extent, 0.f, 1.f);
      // Distances grow outwards, so this points away from the shape. The row above comes first
      // because y runs upwards.
      const Point slope{at[1] - at[-1], at[-stride] - at[stride]};
      ink(static_cast<size_t>(y * width_ + x), Sample{*at, height, slope.normalized()});
    }
}

void Drawing::solid(const Shape& shape, const Material& m) {
  // Shadow, then outline, then body: each covers the middle of the one before.
  if (m.shadow > 0) glow(moved(shape, {0, -1}), Colour(0, m.shadow), 2.5f);
  if (m.outlineWidth > 0) fill(grown(shape, m.outlineWidth), m.outline);
  each(shape, [&](size_t pixel, const Sample& s) {
    const float covered = cover(s.distance);
    if (covered <= 0) return;
    Colour colour = mix(m.bottom, m.top, s.height);
    // These share the colour's alpha, so lighting doesn't change how transparent it is.
    const Colour white(0xffffff, colour.a), black(0, colour.a);
    // In the upper half only, growing from .4 of the gloss to all of it at the top and fading out
    // towards the edge.
    if (m.gloss > 0 && s.height > .5f)
      colour = mix(colour, white, m.gloss * (.4f + .6f * (s.height - .5f) * 2) * smooth(-s.distance / 1.5f));
    if (m.bevel > 0) {
      // 1 at the edge and 0 from the bevel's depth inwards, where the surface is flat and takes no
      // light.
      const float slope = 1 - std::clamp(-s.distance / m.bevel, 0.f, 1.f);
      const float light = s.outwards.dot(kLight) * std::sqrt(slope) * m.light;
      colour = light > 0 ? mix(colour, white, light) : mix(colour, black, -light);
    }
    blend(pixel, colour, covered);
  });
}

void Drawing::fill(const Shape& shape, Colour top, Colour bottom) {
  each(shape, [&](size_t pixel, const Sample& s) { blend(pixel, mix(bottom, top, s.height), cover(s.distance)); });
}

void Drawing::glow(const Shape& shape, Colour colour, float reach) {
  each(shape, [&](size_t pixel, const Sample& s) {
    // Full inside the shape, a quarter at half the reach and nothing beyond it. The reach must be
    // above zero.
    const float near = smooth(1 - s.distance / reach);
    blend(pixel, colour, near * near);
  });
}

void Drawing::shade(const Shape& shape, Colour colour, float reach) {
  each(shape, [&](size_t pixel, const Sample& s) {
    // The reverse of glow(): strongest at the edge and fading inwards.
    blend(pixel, colour, cover(s.distance) * smooth(1 + s.distance / reach));
  });
}

void Drawing::grain(float strength, float length, float height) {
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) {
      Colour& colour = pixels_[static_cast<size_t>(y * width_ + x)];
      const float u = static_cast<float>(x) / kScale / length, v = static_cast<float>(y) / kScale / height;
      // The noise averages .75, so taking that away keeps the overall brightness. Alpha stays as
      // it is.
      const float change = 1 + strength * (smoothNoise(u, v) + .5f * smoothNoise(u * 2.3f, v * 2.3f) - .75f);
      colour.r *= change, colour.g *= change, colour.b *= change;
    }
}

engine::Image Drawing::finish() const {
  engine::Image image{width_, height_, {}};
  image.pixels.reserve(pixels_.size() * 4);
  const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.f, 1.f) * 255 + .5f); };
  for (const Colour& colour : pixels_) {
    const uint8_t alpha = byte(colour.a);
    // The huge divisor turns the colour to 0 and avoids a division by zero.
    const float whole = alpha ? colour.a : 1e9f;  // what can't be seen has no colour
    image.pixels.insert(image.pixels.end(),
                        {byte(colour.r / whole), byte(colour.g / whole), byte(colour.b / whole), alpha});
  }
  return image;
}

}  // namespace art
