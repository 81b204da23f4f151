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

/// How a solid thing looks under a light from above, a little from the left.
struct Material {
  Color top, bottom;
  float bevel = 0;    ///< how wide its edges are rounded, in points
  float light = .5f;  ///< how strongly they catch the light
  float gloss = 0;    ///< a shine over the upper half
  Color outline{0x2a1003};
  float outlineWidth = 0;
  float shadow = 0;  ///< how dark the soft one beneath it is
};

/// A picture in the making. Two pixels are a point.
class Drawing {
 public:
  explicit Drawing(Size size);
  Size size() const { return size_; }
  Rect area() const { return {{}, size_}; }
  float radius() const { return std::min(size_.width, size_.height) / 2; }  ///< of the largest disc
  Point centre() const { return {size_.width / 2, size_.height / 2}; }

  void solid(const Shape& shape, const Material& material);
  void fill(const Shape& shape, Color colour) { fill(shape, colour, colour); }
  void fill(const Shape& shape, Color top, Color bottom);
  void glow(const Shape& shape, Color colour, float reach);   ///< around it, fading
  void shade(const Shape& shape, Color colour, float reach);  ///< within, fading from its edge
  void crop(Rect part);
  void light(Color colour);  ///< all that is there lies in such a light
  /// Lighter and darker spots over what is there, in streaks of this length and height.
  void grain(float strength, float length, float height, bool repeats = false);  ///< the picture begins where it ends

  engine::Image finish() const;

 private:
  /// A shape's distances at each pixel and a little around the picture. Tiles that it doesn't come near are left out:
  /// most shapes are small, and most of the time goes into measuring.
  struct Field {
    std::vector<float> distances;
    int top, foot;                            // the rows between which it lies
    std::vector<std::pair<int, int>> nearby;  // tiles, by their first column and row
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
  std::vector<Color> pixels_;  // multiplied by their alpha
};

}  // namespace art
