#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Classes/ui/layout/layout.h"

/// A piece of text with its style, which can react to taps.
struct QZRichTextContent {
  std::string text;
  ui::TextLook look;  ///< width and alignment are ignored
  std::optional<Color> outline;
  MenuItem::Handler onTap;        ///< called with the label that was tapped
  std::string_view picture = {};  ///< the name of a picture that replaces the text
  float scale = 1;                ///< scale of the picture
};

/// A text in pieces with different styles. Lines wrap as if it were one text, also within a piece. It has no markup, so
/// it is safe for texts of players.
///   TextPieces::create({{"[世界]", {12, kWhite}}, {name, {12, kRed}, {}, {this, &X::greet}}, {": " + words, {12}}},
///   378)
/// A piece can also be a picture. If there are more lines than allowed, the text ends with "…".
class TextPieces : public Control {
 public:
  using Pieces = std::vector<QZRichTextContent>;
  /// Without a width, lines only end at line breaks.
  static TextPieces* create(const Pieces& pieces, float width = 0, size_t mostLines = 0) {
    return make<TextPieces>(pieces, width, mostLines);
  }
  using Control::init;
  bool init(const Pieces& pieces, float width = 0, size_t mostLines = 0);

  void setPieces(const Pieces& pieces);

 protected:
  Node* partUnder(const Touch& touch) override;
  void showPressed(Node& label, bool pressed) override;
  void tapped(Node& label) override;

 private:
  struct Piece {
    Color color;
    MenuItem::Handler onTap;
  };
  std::vector<Piece> pieces_;  // the tag of each label is the index of its piece
  float width_ = 0;
  size_t mostLines_ = 0;  // 0 = unlimited
};
