/*
 * Paints a ravine lit by ghostly flames: its objects, and two backgrounds built on the same rock
 * walls. Object painters draw around a base point with a Pen, and ghostLight supplies the flame
 * for one of them. Both backgrounds call paintGorge first, since it fills the whole picture, then
 * add their lights and finish with grain; the second also lays a river over the foot of the walls.
 * The Land object at the end connects all of this with letters, picture sizes and colours.
 */
#include <cmath>

#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A deep ravine with floating lights.

namespace art {
namespace {

constexpr Color kBark(0x7c8a94), kBarkDark(0x27343f), kStone(0x9fb0b2), kStoneDark(0x3c4c56), kGhost(0x7affd2),
    kGhostLight(0xe0fff4);

// Everything scales with size, and the flame reaches from y - .8 * size to y + 2.7 * size. Its tip
// lies slightly right of x, so that it seems to flicker.
void ghostLight(const Pen& pen, float x, float y, float size) {
  const Shape flame = pen.face({{x - size, y},
                                {x - size * .8f, y + size},
                                {x + size * .2f, y + size * 2.7f},
                                {x + size * .9f, y + size * .9f},
                                {x + size * .9f, y},
                                {x, y - size * .8f}},
                               size * .4f);
  // The blur radius goes straight to the drawing, so it is multiplied by pen.unit to match shapes
  // made by the pen.
  pen.drawing.glow(pen.ellipse(x, y + size * .6f, size, size * 1.3f), kGhost.withAlpha(.75f), 3.4f * size * pen.unit);
  pen.flat(flame, kGhost);
  pen.flat(pen.ellipse(x, y + size * .2f, size * .5f, size * .7f), kGhostLight);
}

// --- Objects

/// A bare tree with lanterns, bent over the way.
void hangingTree(const Pen& pen) {
  // Each branch starts inside the trunk or another branch, and all are joined before painting, so
  // no seams show at the forks. A branch that is moved must still start inside its parent.
  pen.solid(pen.face({{-22, -3}, {-12, 10}, {-14, 34}, {-6, 60}, {0, 62}, {-2, 36}, {2, 12}, {13, -3}}, 2) |
                pen.stroke({{-4, 56}, {2, 78}, {22, 94}, {44, 92}}, 6) |
                pen.stroke({{-4, 58}, {-18, 76}, {-38, 82}}, 5) | pen.stroke({{3, 78}, {-6, 100}, {-2, 112}}, 3.6f) |
                pen.stroke({{22, 92}, {30, 108}}, 2.8f) | pen.stroke({{-20, 76}, {-24, 94}}, 2.6f) |
                pen.stroke({{42, 91}, {52, 80}}, 2.4f),
            kBark, kBarkDark);
  for (const float y : {12.f, 27.f, 42.f}) pen.flat(pen.stroke({{-9, y}, {-4, y + 9}}, 1.1f), Color(0x101a22, .5f));
  pen.flat(pen.ellipse(-7, 24, 3, 5), 0x0e161e);
  constexpr struct { float x, top, length; } kLanterns[] = {{-35, 82, 16}, {24, 93, 26}, {46, 90, 14}};
  for (const auto& [x, top, length] : kLanterns) {
    // The table gives the point on the branch and the length of the cord, and the lantern's middle
    // follows from them: 82 - 16 = 66 for the first one.
    const float y = top - length;
    // The cord ends 6 above the lantern's middle, inside its half height of 6.6, so the lantern
    // painted next covers the end.
    pen.flat(pen.stroke({{x, top}, {x, y + 6}}, .9f), kBarkDark);
    pen.drawing.glow(pen.ellipse(x, y, 5, 6), kGhost.withAlpha(.6f), 8 * pen.unit);
    pen.solid(pen.ellipse(x, y, 5.6f, 6.6f), kGhostLight, 0x4ac4a0);
    pen.solid(pen.block(x - 3, y + 5.4f, 6, 2, .6f) | pen.block(x - 3, y - 7.4f, 6, 2, .6f), 0x8a5a4a, 0x3a2228);
  }
}

// Painted from the ground up, with each part covering the joint below it: the posts end at 61,
// just inside the roof that begins at 60, and the board lies over both crossbeams.
void spiritGate(const Pen& pen) {
  for (const float x : {-27.f, 27.f}) {
    pen.solid(pen.block(x - 7, -4, 14, 8, 1), kStone, kStoneDark);
    pen.solid(pen.block(x - 4, 3, 8, 58, 1), kStone, kStoneDark);
  }
  pen.solid(pen.block(-36, 45, 72, 6, 1) | pen.block(-32, 34, 64, 4.4f, 1), 0x8a6a72, 0x35232e);
  // Only the right half of the roof is written out. It reaches 3 past the middle, so it overlaps
  // its mirror image and leaves no gap at the centre.
  const Shape half = pen.face({{-3, 60}, {36, 60}, {47, 68}, {38, 68}, {22, 73}, {7, 79}, {-3, 80}}, 1);
  pen.solid(half | flipped(half, pen.at(0, 0), true, false), 0x64808c, 0x26343f);
  pen.solid(pen.block(-11, 37, 22, 20, 1), 0x5a3a44, 0x2a1a24);
  for (const float x : {-4.4f, 4.4f}) pen.flat(pen.ellipse(x, 49, 2.4f, 1.8f), kGhost);
  pen.flat(pen.stroke({{-5, 42}, {0, 40.6f}, {5, 42}}, 1.4f), kGhost);
  // The charms start at 34, the lower edge of the lower beam, so they appear to hang from it.
  for (const float x : {-18.f, 19.f})  // paper charms
    pen.solid(pen.face({{x - 3, 34}, {x + 3, 34}, {x + 2, 17}, {x - 3.6f, 18}}, .4f), 0xf4e2a0, 0xb4945a);
}

void toadstools(const Pen& pen) {
  constexpr struct { float x, top, size; } kStools[] = {{-13, 7, 6}, {11, 8, 7}, {-2, 14, 8}, {18, 3, 4}};
  for (const auto& [x, top, size] : kStools) {
    pen.solid(pen.face({{x - 1.8f, -2}, {x - 1.2f, top}, {x + 1.2f, top}, {x + 1.8f, -2}}, .5f), 0xd6ece4, 0x6a8a8c);
    pen.drawing.glow(pen.ellipse(x, top, size * .7f, 1), kGhost.withAlpha(.55f), 4 * pen.unit);
    // The block keeps only the part of the ellipse above top, which gives the cap a flat
    // underside. For size 8 and top 14 the ellipse would span about 10 to 20, and 14 to 20
    // remains. The glow was painted before, so it shows under the cap's edge.
    pen.solid(pen.ellipse(x, top + 1, size, size * .62f) & pen.block(x - size, top, 2 * size, size, 0), 0xa8f4dc,
              0x2f8a86);
    pen.flat(pen.ellipse(x - size * .3f, top + 2.4f, 1.2f, 1), kGhostLight);
  }
}

void tombstone(const Pen& pen) {
  pen.solid(pen.ellipse(0, -1, 17, 4.4f), 0x6f8a84, 0x2c4244);
  pen.solid(pen.face({{-9, 0}, {-11, 16}, {-6, 22}, {5, 21}, {9, 14}, {10, 0}}, 2), kStone, kStoneDark);
  for (const float y : {16.f, 11.5f, 7.f})
    pen.flat(pen.stroke({{-4 + y * .1f, y}, {4, y - .6f}}, 1.4f), Color(0x1a2830, .6f));
  // Painted last, to cover the stone's lower left corner.
  pen.solid(pen.ellipse(-10, 1, 6, 4), 0x8aa89c, 0x3a5654);
}

/// A floating flame.
void wisp(const Pen& pen) {
  pen.solid(pen.ellipse(0, 0, 9, 3.6f), kStone, kStoneDark);
  pen.solid(pen.block(-2, 0, 4, 15, 1), kStone, kStoneDark);
  pen.solid(pen.face({{-8, 14}, {8, 14}, {5, 19}, {-5, 19}}, 1), kStone, kStoneDark);
  // The flame's lowest point is 26 - 4.8 = 21.2, while the bowl ends at 19, so it hovers a little
  // above the bowl.
  ghostLight(pen, 0, 26, 6);
}

void stakes(const Pen& pen) {
  for (const float x : {-21.f, -2.f, 18.f})
    pen.solid(pen.face({{x - 2.6f, -2}, {x - 3.4f, 17}, {x - .6f, 22}, {x + 1.8f, 17}, {x + 2.6f, -2}}, .6f), kBark,
              kBarkDark);
  // The rope is at 14 on each stake and sags to about 10 between them. The two charms hang from
  // these low points, so their x values follow the rope's.
  pen.solid(pen.stroke({{-21, 14}, {-12, 10}, {-2, 14}, {8, 9.6f}, {18, 14}}, 1.8f), 0xd8c89a, 0x8a7448);
  for (const float x : {-12.f, 7.f})
    pen.solid(pen.face({{x - 2.4f, 10}, {x + 2.4f, 10}, {x + 1.6f, 1}, {x - 3, 2}}, .3f), 0xf4e2a0, 0xb4945a);
}

// --- Background

struct Gorge {
  // The first two colours form the background gradient, and mist also tints the rocks. The last
  // two are the rock colours of the farthest and the nearest pair.
  Color sky, mist, far, near;
};

/// Rock faces behind each other, with light between them.
void paintGorge(Drawing& d, const Gorge& gorge) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), gorge.sky, gorge.mist);
  d.glow(ellipse({width * .54f, height * .5f}, 16, height * .34f), mix(gorge.mist, 0xffffff, .45f).withAlpha(.7f), 90);
  constexpr int kFaces = 4;
  // Pairs of walls are painted from far to near. The farther ones reach closer to the middle, so
  // each nearer pair leaves part of them visible.
  for (int i = 0; i < kFaces; ++i) {
    const float near = static_cast<float>(i) / (kFaces - 1);
    // The lower colour takes 55% of the mist at the farthest wall and 25% at the nearest, so
    // distant rock dissolves more.
    const Color colour = mix(gorge.far, gorge.near, near), low = mix(colour, gorge.mist, .55f - .3f * near);
    for (const float side : {0.f, 1.f}) {
      // The right side uses other numbers than the left, so that the walls are not mirror images.
      const int seed = side > 0 ? 4 : 0;
      // The outer edge lies 40 outside the picture, at -40 or width + 40, so it never shows.
      const float out = side * width + (side - .5f) * 80;
      std::vector<Point> edge{{out, height + 20}};
      constexpr int kSteps = 11;
      for (int k = 0; k <= kSteps; ++k) {
        const float part = static_cast<float>(k) / kSteps;
        // The reach shrinks by .11 of the width per pair and grows by .07 from top to bottom, so
        // the ravine narrows downwards. Before the roughness is added, the farthest wall goes from
        // .405 to .475 and the nearest from .075 to .145.
        const float in = width * (.405f - .11f * static_cast<float>(i) + .07f * part) +
                         16 * scatter(k * k + 7 * i + seed, .37f) +
                         13 * std::sin(1.7f * static_cast<float>(k + i + seed));
        // The points run from just above the top to just below the bottom, at -.06 of the height,
        // and the corner points outside the picture close the outline.
        edge.push_back({side > 0 ? width - in : in, height * (1.04f - 1.1f * part)});
      }
      edge.push_back({out, -20});
      d.fill(polygon(edge, 1.5f), colour, low);
    }
    // This band of mist lies over the current pair and under the next. It sinks from .24 to .03 of
    // the height as the walls come nearer.
    d.glow(box({-40, height * (.24f - .07f * static_cast<float>(i)), width + 80, 9}), gorge.mist.withAlpha(.45f), 30);
  }
}

void wisps(Drawing& d, int count, Color colour) {
  const auto [width, height] = d.size();
  for (int i = 0; i < count; ++i) {
    // The margins keep the lights off the picture's edges and out of its upper third.
    const Point at{width * (.08f + .84f * scatter(i)), height * (.16f + .5f * scatter(i, .37f))};
    const float size = 1.4f + 2.4f * scatter(i, .53f);
    d.glow(disc(at, size), colour.withAlpha(.6f), 7 * size);
    d.fill(ellipse(at, size, size * 1.4f), mix(colour, 0xffffff, .7f), colour);
  }
}

void paintRavine(Drawing& d) {
  paintGorge(d, {0x1a3444, 0x86c4b4, 0x4c7c80, 0x132a36});
  wisps(d, 22, 0x6affc8);
  d.grain(.07f, 26, 60);
}

/// A river with lights of the dead.
void paintYellowSpring(Drawing& d) {
  const float width = d.size().width, height = d.size().height;
  paintGorge(d, {0x14122e, 0x8a7488, 0x4a4468, 0x14142c});
  const float near = height * .32f, shore = height * .47f;  // the boats float between these heights
  // Turns a share of the width and a distance from 0 (front) to 1 (shore) into a point, so ripples
  // and boats share one perspective.
  const auto at = [&](float x, float far) { return Point{width * x, std::lerp(near, shore, far)}; };
  // The water covers the foot of the walls up to the shore line, which is why the gorge has to be
  // painted first.
  d.fill(box({-10, -10, width + 20, shore + 10}), 0xdcb45e, 0x4a3228);
  d.glow(box({-40, shore, width + 80, 2}), Color(0xffdc8a, .6f), 34);
  for (int i = 0; i < 34; ++i) {
    const float far = scatter(i, .37f);
    // Ripples shrink with distance, from 30 by 2 at the front to 12 by 1 at the shore.
    d.fill(ellipse(at(scatter(i), far), 30 - 18 * far, 2 - far), Color(0xfff0b4, .3f + .3f * scatter(i, .71f)));
  }
  for (int i = 0; i < 15; ++i) {  // lights in paper boats
    // The distance stays between .15 and .9, so boats keep off both edges of the water. Their size
    // falls from about 4.9 to 2.5 along the way.
    const float far = .15f + .75f * scatter(i, .53f), size = 5.4f - 3.2f * far;
    const Point boat = at(scatter(i + 3), far), flame = boat + Point{0, size};
    d.glow(disc(flame, size), Color(0xff8a3a, .8f), 4.5f * size);
    d.fill(ellipse(flame, size * .8f, size), 0xfff6d0, 0xff9a4a);
    // The hull is painted after the flame and hides its base, so the light seems to stand inside
    // the boat.
    d.fill(polygon({boat + Point{-1.7f, .5f} * size, boat + Point{1.7f, .5f} * size, boat + Point{1, -.5f} * size,
                    boat + Point{-1, -.5f} * size}),
           0xa8647a, 0x5a3448);
  }
  wisps(d, 12, 0x8affd8);
  d.grain(.07f, 26, 60);
}

// The background painters need no extra colours and are passed as they are. Members not named
// here, such as .earth and .terrace, keep their defaults.
const Land ravine({.name = "ravine",
                   .soil = {0x9fc8b4, 0x587f7a, 0x2a4648, 0xa4b4ac, 0x64787a, 0x54666e, 0x18242e},
                   .sky = paintRavine,
                   .lastSky = paintYellowSpring,
                   .light = 0x7fa6a2,
                   .lastLight = 0xb4a8dc,
                   .flame = 0xa0ffd8,
                   .things = {{'T', {{116, 124}, {54, 5}, hangingTree}},
                              {'h', {{100, 88}, {50, 6}, spiritGate}},
                              {'b', {{50, 30}, {24, 5}, toadstools}},
                              {'r', {{38, 30}, {19, 6}, tombstone}},
                              {'l', {{44, 64}, {22, 5}, wisp}},
                              {'f', {{56, 30}, {28, 5}, stakes}}},
                   .far = "tp",
                   .air = 0x4c8482,
                   .post = {.light = kBark, .dark = kBarkDark, .half = 4, .part = 32, .ring = 0xf4e2a0}});

}  // namespace
}  // namespace art
