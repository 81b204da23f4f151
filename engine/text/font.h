#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/handles.h"

struct FT_FaceRec_;

namespace engine {

/// The picture of one character: the opacity of each pixel, top row first.
struct GlyphShape {
  int left = 0, top = 0;  // upper left corner, relative to the pen, y up
  int width = 0, height = 0;
  std::vector<uint8_t> alpha;
};

/// A font file at one size. All lengths are whole picture pixels, so that characters stay sharp and a text is exactly
/// as wide as its parts.
class Font final : public Object {
 public:
  Font();
  ~Font() override;
  /// Returns false and logs the error if the file isn't a font.
  bool init(std::string_view file, std::shared_ptr<const std::string> bytes, int pixels, bool bold);

  uint32_t getId() const { return id_; }     ///< unique; never reused
  int getAscent() const { return ascent_; }  ///< distance from the top of a line to its baseline
  int getLineHeight() const { return lineHeight_; }
  int getAdvance(char32_t character) const;

  /// With an outline, returns the filled shape, enlarged by that many pixels.
  GlyphShape draw(char32_t character, float outline) const;

 private:
  int findAdvance(char32_t character) const;

  std::shared_ptr<const std::string> bytes_;  // FreeType reads from them while the face exists
  FT_FaceRec_* face_ = nullptr;
  uint32_t id_ = 0;
  int ascent_ = 0, lineHeight_ = 0;
  int boldness_ = 0;  // in 1/64 pixels
  std::array<int16_t, 128> latin_{};
  mutable std::unordered_map<char32_t, int> others_;
};

/// Maps font names to files and caches loaded fonts. A name may also be a file name.
class Fonts {
 public:
  Fonts();  ///< uses a font of Debian by default, for programs without font files
  /// Sets the game's font, which is used for all family names and for unknown names.
  void setShipped(const std::string& file);
  /// Returns null only if the default font can't be read.
  Font* find(std::string_view name, float points);

 private:
  struct Family {
    std::string file;
    bool bold = false;
  };
  struct Loaded {
    std::shared_ptr<const std::string> bytes;  // null: damaged, which was logged
    std::map<std::pair<int, bool>, Ref<Font>> sizes;
  };
  Font* load(const Family& family, int pixels);

  std::map<std::string, Family, std::less<>> families_;
  std::map<std::string, Loaded, std::less<>> files_;
};
Fonts& fonts();

}  // namespace engine
