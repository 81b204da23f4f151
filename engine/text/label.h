#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage/node.h"
#include "engine/text/text_layout.h"

namespace engine {

class Font;

/// A line around the letters, `width` points thick. It doesn't change the content size.
struct TextOutline {
  Color color = kBlack;
  float width = 1;
};

struct TextShadow {
  Point offset{1, -1};  // points
  uint8_t opacity = 128;
  float blur = 0;  // width of the blurred edge, in points
  Color color = kBlack;
};

/// A text on the stage. Setters update its content size at once.
class Label : public Node {
 public:
  static Label* create() { return make<Label>(); }
  static Label* create(std::string_view text, std::string_view fontName, float fontSize, Size dimensions = {},
                       HorizontalAlignment horizontal = HorizontalAlignment::center,
                       VerticalAlignment vertical = VerticalAlignment::top) {
    return make<Label>(text, fontName, fontSize, dimensions, horizontal, vertical);
  }
  Label();
  ~Label() override;
  bool init() override;
  bool init(std::string_view text, std::string_view fontName, float fontSize, Size dimensions = {},
            HorizontalAlignment horizontal = HorizontalAlignment::center,
            VerticalAlignment vertical = VerticalAlignment::top);

  const std::string& getString() const { return text_; }
  virtual void setString(std::string_view text);
  /// A family ("Helvetica-Bold") or a font file.
  const std::string& getFontName() const { return fontName_; }
  virtual void setFontName(std::string_view name);
  float getFontSize() const { return fontSize_; }
  virtual void setFontSize(float points);

  /// The size of the text box (see TextBox); 0: as large as the text.
  Size getDimensions() const { return box_.size; }
  virtual void setDimensions(Size dimensions);
  HorizontalAlignment getHorizontalAlignment() const { return box_.horizontal; }
  virtual void setHorizontalAlignment(HorizontalAlignment alignment);
  VerticalAlignment getVerticalAlignment() const { return box_.vertical; }
  virtual void setVerticalAlignment(VerticalAlignment alignment);

  /// std::nullopt removes the outline.
  const std::optional<TextOutline>& getOutline() const { return outline_; }
  void setOutline(std::optional<TextOutline> outline);
  const std::optional<TextShadow>& getShadow() const { return shadow_; }
  void setShadow(std::optional<TextShadow> shadow);

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 private:
  void layOut();
  void findGlyphs();

  struct Picture {
    Rect place, inTexture;  // in points; 0 to 1
  };

  std::string text_, fontName_;
  float fontSize_ = 12;
  TextBox box_;
  std::optional<TextOutline> outline_;
  std::optional<TextShadow> shadow_;

  Ref<Font> font_;
  TextLayout layout_;
  std::vector<Picture> pictures_;  // in drawing order: shadow, outline, letters
  uint32_t atlasAge_ = 0;          // age of the atlas when they were found; 0: not yet
};

}  // namespace engine
