/*
 * Turns shapes, which are functions that give the distance from a point to their edge (negative
 * inside), into pixels. sample() measures the distances once per call into a field with a margin,
 * and solid(), fill(), glow() and shade() derive coverage, light and shadow from it and blend the
 * result over what is already there, so the order of calls decides what lies on top. Shapes count
 * y upwards, pixel rows run downwards. Colours stay multiplied by their alpha until finish()
 * divides it out again.
 */
#include "tools/contentpack/art/brushes/drawing.h"

namespace art {
namespace {

constexpr float kScale = 2;
constexpr int kMargin = 2;  // additional pixels around the picture, for bevels and shadows at its border
constexpr int kTile = 8;
constexpr float kEdge = 1;  // distance up to which an edge affects a pixel
constexpr float kShadowReach = 2.5f;
// Points up and to the left, with a length of about 1, so edges that face this way become brighter
// in solid().
constexpr Point kLight{-.35f, .94f};

/// Returns how much of a pixel is covered at this distance from an edge.
float cover(float distance) { return std::clamp(.5f - distance * kScale, 0.f, 1.f); }

// Eases in and out between 0 and 1. Callers rely on the clamp, since they pass values for pixels
// far inside or beyond the reach.
float smooth(float part) {
  part = std::clamp(part, 0.f, 1.f);
  return part * part * (3 - 2 * part);
}

/// Returns the same numbers on every machine.
float noise(int x, int y) {
  // Unsigned numbers wrap around on overflow, so the result is defined for negative coordinates
  // too. The lowest 16 bits become a number from 0 to 1.
  uint32_t n = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
  n = (n ^ n >> 13) * 1274126177u;
  return static_cast<float>((n ^ n >> 16) & 0xffff) / 65535.f;
}

float smoothNoise(float x, float y) {
  // Rounds down rather than towards zero, which keeps the part between two grid points from 0 to 1
  // for negative numbers as well.
  const float left = std::floor(x), low = std::floor(y);
  const int i = static_cast<int>(left), j = static_cast<int>(low);
  const float u = smooth(x - left), v = smooth(y - low);
  return std::lerp(std::lerp(noise(i, j), noise(i + 1, j), u), std::lerp(noise(i, j + 1), noise(i + 1, j + 1), u), v);
}

}  // namespace

Color mix(Color from, Color to, float part) {
  Color result;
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
      pixels_(static_cast<size_t>(width_) * static_cast<size_t>(height_), Color(0, 0)) {}

void Drawing::blend(size_t pixel, Color colour, float cover) {
  Color& under = pixels_[pixel];
  // The new colour comes with plain channels, the one below is already multiplied by its alpha.
  // White at half alpha on an empty pixel gives .5 in all four; a second time gives .75.
  const float alpha = colour.a * cover, rest = 1 - alpha;
  under.r = colour.r * alpha + under.r * rest;
  under.g = colour.g * alpha + under.g * rest;
  under.b = colour.b * alpha + under.b * rest;
  under.a = alpha + under.a * rest;
}

size_t Drawing::fieldAt(int x, int y) const {
  // Valid from -kMargin up to kMargin - 1 beyond the last pixel in both directions, so neighbours
  // of border pixels can be read without a special case.
  return static_cast<size_t>((y + kMargin) * (width_ + 2 * kMargin) + x + kMargin);
}

Drawing::Field Drawing::sample(const Shape& shape, float reach) const {
  // a larger distance than needed, since some shapes return too large values
  constexpr float kCorner = kTile * 2.1f / kScale;
  // The index is one past the last cell and thus the size. Cells start at the full reach, which
  // counts as untouched in tiles that are skipped; top and foot start at opposite ends so that any
  // row inside the shape replaces them.
  Field field{std::vector<float>(fieldAt(width_ + kMargin, height_ + kMargin - 1), reach), height_, 0, {}};
  const auto distance = [&](float x, float y) {
    return shape({(x + .5f) / kScale, size_.height - (y + .5f) / kScale});
  };
  for (int top = -kMargin; top < height_ + kMargin; top += kTile)
    for (int left = -kMargin; left < width_ + kMargin; left += kTile) {
      constexpr float kMiddle = (kTile - 1) / 2.f;
      // One measurement at the middle decides about 64 pixels, so large empty areas cost little.
      if (distance(static_cast<float>(left) + kMiddle, static_cast<float>(top) + kMiddle) > reach + kCorner) continue;
      field.nearby.emplace_back(left, top);
      for (int y = top; y < std::min(top + kTile, height_ + kMargin); ++y)
        for (int x = left; x < std::min(left + kTile, width_ + kMargin); ++x) {
          const float away = field.distances[fieldAt(x, y)] = distance(static_cast<float>(x), static_cast<float>(y));
          if (away < 0) field.top = std::min(field.top, y), field.foot = std::max(field.foot, y);
        }
    }
  return field;
}

template <class Ink>
void Drawing::each(const Ink& ink) const {
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) ink(x, y);
}

template <class Ink>
void Drawing::each(const Field& field, const Ink& ink) const {
  // The first tiles begin in the margin, at -2, so they are cut to the picture before any pixel is
  // blended.
  for (const auto& [left, top] : field.nearby)
    for (int y = std::max(top, 0); y < std::min(top + kTile, height_); ++y)
      for (int x = std::max(left, 0); x < std::min(left + kTile, width_); ++x) ink(x, y);
}

void Drawing::solid(const Shape& shape, const Material& m) {
  // The shadow is looked up one unit higher, as kMargin / kScale is 1, so the field must reach
  // that much further: 1 + 2.5 + 1 = 4.5.
  const Field field =
      sample(shape, kEdge + std::max(m.outlineWidth, m.shadow > 0 ? kShadowReach + kMargin / kScale : 0));
  // At least 1, as a shape of a single row, or one that covers nothing, would otherwise lead to a
  // division by zero or a negative height.
  const float extent = static_cast<float>(std::max(1, field.foot - field.top));
  each(field, [&](int x, int y) {
    const float* at = &field.distances[fieldAt(x, y)];
    const size_t pixel = pixelAt(x, y);
    if (m.shadow > 0) {
      // Reads the distance two rows further up, which moves the shadow down by one unit. The
      // margin is just wide enough for this in row 0.
      const float near = smooth(1 - field.distances[fieldAt(x, y - kMargin)] / kShadowReach);
      blend(pixel, Color(0, m.shadow), near * near);
    }
    // Paints the outline as a whole enlarged shape; the body blended later hides all but its rim.
    if (m.outlineWidth > 0) blend(pixel, m.outline, cover(*at - m.outlineWidth));
    const float covered = cover(*at);
    if (covered <= 0) return;

    const float height = std::clamp(static_cast<float>(field.foot - y) / extent, 0.f, 1.f);
    Color colour = mix(m.bottom, m.top, height);
    const Color white(0xffffff, colour.a), black(0, colour.a);
    // Only the upper half shines, from .4 of the gloss at the middle to all of it at the top, and
    // the shine fades out towards the edge.
    if (m.gloss > 0 && height > .5f)
      colour = mix(colour, white, m.gloss * (.4f + 1.2f * (height - .5f)) * smooth(-*at / 1.5f));
    if (m.bevel > 0) {
      // Distances grow outwards, so their differences between neighbours give the direction of the
      // edge. The rows are subtracted the other way round because they run downwards.
      const Point outwards =
          Point{at[1] - at[-1], field.distances[fieldAt(x, y - 1)] - field.distances[fieldAt(x, y + 1)]}.normalized();
      // 1 at the edge, 0 from the depth of the bevel inwards, where the surface is flat and gets
      // no light or shade.
      const float slope = 1 - std::clamp(-*at / m.bevel, 0.f, 1.f);
      const float light = outwards.dot(kLight) * std::sqrt(slope) * m.light;
      colour = light > 0 ? mix(colour, white, light) : mix(colour, black, -light);
    }
    blend(pixel, colour, covered);
  });
}

void Drawing::fill(const Shape& shape, Color top, Color bottom) {
  const Field field = sample(shape, kEdge);
  const float extent = static_cast<float>(std::max(1, field.foot - field.top));
  each(field, [&](int x, int y) {
    const float height = std::clamp(static_cast<float>(field.foot - y) / extent, 0.f, 1.f);
    blend(pixelAt(x, y), mix(bottom, top, height), cover(field.distances[fieldAt(x, y)]));
  });
}

void Drawing::glow(const Shape& shape, Color colour, float reach) {
  const Field field = sample(shape, reach);
  each(field, [&](int x, int y) {
    // Full strength everywhere inside the shape, then down to nothing at the reach, where the
    // field ends as well.
    const float near = smooth(1 - field.distances[fieldAt(x, y)] / reach);
    blend(pixelAt(x, y), colour, near * near);
  });
}

void Drawing::shade(const Shape& shape, Color colour, float reach) {
  const Field field = sample(shape, kEdge);
  each(field, [&](int x, int y) {
    const float distance = field.distances[fieldAt(x, y)];
    // Strongest at the edge and gone at the given depth: with a reach of 5, half is left 2.5
    // inside. Coverage keeps it from spilling out.
    blend(pixelAt(x, y), colour, cover(distance) * smooth(1 + distance / reach));
  });
}

void Drawing::grain(float strength, float length, float height, bool repeats) {
  each([&](int x, int y) {
    Color& colour = pixels_[pixelAt(x, y)];
    // Mirrors the pattern around the middle, so the first and last columns are equal and copies
    // can be set side by side without a seam.
    const float u = static_cast<float>(repeats ? std::min(x, width_ - 1 - x) : x) / kScale / length,
                v = static_cast<float>(y) / kScale / height;
    // The noise averages .5 + .25, so taking away .75 keeps the overall brightness.
    const float change = 1 + strength * (smoothNoise(u, v) + .5f * smoothNoise(u * 2.3f, v * 2.3f) - .75f);
    colour.r *= change, colour.g *= change, colour.b *= change;
  });
}

void Drawing::light(Color by) {
  for (Color& colour : pixels_) colour.r *= by.r, colour.g *= by.g, colour.b *= by.b;
}

void Drawing::crop(Rect part) {
  Drawing smaller(part.size);
  const int left = static_cast<int>(part.minX() * kScale);
  // Measures from the upper edge, since the rows start there: a part that ends at the drawing's
  // full height begins in row 0. The part has to lie within the drawing.
  const int top = static_cast<int>((size_.height - part.maxY()) * kScale);
  smaller.each([&](int x, int y) { smaller.pixels_[smaller.pixelAt(x, y)] = pixels_[pixelAt(left + x, top + y)]; });
  *this = std::move(smaller);
}

engine::Image Drawing::finish() const {
  engine::Image image{width_, height_, {}};
  image.pixels.reserve(pixels_.size() * 4);
  const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.f, 1.f) * 255 + .5f); };
  for (const Color& colour : pixels_) {
    const uint8_t alpha = byte(colour.a);
    // A red of .25 at alpha .5 becomes .5 and is stored as 128. The huge divisor turns the
    // channels to 0 where alpha rounds to 0, and avoids a division by zero.
    const float whole = alpha ? colour.a : 1e9f;  // transparent pixels have no colour
    image.pixels.insert(image.pixels.end(),
                        {byte(colour.r / whole), byte(colour.g / whole), byte(colour.b / whole), alpha});
  }
  return image;
}

}  // namespace art
