/*
 * Paints special heads, tail feathers and tall hanging or standing objects. The tiger, bomb and
 * peak are entries in the table of heads and fetch their eyes from it by name, so the two sources
 * depend on each other and the names must match. The bell, lamp and totem are complete pictures
 * with faces or light of their own. They share only the chain.
 */
#include "tools/contentpack/art/creatures/parts/rarities.h"

#include "tools/contentpack/art/creatures/parts/heads.h"

namespace art {

void tiger(const Pen& pen, const Dress& d) {
  const Color stripe = mix(d.dark.dark, kShadow, .5f);
  for (const float x : {-9.f, 7.f}) {
    fill(pen, pen.ellipse(x, 17, 4.6f, 4.6f), d.skin);
    pen.flat(pen.ellipse(x + .6f, 16.6f, 2.2f, 2.4f), stripe);
  }
  fill(pen, pen.face({{-13, 2}, {-18, -2}, {-12, -3}, {-14, -9}, {-5, -6}, {8, -6}, {12, 4}}, 1), d.pale);
  const Shape skull = pen.ellipse(0, 7.4f, 13.4f, 11.4f);
  fill(pen, skull, d.skin);
  // The stripes begin at x = -14, just outside the skull's edge at -13.4. The intersection trims
  // them, so they run right up to the outline.
  for (const float y : {3.f, 7.f, 11.f})
    pen.flat(pen.face({{-14, y + 1.4f}, {-6, y}, {-14, y - 1.4f}}, .2f) & skull, stripe);
  // The four strokes are joined before they are painted, so they form one mark, and the
  // intersection keeps it on the forehead.
  pen.flat((pen.stroke({{.4f, 17.4f}, {7, 17}}, 1.2f) | pen.stroke({{.6f, 15}, {6.8f, 14.8f}}, 1.2f) |
            pen.stroke({{0, 12.6f}, {7.4f, 12.4f}}, 1.2f) | pen.stroke({{3.6f, 17.4f}, {3.8f, 12.6f}}, 1.2f)) &
               skull,
           stripe);
  fill(pen, pen.ellipse(3.6f, 2.4f, 4.6f, 3.6f) | pen.ellipse(10, 2.6f, 4.4f, 3.6f), d.pale);
  pen.flat(pen.face({{5, 5.6f}, {10, 5.6f}, {7.6f, 3}}, .6f), 0xb8485a);
  for (const float x : {3.4f, 10.f})
    if (!d.gentle) fang(pen, x, .4f, 4);
  gaze(pen, d, headCalled("tiger").eyes, 0xfff07a, 0x7a1410);
}

// The dark inside of the mouth lies on top of the pale jaw and is smaller, which leaves a lip
// around it.
void tigerJaw(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-4, 2}, {8, 2}, {6.4f, -3}, {-2, -4}}, 1.2f), d.pale);
  pen.flat(pen.face({{-1, 2}, {7, 2}, {5, -.6f}, {0, -1}}, .8f), 0x7a1a20);
}

void peak(const Pen& pen, const Dress& d) {
  constexpr Coat kSnow{0xffffff, 0xb8c8dc}, kFir{0x5aa858, 0x1e5638};
  const Shape rock =
      pen.face({{-14, -3}, {-17, 8}, {-11, 17}, {-8, 26}, {-1, 36}, {4, 29}, {9, 21}, {15, 10}, {13, -3}}, 1.2f);
  fill(pen, rock, d.skin);
  // The snow rises to 40, above the summit at 36, and is cut to the rock. Only its jagged lower
  // edge has to be shaped by hand, and the outlines always agree.
  fill(pen, pen.face({{-14, 22}, {-1, 40}, {12, 20}, {6, 23}, {3, 19}, {-1, 24}, {-6, 19}}, .6f) & rock, kSnow);
  pen.flat(pen.face({{-16, 8}, {-9, 14}, {-8, 2}, {-13, -2}}, .6f) & rock, d.skin.dark);
  // Eye serves here as a plain triple of position and size. Each tree has two tiers: the first one
  // runs from 12 to 19 and then from 15.6 to 22.6. The trees aren't cut to the rock, so they stand
  // out past its slopes.
  for (const auto& [x, y, size] : {Eye{-14, 12, 1}, {-9, 18, .8f}, {13, 13, .9f}})
    for (const float up : {0.f, 3.6f})
      fill(
          pen,
          pen.face({{x - 4.4f * size, y + up * size}, {x, y + (up + 7) * size}, {x + 4.4f * size, y + up * size}}, .4f),
          kFir);
  for (const auto& [x, y, size] : headCalled("peak").eyes) {
    pen.drawing.glow(pen.ellipse(x, y, size, size * .7f), d.glow, 3.4f * pen.unit);
    pen.flat(pen.ellipse(x, y, size, size * .7f), mix(d.glow, 0xffffff, .7f));
  }
  pen.flat(pen.stroke({{-4.6f, 11.6f}, {2, 9.4f}}, 2) | pen.stroke({{5.4f, 9.4f}, {11, 11.6f}}, 2), d.dark.dark);
  pen.flat(pen.face({{-2, 3.4f}, {10, 3.6f}, {8, -.6f}, {0, -.8f}}, .6f), kShadow);
  for (const float x : {1.f, 4.f, 7.f}) pen.flat(pen.block(x, 1, 1.8f, 2.2f, .2f), d.pale.light);
}

// Six feathers turn around the origin, from -16 to 54 degrees, while their length grows from 27 to
// 50. Odd ones take the skin coat and even ones the dark coat. The last shape covers the roots
// where they all meet.
void feathers(const Pen& pen, const Dress& d) {
  for (int i = 0; i < 6; ++i) {
    const float turn = -16 + 14 * static_cast<float>(i), length = 27 + 4.6f * static_cast<float>(i);
    const Shape quill = pen.face({{0, 3}, {-length * .7f, 5}, {-length, 0}, {-length * .7f, -3}, {0, -3}}, 1);
    fill(pen, turned(quill, pen.at(0, 0), turn), i % 2 ? d.skin : d.dark);
  }
  fill(pen, pen.face({{3, -2}, {4, 5}, {-9, 26}, {-16, 33}, {-14, 20}, {-12, 8}, {-5, -3}}, 2), d.trim);
}

// Links are 6 apart and 7.6 high, so neighbours overlap by 1.6. The last link may pass the end:
// from 56 to 234 the loop makes 30 links, and the top one reaches 236.8. Nothing is painted if
// from is not below to.
static void chain(const Pen& pen, float from, float to, const Dress& d) {
  for (float y = from; y < to; y += 6)
    pen.flat(border(pen.ellipse(0, y + 3, 2.4f, 3.8f), 1.4f * pen.unit), mix(d.trim.dark, kShadow, .3f));
}

// The origin is near the rim, and the chain leads upward. The clapper comes before the body, which
// hides its upper part and leaves the ball below the rim.
void bell(const Pen& pen, const Dress& d) {
  chain(pen, 56, 234, d);
  fill(pen, pen.stroke({{0, 14}, {0, 2}}, 2.6f), kLeather);
  fill(pen, pen.ellipse(0, -1, 5, 5), {0x8a8f9a, 0x3a3f4c});
  fill(pen, border(pen.ellipse(0, 55, 5, 5), 2.6f * pen.unit), d.trim);
  const Shape body = pen.face(
      {{-22, 5}, {22, 5}, {18, 12}, {15, 34}, {10, 47}, {4, 52}, {-4, 52}, {-10, 47}, {-15, 34}, {-18, 12}}, 1.6f);
  fill(pen, body, d.skin);
  for (const float y : {9.f, 41.f}) fill(pen, pen.block(-24, y, 48, 3, .6f) & body, d.trim);
  for (const float x : {-12.f, -4.f, 4.f, 12.f}) fill(pen, pen.ellipse(x, 37, 1.6f, 1.6f) & body, d.trim);
  pen.flat(pen.face({{-12, 14}, {-8, 14}, {-7, 38}, {-10, 36}}, .6f), Color(0xffffff, .3f));
  fill(pen, pen.ellipse(2, 29, 7, 5.4f), {0xfffae0, 0xc8b078});  // one eye
  // The heavy lid must follow the eye, since it cuts across the eye's upper edge.
  pen.flat(pen.stroke({{-7, 36}, {2, 33.6f}, {11, 37}}, 2.2f), d.skin.dark);
  pen.flat(pen.face({{-6, 21}, {10, 21}, {7, 15}, {-3, 15}}, .8f), kShadow);
  for (const float x : {-3.f, 2.f, 7.f}) fang(pen, x, 21, 3);
}

// The origin is at the upper end of the chain, so the lamp hangs at negative y. The glow comes
// before the shade and shows only around it; the bright core comes after the ribs.
void lamp(const Pen& pen, const Dress& d) {
  chain(pen, -36, 0, d);
  pen.drawing.glow(pen.ellipse(0, -48, 10, 10), d.glow, 10 * pen.unit);
  fill(pen, pen.ellipse(0, -48, 13, 11), d.skin);
  for (const float x : {-7.f, 0.f, 7.f})
    pen.flat(pen.stroke({{x * .6f, -38}, {x, -48}, {x * .6f, -58}}, 1), d.skin.dark);
  pen.flat(pen.ellipse(0, -48, 5, 6), 0xfff6c8);
  for (const float y : {-39.f, -60.f}) fill(pen, pen.block(-7, y, 14, 3.4f, 1), d.trim);
}

// Three cones of different width lie on top of each other, each with an alpha of .2. The middle is
// covered by all three and is brightest, so the light fades toward the sides. They start at -60,
// at the lamp's lower edge.
void lamplight(const Pen& pen, const Dress& d) {
  Color light = mix(d.glow, 0xffffff, .5f);
  light.a = .2f;
  for (const float wide : {17.f, 12.f, 7.f})
    pen.flat(pen.face({{-3, -60}, {3, -60}, {wide, -104}, {-wide, -104}}, 1), light);
}

void bombHead(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{1, 24}, {3, 30}, {9, 32}}, 1.8f), kLeather);
  pen.drawing.glow(pen.ellipse(10, 32, 3, 3), d.glow, 7 * pen.unit);
  // around and polygon work in drawing units, so the radii and the rounding are multiplied by
  // pen.unit.
  pen.flat(polygon(around(pen.at(10, 32), 4.4f * pen.unit, 7, 2 * pen.unit), .2f * pen.unit), 0xfff6b0);
  fill(pen, pen.ellipse(1, 10, 14, 14), d.skin);
  // The cap spans y from 22 to 26 and comes after the fuse, whose end at 24 it hides.
  fill(pen, pen.block(-4, 22, 10, 4, 1), d.trim);
  pen.flat(turned(pen.ellipse(-6, 17, 4, 2.4f), pen.at(-6, 17), 40), Color(0xffffff, .5f));
  stare(pen, headCalled("bomb").eyes, 0xfff0a0, 0xa01410);
  pen.flat(pen.face({{-2, 5}, {12, 5.4f}, {9, 0}, {1, 0}}, 1), 0x5a0e10);
  for (const float x : {0.f, 4.f, 8.f}) fang(pen, x, 5, 2.6f);
}

// Stacks three equal faces of height 30 at y = 0, 30 and 60. The wings come first, so the top
// block covers their roots. The wings and the crown at 90 have fixed heights, so another coat in
// the array would also require moving them.
void totem(const Pen& pen, const Dress& d) {
  const Coat coats[] = {d.skin, d.cloth, d.skin};
  for (const float side : {-1.f, 1.f})
    fill(pen, pen.face({{side * 9, 74}, {side * 22, 86}, {side * 21, 76}, {side * 17, 70}, {side * 9, 66}}, .8f),
         d.trim);
  float y = 0;
  for (const Coat& coat : coats) {
    fill(pen, pen.face({{-12, y}, {12, y}, {13, y + 12}, {11, y + 30}, {-11, y + 30}, {-13, y + 12}}, 1.8f), coat);
    fill(pen, pen.block(-12.4f, y + 26, 24.8f, 4, 1), d.trim);
    for (const float x : {-4.f, 6.f}) {
      fill(pen, pen.ellipse(x, y + 18, 3.8f, 4), kBone);
      pen.flat(pen.ellipse(x + 1, y + 17.4f, 1.6f, 2), kShadow);
    }
    fill(pen, pen.face({{0, y + 16}, {4, y + 16}, {6.4f, y + 10}, {0, y + 10}}, .8f), d.pale);
    pen.flat(pen.face({{-6, y + 8}, {10, y + 8}, {8, y + 3}, {-4, y + 3}}, .8f), kShadow);
    for (const float x : {-3.f, 1.f, 5.f}) fang(pen, x, y + 8, 2.4f);
    // This step must equal the height of the block above, or the blocks would overlap or leave
    // gaps.
    y += 30;
  }
  fill(pen, pen.face({{-9, 90}, {9, 90}, {5, 96}, {0, 93}, {-5, 96}}, .8f), d.trim);
}

}  // namespace art
