/*
 * Reads a font description line by line and turns its pixel numbers into glyphs in points and
 * texture fractions. `load` returns a cached font or lets `read` fill a new one, which loads the
 * page picture and passes character lines to `addGlyph`. A wrong line ends the reading, and the
 * font is dropped as a whole. After loading, the glyphs no longer change.
 */
#include "engine/text/bitmap_font.h"

#include <charconv>
#include <cstdlib>
#include <map>

#include "engine/core/log.h"
#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

/// Returns the value of  key=value  or  key="a value"  in a line; empty if the key is missing.
std::string_view valueOf(std::string_view line, std::string_view key) {
  // The space and the equals sign make whole keys match, and are the 2 skipped below: in `char
  // id=65 x=12`, `x` gives 12.
  const size_t at = line.find(" " + std::string(key) + "=");
  if (at == line.npos) return {};
  std::string_view value = line.substr(at + key.size() + 2);
  const bool quoted = value.starts_with('"');
  if (quoted) value.remove_prefix(1);
  return value.substr(0, value.find_first_of(quoted ? "\"" : " \t\r"));
}

/// Returns `damaged` if the value is missing, not a number or too large.
int numberOf(std::string_view line, std::string_view key, int damaged = -1) {
  // Leaves room for all Unicode characters, up to 1114111, and keeps sums of two numbers far from
  // overflow.
  constexpr int kMax = 1 << 21;
  const std::string_view value = valueOf(line, key);
  int number = damaged;
  // Leaves `number` unchanged if it finds no number or one beyond the range of int.
  std::from_chars(value.data(), value.data() + value.size(), number);
  return std::abs(number) < kMax ? number : damaged;
}

std::string_view takeLine(std::string_view& text) {
  const std::string_view line = text.substr(0, text.find('\n'));
  // The last line may lack a line break, so the 1 for it must not go past the end.
  text.remove_prefix(std::min(text.size(), line.size() + 1));
  return line;
}

}  // namespace

BitmapFont* BitmapFont::load(std::string_view file) {
  static auto* all = new std::map<std::string, Ref<BitmapFont>, std::less<>>;
  if (const auto known = all->find(file); known != all->end()) return known->second;
  if (!files().exists(file)) return nullptr;  // not cached, since an update may add the file
  Ref<BitmapFont> font(new BitmapFont);
  if (const auto wrong = font->read(file)) {
    logError("font " + std::string(file) + ": " + *wrong);
    font = nullptr;
  }
  // A damaged font is cached as null, so that it is read and logged only once.
  return all->emplace(file, font).first->second;
}

std::optional<std::string> BitmapFont::read(std::string_view file) {
  const auto text = files().read(file);
  if (!text) return "can't be read";
  for (std::string_view rest = *text; !rest.empty();) {
    const std::string_view line = takeLine(rest);
    if (line.starts_with("common ")) {
      lineHeight_ = static_cast<float>(numberOf(line, "lineHeight")) / director().getContentScaleFactor();
    } else if (line.starts_with("page ")) {
      if (texture_) return "has more than one page";
      const std::string page = Files::besideFile(file, valueOf(line, "file"));
      texture_ = textures().load(page);
      if (!texture_) return "its page " + page + " can't be shown";
    } else if (line.starts_with("char ")) {
      if (!texture_) return "names no page before its characters";
      if (!addGlyph(line)) return "damaged, or not of this page: " + std::string(line);
    }
  }
  // A missing line height was read as -1 and is refused here too.
  if (lineHeight_ <= 0 || glyphs_.empty()) return "is no font in text form";
  return std::nullopt;
}

bool BitmapFont::addGlyph(std::string_view line) {
  const int x = numberOf(line, "x"), y = numberOf(line, "y");
  const int width = numberOf(line, "width"), height = numberOf(line, "height");
  const int advance = numberOf(line, "xadvance"), character = numberOf(line, "id");
  const int pageWidth = texture_->getPixelWidth(), pageHeight = texture_->getPixelHeight();
  // Missing or damaged numbers are -1. The offsets are read separately, since they may be
  // negative.
  if (std::min({x, y, width, height, advance, character}) < 0) return false;
  if (x + width > pageWidth || y + height > pageHeight) return false;

  const float scale = director().getContentScaleFactor();
  const auto points = [&](int pixels) { return static_cast<float>(pixels) / scale; };
  const float w = static_cast<float>(pageWidth), h = static_cast<float>(pageHeight);
  const float left = points(numberOf(line, "xoffset", 0)), down = points(numberOf(line, "yoffset", 0));
  // Turns y up: with line height 32, offset 4 from the top and height 20, the bottom is at 32 - 4
  // - 20 = 8.
  glyphs_[static_cast<char32_t>(character)] = {
      {left, lineHeight_ - down - points(height), points(width), points(height)},
      {static_cast<float>(x) / w, static_cast<float>(y) / h, static_cast<float>(width) / w,
       static_cast<float>(height) / h},
      points(advance)};
  return true;
}

const BitmapFont::Glyph* BitmapFont::find(char32_t character) const {
  const auto at = glyphs_.find(character);
  return at == glyphs_.end() ? nullptr : &at->second;
}

}  // namespace engine
