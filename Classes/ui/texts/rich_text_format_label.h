#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/stage/node.h"

/// A piece of text in one look.
struct QZRichTextContent {
  std::string text, fontName;
  Color colour;
  int fontSize = 0;
  int lineBreaks = 0;  ///< before it
  bool hasStroke = false;
  Color strokeColour;
};

/// A text with pieces in looks of their own:
///   获得<style="color:"235,0,23" size:"16" stroke:"0,0,0" font:"NAME"">300点券</style><br>明天再来
/// Whatever else stands in angle brackets, or in one alone, is text.
class QZRichTextFormatLabel : public Node {
 public:
  static QZRichTextFormatLabel* create(std::string_view text, std::string_view fontName, int fontSize, Color color) {
    return make<QZRichTextFormatLabel>(text, fontName, fontSize, color);
  }
  using Node::init;
  bool init(std::string_view text, std::string_view fontName, int fontSize, Color color);

  void setString(std::string_view text);

  // They count from the next text on.
  QZ_PROPERTY(std::string, getDefaultFont, setDefaultFont);
  QZ_PROPERTY(int, getDefaultFontSize, setDefaultFontSize);
  QZ_PROPERTY(Color, getDefaultFontColor, setDefaultFontColor);

 private:
  QZRichTextContent defaultLook() const;
  std::vector<QZRichTextContent> parse(std::string_view text) const;
};
