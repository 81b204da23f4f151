#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/paint.h"

namespace art {
namespace {

/// One of the coloured bands of a frame, which the arrays below list from the edge inwards. All sides of a frame are
/// equal, so that its parts can be rotated and mirrored.
struct Band {
  float width;
  Color colour;
};

/// Draws a frame along the edge of a shape. The last colour fills the area within the frame.
template <size_t N>
void bands(Drawing& d, const Shape& shape, const Band (&bands)[N]) {
  float depth = 0;
  for (size_t i = 0; i < N; ++i) {
    d.fill(grown(shape, -depth), bands[i].colour);
    depth += bands[i].width;
  }
}

constexpr Band kWoodFrame[] = {{.8f, kShadow},    {1.2f, kGold}, {.6f, kGoldDark}, {1.6f, kWoodDark}, {4.4f, kWood},
                               {1.6f, kWoodDark}, {1, kGold},    {.6f, kGoldDark}, {1, kShadow},      {0, kPaper}};
constexpr Band kBoardFrame[] = {{.8f, kShadow},   {1.2f, kGoldLight}, {1, kGold},       {.6f, kGoldDark}, {3, kWood},
                                {.6f, kWoodDark}, {.8f, kGold},       {.6f, kGoldDark}, {0, 0xf3dfb6}};
/// A narrow frame, since texts reach up to eight points from the edge.
constexpr Band kBlueFrame[] = {{.8f, kShadow},   {1.2f, kGoldLight}, {1, kGold},
                               {.6f, kGoldDark}, {.6f, 0x16294a},    {0, 0x24406b}};
/// A narrow frame around a dark panel, for texts in white and in the colours of names.
constexpr Band kDarkFrame[] = {{.8f, kShadow},   {1.2f, kGoldLight}, {1, kGold},
                               {.6f, kGoldDark}, {.6f, 0x120b08},    {0, 0x2a1f1b}};
constexpr Band kGoldRod[] = {{.8f, kShadow}, {1, kGoldDark}, {1, kGold}, {0, kGoldLight}};

/// An ornament like a folded ribbon in the upper left corner of a square.
Shape fret(float size) {
  const auto at = [=](float x, float y) { return Point{x * size, (1 - y) * size}; };
  return line({at(.1f, .86f), at(.1f, .1f), at(.86f, .1f)}, size * .075f) |
         line({at(.27f, .66f), at(.27f, .27f), at(.66f, .27f), at(.66f, .46f), at(.46f, .46f), at(.46f, .6f)},
              size * .07f);
}

}  // namespace

void paintBoard(Drawing& d, const PictureEntry& wanted) {
  const Shape shape = box({.2f, .2f, d.size().width - .4f, d.size().height - .4f}, 7);
  const bool blue = wanted.has("blue"), dark = wanted.has("item_info");
  blue ? bands(d, shape, kBlueFrame) : dark ? bands(d, shape, kDarkFrame) : bands(d, shape, kBoardFrame);
  const Shape paper = grown(shape, blue || dark ? -4.2f : -8.6f);
  if (dark) return d.shade(paper, Color(0x000000, .5f), 5);
  d.fill(paper, blue ? Color(0x24406b) : wanted.has("third") ? Color(0xeed3a0) : Color(0xf8e7c3));
  d.shade(paper, blue ? Color(0x0b1830, .5f) : Color(0x8a5a24, .4f), 5);
}

void paintBoardPiece(Drawing& d, const PictureEntry& wanted) {
  constexpr float kWhole = 72, kCorner = 24;
  const Size size = d.size();
  d = Drawing({kWhole, kWhole});
  const Shape shape = box({.2f, .2f, kWhole - .4f, kWhole - .4f}, 9);
  bands(d, shape, kBoardFrame);
  d.shade(grown(shape, -8.6f), Color(0x8a5a24, .4f), 6);
  const auto along = [&](const char* low, const char* high, float length) {
    return wanted.has(low) ? 0 : wanted.has(high) ? kWhole - kCorner : (kWhole - length) / 2;
  };
  const bool corner = wanted.has("corner");
  const float x = corner ? (wanted.has("_l") ? 0 : kWhole - kCorner) : along("left", "right", size.width);
  const float y = corner ? (wanted.has("b.png") ? 0 : kWhole - kCorner) : along("bottom", "top", size.height);
  d.crop({{x, y}, size});
}

void paintWoodPiece(Drawing& d, const PictureEntry& wanted) {
  constexpr float kWhole = 96;
  const Size size = d.size();
  if (wanted.has("_bg")) return d.fill(box(d.area()), kPaper);
  d = Drawing({kWhole, kWhole});
  bands(d, box({.2f, .2f, kWhole - .4f, kWhole - .4f}, 6), kWoodFrame);
  if (wanted.has("corner")) {
    const Shape plate = box({.2f, kWhole - 22, 21.8f, 21.8f}, 5);
    gilded(d, plate);
    d.solid(grown(plate, -2), {.top = kWoodLight, .bottom = kWood, .bevel = 1.5f, .light = .3f});
    gilded(d, moved(fret(16), {3, kWhole - 19}));
  }
  const Point left{0, (kWhole - size.height) / 2}, top{(kWhole - size.width) / 2, kWhole - size.height};
  d.crop({wanted.has("vertical") ? left : wanted.has("horizontal") ? top : Point{0, top.y}, size});
}

void paintCornerOrnament(Drawing& d, const PictureEntry& wanted) {
  const float size = std::min(d.size().width, d.size().height);
  // Drawn for the upper left corner; some pictures exist for each corner.
  gilded(d, flipped(fret(size), d.centre(), wanted.has("right"), wanted.has("bottom")));
  if (!wanted.has("jewl")) return;
  const auto [width, height] = d.size();
  const Point jewel{wanted.has("left") ? size * .2f : width - size * .2f,
                    wanted.has("top") ? height - size * .2f : size * .2f};
  raised(d, disc(jewel, size * .14f), dyeFor("red"), 1);
}

void paintGoldBorder(Drawing& d, const PictureEntry& wanted) {
  const bool vertical = wanted.has("vertical");
  const auto [width, height] = d.size();
  const Rect rod = vertical ? Rect{1, -9, width - 2, height + 18} : Rect{-9, 1, width + 18, height - 2};
  bands(d, box(rod), kGoldRod);
}

void paintScrollEnd(Drawing& d, const PictureEntry&) {
  constexpr float kKnob = 6;
  const auto [width, height] = d.size();
  for (const float y : {1.f, height - kKnob - 1}) gilded(d, box({width / 2 - 3.5f, y, 7, kKnob}, 2));
  d.solid(box({1, kKnob, width - 2, height - 2 * kKnob}, 2),
          {.top = kWoodLight, .bottom = kWood, .bevel = 5, .light = .4f, .outlineWidth = .8f});
}

/// Draws the corner where two golden bars meet, with an ornament.
void paintGoldCorner(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const float right = width - 5, top = height - 5;
  const Shape rods = line({{-9, top}, {right - 6, top}, {right, top - 6}, {right, -9}}, 8);
  const Shape ornament = flipped(moved(fret(30), {width - 42, height - 42}), {width - 27, height - 27}, true, false);
  const bool bottom = wanted.has("bottom");
  bands(d, flipped(rods, d.centre(), false, bottom), kGoldRod);
  gilded(d, flipped(ornament, d.centre(), false, bottom));
}

}  // namespace art
