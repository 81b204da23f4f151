#include "engine/text/glyph_atlas.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/canvas.h"
#include "engine/draw/texture.h"
#include "engine/text/font.h"

namespace engine {
namespace {

constexpr int kFirstSide = 1024, kLastSide = 2048;
// minimum frames between rebuilds: the first value, and the largest
constexpr unsigned kShortest = 30, kLongest = 1800;
constexpr int kMargin = 1;  // transparent border, so that rotated and scaled characters don't show their neighbours
constexpr int kOutlineSteps = 4;  // per pixel

/// Blurs each row, and writes the rows as columns.
std::vector<uint8_t> smearAndTurn(const std::vector<uint8_t>& from, int width, int height, int radius) {
  std::vector<uint8_t> to(from.size());
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      int sum = 0;
      for (int near = std::max(0, x - radius); near <= std::min(width - 1, x + radius); ++near)
        sum += from[static_cast<size_t>(y * width + near)];
      to[static_cast<size_t>(x * height + y)] = static_cast<uint8_t>(sum / (2 * radius + 1));
    }
  return to;
}

GlyphShape widened(const GlyphShape& shape, int by) {
  GlyphShape wide{shape.left - by, shape.top + by, shape.width + 2 * by, shape.height + 2 * by, {}};
  wide.alpha.resize(static_cast<size_t>(wide.width * wide.height));
  for (int y = 0; y < shape.height; ++y)
    std::copy_n(&shape.alpha[static_cast<size_t>(y * shape.width)], shape.width,
                &wide.alpha[static_cast<size_t>((y + by) * wide.width + by)]);
  return wide;
}

/// Blurs the edges by `pixels`.
GlyphShape blurred(const GlyphShape& shape, int pixels) {
  GlyphShape soft = widened(shape, pixels);
  for (const int radius : {pixels / 2, pixels - pixels / 2}) {
    soft.alpha = smearAndTurn(soft.alpha, soft.width, soft.height, radius);
    soft.alpha = smearAndTurn(soft.alpha, soft.height, soft.width, radius);
  }
  return soft;
}

Image whitePicture(const GlyphShape& shape) {
  Image image{shape.width, shape.height, {}};
  image.pixels.reserve(shape.alpha.size() * 4);
  for (const uint8_t alpha : shape.alpha) image.pixels.insert(image.pixels.end(), 4, alpha);
  return image;
}

}  // namespace

GlyphAtlas& glyphAtlas() {
  static auto* one = new GlyphAtlas;
  return *one;
}

const Texture* GlyphAtlas::getTexture() const { return texture_; }

uint32_t GlyphAtlas::getAge() {
  if (const Canvas* canvas = Canvas::current()) frame_ = canvas->getFrame();
  if (!texture_)
    startAnew(kFirstSide);
  else if (texture_->getLosses() != losses_ || (leftOut_ && isTimeToStartAnew()))
    startAnew(texture_->getPixelWidth());
  return age_;
}

/// Returns whether a full atlas may be rebuilt. That is slow, and helps only if old characters are no longer shown:
/// while it doesn't help, the interval doubles.
bool GlyphAtlas::isTimeToStartAnew() const { return frame_ - started_ >= lasts_; }

void GlyphAtlas::startAnew(int side) {
  if (Canvas* canvas = Canvas::current()) canvas->flush();  // draw collected vertices that still use the old texture
  texture_ = Texture::createEmpty(side, side);              // a new one, since the old texture may still be drawn
  losses_ = texture_->getLosses();
  lasts_ = std::exchange(leftOut_, false) ? std::min(2 * lasts_, kLongest) : kShortest;
  started_ = frame_;
  shelves_.clear();
  glyphs_.clear();
  ++age_;
}

GlyphAtlas::Glyph GlyphAtlas::find(const Font& font, char32_t character, float outline, float blur) {
  const int outlineSteps = std::clamp(static_cast<int>(std::lround(outline * kOutlineSteps)), 0, 255);
  const int blurPixels = std::clamp(static_cast<int>(std::lround(blur)), 0, 63);
  const uint64_t key = uint64_t{font.getId()} << 40 | uint64_t{character} << 16 |
                       static_cast<uint64_t>(outlineSteps) << 8 | static_cast<uint64_t>(blurPixels);
  if (const auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;
  const Glyph glyph = add(font, character, outlineSteps, blurPixels);  // may rebuild the atlas
  glyphs_.emplace(key, glyph);  // a character without room stays out until the next rebuild
  return glyph;
}

GlyphAtlas::Glyph GlyphAtlas::add(const Font& font, char32_t character, int outline, int blur) {
  GlyphShape shape = font.draw(character, static_cast<float>(outline) / kOutlineSteps);
  if (shape.alpha.empty()) return {};  // a blank has no picture
  if (blur) shape = blurred(shape, blur);
  shape = widened(shape, kMargin);
  if (std::max(shape.width, shape.height) > kLastSide) return {};
  Shelf* shelf = findRoom(shape.width, shape.height);
  leftOut_ |= !shelf;
  if (!shelf) return {};
  const Point corner{static_cast<float>(shelf->used), static_cast<float>(shelf->y)};
  shelf->used += shape.width;
  texture_->write(static_cast<int>(corner.x), static_cast<int>(corner.y), whitePicture(shape));

  const Size size{static_cast<float>(shape.width), static_cast<float>(shape.height)};
  const float pixel = 1.f / static_cast<float>(texture_->getPixelWidth());
  return {Rect({static_cast<float>(shape.left), static_cast<float>(shape.top) - size.height}, size),
          Rect(corner * pixel, size * pixel)};
}

GlyphAtlas::Shelf* GlyphAtlas::findRoom(int width, int height) {
  if (Shelf* shelf = findShelf(width, height)) return shelf;
  const int side = texture_->getPixelWidth();
  if (side == kLastSide && !isTimeToStartAnew()) return nullptr;
  startAnew(std::min(side * 2, kLastSide));
  return findShelf(width, height);
}

GlyphAtlas::Shelf* GlyphAtlas::findShelf(int width, int height) {
  const int side = texture_->getPixelWidth();
  if (width > side) return nullptr;
  for (Shelf& shelf : shelves_)
    if (height <= shelf.height && height * 4 >= shelf.height * 3 && shelf.used + width <= side) return &shelf;
  const int y = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
  if (y + height > side) return nullptr;
  return &shelves_.emplace_back(Shelf{y, std::min(height + height / 8, side - y), 0});
}

}  // namespace engine
