#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/parts.h"

namespace art {
namespace {

/// Bands along an edge, from outside inwards: width and colour. Alike on all sides, so that pieces of
/// it can be turned and flipped.
struct Band {
  float width;
  Colour colour;
};

/// Fills what lies within the last band, too.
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

/// An ornament like a folded ribbon in the upper left corner of a square.
Shape fret(float size) {
  const auto at = [=](float x, float y) { return Point{x * size, (1 - y) * size}; };
  return line({at(.1f, .86f), at(.1f, .1f), at(.86f, .1f)}, size * .075f) |
         line({at(.27f, .66f), at(.27f, .27f), at(.66f, .27f), at(.66f, .46f), at(.46f, .46f), at(.46f, .6f)},
              size * .07f);
}

}  // namespace

void paintPaper(Drawing& d, const Wanted& wanted) {
  const float radius = std::min(5.f, std::min(d.size().width, d.size().height) * .3f);
  const bool white = wanted.has("white");
  const Colour paper = wanted.has("gray") ? Colour(0x6b625c) : white ? Colour(0xffffff) : kPaperLight;
  sunken(d, box({.3f, .3f, d.size().width - .6f, d.size().height - .6f}, radius), paper,
         wanted.has("gray") ? Colour(0x3a322c) : Colour(0xb98a52));
}

void paintBoard(Drawing& d, const Wanted& wanted) {
  const Shape shape = box({.2f, .2f, d.size().width - .4f, d.size().height - .4f}, 7);
  bands(d, shape, kBoardFrame);
  const Shape paper = grown(shape, -8.6f);
  d.fill(paper, wanted.has("third") ? Colour(0xeed3a0) : Colour(0xf8e7c3));
  d.shade(paper, Colour(0x8a5a24, .4f), 5);
}

void paintBoardPiece(Drawing& d, const Wanted& wanted) {
  constexpr float kWhole = 72, kCorner = 24;
  const Size size = d.size();
  d = Drawing({kWhole, kWhole});
  const Shape shape = box({.2f, .2f, kWhole - .4f, kWhole - .4f}, 9);
  bands(d, shape, kBoardFrame);
  d.shade(grown(shape, -8.6f), Colour(0x8a5a24, .4f), 6);
  const auto along = [&](const char* low, const char* high, float length) {
    return wanted.has(low) ? 0 : wanted.has(high) ? kWhole - kCorner : (kWhole - length) / 2;
  };
  const bool corner = wanted.has("corner");
  const float x = corner ? (wanted.has("_l") ? 0 : kWhole - kCorner) : along("left", "right", size.width);
  const float y = corner ? (wanted.has("b.png") ? 0 : kWhole - kCorner) : along("bottom", "top", size.height);
  d.crop({{x, y}, size});
}

void paintWoodPiece(Drawing& d, const Wanted& wanted) {
  constexpr float kWhole = 96;
  const Size size = d.size();
  if (wanted.has("_bg")) return d.fill(box(d.area()), 0xf3dfb6);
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

void paintCornerOrnament(Drawing& d, const Wanted& wanted) {
  const float size = std::min(d.size().width, d.size().height);
  // Drawn for the upper left; some come for each corner.
  Shape shape = fret(size);
  if (wanted.has("right")) shape = [=](Point p) { return fret(size)({d.size().width - p.x, p.y}); };
  if (wanted.has("bottom")) shape = [=, upper = shape](Point p) { return upper({p.x, d.size().height - p.y}); };
  gilded(d, shape);
}

void paintGoldBorder(Drawing& d, const Wanted& wanted) {
  const bool vertical = wanted.has("vertical");
  const auto [width, height] = d.size();
  const Rect rod = vertical ? Rect{1, -9, width - 2, height + 18} : Rect{-9, 1, width + 18, height - 2};
  bands(d, box(rod), {{.8f, kShadow}, {1, kGoldDark}, {1, kGold}, {0, kGoldLight}});
}

void paintLabel(Drawing& d, const Wanted& wanted) {
  const float radius = std::min(6.f, d.size().height * .32f);
  const Shape plate = box({.4f, .4f, d.size().width - .8f, d.size().height - .8f}, radius);
  const Colour ground = wanted.has("mark") ? Colour(0x8e1d14, .95f) : Colour(0x3b1f0e, .82f);
  d.fill(plate, Colour(0xd9a54a, .9f));
  d.fill(grown(plate, -.8f), ground);
  d.fill(grown(plate, -.8f) & box({0, d.size().height * .5f, d.size().width, d.size().height}), Colour(0xffffff, .07f));
}

void paintRibbon(Drawing& d, const Wanted& wanted) {
  const auto [width, height] = d.size();
  const float foot = height * .28f, band = height * .6f, fold = std::min(height * .6f, width * .15f);
  const Dye& dye = dyeFor(wanted.has("blue") ? "blue" : "red");
  const Material cloth{.top = dye.full,
                       .bottom = dye.dark,
                       .bevel = 1.5f,
                       .light = .3f,
                       .outline = kShadow,
                       .outlineWidth = .7f,
                       .shadow = .35f};
  const Shape tail = polygon({{1, foot - band * .35f},
                              {fold * 1.6f, foot - band * .35f},
                              {fold * 1.6f, foot + band * .6f},
                              {1, foot + band * .6f},
                              {fold * .5f, foot + band * .12f}});
  d.solid(mirrored(tail, width / 2), cloth);
  const Shape front = box({fold, foot, width - 2 * fold, band}, 1.5f);
  d.solid(front,
          {.top = dye.light, .bottom = dye.dark, .bevel = 2, .light = .3f, .outline = kShadow, .outlineWidth = .7f});
  d.fill(box({fold + 1, foot + 2, width - 2 * fold - 2, .9f}) |
             box({fold + 1, foot + band - 3, width - 2 * fold - 2, .9f}),
         kGold);
}

void paintLine(Drawing& d, const Wanted&) {
  // It fades out towards the left: its mirrored twin goes on from there.
  d.fill(box(d.area()), Colour(0x9b5f32, .75f));
}

}  // namespace art
