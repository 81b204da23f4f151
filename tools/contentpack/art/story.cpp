/*
 * Paints a landscape, then a stone gate, and at last the caption over them. Page 1 shows the gate
 * closed with its seal; any other number shows it open, with the demon and five heroes in front.
 * The helpers draw around their pen's origin, so paintStory sets place and size through the pens.
 * Later layers cover earlier ones, which makes the order of calls matter.
 */
#include "tools/contentpack/art/story.h"

#include <sstream>

#include "tools/contentpack/art/creatures/parts/heads.h"

// The pages of the introduction for new players.

namespace art {
namespace {

/// A paper seal.
void drawSeal(const Pen& pen) {
  pen.drawing.glow(pen.block(-10, -16, 20, 32, 1) & pen.clip, Color(0xfff0a0, .8f), 26 * pen.unit);
  pen.solid(pen.block(-10, -16, 20, 32, 1), 0xffe88a, 0xe8ac38);
  for (const float y : {11.f, 5.f, -6.f, -12.f}) pen.flat(pen.stroke({{-6, y}, {6, y + 1}}, 1.6f), 0xc22a1c);
  pen.flat(pen.stroke({{0, 13}, {-1, 0}, {1, -13}}, 1.6f), 0xc22a1c);
}

/// A stone gate in the hillside: closed with a seal, or open with eyes behind it.
void drawPrison(const Pen& pen, bool isOpen) {
  pen.solid(pen.face({{-70, 0}, {-58, 66}, {-30, 104}, {6, 112}, {40, 92}, {62, 50}, {72, 0}}, 6), 0x8a7a94, 0x3c3048);
  const Shape mouth = pen.block(-27, -6, 54, 50, 2) | pen.ellipse(0, 44, 27, 27);
  pen.solid(pen.block(-34, -4, 68, 50, 2) | pen.ellipse(0, 46, 34, 34), 0xcfc4b4, 0x6e6258);
  pen.solid(mouth, isOpen ? 0x2a0c30 : 0x6b5f70, isOpen ? 0x7a1c50 : 0x453a4c);
  if (!isOpen) {
    pen.flat(pen.stroke({{0, 70}, {0, 0}}, 1.4f), kShadow.withAlpha(.7f));
    pen.solid(pen.stroke({{-31, 60}, {31, 14}}, 3), kGoldLight, kGoldDark);
    pen.solid(pen.stroke({{31, 60}, {-31, 14}}, 3), kGoldLight, kGoldDark);
    // The two bars run between y = 60 and 14 and cross at x = 0, y = 37, so the seal's origin is
    // put there.
    return drawSeal({pen.drawing, pen.at(0, 37), pen.unit, pen.clip});
  }
  for (const auto& [x, y] : {std::pair{-13.f, 44.f}, {11.f, 30.f}, {-7.f, 15.f}})
    for (const float eye : {-3.f, 3.f}) pen.flat(pen.ellipse(x + eye, y, 1.7f, 1.2f), 0xffd23c);
}

/// Draws the villain, as tall as the hills. Its head is the one that demons have in fights.
void drawDemon(const Pen& pen) {
  const Color top = 0x6a2468, foot = 0x1c0a24;
  pen.drawing.glow(pen.ellipse(0, 44, 30, 38) & pen.clip, Color(0xff5a2a, .55f), 30 * pen.unit);
  for (const float side : {-1.f, 1.f}) {
    pen.solid(pen.stroke({{side * 26, 22}, {side * 54, 30}, {side * 60, 56}}, 15), top, foot);
    for (const float turn : {-34.f, -4.f, 26.f}) {
      const Shape claw = pen.face({{side * 60 - 3, 66}, {side * 60 + 3, 66}, {side * 60, 82}}, .6f);
      // A claw is built upright and turned about the paw's middle, which pen.at gives in drawing
      // units. The ellipse drawn afterwards reaches up to y = 71 and hides the roots, which start
      // at 66.
      pen.solid(turned(claw, pen.at(side * 60, 60), turn), 0xf4e4c4, 0xa8886a);
    }
    pen.solid(pen.ellipse(side * 60, 61, 11, 10), top, mix(top, foot, .5f));
  }
  pen.solid(pen.face({{-40, -34}, {-36, 18}, {-22, 38}, {22, 38}, {36, 18}, {40, -34}}, 8), top, foot);
  const Head& head = headCalled("demon");
  const Pen larger{pen.drawing, pen.at(0, 34), pen.unit * 2.1f, pen.clip};
  head.draw(larger, head.usual);
  if (head.jaw) head.jaw(larger, head.usual);
}

/// Writes white text above the lower edge, which wide screens cut off.
void tell(Drawing& d, const std::string& words) {
  constexpr float kLine = 26, kLetters = 20, kRoom = 430;
  const float width = d.size().width;
  // Six strips of different heights overlap. Below y = 98 they add up to about 74% cover (1 -
  // .8^6); from there to 118 it fades in steps of 4.
  for (float strip = 0; strip < 6; ++strip) d.fill(box({0, 0, width, 118 - 4 * strip}), Color(0x140a1c, .2f));
  std::istringstream lines(words);
  std::string line;
  // Lines stand at y = 92, 66, 40 and 14; a fifth would fall below the edge. An empty caption
  // writes nothing.
  for (float y = 92; std::getline(lines, line, '|'); y -= kLine)
    writeWithin(d, line, {width / 2, y}, {kRoom, kLetters}, kButtonWords);
}

}  // namespace

void paintStory(Drawing& d, const PictureEntry& wanted) {
  PictureEntry land = wanted;
  land.caption.clear();
  paintLandscape(d, land);
  const float middle = d.size().width / 2;
  const Shape all = box(d.area());
  if (wanted.number() == 1) {
    drawPrison({d, {middle, 120}, 1.35f, all}, false);
  } else {
    drawPrison({d, {middle - 150, 130}, .8f, all}, true);
    drawDemon({d, {middle + 60, 170}, 1.2f, all});
    constexpr float kApart = 68;
    for (const int hero : {1, 5, 2, 4, 3}) {  // the heroes in the middle are in front
      PictureEntry one;
      one.name = std::to_string(hero);
      // hero - 3 centres the row: hero 1 stands 136 left of the middle, hero 3 in it and hero 5
      // 136 right.
      drawHero({d, {middle + kApart * static_cast<float>(hero - 3), 158}, .95f, all}, lookOf(one));
    }
  }
  tell(d, wanted.caption);
}

}  // namespace art
