#pragma once
#include <cstdint>

#include "engine/draw/image.h"
#include "tools/contentpack/art/brushes/shape.h"

namespace art {

struct Color {
  float r = 0, g = 0, b = 0, a = 1;

  constexpr Color() = default;
  constexpr Color(uint32_t rgb, float alpha = 1)  // 0xRRGGBB
      : r(static_cast<float>(rgb >> 16) / 255),
        g(static_cast<float>(rgb >> 8 & 255) / 255),
        b(static_cast<float>(rgb & 255) / 255),
        a(alpha) {}
  constexpr Color withAlpha(float alpha) const {
    Color other = *this;
    other.a = alpha;
    return other;
  }
};
Color mix(Color from, Color to, float part);

/// The look of a solid object with light from above and slightly from the left.
struct Material {
  Color top, bottom;
  float bevel = 0;    ///< width of the bevel, in points
  float light = .5f;  ///< brightness of the bevel
  float gloss = 0;    ///< strength of a highlight on the upper half
  Color outline{0x2a1003};
  float outlineWidth = 0;
  float shadow = 0;  ///< strength of the soft shadow below
};

/// A picture that is being drawn, with two pixels per point.
class Drawing {
 public:
  explicit Drawing(Size size);
  Size size() const { return size_; }
  Rect area() const { return {{}, size_}; }
  float radius() const { return std::min(size_.width, size_.height) / 2; }  ///< radius of the largest disc that fits
  Point centre() const { return {size_.width / 2, size_.height / 2}; }

  void solid(const Shape& shape, const Material& material);
  void fill(const Shape& shape, Color colour) { fill(shape, colour, colour); }
  void fill(const Shape& shape, Color top, Color bottom);
  void glow(const Shape& shape, Color colour, float reach);   ///< fills the shape, and fades out around it
  void shade(const Shape& shape, Color colour, float reach);  ///< draws a glow inside the shape, strongest at its edge
  void crop(Rect part);
  void light(Color colour);  ///< tints everything drawn so far
  /// Adds lighter and darker streaks of this length and height. `repeats`: the picture can be repeated horizontally.
  void grain(float strength, float length, float height, bool repeats = false);

  engine::Image finish() const;

 private:
  /// The distances of a shape at each pixel, and slightly beyond the picture. Tiles that are far from the shape are
  /// left out, since most shapes are small and calculating distances takes most of the time.
  struct Field {
    std::vector<float> distances;
    int top, foot;                            // first and last row
    std::vector<std::pair<int, int>> nearby;  // tiles by first column and row
  };
  Field sample(const Shape& shape, float reach) const;
  template <class Ink>
  void each(const Ink& ink) const;
  template <class Ink>
  void each(const Field& field, const Ink& ink) const;
  size_t pixelAt(int x, int y) const { return static_cast<size_t>(y * width_ + x); }
  size_t fieldAt(int x, int y) const;
  void blend(size_t pixel, Color colour, float cover);

  Size size_;
  int width_, height_;
  std::vector<Color> pixels_;  // colours with premultiplied alpha
};

}  // namespace art
