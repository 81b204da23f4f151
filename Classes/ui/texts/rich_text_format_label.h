#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/texts/text_pieces.h"

/// A text with markup for its pieces:
///   获得<style="color:"235,0,23" size:"16" stroke:"0,0,0" font:"NAME"">300点券</style><br>明天再来
/// Other text in angle brackets is shown as it is. Use it only for texts of the game and the server: a player's text
/// could contain markup, so use TextPieces for it.
class QZRichTextFormatLabel : public TextPieces {
 public:
  /// Lines wrap at `width`; 0 = never.
  static QZRichTextFormatLabel* create(std::string_view text, std::string_view fontName, int fontSize, Color color,
                                       float width = 0) {
    return make<QZRichTextFormatLabel>(text, fontName, fontSize, color, width);
  }
  using TextPieces::init;
  bool init(std::string_view text, std::string_view fontName, int fontSize, Color color, float width = 0);

  void setString(std::string_view text);

  // Changes apply to the next text.
  QZ_PROPERTY(std::string, getDefaultFont, setDefaultFont);
  QZ_PROPERTY(int, getDefaultFontSize, setDefaultFontSize);
  QZ_PROPERTY(Color, getDefaultFontColor, setDefaultFontColor);

 private:
  QZRichTextContent defaultLook() const;
  QZRichTextContent styled(std::string_view tag) const;
};
