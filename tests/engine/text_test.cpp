/*
 * Checks where text is wrapped, how large it is and how it is converted between encodings.
 * `linesOf` turns a layout into one string with a bar between lines, so that wrapping can be
 * compared as text; the other tests compare sizes, positions and characters directly.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/core/make.h"
#include "engine/text/font.h"
#include "engine/text/label.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

constexpr std::string_view kFont = "Helvetica";

/// Returns the text of each line, without blanks.
std::string linesOf(std::string_view text, Size box) {
  const TextLayout layout = layOutText(text, *fonts().find(kFont, 12), {box, HorizontalAlignment::left});
  std::u32string lines;
  // A change of y marks a new line. An empty line places no characters, so two line breaks in a
  // row yield just one bar.
  int y = layout.characters.empty() ? 0 : layout.characters[0].y;
  for (const auto& placed : layout.characters) {
    if (placed.y != y) lines += '|';
    y = placed.y;
    lines += placed.character;
  }
  return toUtf8(lines);
}

TEST(TextTest, TextIsWrappedAtTheRightPlaces) {
  // A width or height of 0 sets no limit. 36 points hold three Chinese characters, and a height of
  // 30 holds two lines.
  struct {
    const char *text, *lines;
    Size box;  // a Chinese character is 12 points wide
  } cases[] = {
      {"一二三四五", "一二三四五", {}},
      {"一二三四五", "一二三|四五", {36, 0}},
      {"一二三，四五", "一二|三，四|五", {36, 0}},  // a line can't begin with a comma
      {"一二《三》", "一二|《三》", {36, 0}},
      {"go there now", "go|there|now", {36, 0}},
      {"unbreakable", "unbre|akable", {36, 0}},
      {"第abcd章", "第|abcd|章", {36, 0}},
      {"一\n二\n\n三", "一|二|三", {36, 0}},
      {"一二三                    四", "一二三|四", {36, 0}},  // blanks may exceed the width
      {"一\n二\n三\n四", "一|二", {36, 30}},
      {"一二三四五", "一二三", {36, 5}},  // at least one line is shown
  };
  for (auto& [text, lines, box] : cases) EXPECT_EQ(linesOf(text, box), lines) << text;
}

TEST(TextTest, BlanksHaveTheSameWidthEverywhere) {
  const float ten = measureText(std::string(10, ' '), kFont, 12).width;
  EXPECT_GT(ten, 0);
  EXPECT_EQ(measureText(std::string(40, ' '), kFont, 12).width, 4 * ten);
  const TextLayout layout =
      layOutText(std::string(20, ' ') + "说", *fonts().find(kFont, 12), {{378, 0}, HorizontalAlignment::left});
  // The 20 blanks are 2 * `ten` points wide, and the layout counts two units per point. Blanks
  // aren't placed, so index 0 is the visible character.
  EXPECT_EQ(layout.characters.at(0).x, 2 * ten * 2);
}

TEST(TextTest, LabelHasItsSizeAtOnce) {
  Ref<Label> label = Label::create("等级 12", kFont, 14);
  EXPECT_EQ(label->getContentSize(), measureText("等级 12", kFont, 14));
  label->setString("等级");
  EXPECT_EQ(label->getContentSize(), measureText("等级", kFont, 14));
  label->setFontSize(20);
  // Two characters of 20 points each.
  EXPECT_EQ(label->getContentSize().width, 40);
  const float line = label->getContentSize().height;
  label->setDimensions({30, 0});
  // 30 points hold just one character of 20, so the text takes two lines.
  EXPECT_EQ(label->getContentSize(), (Size{30, 2 * line}));
  label->setDimensions({30, 11});
  // A given height is the label's height, even if it is less than a line.
  EXPECT_EQ(label->getContentSize(), (Size{30, 11}));
  label->setDimensions({});
  label->setString("");
  EXPECT_EQ(label->getContentSize(), Size());
  // There is no fixture here to end the frame.
  endFrame();
}

TEST(TextTest, DamagedBytesAreReplacedOneByOne) {
  EXPECT_EQ(toCharacters("a\xe8\xaf\xb4\xf0\x9f\x98\x80"), U"a说😀");
  EXPECT_EQ(toUtf8(U"aé说😀"), "aé说😀");
  EXPECT_EQ(shortened("aé说😀", 4), "aé说😀");
  // The limit counts characters, not bytes, and the ellipsis comes on top of it.
  EXPECT_EQ(shortened("aé说😀", 2), "aé…");
  EXPECT_EQ(toCharacters("a\xe8\xaf"), U"a\ufffd\ufffd");  // incomplete
  EXPECT_EQ(toCharacters("\xc0\x80z"), U"\ufffd\ufffdz");  // an overlong encoding
  EXPECT_EQ(toUtf16("a说😀"), u"a说😀");
  EXPECT_EQ(fromUtf16(u"a说😀"), "a说😀");
  // Two halves of surrogate pairs, each without its partner. There is no final zero, so the length
  // is passed along.
  constexpr char16_t kHalves[] = {0xde00, 'a', 0xd83d};
  EXPECT_EQ(fromUtf16({kHalves, 3}), "\ufffda\ufffd");
}

}  // namespace
}  // namespace engine
