#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/texts/text_pieces.h"

/// A text whose pieces are marked in it:
///   获得<style="color:"235,0,23" size:"16" stroke:"0,0,0" font:"NAME"">300点券</style><br>明天再来
/// Whatever else stands in angle brackets, or in one alone, is text. For the game's own texts: what players write could
/// have marks, too, and belongs into TextPieces.
class QZRichTextFormatLabel : public TextPieces {
 public:
  /// Its lines are no longer than `width`, if that is given.
  static QZRichTextFormatLabel* create(std::string_view text, std::string_view fontName, int fontSize, Color color,
                                       float width = 0) {
    return make<QZRichTextFormatLabel>(text, fontName, fontSize, color, width);
  }
  using TextPieces::init;
  bool init(std::string_view text, std::string_view fontName, int fontSize, Color color, float width = 0);

  void setString(std::string_view text);

  // They count from the next text on.
  QZ_PROPERTY(std::string, getDefaultFont, setDefaultFont);
  QZ_PROPERTY(int, getDefaultFontSize, setDefaultFontSize);
  QZ_PROPERTY(Color, getDefaultFontColor, setDefaultFontColor);

 private:
  QZRichTextContent defaultLook() const;
  QZRichTextContent styled(std::string_view tag) const;
};
