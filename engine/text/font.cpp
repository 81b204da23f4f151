/*
 * Opens font files with FreeType, measures characters and renders them to opacity pictures.
 * `Fonts::find` turns a name and a size in points into a file and whole pixels, and `Fonts::load`
 * keeps the bytes of a file it has read, with one `Font` for each size and boldness. Fonts of the
 * same file share these bytes. A `Font` can measure and draw only after `init` succeeded, so
 * `load` hands out no other.
 */
#include "engine/text/font.h"

#include <ft2build.h>

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine {
namespace {

// Size limits in pixels. Larger glyphs don't fit into the atlas, and damaged fonts can request any size.
constexpr int kLargest = 512, kWidest = 2048;
// Used for measuring and drawing alike, so that advances fit the shapes. Emboldening and outlines
// need vector shapes, hence no bitmaps.
constexpr FT_Int32 kLoading = FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT;

FT_Library library() {
  static FT_Library one = [] {
    FT_Library created = nullptr;
    FT_Init_FreeType(&created);
    return created;
  }();
  return one;
}

int roundUp(FT_Pos in64ths) { return static_cast<int>((in64ths + 63) >> 6); }

}  // namespace

Font::Font() {
  static uint32_t last = 0;
  // The glyph atlas finds pictures by this number, so a reused one would show another font's
  // characters.
  id_ = ++last;
}

// The face is closed before the members are destroyed, since it reads from `bytes_`.
Font::~Font() { FT_Done_Face(face_); }

bool Font::init(std::string_view file, std::shared_ptr<const std::string> bytes, int pixels, bool bold) {
  bytes_ = std::move(bytes);
  const auto* data = reinterpret_cast<const FT_Byte*>(bytes_->data());
  const FT_Error error = FT_New_Memory_Face(library(), data, static_cast<FT_Long>(bytes_->size()), 0, &face_);
  if (error || !FT_IS_SCALABLE(face_) || FT_Set_Pixel_Sizes(face_, 0, static_cast<FT_UInt>(pixels))) {
    logError("font " + std::string(file) + ": damaged or of an unknown kind");
    return false;
  }
  const FT_Size_Metrics& metrics = face_->size->metrics;
  ascent_ = roundUp(metrics.ascender);
  lineHeight_ = std::max(1, ascent_ + roundUp(-metrics.descender));
  // One 24th of the size: 36 pixels give 96, which is 1.5 pixels.
  boldness_ = bold ? pixels * 64 / 24 : 0;
  // Must come after `boldness_` is set, which `findAdvance` adds.
  for (char32_t c = 0; c < latin_.size(); ++c) latin_[c] = static_cast<int16_t>(findAdvance(c));
  return true;
}

int Font::findAdvance(char32_t character) const {
  FT_Fixed advance = 0;
  FT_Get_Advance(face_, FT_Get_Char_Index(face_, character), kLoading, &advance);
  // Both parts are rounded to whole pixels: FreeType's 16.16 number by adding a half, and a
  // boldness of 96 to 2.
  return static_cast<int>((advance + 0x8000) >> 16) + (boldness_ + 32) / 64;
}

int Font::getAdvance(char32_t character) const {
  if (character < latin_.size()) return latin_[character];
  const auto [at, isNew] = others_.try_emplace(character);
  if (isNew) at->second = findAdvance(character);
  return at->second;
}

GlyphShape Font::draw(char32_t character, float outline) const {
  if (FT_Load_Char(face_, character, kLoading)) return {};
  FT_GlyphSlot slot = face_->glyph;
  // The metrics are in 1/64 pixels. They are checked before rendering, so that no huge bitmap is
  // made.
  if (std::max(slot->metrics.width, slot->metrics.height) > kWidest * 64) return {};
  if (boldness_) {
    FT_Outline_Embolden(&slot->outline, boldness_);
    // Emboldening grows the shape up and to the right. Half of the added height is moved down, and
    // the longer advance makes room for the width.
    FT_Outline_Translate(&slot->outline, 0, -boldness_ / 2);
  }
  FT_Glyph glyph = nullptr;
  if (FT_Get_Glyph(slot, &glyph)) return {};
  if (outline > 0) {
    FT_Stroker stroker = nullptr;
    FT_Stroker_New(library(), &stroker);
    FT_Stroker_Set(stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Keeps only the outer border, and replaces the glyph by it.
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
  }
  GlyphShape shape;
  if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
    const auto* picture = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& bitmap = picture->bitmap;
    shape = {picture->left, picture->top, static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {}};
    for (unsigned y = 0; y < bitmap.rows; ++y) {
      // Rows are `pitch` bytes apart, which may be more than the width; the shape stores them
      // without gaps.
      const uint8_t* row = bitmap.buffer + static_cast<int>(y) * bitmap.pitch;
      shape.alpha.insert(shape.alpha.end(), row, row + bitmap.width);
    }
  }
  FT_Done_Glyph(glyph);
  return shape;
}

Fonts& fonts() {
  static auto* all = new Fonts;
  return *all;
}

Fonts::Fonts() { setShipped("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc"); }

void Fonts::setShipped(const std::string& file) {
  for (const char* family : {"", "Arial", "Helvetica"}) families_[family] = {file};
  families_["Helvetica-Bold"] = {file, true};
}

Font* Fonts::find(std::string_view name, float points) {
  // 12.3 points at scale 2 give 25 pixels.
  const float wanted = std::round(points * director().getContentScaleFactor());
  const int pixels = static_cast<int>(std::clamp(wanted, 1.f, static_cast<float>(kLargest)));
  const auto family = families_.find(name);
  // A name that is no family is tried as a file.
  if (Font* font = load(family != families_.end() ? family->second : Family{std::string(name)}, pixels)) return font;
  return load(families_[""], pixels);
}

Font* Fonts::load(const Family& family, int pixels) {
  auto at = files_.find(family.file);
  if (at == files_.end()) {
    auto bytes = files().read(family.file);
    if (!bytes) {  // not cached, since an update may add the file
      logOnce("font " + family.file + ": can't be read");
      return nullptr;
    }
    at = files_.emplace(family.file, Loaded{std::make_shared<const std::string>(std::move(*bytes)), {}}).first;
  }
  Loaded& loaded = at->second;
  // An earlier call found the file damaged; `find` then tries the default font.
  if (!loaded.bytes) return nullptr;
  Ref<Font>& font = loaded.sizes[{pixels, family.bold}];
  if (!font) {
    Ref<Font> created(new Font);
    if (created->init(family.file, loaded.bytes, pixels, family.bold))
      font = created;
    else
      loaded.bytes = nullptr;  // logged only once
  }
  return font;
}

}  // namespace engine
