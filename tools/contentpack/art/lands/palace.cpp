/*
 * Paints the palace land: gilded and lacquered objects, balconies as platforms, and two separate
 * backgrounds. Objects are drawn through a Pen with the origin at their foot, and roofs are made
 * from one half and its mirror image. The day picture builds its palaces from a local function
 * with a haze value, while the evening hall is laid out on a grid of equal bays that windows,
 * pillars and lamps all share. Depth comes only from the order of drawing, so moving a call
 * changes what covers what. The Land at the end binds these functions to keys, sizes and origins.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// The palace of heaven: white steps, red pillars and gold.

namespace art {
namespace {

constexpr Color kRed(0xe8584c), kRedDark(0x86202c), kMarble(0xfffdf4), kMarbleDark(0xb8a898), kCloth(0xf2c04c);

// --- Objects

/// A pillar with a dragon.
void pillar(const Pen& pen) {
  // The two plinth blocks overlap between y = 2 and 3 and are joined before filling, so they are
  // shaded as one piece.
  pen.solid(pen.block(-17, -4, 34, 7, 1.6f) | pen.block(-13, 2, 26, 6, 2), kMarble, kMarbleDark);
  pen.solid(pen.block(-9, 8, 18, 116, 1), kRed, kRedDark);
  pen.flat(pen.block(-6, 9, 3, 114, 1), Color(0xffffff, .22f));
  // The bands start at y = 18, 43, 68 and 93 and each rises 15 from left to right. The remaining
  // 10 up to the next start is not drawn, which reads as the body passing behind the shaft. The
  // ends at -11 and 11 stick out past the shaft's edges at -9 and 9, and the stroke thins from 5.4
  // to 3.9 towards the head.
  for (int i = 0; i < 4; ++i) {  // parts of its body in front of the pillar
    const float y = 18 + 25 * static_cast<float>(i);
    pen.gold(pen.stroke({{-11, y}, {-4, y + 3}, {4, y + 11}, {11, y + 15}}, 5.4f - .5f * static_cast<float>(i)));
    // Scales follow the slope of the band: each is 4.4 further right and 3.4 higher than the one
    // before.
    for (int k = 0; k < 4; ++k)
      pen.flat(pen.ellipse(-6 + 4.4f * static_cast<float>(k), y + 4 + 3.4f * static_cast<float>(k), 1.3f, 1), 0x9c5c1c);
  }
  pen.gold(pen.face({{2, 112}, {12, 110}, {19, 114}, {17, 118}, {12, 119}, {15, 125}, {8, 121}, {3, 123}}, 1));
  pen.flat(pen.ellipse(11, 116, 1.2f, 1.2f), 0xb01c20);
  // The capital is drawn after the head and covers the tips that rise above y = 123.
  pen.gold(pen.block(-13, 123, 26, 4, 1) | pen.block(-17, 127, 34, 5, 1.4f));
}

/// A gate within the palace.
void gate(const Pen& pen) {
  pen.solid(pen.block(-46, -4, 92, 8, 1), kMarble, kMarbleDark);
  pen.solid(pen.block(-38, 4, 76, 48, 1), kRed, kRedDark);
  pen.solid(pen.block(-14, 4, 28, 40, 12), 0xc8403c, 0x5c141c);
  for (int row = 0; row < 5; ++row)
    for (const float x : {-9.f, -4.f, 4.f, 9.f})
      pen.gold(pen.ellipse(x, 10 + 6.4f * static_cast<float>(row), 1.4f, 1.4f));
  pen.flat(pen.stroke({{0, 4}, {0, 43}}, .9f), 0x3c0c14);
  for (const float x : {-27.f, 27.f}) {
    // The pale panel is inset by 1.6 on every side of this block (14 - 3.2 = 10.8 and 24 - 3.2 =
    // 20.8), so what remains visible of the gold is an even frame.
    pen.gold(pen.block(x - 7, 14, 14, 24, 1));
    pen.flat(pen.block(x - 5.4f, 15.6f, 10.8f, 20.8f, 1), 0xfff0b8);
    for (const float way : {-1.f, 1.f}) pen.flat(pen.stroke({{x - 5 * way, 16}, {x + 5 * way, 36}}, 1.1f), 0xa8641c);
  }
  // The eaves reach 12 beyond half and turn up by 9. For roof(50, 42, 18) the tips are at x = -54
  // and 54 and the ridge at y = 68, close to the 58 that the picture leaves on each side.
  const auto roof = [&](float y, float half, float high) {
    // Starting at x = -4 makes the two halves overlap, so the rounding at the inner corners does
    // not show as a slit.
    const Shape side = pen.face({{-4, y},
                                 {half, y},
                                 {half + 12, y + 9},
                                 {half + 4, y + 9},
                                 {half * .7f, y + high * .55f},
                                 {half * .5f, y + high},
                                 {-4, y + high}},
                                1.2f);
    pen.solid(side | flipped(side, pen.at(0, 0), true, false), 0xffd860, 0xb06c1c);
  };
  roof(50, 42, 18);
  // The upper storey runs from 66 to 75. It has to come between the two roofs: it stands in front
  // of the lower ridge at 68, and the upper roof, starting at 74, hides its top edge.
  pen.solid(pen.block(-22, 66, 44, 9, 1), 0x4c94a8, 0x1c4c70);
  roof(74, 24, 15);
  for (const float side : {-1.f, 1.f})
    pen.gold(pen.face({{side * 10, 88}, {side * 15, 88}, {side * 17, 96}, {side * 12, 92}}, .6f));
}

/// An incense burner with smoke.
void burner(const Pen& pen) {
  for (const auto& [x, y, size] : {std::array{3.f, 27.f, 4.f}, {-2.f, 34.f, 5.f}, {3.f, 42.f, 4.f}})
    pen.flat(pen.ellipse(x, y, size, size * .8f), Color(0xffffff, .35f));
  // The foot is at 1.3 times the x of the top, so the outer legs spread from 9 to 11.7 while the
  // middle one stays straight.
  for (const float x : {-9.f, 0.f, 9.f}) pen.gold(pen.face({{x - 2.4f, 8}, {x + 2.4f, 8}, {x * 1.3f, -2}}, .6f));
  pen.gold(pen.ellipse(0, 12, 13, 8));
  pen.gold(pen.block(-14, 16, 28, 4, 1.4f));
  for (const float side : {-1.f, 1.f}) pen.gold(border(pen.ellipse(side * 14, 20, 3.6f, 5), 1.6f));
  pen.flat(pen.stroke({{-8, 11}, {-3, 13}, {3, 11}, {8, 13}}, 1.3f), 0x9c5c1c);
}

void lion(const Pen& pen) {
  pen.solid(pen.block(-16, -3, 32, 7, 1), kRed, kRedDark);
  pen.solid(pen.face({{-11, 3}, {-12, 14}, {-3, 20}, {5, 16}, {10, 4}}, 3), 0xd8f4e4, 0x4c9080);
  pen.solid(pen.ellipse(5, 22, 9, 8.6f), 0xd8f4e4, 0x4c9080);
  for (int i = 0; i < 6; ++i) {
    // Six curls from 190 to 360 degrees in steps of 34 go round one half of the head only. The eye
    // and mouth are drawn after them so that nothing covers the face.
    const Point at = onCircle({4, 22}, 8, 190 + 34 * static_cast<float>(i));
    pen.solid(pen.ellipse(at.x, at.y, 3, 3), 0xb8e4d0, 0x3c7c70);
  }
  pen.flat(pen.ellipse(9, 24, 1.4f, 1.6f), 0x16302c);
  pen.flat(pen.stroke({{7, 18}, {13, 18.6f}}, 1.3f), 0x16302c);
}

void palaceLamp(const Pen& pen) {
  pen.gold(pen.block(-9, -2, 18, 4, 1));
  pen.gold(pen.block(-1.4f, 1, 2.8f, 26, .6f));
  // The radius is scaled by hand because the glow bypasses the pen; it comes before the lamp so
  // that the light lies behind it.
  pen.drawing.glow(pen.block(-7, 29, 14, 15, 4), Color(0xffc85a, .8f), 8 * pen.unit);
  pen.solid(pen.face({{-6, 27}, {6, 27}, {10, 36}, {6, 45}, {-6, 45}, {-10, 36}}, 1), 0xfff8d0, 0xf8a050);
  pen.solid(pen.block(-7, 25, 14, 3, .8f) | pen.block(-7, 44, 14, 3, .8f), kRed, kRedDark);
  for (const float x : {-9.f, 9.f}) pen.flat(pen.stroke({{x, 34}, {x, 24}}, 1.3f), kRed);
}

void balustrade(const Pen& pen) {
  pen.solid(pen.block(-30, -2, 60, 4, 1) | pen.block(-30, 12, 60, 3.4f, 1), kMarble, kMarbleDark);
  // The posts follow the rails and so stand in front of them. The cloths below hang at the middles
  // between posts, for example (9 + 26) / 2 = 17.5.
  for (const float x : {-26.f, -9.f, 9.f, 26.f}) {
    pen.solid(pen.block(x - 2.6f, 0, 5.2f, 18, 1), kMarble, kMarbleDark);
    pen.gold(pen.ellipse(x, 20, 3, 3.2f));
  }
  for (const float x : {-17.5f, 0.f, 17.5f}) pen.solid(pen.block(x - 4, 4, 8, 6, 3), kCloth, 0xc07c2c);
}

/// A balcony on the wall, with brackets, a cloth and a marble floor.
Scenery balcony(float width) {
  // The function keeps its own copy of width, since it runs after balcony has returned. The marble
  // floor is the widest part, from -7 to width + 7, and fits the margin of 10 on both sides.
  return {{width + 20, 58}, {10, 44}, [=](const Pen& pen) {
            // A width of 96 gives 3 parts of 32. At least 2 are made, so a short balcony gets
            // narrower cloths rather than a single one.
            const int parts = std::max(2, static_cast<int>(width / 32));
            const float step = width / static_cast<float>(parts);
            for (int i = 0; i < parts; ++i) {
              const float x = step * (static_cast<float>(i) + .5f);
              pen.solid(pen.face({{x - step * .46f, -6},
                                  {x + step * .46f, -6},
                                  {x + step * .4f, -20},
                                  {x, -31},
                                  {x - step * .4f, -20}},
                                 2),
                        kCloth, 0xc8742c);
              pen.flat(pen.face({{x - step * .3f, -9}, {x + step * .3f, -9}, {x, -25}}, 1), kRed);
              pen.gold(pen.ellipse(x, -14, 3, 3));
            }
            // There is one bracket more than there are cloths, as they stand on the seams and at
            // both ends.
            for (int i = 0; i <= parts; ++i) {
              // The first and last bracket are moved in to 4 and width - 4, because they are 3 to
              // each side and would otherwise hang over the ends. std::clamp needs its lower limit
              // not to exceed the upper one, so width must be at least 8.
              const float x = std::clamp(step * static_cast<float>(i), 4.f, width - 4);
              pen.solid(pen.face({{x - 3, -6}, {x + 3, -6}, {x + 2, -24}, {x - 2, -24}}, .8f), kRed, kRedDark);
              pen.gold(pen.ellipse(x, -26, 2.4f, 3));
            }
            // This bar hides the upper ends of the cloths and brackets at y = -6, and the floor in
            // turn overlaps the bar's top.
            pen.gold(pen.block(-5, -10, width + 10, 5, 1.4f));
            pen.solid(pen.block(-7, -5, width + 14, 9.6f, 1.6f), kMarble, 0xd4c0a8);
            // Joints are only wanted inside the floor, so the loop leaves out 0 and 2 * parts,
            // which would fall on its edges.
            for (int i = 1; i < 2 * parts; ++i)
              pen.flat(pen.block(width * static_cast<float>(i) / static_cast<float>(2 * parts), -4, .8f, 7, 0),
                       Color(0x9c8468, .5f));
          }};
}

// --- Background

/// The steps in the sun, above golden clouds.
void paintSteps(Drawing& d) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), 0x4c98dc, 0xfff0c8);
  d.glow(disc({width * .5f, height * .66f}, 40), Color(0xfff4c0, .9f), 150);
  for (int i = 0; i < 14; ++i) {  // rays of light
    // The 14 rays run from -78 to 78 degrees, evenly about the upright. Each is 4.4 degrees wide,
    // which leaves 7.6 degrees of sky between them.
    const float turn = -78 + 12 * static_cast<float>(i);
    const Point from{width * .5f, height * .6f};
    d.fill(polygon({from, onCircle(from, 420, turn - 2.2f), onCircle(from, 420, turn + 2.2f)}), Color(0xfff6cc, .2f));
  }
  // Haze is the share of pale gold mixed into every colour, so a higher value makes a palace look
  // further away. The storeys are stacked size * .5 apart, while the eaves reach .54, so each
  // upper wall is painted over the ridge below it.
  const auto palace = [&](float x, float foot, float size, float haze) {
    const auto seen = [&](Color colour) { return mix(colour, 0xffeec4, haze); };
    for (int storey = 0; storey < 3; ++storey) {
      // Each storey loses 26 percent of the full size: with size 74 the half widths are 74, 54.8
      // and 35.5. A fourth storey would keep 22 percent, and a fifth would turn negative.
      const float half = size * (1 - .26f * static_cast<float>(storey)),
                  y = foot + size * .5f * static_cast<float>(storey);
      d.fill(box({x - half * .8f, y, half * 1.6f, size * .36f}), seen(0xe0605a), seen(0x9c3440));
      for (int i = 0; i < 7; ++i)
        d.fill(box({x - half * .74f + half * .24f * static_cast<float>(i), y, half * .05f, size * .34f}),
               seen(0xffd87c));
      const Shape eaves = polygon({{x - 2, y + size * .32f},
                                   {x + half, y + size * .32f},
                                   {x + half * 1.22f, y + size * .42f},
                                   {x + half * .7f, y + size * .46f},
                                   {x + half * .55f, y + size * .54f},
                                   {x - 2, y + size * .54f}},
                                  1);
      // There is no pen here, so the axis is given directly in the drawing's coordinates, at the
      // palace's own x.
      d.fill(eaves | flipped(eaves, {x, 0}, true, false), seen(0xffd458), seen(0xcc8428));
    }
  };
  palace(width * .14f, height * .32f, 34, .45f);
  palace(width * .88f, height * .34f, 38, .4f);
  // The large palace comes last, in front of the two hazy ones at the sides.
  palace(width * .5f, height * .36f, 74, .2f);
  for (int i = 0; i < 9; ++i) {  // steps up to the palace
    // Each step is .0333 of the height above the last but .035 tall, so they overlap slightly and
    // no sky shows between them. The top one ends at about .362, just over the foot of the palace
    // at .36.
    const float part = static_cast<float>(i) / 9, half = 100 - 56 * part;
    d.fill(box({width * .5f - half, height * (.06f + .3f * part), 2 * half, height * .035f}), 0xffffff, 0xdcc8ac);
  }
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 8; ++i) {
      const float near = static_cast<float>(row) / 2,
                  x = width * (static_cast<float>(i) + .6f * scatter(i + 8 * row)) / 7;
      // Clouds whose centre is near the middle are left out to keep the stairs visible. The gap
      // narrows from 90 to 60 on each side towards the front row.
      if (std::abs(x - width * .5f) < 90 - 30 * near) continue;
      // The rows sink from .24 to -.04 of the height, so the front one is partly below the
      // picture's edge.
      d.fill(cloud({x, height * (.24f - .14f * static_cast<float>(row)) + 8 * scatter(i, .37f)},
                   90 + 40 * scatter(i, .53f)),
             mix(0xfff0d0, 0xffffff, near), mix(0xf2c88c, 0xffdca8, near));
    }
  d.grain(.04f, 60, 14);
}

/// The hall at night.
void paintHall(Drawing& d) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), 0x4c1428, 0x94443c);
  constexpr int kBays = 6;
  const float bay = width / kBays;
  // Everything in this loop is measured in bays, and the window takes the middle 60 percent. The
  // free 20 percent at each side is where the pillars go later.
  for (int i = 0; i < kBays; ++i) {  // lattice windows with the evening sky behind them
    const float x = bay * static_cast<float>(i);
    const Rect screen{{x + bay * .2f, height * .12f}, {bay * .6f, height * .52f}};
    d.glow(box(screen, 3), Color(0x9c94d0, .4f), 16);
    d.fill(box(screen, 3), 0x5c5c98, 0x9c7ca8);
    // Both ends are included: five upright bars at quarters here, then ten level ones at ninths.
    // Subtracting 1 centres each 2 wide bar on its line.
    for (int k = 0; k <= 4; ++k) {
      const float across = screen.minX() + screen.size.width * static_cast<float>(k) / 4;
      d.fill(box({across - 1, screen.minY(), 2, screen.size.height}), 0x5c2434);
    }
    for (int k = 0; k <= 9; ++k)
      d.fill(box({screen.minX(), screen.minY() + screen.size.height * static_cast<float>(k) / 9 - 1, screen.size.width,
                  2}),
             0x5c2434);
    d.fill(border(disc({x + bay / 2, height * .42f}, bay * .2f), 3), 0x5c2434);
  }
  for (int i = 0; i < 3; ++i)  // beams
    d.fill(box({0, height * (.72f + .1f * static_cast<float>(i)), width, height * .055f}),
           mix(0x3c7c88, 0x1c2c50, static_cast<float>(i) / 2), 0x1c2440);
  // The diamonds sit on the lowest beam, which spans .72 to .775 of the height.
  for (int i = 0; i < 24; ++i) {
    const Point at{width * (static_cast<float>(i) + .5f) / 24, height * .746f};
    d.fill(polygon({at + Point{-7, 0}, at + Point{0, 6}, at + Point{7, 0}, at + Point{0, -6}}), 0xf8c858, 0xb8782c);
  }
  // One pillar more than there are bays, because they stand on the borders; the first and last are
  // centred on the picture's edges and so only half visible. They come after the beams and cover
  // them.
  for (int i = 0; i <= kBays; ++i) {
    const float x = bay * static_cast<float>(i);
    d.fill(box({x - 10, 0, 20, height}), 0x8c2430, 0xc8403c);
    d.fill(box({x - 6, 0, 4, height}), Color(0xffb08c, .4f));
    d.fill(box({x - 13, height * .68f, 26, 10}, 2) | box({x - 13, height * .1f, 26, 10}, 2), 0xffd868, 0xb0702c);
    d.fill(box({x - 9.5f, 0, 1.5f, height}) | box({x + 8, 0, 1.5f, height}), Color(0x3c0c1c, .5f));
  }
  for (int i = 0; i < kBays; ++i) {  // lamps
    // Every second lamp hangs lower, at .62 instead of .66 of the height. The cord is drawn first
    // so that the lamp covers its lower end.
    const Point at{bay * (static_cast<float>(i) + .5f), height * (.66f - .04f * static_cast<float>(i % 2))};
    d.fill(box({at.x - .6f, at.y, 1.2f, height * .2f}), 0x3c0c1c);
    d.glow(ellipse(at, 9, 7), Color(0xffb45a, .8f), 24);
    d.fill(ellipse(at, 11, 9), 0xffe69c, 0xf06c3c);
    d.fill(box({at.x - 5, at.y + 7, 10, 3}, 1) | box({at.x - 5, at.y - 10, 10, 3}, 1), 0xf8c858);
  }
  // The floor strip is painted after the pillars and hides their feet.
  d.fill(box({0, 0, width, height * .12f}), 0xb4583c, 0x6c2030);
  d.light(0xe8d0d0);
  d.grain(.04f, 60, 14);
}

// Both skies are plain functions with their colours written inside, so unlike the orchard they
// need no colour list bound to them. For each object, size and origin must leave room for the
// drawing: the pillar's 46 with the origin at 22 covers x from -22 to 24, and its plinth and
// capital use -17 to 17.
const Land palace(
    {.name = "palace",
     .soil = {0xfff2c0, 0xe8c470, 0xa8742c, 0xfffdf0, 0xe6d2b4, 0xe4bc78, 0x8c5430},
     .earth = paintMasonry,
     .sky = paintSteps,
     .lastSky = paintHall,
     .light = 0xffe8b0,
     .lastLight = 0xffd4b4,
     .things = {{'T', {{46, 138}, {22, 4}, pillar}},
                {'h', {{116, 104}, {58, 5}, gate}},
                {'b', {{42, 52}, {21, 4}, burner}},
                {'r', {{38, 36}, {18, 4}, lion}},
                {'l', {{34, 54}, {17, 4}, palaceLamp}},
                {'f', {{64, 30}, {32, 4}, balustrade}}},
     .far = "tptt",
     .terrace = balcony,
     .post = {.light = kRed, .dark = kRedDark, .half = 5, .part = 48, .ring = kGoldLight, .ringDark = kGoldDark}});

}  // namespace
}  // namespace art
