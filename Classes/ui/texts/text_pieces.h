#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Classes/ui/layout/layout.h"

/// A piece of text in one look, which may do something when it is tapped.
struct QZRichTextContent {
  std::string text;
  ui::TextLook look;  ///< its width and alignment are the whole text's matter
  std::optional<Color> outline;
  MenuItem::Handler onTap;        ///< gets the label under the finger
  std::string_view picture = {};  ///< a frame, in place of the text
  float scale = 1;                ///< the picture's
};

/// A text in pieces. Lines break as if it were one, also in the middle of a piece, all of which hears a tap. It has no
/// markup: what players write stands there as they wrote it.
///   TextPieces::create({{"[世界]", {12, kWhite}}, {name, {12, kBlue}, {}, {this, &X::greet}}, {": " + words, {12}}},
///   378)
/// A picture in it is a piece, too. Of more lines than it may have, "…" stands for the rest.
class TextPieces : public Control {
 public:
  using Pieces = std::vector<QZRichTextContent>;
  /// Without a width its lines end only where the text says so.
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
  std::vector<Piece> pieces_;  // each label's tag tells which it belongs to
  float width_ = 0;
  size_t mostLines_ = 0;  // 0 = all
};
