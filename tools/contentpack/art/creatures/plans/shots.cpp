// Bullets, and objects on the ground. All are drawn as if they flew to the right.
#include <array>

#include "tools/contentpack/art/creatures/parts/bandages.h"
#include "tools/contentpack/art/creatures/parts/grave.h"
#include "tools/contentpack/art/creatures/parts/rarities.h"
#include "tools/contentpack/art/creatures/plans/forms.h"

namespace art {
namespace {

// The halo starts from the shape grown by a negative unit, so its inner edge lies under the fill
// and no gap shows along the outline. The fill has to come second, or the halo would tint it.
// Callers give reach in the pen's own units and it is scaled here: a reach of 5 on a pen whose
// unit is 2 becomes 10.
void glowing(const Pen& pen, const Shape& shape, const Dress& d, float reach = 5) {
  pen.drawing.glow(grown(shape, -pen.unit), mix(d.glow, d.skin.light, .3f), reach * pen.unit);
  fill(pen, shape, d.skin);
}
// Call this after the coloured body, which would otherwise cover it. At .95 opacity a trace of the
// body's colour still comes through.
void core(const Pen& pen, const Shape& shape) { pen.flat(shape, Color(0xfffbe6, .95f)); }

// The tail goes first, because the round body has to hide its blunt end at x = 2. shot() falls
// back on this form and skullShot() paints over it, so a change here shows in both.
void ball(const Pen& pen, const Dress& d) {
  glowing(pen, pen.face({{2, 7}, {-10, 5}, {-24, 6}, {-15, 1}, {-26, -2}, {-14, -4}, {2, -7}}, 1.2f), d);
  glowing(pen, pen.ellipse(1, 0, 8.4f, 8.4f), d);
  core(pen, pen.ellipse(2.4f, .6f, 4.4f, 4.2f));
}
void arrow(const Pen& pen, const Dress& d) {
  // The streak comes before the arrow, so that shaft and head lie on top of it.
  thrust(pen, 40, d.glow);
  fill(pen, pen.stroke({{-12, 0}, {10, 0}}, 1.6f), kLeather);
  // The head begins at x = 9 while the shaft runs to 10, and this overlap hides the joint.
  fill(pen, pen.face({{9, 2.6f}, {17, 0}, {9, -2.6f}}, .3f), d.skin);
  fill(pen, pen.face({{-14, 2.6f}, {-8, 2.6f}, {-6, 0}, {-8, -2.6f}, {-14, -2.6f}, {-12, 0}}, .2f), d.trim);
}
void blade(const Pen& pen, const Dress& d) { slash(pen, 44, mix(d.skin.light, d.skin.dark, .3f)); }
// Besides being a form of its own, this is the body of spirit(). It draws no halo, so a caller
// that wants one must lay it down beforehand.
void rock(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-10, -4}, {-8, 6}, {0, 10}, {9, 5}, {10, -5}, {1, -10}}, 1.6f), d.skin);
  pen.flat(pen.face({{-6, 3}, {-1, 8}, {2, 6}, {-3, 1}}, 1), Color(0xffffff, .4f));
}
/// A stone with eyes.
void spirit(const Pen& pen, const Dress& d) {
  pen.drawing.glow(pen.ellipse(0, 0, 9, 9), d.glow, 4 * pen.unit);
  rock(pen, d);
  // The eyes sit around x = .8 rather than 0, since (-2.6 + 4.2) / 2 = .8, which turns the gaze
  // slightly towards the direction of flight.
  stare(pen, std::array{Eye{-2.6f, .6f, 2.4f}, Eye{4.2f, .6f, 2.4f}});
}
void flame(const Pen& pen, const Dress& d) {
  // The height of the tip is given apart from the size, so a small flame can have its own
  // proportions: drop(.55f, 9) shrinks the round part to about 5.8 by 4.7, but its tip stands at 9
  // instead of 22.
  const auto drop = [&](float size, float tip) {
    return pen.ellipse(0, -4, 10.5f * size, 8.5f * size) |
           pen.face({{-9.6f * size, -1}, {9.6f * size, -1}, {2, tip}}, 1);
  };
  // The side tongues are joined with the main flame before anything is painted, so one halo and
  // one outline run around the whole fire. Painted one by one, their edges would show inside it.
  const Shape tongues = pen.face({{-10, -3}, {-8, 13}, {-1, 4}}, .8f) | pen.face({{1, 4}, {10, 12}, {10, -3}}, .8f);
  glowing(pen, drop(1, 22) | tongues, d);
  core(pen, drop(.55f, 9));
}
void bolt(const Pen& pen, const Dress& d) {
  // Unlike the arrow or the beam, this shape stands upright: it strikes from y = 30 down to its
  // point at -14. The core below follows the same kinks and has to be moved along with them.
  const Shape shape = pen.face({{-4, 30}, {7, 30}, {2, 12}, {9, 12}, {-4, -14}, {-1, 5}, {-8, 5}}, .4f);
  glowing(pen, shape, d, 7);
  core(pen, pen.stroke({{1, 28}, {-2, 9}, {3, 9}, {-3, -11}}, 1.6f));
}
void cloud(const Pen& pen, const Dress& d) {
  const Shape shape =
      pen.ellipse(0, 0, 17, 7) | pen.ellipse(-8, 4, 7, 6) | pen.ellipse(2, 6, 9, 8) | pen.ellipse(10, 3, 6, 5);
  // The halo takes the light skin colour instead of the dress's glow, so the cloud looks soft at
  // the rim rather than lit.
  pen.drawing.glow(shape, d.skin.light, 4 * pen.unit);
  fill(pen, shape, d.skin);
}
void feather(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-17, 0}, {-8, 4}, {8, 3}, {17, 0}, {6, -3.6f}, {-9, -3.6f}}, .8f), d.skin);
  // The quill sticks out two units behind the vane, from -19 against -17, and stops at 14, short
  // of the tip at 17.
  pen.flat(pen.stroke({{-19, 0}, {14, 0}}, .9f), d.trim.light);
}
void ring(const Pen& pen, const Dress& d) {
  // Radii passed to the pen are in its units, but border() works on a finished shape, so its width
  // must be multiplied by pen.unit. Without that the band would keep one thickness while the ring
  // changed size.
  glowing(pen, border(pen.ellipse(0, 0, 13, 13), 4 * pen.unit), d);
  core(pen, border(pen.ellipse(0, 0, 11.6f, 11.6f), 1.2f * pen.unit));
}
void skullShot(const Pen& pen, const Dress& d) {
  ball(pen, d);
  // The skull gets a pen of its own, with the same drawing and clip but a moved origin and .8 of
  // the unit: a point at height 10 in the head lands at -5 + 8 = 3 here. It wears its usual dress,
  // so the colours of the kind reach only the ball behind it.
  headCalled("skull").draw({pen.drawing, pen.at(-3, -5), pen.unit * .8f, pen.clip}, headCalled("skull").usual);
}
void shard(const Pen& pen, const Dress& d) {
  glowing(pen, pen.face({{-15, 2}, {-2, 5}, {17, 0}, {-2, -4}}, .4f), d);
  core(pen, pen.face({{-8, 1.4f}, {-1, 2.4f}, {11, 0}}, .3f));
}
// The origin is at the foot, and the column rises to 66. It is painted pale instead of with
// fill(), and the shading that follows brings the skin colours back in, so those two steps can't
// be swapped.
void pillar(const Pen& pen, const Dress& d) {
  const Shape shape = pen.face({{-11, 1}, {11, 1}, {8, 66}, {-8, 66}}, 1) | pen.ellipse(0, 1, 14, 3.6f);
  pen.drawing.glow(grown(shape, -pen.unit), d.glow, 6 * pen.unit);
  pen.flat(shape, Color(0xfffbe6, .9f));
  pen.drawing.shade(shape, mix(d.skin.light, d.skin.dark, .25f), 9 * pen.unit);
}

void claw(const Pen& pen, const Dress& d) {
  // The value y shifts a whole scratch: for 9 it runs from (-19, 15) down to (17, 3).
  for (const float y : {-9.f, 0.f, 9.f}) {
    const Shape scratch = pen.face({{-19, y + 6}, {-4, y + 4.6f}, {17, y - 6}, {-3, y + .6f}}, .6f);
    glowing(pen, scratch, d, 4);
    core(pen, pen.stroke({{-12, y + 4.6f}, {-3, y + 2.6f}, {10, y - 2.6f}}, .9f));
  }
}
void wave(const Pen& pen, const Dress& d) {
  glowing(pen, pen.face({{-26, 0}, {-17, 15}, {0, 29}, {14, 26}, {20, 15}, {12, 17}, {8, 12}, {14, 0}}, 2), d);
  pen.flat(pen.stroke({{-18, 5}, {-8, 17}, {4, 23}}, 1.8f) | pen.stroke({{-8, 4}, {0, 13}, {7, 17}}, 1.6f),
           Color(0xffffff, .7f));
  // Eye serves here as a plain triple of x, y and size. Only the first entry has to name the type;
  // the bare braces after it take the same one.
  for (const auto& [x, y, size] : {Eye{18, 21, 3}, {12, 26, 3.6f}, {4, 29, 2.6f}})
    core(pen, pen.ellipse(x, y, size, size));
}
void diagram(const Pen& pen, const Dress& d) {
  glowing(pen, border(pen.ellipse(0, 0, 26, 26), 2.4f * pen.unit) | border(pen.ellipse(0, 0, 13, 13), 1.6f * pen.unit),
          d);
  // The right half of the disc, cut with a rounding of 0 so that the edge along x = 0 stays
  // straight.
  const Shape half = pen.block(0, -11, 11, 22, 0);
  // Adding a disc of radius 5 above the centre and taking one away below it bends that straight
  // edge into an S. It fits because 5 is half the radius of the big disc.
  const Shape fish = ((pen.ellipse(0, 0, 10, 10) & half) | pen.ellipse(0, 5, 5, 5)) - pen.ellipse(0, -5, 5, 5);
  core(pen, pen.ellipse(0, 0, 10, 10));
  // The two dots swap colours: the lower fish-half gets a dark one added, while the upper one is a
  // hole through which the pale disc shows.
  pen.flat((fish | pen.ellipse(0, -5, 1.5f, 1.5f)) - pen.ellipse(0, 5, 1.5f, 1.5f), d.skin.dark);
  for (int i = 0; i < 8; ++i)  // the eight trigrams, each with another pattern
    for (int bar = 0; bar < 3; ++bar) {
      // The bars lie at 15.4, 18.2 and 21, in the space between the inner and the outer ring.
      const float y = 15.4f + 2.8f * static_cast<float>(bar);
      const Shape whole = pen.stroke({{-4, y}, {4, y}}, 1.4f);
      // Bit number bar of i decides whether that line is broken. For i = 5, binary 101, the first
      // and third are broken and the second is whole, and the group is turned by 225 degrees. The
      // bars are built above the centre and then turned around it.
      pen.flat(turned(i >> bar & 1 ? whole - pen.block(-1, y - 2, 2, 4, 0) : whole, pen.at(0, 0),
                      45 * static_cast<float>(i)),
               0xfffbe6);
    }
}
void storm(const Pen& pen, const Dress& d) {
  constexpr int kBolts = 7;
  for (int i = 0; i < kBolts; ++i) {
    // Long and short bolts alternate, but with seven of them the last and the first, 6 and 0, are
    // both long neighbours.
    const float far = i % 2 ? 46 : 54;
    const Shape way = pen.stroke({{0, 6}, {-5, 18}, {4, 25}, {-3, 36}, {2, far}}, 2.6f);
    const Shape one = turned(way, pen.at(0, 0), 360.f / kBolts * static_cast<float>(i) + 12);
    pen.drawing.glow(one, d.glow, 7 * pen.unit);
    pen.flat(one, d.skin.light);
    // Shrinking the bolt by .8 on either side leaves a bright line about 1 wide inside the stroke
    // of 2.6.
    core(pen, grown(one, -.8f * pen.unit));
  }
}
/// A ring of flames.
void blaze(const Pen& pen, const Dress& d) {
  constexpr int kTongues = 11;
  // Builds the ring and its flames as one shape; near is where the flames stand, far is how high
  // the longest reach. It is used twice, for the coloured fire and for its bright inside, so both
  // get the same number of tongues at the same angles.
  const auto tongues = [&](float near, float far, float wide) {
    Shape all = border(pen.ellipse(0, 0, near + 3, near + 3), 5 * pen.unit);
    for (int i = 0; i < kTongues; ++i) {
      // Tongues 0, 3, 6 and 9 reach the full height and the others stay 4 lower, in the outer fire
      // 27 against 23.
      const float reach = i % 3 == 0 ? far : far - 4;
      // The tip is moved sideways by 1.3 times the width, so the flames lean the same way around
      // the ring and seem to turn.
      const Shape one = pen.face({{-wide, near}, {wide * .2f, reach * .8f}, {wide * 1.3f, reach}, {wide, near}}, .8f);
      all = all | turned(one, pen.at(0, 0), 360.f / kTongues * static_cast<float>(i));
    }
    return all;
  };
  glowing(pen, tongues(14, 27, 4.4f), d, 5);
  // The disc of 14.4 is cut away so that the bright part begins only there, and the inner edge of
  // the ring keeps its colour.
  core(pen, tongues(13.4f, 19, 1.2f) - pen.ellipse(0, 0, 14.4f, 14.4f));
}
void orb(const Pen& pen, const Dress& d) {
  glowing(pen, pen.ellipse(0, 0, 11, 11), d, 7);
  pen.flat(pen.ellipse(1.4f, -1.6f, 7, 6.6f), mix(d.skin.light, 0xffffff, .3f));
  pen.flat(pen.ellipse(-4, 5, 3.4f, 2.4f), Color(0xffffff, .9f));
}
void moon(const Pen& pen, const Dress& d) {
  glowing(pen, pen.ellipse(0, 0, 24, 24), d, 10);
  const Color dim = mix(d.skin.light, d.skin.dark, .45f);
  // A crater has to stay inside the disc of 24, or it would paint over the rim. The outermost one,
  // at (-15, -4), reaches 15.5 + 2.6 = 18.1 from the centre.
  for (const auto& [x, y, size] : {Eye{-8, 8, 5.4f}, {7, 11, 3}, {11, -3, 4.4f}, {-3, -7, 6.6f}, {-15, -4, 2.6f}})
    pen.flat(pen.ellipse(x, y, size, size * .9f), dim);
  pen.flat(pen.stroke({{-16, 13}, {-8, 19}, {2, 21}}, 1.8f), Color(0xffffff, .7f));
}
void wheel(const Pen& pen, const Dress& d) {
  fill(pen, polygon(around(pen.at(0, 0), 18 * pen.unit, 12, 13 * pen.unit), .4f * pen.unit), d.trim);
  fill(pen, border(pen.ellipse(0, 0, 13.6f, 13.6f), 4 * pen.unit), d.skin);
  // Four strokes make eight spokes, as each runs right through the hub; steps of 45 degrees
  // therefore need only half a turn. The golden hub comes last and covers the crossing.
  for (int i = 0; i < 4; ++i)
    fill(pen, turned(pen.stroke({{0, -10}, {0, 10}}, 2.2f), pen.at(0, 0), 45 * static_cast<float>(i)), d.skin);
  pen.gold(pen.ellipse(0, 0, 3.6f, 3.6f));
}
void bandage(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{-27, -5}, {-18, 4}, {-8, 4}, {2, -4}, {12, -3}}, 5), d.dark);
  fill(pen, pen.stroke({{-22, 3}, {-12, -5}, {-2, -3}, {7, 4}, {19, 1}}, 6), d.skin);
  for (const float x : {-15.f, -5.f, 4.f, 13.f}) pen.flat(pen.stroke({{x, -2}, {x + 2.4f, 3}}, .8f), d.skin.dark);
}
void petal(const Pen& pen, const Dress& d) {
  // The third number is an angle in degrees, not a size, hence arrays here instead of Eye.
  for (const auto& [x, y, turn] :
       {std::array{-13.f, 6.f, 30.f}, {-6.f, -8.f, -50.f}, {5.f, 5.f, 10.f}, {14.f, -5.f, 70.f}}) {
    // Two ellipses shifted by 4 up and down overlap in a lens with two points, 3.4 high on either
    // side. The small ellipse then rounds off the left point, so only the right one stays sharp.
    const Shape leaf =
        (pen.ellipse(x, y + 4, 8, 7.4f) & pen.ellipse(x, y - 4, 8, 7.4f)) | pen.ellipse(x - 2.6f, y, 3.6f, 3.2f);
    // A petal turns around its own centre, so its angle can be changed without moving it.
    fill(pen, turned(leaf, pen.at(x, y), turn), d.skin);
    pen.flat(turned(pen.stroke({{x - 4, y}, {x + 4, y}}, .7f), pen.at(x, y), turn), d.skin.dark);
  }
}
void smoke(const Pen& pen, const Dress& d) {
  // The colour is taken by value, so setting its alpha leaves the dress as it is.
  const auto puff = [&](float x, float y, float size, Color colour, float alpha) {
    colour.a = alpha;
    pen.drawing.glow(pen.ellipse(x, y, size, size), colour, 3 * pen.unit);
    pen.flat(pen.ellipse(x, y, size, size), colour);
  };
  // The dark puffs are finished before a light one is drawn. In a single loop, the dark of one
  // puff would fall on the light of its neighbour. The light ones are smaller and sit 2 or 3
  // higher, as if lit from above.
  for (const auto& [x, y, size] : {Eye{-12, 6, 9}, {11, 7, 10}, {0, 15, 11}, {-6, 27, 7}, {8, 27, 6}})
    puff(x, y, size, d.skin.dark, .6f);
  for (const auto& [x, y, size] : {Eye{-13, 8, 6}, {9, 9, 7}, {-1, 18, 8}, {-6, 29, 4.6f}, {8, 29, 4}})
    puff(x, y, size, d.skin.light, .75f);
}
/// Fog that mostly hides the fighter behind it.
void fog(const Pen& pen, const Dress& d) {
  Color thick = d.skin.dark, thin = mix(d.skin.dark, d.skin.light, .45f);
  thick.a = .55f, thin.a = .3f;
  // Only halos are drawn, without a fill, so the fog has no hard edge. The ellipses are joined
  // first; drawn singly, their transparent colours would add up where they overlap.
  pen.drawing.glow(pen.ellipse(-5, -2, 13, 10) | pen.ellipse(6, -3, 14, 10) | pen.ellipse(0, 4, 12, 9), thick,
                   7 * pen.unit);
  pen.drawing.glow(pen.ellipse(-6, 2, 9, 5) | pen.ellipse(5, 6, 9, 5), thin, 7 * pen.unit);
}
void hole(const Pen& pen, const Dress& d) {
  glowing(pen, pen.ellipse(0, 0, 27, 8), d, 5);
  // The inner ellipses slide down as they shrink, which gives depth: the rim is 8 - 5.4 = 2.6 wide
  // at the top but only 8 - 6.6 = 1.4 at the bottom.
  pen.flat(pen.ellipse(0, -.6f, 23, 6), mix(d.skin.dark, kShadow, .6f));
  pen.flat(pen.ellipse(0, -1.4f, 17, 4), 0x0c0612);
  pen.flat(pen.stroke({{-19, 1}, {-8, 3.6f}, {6, 3.2f}}, .9f) | pen.stroke({{18, -2}, {8, -4.6f}, {-5, -4.4f}}, .9f),
           d.skin.light);
}
void wind(const Pen& pen, const Dress& d) {
  for (const float y : {6.f, 17.f, 28.f, 39.f, 50.f}) {  // a whirl that gets wider towards the top
    // From the lowest turn to the highest the half width grows from about 8.2 to 24, and the lean
    // from .7 to 6.
    const float wide = 6 + y * .36f, lean = y * .12f;
    // The ellipse taken away is smaller but sits 2 higher, so it breaks through the upper edge.
    // What remains is a band that is thickest below and open at the top.
    const Shape turn = pen.ellipse(lean, y, wide, wide * .32f) - pen.ellipse(lean + 1, y + 2, wide * .9f, wide * .27f);
    Color light = d.skin.light, dark = d.skin.dark;
    light.a = .9f, dark.a = .5f;
    pen.drawing.glow(turn, dark, 3 * pen.unit);
    pen.flat(turn, light);
  }
  for (const auto& [x, y, size] : {Eye{-13, 24, 1.6f}, {16, 35, 1.8f}, {-10, 45, 1.4f}, {10, 13, 1.4f}})
    pen.flat(pen.ellipse(x, y, size, size), d.skin.dark);
}
void beam(const Pen& pen, const Dress& d) {
  // The ray is centred on the origin and reaches about 70 to either side; only its right end has a
  // point.
  const Shape ray = pen.face({{-70, 4}, {64, 5.4f}, {72, 0}, {64, -5.4f}, {-70, -4}}, 2);
  glowing(pen, ray, d, 6);
  core(pen, pen.face({{-69, 1.6f}, {66, 2.2f}, {66, -2.2f}, {-69, -1.6f}}, 1));
}
void splash(const Pen& pen, const Dress& d) {
  Shape water = pen.ellipse(0, 1.6f, 19, 4.2f), light = pen.ellipse(0, 2.2f, 12, 1.6f);
  for (const auto& [turn, high] : {std::array{-66.f, 14.f}, {-40.f, 24.f}, {-14.f, 18.f}, {12.f, 27.f}, {46.f, 20.f}}) {
    // The capture makes a named copy of turn, because before C++20 a lambda can't capture a
    // structured binding directly.
    const auto lean = [&, turn = turn](const Shape& jet) { return turned(jet, pen.at(0, 2), turn); };
    water = water | lean(pen.face({{-3, 3}, {-2, high * .6f}, {0, high}, {2, high * .6f}, {3, 3}}, 1));
    light = light | lean(pen.stroke({{0, 5}, {0, high * .6f}}, 1.2f));
    // The drops are painted at once, while the jets are only collected and painted after the loop.
    // A drop flies 8 beyond the tip of its jet.
    fill(pen, lean(pen.ellipse(turn / 14, high + 8, 1.3f, 2.4f)), d.skin);
  }
  glowing(pen, water, d, 4);
  pen.flat(light, Color(0xffffff, .55f));
}
/// A mark on the ground where an attack will follow.
void mark(const Pen& pen, const Dress& d) {
  // The rings are flattened to less than a third of their width, as circles on the ground look
  // from the side.
  glowing(pen, border(pen.ellipse(0, 0, 26, 8), 2 * pen.unit) | border(pen.ellipse(0, 0, 15, 4.6f), 1.4f * pen.unit), d,
          4);
  // The sign mirrors the markers: those at the left and right point outwards, those above and
  // below point at the centre.
  for (const float side : {-1.f, 1.f}) {
    glowing(pen, pen.face({{side * 31, 0}, {side * 21, 2}, {side * 21, -2}}, .3f), d, 2);
    core(pen, pen.face({{-2, side * 10}, {2, side * 10}, {0, side * 3}}, .3f));
  }
}

void phoenix(const Pen& pen, const Dress& d) {
  glowing(pen,
          pen.face({{18, 1},
                    {11, 6},
                    {5, 5},
                    {3, 17},
                    {-7, 23},
                    {-5, 9},
                    {-13, 5},
                    {-29, 9},
                    {-21, 2},
                    {-33, -2},
                    {-20, -3},
                    {-26, -9},
                    {-9, -4},
                    {-3, -15},
                    {6, -12},
                    {8, -3}},
                   1.2f),
          d);
  core(pen, pen.face({{13, 1.6f}, {4, 3}, {0, 12}, {-3, 3}, {-17, 0}, {-3, -2}, {1, -9}, {5, -1}}, 1));
  // The eye has to come after the bright core, whose front end reaches to x = 13 and would cover
  // it.
  pen.flat(pen.ellipse(12, 2.6f, 1.1f, 1.2f), kShadow);
}

void swordShot(const Pen& pen, const Dress& d) {
  pen.drawing.glow(pen.stroke({{-14, 0}, {17, 0}}, 3), d.glow, 5 * pen.unit);
  // The sword is moved back by 14 because its drawing starts at the grip, while a shot is centred
  // on its origin. Unlike the skull, it wears the dress of the kind.
  toolCalled("sword").draw({pen.drawing, pen.at(-14, 0), pen.unit, pen.clip}, d);
}

void bombShot(const Pen& pen, const Dress& d) {
  toolCalled("bomb").draw({pen.drawing, pen.at(-4, -4), pen.unit, pen.clip}, d);
}
void blast(const Pen& pen, const Dress& d) {
  glowing(pen, polygon(around(pen.at(0, 0), 30 * pen.unit, 11, 19 * pen.unit), 1.4f * pen.unit), d, 7);
  // The inner star has 9 points against 11 outside, so the spikes of the two don't line up.
  pen.flat(polygon(around(pen.at(0, 0), 20 * pen.unit, 9, 12 * pen.unit), pen.unit), mix(d.skin.light, 0xfff0a0, .6f));
  core(pen, pen.ellipse(0, 0, 9, 9));
}

// An entry holds the word that a kind uses for the form, the function that draws it, and its room
// as left, bottom, width and height. The word may differ from the function, as "stone" does from
// rock(). The room must leave space for the halo: the ball ends at 9.4, its glow starts 1 further
// in and reaches 5, which makes 13.4, and the room ends at 14.
const Form kFlying[] = {{"grasp", grasp, {-95, -12, 190, 28}},    {"web", web, {-30, -30, 60, 60}},
                        {"fog", fog, {-28, -22, 56, 46}},         {"cocoon", cocoon, {-23, -1, 38, 52}},
                        {"strip", strip, {-5, -1, 10, 262}},      {"blast", blast, {-34, -34, 68, 68}},
                        {"bomb", bombShot, {-14, -14, 30, 36}},   {"arrow", arrow, {-23, -9, 46, 18}},
                        {"ball", ball, {-32, -14, 46, 28}},       {"bandage", bandage, {-31, -9, 54, 18}},
                        {"beam", beam, {-77, -13, 156, 26}},      {"blade", blade, {-24, -26, 48, 52}},
                        {"bolt", bolt, {-15, -21, 31, 58}},       {"blaze", blaze, {-30, -30, 60, 60}},
                        {"spirit", spirit, {-12, -12, 24, 24}},   {"storm", storm, {-60, -60, 120, 120}},
                        {"claw", claw, {-23, -20, 44, 40}},       {"cloud", cloud, {-21, -12, 42, 31}},
                        {"diagram", diagram, {-32, -32, 64, 64}}, {"feather", feather, {-20, -5, 40, 11}},
                        {"flame", flame, {-16, -17, 33, 44}},     {"hole", hole, {-33, -14, 66, 28}},
                        {"mark", mark, {-36, -15, 72, 30}},       {"moon", moon, {-36, -36, 72, 72}},
                        {"orb", orb, {-19, -19, 38, 38}},         {"petal", petal, {-23, -17, 46, 34}},
                        {"pillar", pillar, {-17, -5, 34, 76}},    {"phoenix", phoenix, {-37, -19, 58, 46}},
                        {"ring", ring, {-18, -18, 36, 36}},       {"shard", shard, {-20, -10, 42, 20}},
                        {"skull", skullShot, {-32, -14, 46, 32}}, {"smoke", smoke, {-25, -7, 50, 45}},
                        {"splash", splash, {-30, -5, 60, 41}},    {"stone", rock, {-12, -12, 24, 24}},
                        {"wave", wave, {-31, -5, 57, 40}},        {"wheel", wheel, {-19, -19, 38, 38}},
                        {"wind", wind, {-24, -2, 60, 64}},        {"sword", swordShot, {-24, -8, 46, 16}},
                        {"lamp", lamp, {-18, -66, 36, 70}},       {"lamplight", lamplight, {-20, -106, 40, 48}}};

}  // namespace

Pieces shot(const Kind& kind) {
  const Form& form = formCalled(kind.word("form", "ball"), kFlying);
  const Dress d =
      kind.dress({.skin = {0xffd23a, 0xf0481a}, .dark = {0xff8a3a, 0xb82414}, .pale = {0xfffbc8, 0xffb52e}});
  // The pieces are drawn after this function has returned. The dress is a local, so it is copied
  // into them; the form may be held by reference, since it is an entry of the static table.
  return {{"body", "", {}, form.room, [d, &form](const Pen& pen) { form.draw(pen, d); }},
          {"streak", "", {}, {-45, -9, 90, 18}, [d](const Pen& pen) { thrust(pen, 80, d.glow); }, 0, true}};
}

}  // namespace art
