/*
 * Paints the pool land: lotus flowers, pavilions and bridges over water, with one background
 * painter for day and night. The lotus and eaves helpers serve both the objects in front and the
 * small copies in the background, which get a Pen of their own with a different origin and unit. A
 * Feast carries the colours, the height of the sun or moon and the strength of the lamps. The
 * background is built from the sky forwards, with hills, then water over their feet, then
 * reflections, pavilions and floating leaves. The Land at the end joins it all together.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// The jade pool, with lotus flowers, red bridges and tables for a feast.

namespace art {
namespace {

// The post in the Land below repeats the two lacquer values as numbers, so they must be changed
// together to keep posts and bridges in one colour.
constexpr Color kLacquer(0xf0705a), kLacquerDark(0x8a2a34), kStone(0xf6fbf4), kStoneDark(0x92b0ac), kLeaf(0x8fd6a0),
    kLeafDark(0x2a7a68), kPetal(0xfff2f6), kPetalDark(0xf08cb0), kTile(0x5cc0b0), kTileDark(0x1c6068);

void lotus(const Pen& pen, float x, float y, float size) {
  // The order is outer petals, inner petals, then the upright one, so each pair lies in front of
  // the pair before. Leaning petals are lower: at size 10 the outer tips are 11.5 to the side and
  // 8 up, the middle one 15 up.
  for (const float lean : {-1.f, 1.f, -.55f, .55f, 0.f})
    pen.solid(pen.face({{x - size * .3f, y},
                        {x + lean * size - size * .22f, y + size * (1.1f - .5f * std::abs(lean))},
                        {x + lean * size * 1.15f, y + size * (1.5f - .7f * std::abs(lean))},
                        {x + size * .3f, y}},
                       size * .14f),
              kPetal, kPetalDark);
  pen.gold(pen.ellipse(x, y + size * .2f, size * .3f, size * .16f));
}

/// A floating lotus leaf.
void pad(const Pen& pen, float x, float y, float half) {
  // A wedge is cut from the right side of the ellipse. It reaches to 1.1 times half, past the rim,
  // so the notch is open at the edge. The ribs below keep clear of it.
  pen.solid(
      pen.ellipse(x, y, half, half * .3f) - pen.face({{x, y}, {x + half * 1.1f, y + half * .22f}, {x + half, y}}, .2f),
      kLeaf, kLeafDark);
  for (const float way : {-.8f, -.3f, .3f})
    pen.flat(pen.stroke({{x, y}, {x + way * half, y + half * .16f}}, .8f), kLeafDark.withAlpha(.5f));
}

// Returns the outline without painting it, already in the drawing's coordinates; that is why the
// mirror axis goes through pen.at. The callers choose how to fill it. The half starts at -2 so
// that the two sides overlap by 4 in the middle.
Shape eaves(const Pen& pen, float y, float half, float high) {
  const Shape right = pen.face({{-2, y},
                                {half - 5, y},
                                {half + 7, y + high * .5f},
                                {half - 2, y + high * .4f},
                                {half * .5f, y + high * .66f},
                                {half * .2f, y + high},
                                {-2, y + high}},
                               1);
  return right | flipped(right, pen.at(0, 0), true, false);
}

// --- Objects

/// A willow with hanging branches.
void willow(const Pen& pen) {
  pen.solid(pen.face({{-10, -3}, {-5, 12}, {-7, 38}, {-2, 66}, {5, 66}, {4, 38}, {6, 14}, {12, -3}}, 2), 0xc8b49c,
            0x64503c);
  for (int i = 0; i < 17; ++i) {
    // Side runs from -1 to 1 over the 17 branches. The crown is an arch, 92 high in the middle and
    // 72 at the ends, and the outer branches also hang up to 8 lower.
    const float side = (static_cast<float>(i) - 8) / 8, x = 38 * side, top = 92 - 20 * side * side;
    const float end = 26 + 22 * scatter(i) - 8 * std::abs(side);
    const Color leaf = mix(0xb8e28c, 0x54a070, scatter(i, .37f));
    pen.flat(pen.stroke({{x * .3f, 78}, {x * .7f, top}, {x, top - 14}, {x + 3 * side, end}}, 3.4f), leaf);
    // Leaves climb from the tip in steps of 9 and stop 16 below the arch, where the branch begins
    // to bend. They sit on one side of a branch, and the side changes from one branch to the next.
    for (float y = end; y < top - 16; y += 9)
      pen.flat(pen.ellipse(x + 2 * side + (i % 2 ? 2.4f : -2.4f), y, 2, 4), mix(leaf, 0xffffff, .2f));
  }
}

/// A pavilion for guests.
void pavilion(const Pen& pen) {
  pen.solid(pen.block(-46, -4, 92, 10, 1.4f), kStone, kStoneDark);
  for (const float x : {-38.f, -14.f, 10.f, 34.f}) pen.solid(pen.block(x, 6, 4.4f, 46, .8f), kLacquer, kLacquerDark);
  pen.solid(pen.block(-20, 6, 40, 12, 1), 0xd8a468, 0x7a4a34);
  // The dish is drawn before the fruit in it. Dish and fruit overlap, as the dish's top is at 24.4
  // and the fruit's lower edge at 21.4. The fruit has the same two colours as the peaches in
  // orchard.cpp.
  for (const float x : {-12.f, 0.f, 11.f}) {
    pen.solid(pen.ellipse(x, 21, 5.4f, 3.4f), 0xffffff, 0x9cc0cc);
    pen.solid(pen.ellipse(x, 24.6f, 3.4f, 3.2f), 0xffd0a8, 0xf0567c);
  }
  pen.gold(pen.block(-42, 50, 84, 4, 1));
  pen.solid(eaves(pen, 53, 45, 19), kTile, kTileDark);
  // The upper roof starts at 71, one below the lower ridge at 53 + 19 = 72, so no gap opens
  // between them.
  pen.solid(eaves(pen, 71, 22, 16), kTile, kTileDark);
  pen.gold(pen.ellipse(0, 89, 4, 5));
}

void lotusBed(const Pen& pen) {
  pad(pen, -13, 1, 12);
  pad(pen, 12, 0, 13);
  // The stems go over the leaves and end 1 above the base of each flower, which then covers their
  // tips.
  pen.flat(pen.stroke({{-6, 0}, {-8, 15}}, 1.6f) | pen.stroke({{8, 0}, {11, 10}}, 1.6f), kLeafDark);
  lotus(pen, -8, 14, 9);
  lotus(pen, 11, 9, 6.4f);
}

/// A rock with holes.
void scholarsRock(const Pen& pen) {
  // The holes are subtracted from the shape instead of painted on, so whatever lies behind the
  // rock shows through.
  pen.solid(pen.face({{-15, -3}, {-17, 9}, {-8, 13}, {-12, 24}, {-1, 33}, {9, 26}, {6, 16}, {16, 10}, {15, -3}}, 2.4f) -
                pen.ellipse(-5, 20, 3, 4) - pen.ellipse(6, 8, 3.4f, 2.8f),
            0xdce8ec, 0x6c8898);
  pen.flat(pen.stroke({{-9, 3}, {-3, 9}, {-4, 15}}, 1.2f), Color(0xffffff, .6f));
}

void lotusLamp(const Pen& pen) {
  pen.solid(pen.stroke({{0, -2}, {0, 26}}, 3), kLacquer, kLacquerDark);
  pen.solid(pen.block(-6, -3, 12, 5, 1), kStone, kStoneDark);
  pen.drawing.glow(pen.ellipse(0, 34, 8, 7), Color(0xffd49a, .85f), 8 * pen.unit);
  // The flower has to come between the glow and the flame: the light stays behind the petals and
  // the flame in front of them.
  lotus(pen, 0, 27, 9.4f);
  pen.solid(pen.ellipse(0, 34, 3, 4.4f), 0xffffe0, 0xffb45c);
}

void railing(const Pen& pen) {
  for (const float x : {-28.f, -9.f, 9.f, 28.f}) {
    pen.solid(pen.block(x - 2, -2, 4, 21, .8f), kLacquer, kLacquerDark);
    pen.gold(pen.ellipse(x, 20, 2.6f, 2.8f));
  }
  for (const float y : {4.f, 12.f}) pen.solid(pen.block(-30, y, 60, 2.6f, .8f), kLacquer, kLacquerDark);
}

/// A bridge of red lacquer.
Scenery bridge(float width) {
  // The width is copied into the function, which is called later. The planks extend 4 past each
  // end, within the margin of 9.
  return {{width + 18, 46}, {9, 30}, [=](const Pen& pen) {
            // The piers stand in the middle of equal parts: a width of 132 gives 3 at 22, 66 and
            // 110. There are never fewer than 2.
            const int count = std::max(2, static_cast<int>(width / 44));
            for (int i = 0; i < count; ++i) {
              const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(count);
              pen.solid(pen.block(x - 3, -26, 6, 24, 1), kLacquer, kLacquerDark);
              pen.solid(pen.face({{x - 14, -7}, {x - 3, -16}, {x + 3, -16}, {x + 14, -7}}, 1), kTile, kTileDark);
            }
            // The beam covers the pier heads, which reach up to y = -2, and is itself covered
            // along its upper edge by the planks.
            pen.solid(pen.block(-3, -9, width + 6, 7, 1.4f), kLacquer, kLacquerDark);
            pen.gold(pen.block(-1, -6.6f, width + 2, 1.8f, .6f));
            const int planks = std::max(3, static_cast<int>(width / 15));
            for (int i = 0; i < planks; ++i) {
              // The planks share width + 8, so 150 gives 10 planks of 15.8. Drawing each .8
              // narrower leaves the dark joints.
              const float wide = (width + 8) / static_cast<float>(planks);
              pen.solid(pen.block(-4 + wide * static_cast<float>(i), -3, wide - .8f, 8, 1),
                        mix(0xffe8cc, 0xe8bc98, scatter(i, .37f)), 0xa8705c);
            }
          }};
}

// --- Background

struct Feast {
  // Both colour lists in the Land fill this by position, eight colours and then the two numbers.
  Color high, low, disc, water, waterLow, hill, roof, shine;
  float discHeight, lamps;  ///< height of the sun or moon, and brightness of the lamps
};

void farPavilion(Drawing& d, Point foot, float size, const Feast& feast) {
  // The foot becomes the origin and size the unit, so the numbers below can be written as for an
  // object and scale as a whole. The glow radius of 16 is passed to the drawing itself and stays
  // the same for each size.
  const Pen pen{d, foot, size, box(d.area())};
  const Color wood = mix(feast.roof, feast.low, .35f);
  // The lamps value is both a switch and the opacity of the glow: at 0 neither glow nor lamps are
  // drawn, at .7 both are. The glow comes first to stay behind the posts.
  if (feast.lamps > 0) d.glow(pen.block(-20, 8, 40, 22, 2), Color(0xffb860, feast.lamps), 16);
  for (const float x : {-22.f, -8.f, 6.f, 19.f}) d.fill(pen.block(x, 0, 3, 34, .4f), wood);
  if (feast.lamps > 0)
    for (const float x : {-14.f, 0.f, 13.f}) d.fill(pen.ellipse(x, 20, 2.6f, 3.4f), Color(0xffe0a0));
  d.fill(pen.block(-27, -5, 54, 6, 1), mix(wood, 0xffffff, .2f));
  d.fill(eaves(pen, 33, 28, 13), feast.roof, wood);
  d.fill(eaves(pen, 45, 14, 11), feast.roof, wood);
}

void paintFeast(Drawing& d, const Feast& feast) {
  const auto [width, height] = d.size();
  const float shore = height * .46f;
  d.fill(box(d.area()), feast.high, feast.low);
  // This local name hides the function disc, which is why the calls below are written art::disc.
  const Point disc{width * .7f, height * feast.discHeight};
  d.glow(art::disc(disc, 22), feast.disc.withAlpha(.6f), 90);
  d.fill(art::disc(disc, 20), mix(feast.disc, 0xffffff, .6f), feast.disc);
  for (int row = 0; row < 3; ++row) {  // hills in the mist
    std::vector<Point> edge{{-20, shore - 10}};
    // The line runs 20 past both sides so that its ends stay out of sight. The swing is always
    // less than the height above the shore: 34 of 54, 26 of 37 and 18 of 20, so no hill dips under
    // the waterline.
    for (float x = -20; x <= width + 20; x += 10)
      edge.push_back({x, shore + 54 - 17 * static_cast<float>(row) +
                             (34 - 8 * static_cast<float>(row)) * std::sin(x * .011f + 2.1f * static_cast<float>(row)) *
                                 std::sin(x * .004f + static_cast<float>(row))});
    edge.push_back({width + 20, shore - 10});
    d.fill(polygon(edge), mix(feast.hill, feast.low, .72f - .22f * static_cast<float>(row)),
           mix(feast.hill, feast.low, .9f));
  }
  // The box ends exactly at the shore and covers the hills' lower edge, which was put 10 below it.
  d.fill(box({-10, -10, width + 20, shore + 10}), feast.water, feast.waterLow);
  for (int i = 0; i < 60; ++i) {
    // One value sets both depth and size: a glint just under the shore is 8 to each side, and one
    // at the front is 48.
    const float near = scatter(i, .37f), x = width * scatter(i), half = 8 + 40 * near;
    d.fill(ellipse({x, shore - 3 - (shore - height * .08f) * near}, half, .7f + near), feast.shine.withAlpha(.4f));
  }
  // Nine streaks go down from the shore in steps of 11 and widen from 9 to 33 to each side,
  // keeping under the sun or moon with a small shift.
  for (int i = 0; i < 9; ++i)  // the reflection of the sun or the moon
    d.fill(ellipse({disc.x + 14 * (scatter(i) - .5f), shore - 6 - 11 * static_cast<float>(i)},
                   9 + 3 * static_cast<float>(i), 1.8f),
           mix(feast.disc, 0xffffff, .4f).withAlpha(.55f));
  farPavilion(d, {width * .2f, shore - 4}, 1.5f, feast);
  farPavilion(d, {width * .46f, shore}, .8f, feast);
  farPavilion(d, {width * .9f, shore - 2}, 1.1f, feast);
  for (int i = 0; i < 26; ++i) {
    const float near = .15f + .85f * scatter(i, .53f), half = 7 + 20 * near;
    const Point at{width * scatter(i, .71f), shore - (shore - height * .06f) * near};
    d.fill(ellipse(at, half, half * .26f), mix(kLeaf, feast.water, .45f), mix(kLeafDark, feast.waterLow, .4f));
    // Only every third leaf carries a flower, which makes 9 of 26. Its pen stands on the leaf and
    // grows with the same nearness.
    if (i % 3) continue;
    const Pen pen{d, at, .5f + .9f * near, box(d.area())};
    lotus(pen, 0, 1, 7);
  }
  d.grain(.03f, 80, 12);
}

// The number picks the kind: odd ones are pebbles from 5 to 8 to each side, even ones are cups.
void sunken(const Pen& pen, int which) {
  if (which % 2) return pen.solid(pen.ellipse(0, 0, 5 + 3 * scatter(which), 4), 0xe8f4f0, 0x7ca8a4);
  pen.gold(pen.ellipse(0, 0, 4, 4));  // a cup
  pen.flat(pen.ellipse(0, 1, 2.6f, 1.4f), 0x8a5a30);
}

// Day and night differ only in the values bound to paintFeast; the final 0 in the first list puts
// the lamps out. The bound list must match Feast field by field.
const Land pool({.name = "pool",
                 .soil = {0xf0fbf0, 0xb4dcc8, 0x5a9c94, 0xffffff, 0xd0e4dc, 0xb4d4cc, 0x4c807c},
                 .earth = holding(sunken),
                 .sky = under(paintFeast, {0x7cc4ec, 0xfff0ec, 0xffe0a8, 0x9ce0dc, 0x4a9cb0, 0x7cb4a8, 0x6cb0b0,
                                           0xffffff, .84f, 0}),
                 .lastSky = under(paintFeast, {0x1c2456, 0x8a78b4, 0xfff0c8, 0x4c64a0, 0x242c5c, 0x4c4c84, 0x40447c,
                                               0xd8d0ff, .82f, .7f}),
                 .light = 0xe0f8ec,
                 .lastLight = 0xc4bcec,
                 .flame = 0xffd49a,
                 .things = {{'T', {{92, 108}, {46, 5}, willow}},
                            {'h', {{112, 102}, {56, 6}, pavilion}},
                            {'b', {{60, 36}, {30, 5}, lotusBed}},
                            {'r', {{40, 42}, {20, 5}, scholarsRock}},
                            {'l', {{34, 54}, {17, 5}, lotusLamp}},
                            {'f', {{68, 30}, {34, 4}, railing}}},
                 .far = "tp",
                 .air = 0xeaf6f4,
                 .terrace = bridge,
                 .post = {.light = 0xf0705a, .dark = 0x8a2a34, .half = 3, .part = 44, .ring = 0xffe0a0}});

}  // namespace
}  // namespace art
