/*
 * Backgrounds for texts, goods and selections are painted here, with colours and shapes chosen by
 * parts of the picture's name. Paper, help page and label share plateArea(), which lets pieces
 * that the game joins side by side run on past the picture's edge. A caption, where one is
 * supported, is written last on top of the plate. The help page goes further and lays out its
 * caption as a title and a list.
 */
#include <algorithm>
#include <sstream>

#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"

namespace art {
namespace {

/// Returns the area of a plate. For halves and middle parts it extends beyond the sides where the next part follows.
Rect plateArea(const Drawing& d, const PictureEntry& wanted, float margin) {
  // Larger than the corner radii used with it, at most 6, so the rounded corners of an open side
  // fall outside the picture and the edge there is straight.
  constexpr float kBeyond = 12;
  const auto among = [&](std::initializer_list<const char*> names) {
    return std::any_of(names.begin(), names.end(), [&](const char* name) { return wanted.has(name); });
  };
  // With a width of 100 and a margin of 0.3, "info_bg_right" gives left = -12 and right = 99.7:
  // open at the left, closed at the right. "title_bg" is in both lists and is open on both sides.
  const float left = among({"info_bg_right", "decompose_2", "title_bg", "right_part", "capsule_r"}) ? -kBeyond : margin;
  const float right =
      d.size().width + (among({"bg_bulletin", "decompose_1", "title_bg", "capsule_l"}) ? kBeyond : -margin);
  return {left, margin, right - left, d.size().height - 2 * margin};
}

}  // namespace

void paintPaper(Drawing& d, const PictureEntry& wanted) {
  // Small plates get smaller corners: a height of 10 gives a radius of 3, and from about 17 on it
  // stays 5.
  const float radius = std::min(5.f, std::min(d.size().width, d.size().height) * .3f);
  // White paper returns early, so it has no sunken edge and no caption.
  if (wanted.has("white")) return d.fill(box(plateArea(d, wanted, .3f), radius), 0xffffff);
  const bool grey = wanted.has("gray");
  const Color paper = grey ? Color(0x6b625c) : wanted.has("capsule_l") ? Color(0xefcf98) : kPaperLight;
  sunken(d, box(plateArea(d, wanted, .3f), radius), paper, grey ? Color(0x3a322c) : Color(0xb98a52));
  if (!wanted.caption.empty()) writeWithin(d, wanted.caption, d.centre(), {d.size().width - 6, 18}, kButtonWords);
}

void paintCard(Drawing& d, const PictureEntry& wanted) {
  const Shape card = box({1, 1, d.size().width - 2, d.size().height - 2}, 6);
  gilded(d, card);
  const Shape face = grown(card, -1.8f);
  const bool special = wanted.has("gold") || wanted.has("store");
  const bool isDark = wanted.has("recharge");  // the background of golden numbers
  // "recharge" is tested first and wins over "gold" and "store", since golden numbers need the
  // dark ground.
  d.solid(face, {.top = isDark    ? Color(0xa8482a)
                        : special ? Color(0xfff3cc)
                                  : kPaperLight,
                 .bottom = isDark    ? Color(0x5c1f12)
                           : special ? Color(0xf3c474)
                                     : kPaperDark,
                 .bevel = 2,
                 .light = .25f,
                 .outline = kWood,
                 .outlineWidth = .4f});
  // The card's name doubles as the name of a symbol. If there is none, the shape counts as false
  // and the card stays plain.
  if (const Shape sign = symbol(wanted.name, d.centre(), std::min(d.size().width, d.size().height) * .3f))
    d.fill(sign, Color(0xa8702c, .35f));
}

void paintHighlight(Drawing& d, const PictureEntry&) {
  const Shape frame = box({2, 2, d.size().width - 4, d.size().height - 4}, 5);
  // The glow comes before the frame, which would otherwise be tinted by it.
  d.glow(border(frame, 2), Color(0xffe27a, .85f), 2.2f);
  d.fill(border(frame, 2), 0xfffbe0, kGold);
}

void paintBubble(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // The tip of the bubble: at its side in dialogues, otherwise below it.
  const Shape bubble = wanted.has("dialog")
                           ? box({9, 1, width - 10, height - 2}, 7) | polygon({{12, 15}, {12, 5}, {1, 6}}, .5f)
                           : box({1, 8, width - 2, height - 9}, 7) |
                                 polygon({{width * .2f, 12}, {width * .2f + 12, 12}, {width * .2f, 1}}, .5f);
  // Body and tip overlap and are one shape, so the outline runs round both without a line between
  // them.
  d.solid(bubble, {.top = 0xffffff, .bottom = kPaper, .outline = kWood, .outlineWidth = .8f, .shadow = .3f});
  // The 4 makes up for the tip below: the body then spans 8 to height - 1, with its middle at
  // height / 2 + 3.5.
  if (!wanted.caption.empty()) write(d, wanted.caption, {width / 2, height / 2 + 4}, 14, kButtonWords);
}

/// Draws a help page. The first line of the caption is the title. Each further line has a medal with its number, or
/// with a symbol that is named before the text: "bag:".
void paintHelpPage(Drawing& d, const PictureEntry& wanted) {
  constexpr Material kInk{.top = 0x6a3410, .bottom = 0x502505};
  constexpr Material kOnMedal{.top = 0xffffff, .bottom = kGoldLight, .bevel = 1, .light = .3f, .outlineWidth = .8f};
  constexpr float kLine = 40, kMedal = 15, kWords = 17;
  constexpr const char* kDyes[] = {"blue", "green", "orange", "purple"};
  sunken(d, box(plateArea(d, wanted, .3f), 5), kPaperLight, Color(0xb98a52));
  const auto [width, height] = d.size();
  std::istringstream lines(wanted.caption);
  std::string line;
  // Takes the title off the stream; the loop below goes on with the second line.
  std::getline(lines, line, '|');
  write(d, line, {width / 2, height - 30}, 28, kTitleWords);
  // The ornaments start 14 beyond the title's ends, so they move outwards with a longer title.
  const float half = captionWidth(line, 28) / 2 + 14;
  for (const float side : {-1.f, 1.f}) {
    const Point from{width / 2 + side * half, height - 30};
    d.solid(polygon({from, from + Point{side * 6, 3}, from + Point{side * 60, 0}, from + Point{side * 6, -3}}),
            kGoldLeaf);
  }
  float y = height - 78;
  for (int i = 0; std::getline(lines, line, '|'); ++i, y -= kLine) {
    // "bag:Text" gives the sign "bag" and the words "Text". Without a colon, npos + 1 wraps to 0
    // and the whole line becomes the words. The first colon always separates, so a text that
    // contains one itself needs another in front of it.
    const size_t colon = line.find(':');
    const std::string sign = colon == line.npos ? "" : line.substr(0, colon), words = line.substr(colon + 1);
    const Point middle{34, y};
    d.fill(box({middle.x, y - 15, width - 54, 30}, 15), Color(0xd9a85c, .2f));
    // The dyes repeat after four lines; the fifth medal is blue again.
    raised(d, disc(middle, kMedal), dyeFor(kDyes[i % 4]), 1.8f);
    // An empty or unknown sign yields no shape, and the medal shows the line's number. Lines with
    // a symbol count too: a number after two of them is 3.
    if (const Shape shape = symbol(sign, middle, kMedal * .6f))
      d.solid(shape, kOnMedal);
    else
      write(d, std::to_string(i + 1), middle, kMedal, kButtonWords);
    // writeWithin gets a centre, so the room is fitted to the words to make the lines start
    // together at 58. On a page 400 wide, words of 200 are centred at 158; longer ones get at most
    // 310 and end at 368.
    const float room = std::min(captionWidth(words, kWords), width - 90);
    writeWithin(d, words, {58 + room / 2, y}, {room, kWords}, kInk);
  }
}

void paintLabel(Drawing& d, const PictureEntry& wanted) {
  // Low labels get smaller corners: a height of 10 gives 3.2, and from 18.75 on it stays 6.
  const float radius = wanted.has("corner_mark") ? 2 : std::min(6.f, d.size().height * .32f);
  const Shape plate = box(plateArea(d, wanted, .4f), radius);
  const bool red = wanted.has("mark");
  d.fill(plate, red ? Color(0xb8281c, .95f) : Color(0x5a3418, .78f),
         red ? Color(0x7a1410, .95f) : Color(0x2c1608, .78f));
  d.fill(border(plate, .8f), Color(0xe0b25a, .9f));
  if (!wanted.caption.empty()) writeWithin(d, wanted.caption, d.centre(), {d.size().width - 6, 16}, kButtonWords);
}

// Ten faint layers lie on top of each other, each starting 5% further right. The left end has one
// layer with an opacity of 0.14; from 45% on all ten add up to about 0.78.
void paintLine(Drawing& d, const PictureEntry&) {
  // The line fades out towards the left. Some windows add a mirrored copy at the right.
  for (float i = 0; i < 10; ++i)
    d.fill(box({d.size().width * .05f * i, 0, d.size().width, d.size().height}), Color(0x9b5f32, .14f));
}

}  // namespace art
