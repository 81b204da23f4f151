/*
 * Draws the things creatures hold, in coordinates where the grip is the origin and x grows
 * forwards. Later fills cover earlier ones, so the order of calls within a function decides what
 * lies in front. The table at the end pairs a name with its drawing function, the space it needs
 * and whether it stands upright; `toolCalled` looks names up there, and `addTool` turns the result
 * into a piece of a creature.
 */
#include "tools/contentpack/art/creatures/parts/tools.h"

#include <algorithm>
#include <stdexcept>

namespace art {
namespace {

constexpr Coat kWhite{0xffffff, 0xc9ccd6}, kJade{0xa6ecc0, 0x2f8f5d};

// Hangs a tuft around `x` on the shaft, covering x - 3 to x + 1. The spear passes 15 and draws its
// head afterwards, so the steel beginning at 16 lies over the tuft; the sword passes -5, the end
// of its handle.
void tassel(const Pen& pen, float x, const Dress& d) {
  fill(pen, pen.face({{x, 2.4f}, {x - 3, 4}, {x - 2, -3}, {x + 1, -2}}, .6f), d.trim);
}

// --- Weapons that point forwards

void spear(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{-17, 0}, {18, 0}}, 1.8f), kLeather);
  tassel(pen, 15, d);
  fill(pen, pen.face({{16, 2.6f}, {27, 0}, {16, -2.6f}, {18, 0}}, .3f), kSteel);
}

void club(const Pen& pen, const Dress&) {
  fill(pen, pen.face({{-6, 2}, {-6, -2}, {18, -3.4f}, {45, -8}, {49, 0}, {45, 8}, {18, 3.4f}}, 1.8f), kLeather);
  for (const float x : {22.f, 31.f, 40.f})
    for (const float side : {-1.f, 1.f}) {
      // Follows the edge of the club's head, which widens from 3.4 at x 18 to 8 at x 45, about .17
      // per unit. At x 22 the spike's foot is at 4.14 and its point 6 further out; `side` selects
      // the upper or lower edge.
      const float y = side * (x * .17f + .4f);
      fill(pen, pen.face({{x - 2.4f, y}, {x + 2.4f, y}, {x + .8f, y + side * 6}}, .2f), kBone);
    }
  pen.gold(pen.stroke({{17, -3.6f}, {17, 3.6f}}, 2.6f) | pen.stroke({{36, -6.4f}, {36, 6.4f}}, 2.6f));
}

void sword(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{3, 2.2f}, {27, 2.6f}, {33, 0}, {27, -1.6f}, {3, -1.8f}}, .5f), kSteel);
  pen.flat(pen.stroke({{5, .2f}, {28, .4f}}, .7f), Color(0xffffff, .7f));
  fill(pen, pen.stroke({{-5, 0}, {2, 0}}, 2.4f), kLeather);
  pen.gold(pen.block(1.6f, -4, 2.6f, 8, 1));
  tassel(pen, -5, d);
}

void axe(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{-9, 0}, {27, 0}}, 2.6f), kLeather);
  fill(pen, pen.face({{17, 2}, {13, 12}, {22, 14.6f}, {31, 11}, {26, 1}, {26, -3}, {18, -3}}, 1), kSteel);
  pen.flat(pen.stroke({{14.6f, 11}, {22, 13}, {29.4f, 10}}, 1), Color(0xffffff, .8f));
}

void blade(const Pen& pen, const Dress& d) {  // on a long pole
  fill(pen, pen.stroke({{-22, 0}, {18, 0}}, 2.2f), {d.trim.dark, mix(d.trim.dark, kShadow, .5f)});
  fill(pen, pen.face({{16, 2}, {24, 8}, {38, 9}, {34, 2}, {26, -2}, {16, -2}}, .6f), kSteel);
  pen.gold(pen.block(14, -3, 3, 6, 1));
}

void hammer(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{-7, 0}, {24, 0}}, 2.8f), kLeather);
  fill(pen, pen.block(19, -10, 13, 20, 2.4f), {0xa8aeba, 0x4a505e});
  for (const float y : {-7.f, 5.4f}) pen.gold(pen.block(18.4f, y, 14.2f, 1.8f, .6f));
}

void staff(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{-24, 0}, {30, 0}}, 2.6f), kLeather);
  // The caps reach from -25 to -20 and from 26 to 31, one unit past the pole's ends at -24 and 30,
  // so they must follow if the pole's length changes.
  for (const float x : {-25.f, 26.f}) fill(pen, pen.block(x, -2, 5, 4, 1), d.trim);
}

void scythe(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{-20, -1}, {4, 0}, {28, -2}}, 2.4f), kLeather);
  fill(pen, pen.face({{25, 0}, {27, 9}, {20, 19}, {8, 24}, {17, 15}, {21, 5}}, .8f), kSteel);
}

// Shares its name with a tail, which takes a coat instead of a dress. The unnamed namespace keeps
// this one local to the table below, as it does `fan`.
void whip(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{-4, 0}, {3, 0}}, 2.6f), kLeather);
  fill(pen, pen.stroke({{3, 0}, {12, 5}, {20, 2}, {28, -5}, {36, -4}, {42, 1}}, 1.6f), d.trim);
}

void bow(const Pen& pen, const Dress& d) {
  // The string comes first so that the bow's ends at (-5, 17) and (-5, -17) cover its ends, and
  // the arrow comes last to lie over both.
  pen.flat(pen.stroke({{-5, 17}, {-5, -17}}, .8f), 0xfff6dc);
  fill(pen, pen.stroke({{-5, 17}, {-1, 14}, {2, 7}, {2.4f, 0}, {2, -7}, {-1, -14}, {-5, -17}}, 2.4f), d.trim);
  fill(pen, pen.stroke({{-6, 0}, {15, 0}}, 1.2f), kLeather);
  fill(pen, pen.face({{14, 2.2f}, {20, 0}, {14, -2.2f}}, .3f), kSteel);
}

void claws(const Pen& pen, const Dress&) {
  for (const float y : {-2.6f, 0.f, 2.6f})
    fill(pen, pen.face({{1, y + 1}, {13, y + 1.6f}, {17, y - 1}, {11, y - .6f}, {1, y - 1}}, .3f), kSteel);
}

// --- Upright objects

void shield(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(3, 0, 8, 13), d.trim);
  fill(pen, pen.ellipse(3.6f, 0, 5.4f, 9.4f), d.cloth);
  pen.gold(pen.ellipse(4, 0, 2.4f, 3.2f));
}

void orb(const Pen& pen, const Dress& d) {
  // The glow goes under the ball. `pen.drawing` doesn't know the pen's scale, so the 7 is
  // multiplied by `pen.unit` to grow with the tool.
  pen.drawing.glow(pen.ellipse(2, 5, 4, 4), d.glow, 7 * pen.unit);
  pen.solid(pen.ellipse(2, 5, 5, 5), mix(d.glow, 0xffffff, .75f), d.glow);
  pen.flat(pen.ellipse(.6f, 6.6f, 1.6f, 1.3f), Color(0xffffff, .9f));
}

void lantern(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{0, -2}, {3, 10}, {9, 11}}, 1.8f), kLeather);
  pen.drawing.glow(pen.ellipse(9, 3, 4, 5), Color(0xffc14a, .8f), 7 * pen.unit);
  fill(pen, pen.ellipse(9, 3, 4.8f, 6), d.trim);
  pen.flat(pen.ellipse(9, 3, 2.6f, 4), 0xfff0a8);
}

void bomb(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{7, 13}, {9, 18}, {13, 19}}, 1.4f), kLeather);
  pen.drawing.glow(pen.ellipse(14, 19, 2, 2), d.glow, 6 * pen.unit);
  pen.flat(pen.ellipse(14, 19, 2, 2), 0xfff6b0);
  fill(pen, pen.ellipse(4, 4, 9.4f, 9.4f), {0x6a6a7a, 0x1c1a26});
  // Covers the foot of the fuse at (7, 13), which the ball's edge alone would leave showing.
  fill(pen, pen.block(3, 11.4f, 6, 3, .8f), d.trim);
  pen.flat(pen.ellipse(.6f, 8, 2.6f, 1.8f), Color(0xffffff, .6f));
}

/// A wheel with blades, as large as a shield.
void wheel(const Pen& pen, const Dress& d) {
  fill(pen, polygon(around(pen.at(3, 0), 15 * pen.unit, 10, 10.6f * pen.unit), .4f * pen.unit), kSteel);
  fill(pen, border(pen.ellipse(3, 0, 11, 11), 3.4f * pen.unit), d.trim);
  // A stroke runs through the hub to the rim on both sides, so three of them 60 degrees apart give
  // six spokes.
  for (const float turn : {20.f, 80.f, 140.f})
    fill(pen, turned(pen.stroke({{3, -9}, {3, 9}}, 1.8f), pen.at(3, 0), turn), d.trim);
}

void whisk(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{0, 3}, {2, -5}}, 1.6f), kLeather);
  fill(pen, pen.face({{1, 2}, {-2, 4}, {-9, -4}, {-11, -13}, {-5, -9}}, 1.4f), kWhite);
}

void ingot(const Pen& pen, const Dress&) {
  pen.drawing.glow(pen.ellipse(1, -1, 4, 2), Color(0xfff3a0, .6f), 5 * pen.unit);
  pen.gold(pen.face({{-6, 2.6f}, {-3, -3.4f}, {5, -3.4f}, {8, 2.6f}, {4, 1}, {-2, 1}}, .8f) |
           pen.ellipse(1, 1.4f, 3.2f, 2.4f));
}

void banner(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{1, -20}, {1, 32}}, 1.8f), kLeather);
  pen.solid(pen.face({{2, 31}, {21, 28}, {18, 22}, {22, 15}, {2, 14}}, .8f), 0xb98af0, 0x5a2aa0);
  pen.gold(pen.face({{11, 25}, {14, 22}, {11, 19}, {8, 22}}, .4f));
  pen.gold(pen.ellipse(1, 32.6f, 1.9f, 2.4f));
}

void fan(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{1, -4}, {1, 3}}, 1.4f), kLeather);
  pen.solid(pen.ellipse(1, 8, 5.6f, 5.6f), 0xfffaf0, 0xffd0dc);
  pen.flat(pen.stroke({{-2, 6}, {1, 9}, {4, 8}}, .8f), 0xf07a9a);
  fill(pen, pen.ellipse(1, 2.6f, 1, 1), kJade);
}

void crook(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{1, -21}, {0, -8}, {1.6f, 4}}, 2.6f), kLeather);
  fill(pen, pen.ellipse(2, 6, 3.8f, 3.2f), kLeather);
  pen.flat(pen.stroke({{0, 5.4f}, {2.4f, 7.6f}, {4, 5.6f}, {2, 4.6f}}, .7f), Color(0x2a1003, .4f));
  pen.solid(pen.ellipse(7, -1, 2.2f, 2.1f) | pen.ellipse(7, -5, 3.3f, 3.2f), 0xffd87a, 0xc8782a);
  pen.solid(pen.stroke({{3, 4}, {7, 1}}, .8f) | pen.stroke({{5.4f, -2.6f}, {8.6f, -2.6f}}, 1), 0xff7a5a, 0xa81e14);
}

// The rectangle is x, y, width and height around the drawing with some margin: the staff spans x
// -25 to 31 and gets -28 to 34. Enlarge it together with the drawing. Entries without a last value
// point forwards, since `upright` defaults to false, and `addTool` tilts those.
const Tool kTools[] = {{"axe", axe, {-12, -6, 46, 24}},
                       {"blade", blade, {-25, -5, 66, 17}},
                       {"bow", bow, {-9, -20, 33, 40}},
                       {"claws", claws, {-1, -6, 20, 12}},
                       {"club", club, {-9, -16, 61, 32}},
                       {"hammer", hammer, {-10, -13, 45, 26}},
                       {"scythe", scythe, {-23, -5, 55, 32}},
                       {"spear", spear, {-20, -6, 50, 12}},
                       {"staff", staff, {-28, -4, 62, 8}},
                       {"sword", sword, {-9, -6, 45, 12}},
                       {"whip", whip, {-7, -8, 52, 16}},
                       {"banner", banner, {-3, -23, 27, 62}, true},
                       {"crook", crook, {-6, -24, 20, 38}, true},
                       {"fan", fan, {-7, -7, 16, 24}, true},
                       {"ingot", ingot, {-12, -9, 26, 18}, true},
                       {"lantern", lantern, {-4, -12, 28, 28}, true},
                       {"orb", orb, {-12, -9, 28, 28}, true},
                       {"shield", shield, {-8, -16, 22, 32}, true},
                       {"whisk", whisk, {-14, -16, 20, 24}, true},
                       {"bomb", bomb, {-8, -8, 28, 32}, true},
                       {"wheel", wheel, {-14, -17, 34, 34}, true}};

}  // namespace

// Returns a reference into the table, which lives as long as the program, so `addTool` can keep it
// in a drawing function that runs later. An empty name matches no entry and throws too, which is
// why `addTool` leaves before this call when a creature has no tool.
const Tool& toolCalled(const std::string& name) {
  const auto* at =
      std::find_if(std::begin(kTools), std::end(kTools), [&](const Tool& tool) { return tool.name == name; });
  if (at == std::end(kTools)) throw std::runtime_error("there is no tool " + name);
  return *at;
}

}  // namespace art
