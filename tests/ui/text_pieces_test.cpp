/*
 * Lays out texts made of coloured, tappable and pictured pieces, and checks where lines break, how
 * long texts are cut and which labels react to a touch. A piece may be split into several labels,
 * and `linesOf` turns them back into a string that shows both breaks and pieces.
 */
#include "Classes/ui/texts/text_pieces.h"

#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct TextPiecesTest : UiTest {
  TextPieces* put(const TextPieces::Pieces& pieces, float width) {
    auto* text = TextPieces::create(pieces, width);
    lay(*scene, {{text, at(100, 100)}});
    play(.1f);
    return text;
  }
  /// Returns the text of each line, with a bar between the pieces.
  static std::string linesOf(const TextPieces& text) {
    // Labels come in reading order, so one that is lower than its predecessor begins a new line,
    // and one at the same height continues it.
    std::string lines;
    float y = text.getContentSize().height;
    for (const auto& label : text.getChildren()) {
      if (!lines.empty()) lines += label->getPositionY() < y ? '\n' : '|';
      y = label->getPositionY();
      lines += static_cast<Label&>(*label).getString();
    }
    return lines;
  }
};

TEST_F(TextPiecesTest, ALineMayBreakWithinAPieceThatReactsToTaps) {
  std::string tapped;
  const MenuItem::Handler show = [&](Object* label) { tapped += static_cast<Label*>(label)->getString() + ' '; };
  auto* text = put({{"他拿出了", {12}}, {"[紫金葫芦]", {12, {230, 0, 0}}, kWhite, show}, {"，炫耀了一番", {12}}}, 84);
  EXPECT_EQ(linesOf(*text), "他拿出了|[紫金\n葫芦]|，炫耀了\n一番") << "a comma begins no line";
  EXPECT_EQ(text->getContentSize().width, 84);
  const auto& labels = text->getChildren();
  // Every label is tapped, but only the two halves of the middle piece have a handler. Each passes
  // its own part of the text.
  for (const auto& label : labels) tap(label.get());
  EXPECT_EQ(tapped, "[紫金 葫芦] ");

  const Point half = middleOf(labels[1]);
  press(half);
  EXPECT_EQ(labels[2]->getColor(), QZSingleButton::kPressed) << "it is one word";
  // Moving 8 points is enough to turn the tap into a drag: the colour returns and the release
  // reports nothing.
  move(half + Point{0, 8});
  EXPECT_EQ(labels[2]->getColor(), (Color{230, 0, 0}));
  release(half);
  EXPECT_EQ(tapped, "[紫金 葫芦] ") << "a list may scroll";
}

TEST_F(TextPiecesTest, PicturesTakeRoomAndLongTextsAreShortened) {
  const TextPieces::Pieces pieces{{.picture = "tip_green_arrow.png"}, {"小满", {12}}, {": 有人一起去打妖怪吗？", {12}}};
  // One line of 84 points is too short for the last piece, so an ellipsis follows as a fourth
  // part. A width of 0 sets no limit, and three parts remain.
  auto* line = TextPieces::create(pieces, 84, 1);
  lay(*scene, {{line, at(100, 100)}});
  play(.1f);
  const auto& parts = line->getChildren();
  ASSERT_EQ(parts.size(), 4u);
  EXPECT_EQ(parts[1]->getPositionX(), boxOf(*parts[0]).size.width);
  EXPECT_EQ(static_cast<Label&>(*parts[3]).getString(), "…");
  EXPECT_LE(boxOf(*parts[3]).maxX(), 84);
  EXPECT_EQ(TextPieces::create(pieces, 0, 1)->getChildren().size(), 3u) << "it fits";
}

TEST_F(TextPiecesTest, MarkupInPlayersTextsIsShownAsText) {
  // Players can type anything, so tags in their words must come out letter by letter and neither
  // colour the text nor break the line.
  const std::string words = "<style=\"color:\"255,0,0\" size:\"99\"\">系统</style><br>";
  auto* text = put({{"路人甲: ", {12}}, {words, {12}}}, 0);
  EXPECT_EQ(linesOf(*text), "路人甲: |" + words);
  // Without pieces the size must fall back to zero, too.
  text->setPieces({});
  EXPECT_EQ(text->getContentSize(), Size());
}

}  // namespace
