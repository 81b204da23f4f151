// Draws the streets of the ghost town, one for each level. The left end of a street is covered by texts, the right end
// by buttons.
#include "tools/contentpack/art/hero_look.h"

namespace art {
namespace {

constexpr Color kSky(0x161228), kDusk(0x4a3a66), kRoof(0x0e0b1a), kGhostLight(0x8affd8), kEye(0xe6fff4);

/// A row of roofs; `eaves` is their height.
void houses(const Pen& pen, Color colour, float eaves, float width, float shift) {
  // Starts left of 0 and ends right of 366, so that no gap shows at the sides. This needs a shift
  // between 0 and the width; the callers pass at most 39 for 58 and at most 49 for 74.
  for (float x = shift - width; x < 366 + width; x += width) {
    // The sine makes neighbouring houses differ by up to 5 above or below the eaves. A wall takes
    // .9 of the width, while the roof sticks out on both sides and overlaps the next one.
    const float up = eaves + 5 * std::sin(x * .7f);
    pen.flat(pen.face({{x, -2}, {x, up}, {x + width * .9f, up}, {x + width * .9f, -2}}, 0), colour);
    pen.flat(pen.face({{x - width * .16f, up + 1},
                       {x + width * .12f, up + 5},
                       {x + width * .3f, up + 13},
                       {x + width * .6f, up + 13},
                       {x + width * .78f, up + 5},
                       {x + width * 1.06f, up + 1}},
                      1),
             colour);
  }
}

void light(const Pen& pen, float x, float y, float size, Color colour = kGhostLight) {
  pen.drawing.glow(pen.ellipse(x, y, size, size * 1.3f), colour.withAlpha(.5f), 6 * size);
  pen.flat(pen.ellipse(x, y, size, size * 1.3f), colour);
}

void wheel(const Pen& pen) {
  constexpr float kX = 196, kY = 30, kRadius = 34;
  pen.drawing.glow(pen.ellipse(kX, kY, kRadius, kRadius), Color(0xb06aff, .45f), 18);
  pen.solid(border(pen.ellipse(kX, kY, kRadius, kRadius), 5), 0x8a5a3c, 0x3a1e1c);
  // Four beams across the whole diameter, at 10, 55, 100 and 145 degrees, give eight spokes.
  for (float turn = 10; turn < 180; turn += 45)
    pen.solid(turned(pen.block(kX - kRadius, kY - 1.6f, 2 * kRadius, 3.2f, 1), pen.at(kX, kY), turn), 0x7a4c34,
              0x3a1e1c);
  pen.solid(pen.ellipse(kX, kY, 8, 8), 0xd8a860, 0x6a3c20);
  for (float turn = 10; turn < 360; turn += 45) {
    const float angle = turn * 3.14159f / 180;
    light(pen, kX + (kRadius - 3) * std::cos(angle), kY + (kRadius - 3) * std::sin(angle), 2.2f);
  }
}

/// A dark street with eyes, one burning lantern and one that has gone out.
void darkLane(const Pen& pen) {
  // The lit lantern hangs at 168, the dead one at 232. They share their shape; the glow and the
  // colours make the difference.
  for (const bool isLit : {true, false}) {
    const float x = isLit ? 168 : 232;
    const Shape lantern = pen.ellipse(x, 48, 7, 8.5f);
    pen.flat(pen.stroke({{x, 74}, {x, 56}}, 1), kRoof);
    if (isLit) pen.drawing.glow(lantern, Color(0xff9a3c, .6f), 14);
    pen.solid(lantern, isLit ? 0xffd27a : 0x3c2c3a, isLit ? 0xd8582a : 0x1c1420);
    pen.flat(pen.block(x - 3.5f, 55, 7, 2.4f, 1), kRoof);
  }
  constexpr Point kEyes[] = {{150, 20}, {192, 31}, {206, 13}, {246, 24}};
  for (const auto& [x, y] : kEyes)
    for (const float side : {-3.f, 3.f}) light(pen, x + side, y, 1.1f, kEye);
}

void mirrorTerrace(const Pen& pen) {
  constexpr float kX = 200;
  pen.solid(pen.face({{kX - 64, -2}, {kX - 52, 10}, {kX + 52, 10}, {kX + 64, -2}}, 1), 0x8a86a0, 0x46405c);
  pen.drawing.glow(pen.ellipse(kX, 41, 25, 28), kGhostLight.withAlpha(.45f), 14);
  pen.gold(pen.ellipse(kX, 41, 25, 28));
  // The glass is 4 smaller than the golden ellipse in both directions, so what stays visible of
  // the gold is a frame.
  pen.drawing.fill(pen.ellipse(kX, 41, 21, 24), 0xd6fff4, 0x3c8c98);
  const auto man = [&](float x, Color colour) {
    pen.flat(pen.ellipse(x, 39, 4.4f, 4.8f) |
                 pen.face({{x - 5, 35}, {x + 5, 35}, {x + 8, 12}, {x + 2, 10}, {x - 2, 10}, {x - 8, 12}}, 2) |
                 pen.stroke({{x + 9, 46}, {x + 9, 12}}, 1.6f),
             colour);
  };
  // The first man is the translucent reflection on the glass, the second the dark figure that
  // stands to the left of the mirror.
  man(kX + 4, Color(0x1c5a66, .8f));
  man(kX - 40, kRoof);
}

}  // namespace

void paintGhostTown(Drawing& d, const PictureEntry& wanted) {
  // Streets with a scene of their own. Other levels still get the sky and the houses.
  constexpr struct {
    int level;
    void (*paint)(const Pen& pen);
  } kStreets[] = {{700114, wheel}, {700115, darkLane}, {700135, mirrorTerrace}};
  const Pen pen{d, {}, 1, box(d.area(), 5)};
  d.fill(pen.clip, kSky, kDusk);
  // The number also shifts the two rows, each by a different remainder, so the skylines differ
  // between levels: 700114 gives 34 and 14, 700135 gives 15 and 35. The paler row is higher and is
  // drawn first, as it is farther away.
  houses(pen, mix(kSky, kDusk, .45f), 26, 58, static_cast<float>(wanted.number() % 40));
  houses(pen, mix(kRoof, kDusk, .2f), 10, 74, static_cast<float>(wanted.number() % 50));
  for (const auto& [level, paint] : kStreets)
    if (level == wanted.number()) paint(pen);
  // A thin strip along the lower edge, whose glow lies like mist over the street. It comes after
  // the scene to cover its foot.
  d.glow(box({{0, 0}, {d.size().width, 1}}) & pen.clip, Color(0x9ab8d8, .25f), 12);
}

}  // namespace art
