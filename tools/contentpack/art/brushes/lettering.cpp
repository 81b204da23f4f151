/*
 * Turns text into shapes with FreeType. A glyph is loaded once in font units, its curves are split
 * into short lines, and the result is cached for a font size of 1. Writing scales copies of the
 * cached outlines, places them side by side and joins them into one shape. A mutex guards the font
 * and the cache, which are shared by all callers of a `Lettering`.
 */
#include "tools/contentpack/art/brushes/lettering.h"

#include <ft2build.h>

#include <mutex>
#include <stdexcept>
#include <unordered_map>

#include "engine/text/utf8.h"
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace art {
namespace {

struct Glyph {
  std::vector<std::vector<Point>> outlines;
  float advance = 0;
};

/// Converts the curves of a glyph into short lines.
struct Tracer {
  Glyph& glyph;
  float scale;

  // Font units become parts of the font size: with 2048 units per em, 1024 becomes .5.
  Point point(const FT_Vector* v) const { return Point{static_cast<float>(v->x), static_cast<float>(v->y)} * scale; }
  template <class Curve>
  void follow(const Curve& curve) {
    // Starts at 1, because the curve's first point already ends the outline. The last step gives
    // exactly its end point.
    constexpr int kSteps = 4;
    for (int i = 1; i <= kSteps; ++i) glyph.outlines.back().push_back(curve(static_cast<float>(i) / kSteps));
  }
  // FreeType calls these as plain functions and hands back the tracer as `self`. Returning
  // anything but 0 would stop the decomposition.
  static int begin(const FT_Vector* to, void* self) {
    auto& t = *static_cast<Tracer*>(self);
    t.glyph.outlines.push_back({t.point(to)});
    return 0;
  }
  static int straight(const FT_Vector* to, void* self) {
    auto& t = *static_cast<Tracer*>(self);
    t.glyph.outlines.back().push_back(t.point(to));
    return 0;
  }
  static int conic(const FT_Vector* control, const FT_Vector* to, void* self) {
    auto& t = *static_cast<Tracer*>(self);
    // The start is copied, since adding points may move the outline's memory.
    const Point a = t.glyph.outlines.back().back(), b = t.point(control), c = t.point(to);
    t.follow([=](float s) { return a * ((1 - s) * (1 - s)) + b * (2 * s * (1 - s)) + c * (s * s); });
    return 0;
  }
  static int cubic(const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* self) {
    auto& t = *static_cast<Tracer*>(self);
    const Point a = t.glyph.outlines.back().back(), b = t.point(control1), c = t.point(control2), d = t.point(to);
    t.follow([=](float s) {
      const float r = 1 - s;
      return a * (r * r * r) + b * (3 * s * r * r) + c * (3 * s * s * r) + d * (s * s * s);
    });
    return 0;
  }
};

}  // namespace

struct Lettering::Face {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  // Also needed for the FreeType face, because each load overwrites its single glyph slot.
  std::mutex guard;
  std::unordered_map<char32_t, Glyph> glyphs;  // for a font size of 1

  // The reference stays valid after unlocking: an `unordered_map` doesn't move its elements when
  // it grows, and entries are neither removed nor changed once filled.
  const Glyph& find(char32_t character) {
    std::lock_guard lock(guard);
    const auto [at, fresh] = glyphs.try_emplace(character);
    // If loading fails, the empty glyph stays cached. It draws nothing and takes no width.
    if (!fresh || FT_Load_Char(face, character, FT_LOAD_NO_SCALE)) return at->second;
    const float scale = 1 / static_cast<float>(face->units_per_EM);
    at->second.advance = static_cast<float>(face->glyph->advance.x) * scale;
    Tracer tracer{at->second, scale};
    const FT_Outline_Funcs steps{Tracer::begin, Tracer::straight, Tracer::conic, Tracer::cubic, 0, 0};
    FT_Outline_Decompose(&face->glyph->outline, &steps, &tracer);
    return at->second;
  }
};

Lettering::Lettering(const std::string& file) : face_(new Face) {
  if (FT_Init_FreeType(&face_->library) || FT_New_Face(face_->library, file.c_str(), 0, &face_->face))
    throw std::runtime_error(file + ": no readable font");
}

Lettering::~Lettering() {
  // This also releases the faces opened with the library.
  FT_Done_FreeType(face_->library);
  delete face_;
}

bool Lettering::has(char32_t character) const {
  std::lock_guard lock(face_->guard);
  // Index 0 stands for a character that the font lacks.
  return FT_Get_Char_Index(face_->face, character) != 0;
}

Words Lettering::write(std::string_view text, float size) const {
  Words words;
  std::vector<Shape> shapes;
  for (const char32_t character : engine::toCharacters(text)) {
    const Glyph& glyph = face_->find(character);
    std::vector<std::vector<Point>> outlines = glyph.outlines;
    for (auto& outline : outlines)
      for (Point& point : outline) point = point * size + Point{words.width, 0};
    // A space has no outlines and only moves the next character on.
    if (!outlines.empty()) shapes.push_back(polygon(std::move(outlines)));
    words.width += glyph.advance * size;
  }
  // Owns copies of the shapes, so it can outlive the call. The smallest distance joins them, and a
  // text without outlines is far away everywhere.
  words.shape = [shapes](Point p) {
    float nearest = 1e9f;
    for (const Shape& shape : shapes) nearest = std::min(nearest, shape(p));
    return nearest;
  };
  return words;
}

const Lettering& textFont() {
  // Loaded at the first call, which C++ makes safe for several threads. If the font can't be read,
  // the exception reaches the caller and the next call tries again.
  static const Lettering font(kTextFontFile);
  return font;
}

const Lettering& titleFont() {
  static const Lettering font("/usr/share/fonts/truetype/arphic-gkai00mp/gkai00mp.ttf");
  return font;
}

}  // namespace art
