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

/// The shape of one character: how opaque each pixel is, top row first.
struct GlyphShape {
  int left = 0, top = 0;  // of its upper left corner, from the pen, y up
  int width = 0, height = 0;
  std::vector<uint8_t> alpha;
};

/// A font file at one size. All figures are in picture pixels, and whole, so that characters stay
/// crisp and a text is as wide as its parts.
class Font final : public Object {
 public:
  Font();
  ~Font() override;
  /// False, and a word in the log, when the file is no font.
  bool init(std::string_view file, std::shared_ptr<const std::string> bytes, int pixels, bool bold);

  uint32_t getId() const { return id_; }     ///< never given twice
  int getAscent() const { return ascent_; }  ///< from a line's top down to where its letters stand
  int getLineHeight() const { return lineHeight_; }
  int getAdvance(char32_t character) const;

  /// With an outline it is the shape's silhouette, that many pixels larger all around.
  GlyphShape draw(char32_t character, float outline) const;

 private:
  int findAdvance(char32_t character) const;

  std::shared_ptr<const std::string> bytes_;  // the face reads from them
  FT_FaceRec_* face_ = nullptr;
  uint32_t id_ = 0;
  int ascent_ = 0, lineHeight_ = 0;
  int boldness_ = 0;  // in 1/64 pixels
  std::array<int16_t, 128> latin_{};
  mutable std::unordered_map<char32_t, int> others_;
};

/// Which font file stands behind a name, and all that are loaded. A name may be a file's own.
class Fonts {
 public:
  Fonts();  ///< with one that Debian has, for programs without files of their own
  /// The game's own font stands behind all families, and every name that is neither one nor a readable file's.
  void setShipped(const std::string& file);
  /// Null only when the shipped font can't be read.
  Font* find(std::string_view name, float points);

 private:
  struct Family {
    std::string file;
    bool bold = false;
  };
  struct Loaded {
    std::shared_ptr<const std::string> bytes;  // none = damaged, which is said once
    std::map<std::pair<int, bool>, Ref<Font>> sizes;
  };
  Font* load(const Family& family, int pixels);

  std::map<std::string, Family, std::less<>> families_;
  std::map<std::string, Loaded, std::less<>> files_;
};
Fonts& fonts();

}  // namespace engine
