/*
 * Paints one frame of a hero's bullet or effect. paintHeroBullet looks the caption up in a table
 * of brushes, wraps the drawing, the hero's look and the frame number in a Paint, and hands it to
 * the brush found. A brush builds its shapes from the size of the drawing and mostly sends them
 * through Paint::shine, or fills them as solid material. Motion comes from the frame number alone,
 * so frames can be painted in any order.
 */
#include <cmath>
#include <map>

#include "tools/contentpack/art/brushes/limbs.h"

// The pictures of heroes' bullets and effects, in the colours of the hero. The picture's caption names the brush that
// draws it, so a new picture needs no new code. All face left, one picture for each frame.

namespace art {
namespace {

Color faded(Color colour, float alpha) {
  colour.a = alpha;
  return colour;
}

// The first three members are given by paintHeroBullet in this order, and the rest are worked out
// from them. Members are initialised in order of declaration, so d and look must stay above light,
// centre, half and radius.
struct Paint {
  Drawing& d;
  const Look& look;
  int frame;
  Light light = lightOf(look);
  Point centre = d.centre();
  Size half = {d.size().width / 2, d.size().height / 2};
  float radius = d.radius();

  float turn(float degrees) const { return degrees * static_cast<float>(frame); }
  bool odd() const { return frame % 2; }
  /// Fills the shape with light that fades into its colour towards the edge.
  void shine(const Shape& shape, float reach = 5) const {
    // The order matters: the glow lies underneath, the core colour covers it, and the shade goes
    // over the core.
    d.glow(grown(shape, -2), light.glow, reach);
    d.fill(shape, light.core);
    d.shade(shape, light.trail, reach);
  }
  Pen pen(Point at, float unit) const { return {d, at, unit, box(d.area())}; }
};

/// A pulsing ball.
void orb(const Paint& p) {
  const float size = p.radius * (p.odd() ? .62f : .54f);
  p.shine(disc(p.centre, size), p.radius * .35f);
  // The highlight is the part of a thin ring inside an 80 degree wedge. The wedge's corners lie at
  // twice the ball's size, so its straight far side stays about 1.5 sizes away and never cuts the
  // ring.
  p.d.fill(
      border(disc(p.centre, size * .82f), size * .12f) &
          polygon({p.centre, onCircle(p.centre, size * 2, p.turn(70)), onCircle(p.centre, size * 2, p.turn(70) + 80)}),
      Color(0xffffff, .8f));
}

// Cuts a disc with an equal one moved by thickness towards degrees. What remains is thickest on
// the opposite side, at degrees + 180, where it measures exactly thickness.
Shape crescent(Point centre, float radius, float thickness, float degrees) {
  return disc(centre, radius) - disc(onCircle(centre, thickness, degrees), radius);
}

void sickle(const Paint& p) {
  const float radius = p.radius * .84f, degrees = p.turn(90) - 70;
  p.shine(crescent(p.centre, radius, radius * .5f, degrees));
}

/// A whirl of afterimages.
void whirl(const Paint& p) {
  const float size = std::min(p.half.height, p.half.width * .78f);
  // The large middle crescent comes last so that it lies over the two smaller ones.
  for (const float side : {-1.f, 1.f, 0.f}) {
    const Point at = p.centre + Point{side * p.half.width * .46f, side * p.half.height * (p.odd() ? .16f : -.16f)};
    const float radius = size * (side == 0 ? .84f : .62f), degrees = p.turn(90) + side * 120;
    p.shine(crescent(at, radius, radius * .34f, degrees));
  }
}

/// Light that rises from the ground.
void burst(const Paint& p) {
  const Point foot{p.centre.x, 3};
  // Grows by 1, 1.3, 1.6 and 1.9 over frames 0 to 3 and then holds, unless the width of the
  // drawing limits it sooner.
  const float rise = 1 + .3f * static_cast<float>(std::min(p.frame, 3));
  const float reach = std::min(p.half.height * rise, p.half.width - 5);
  // The star is centred on the ground line, so the box cuts off the half below it.
  p.shine(polygon(around(foot, reach, 14, reach * .48f, 13), 1) &
          box({0, foot.y, p.d.size().width, p.d.size().height}));
}

/// A sphere of light around the hero.
void aura(const Paint& p) {
  const Shape shell = ellipse(p.centre, p.half.width - 5, p.half.height - 5);
  p.d.glow(border(shell, 1), p.light.glow, 4);
  p.d.fill(shell, faded(p.light.trail, .22f));
  p.d.fill(border(shell, p.odd() ? 3.2f : 2.2f), p.light.core);
  for (float i = 0; i < 3; ++i) {  // highlights that move over the sphere
    // Dividing by 57.3 turns degrees into radians. The cosine may be negative, hence the abs for
    // the ellipse's half width. Three steps of 20 degrees make 60, so the highlights repeat every
    // three frames.
    const float x = p.half.width * .8f * std::cos((i * 60 + p.turn(20)) / 57.3f);
    p.d.fill(border(ellipse(p.centre, std::abs(x), p.half.height - 6), 1) & shell, Color(0xffffff, .45f));
  }
}

void beam(const Paint& p) {
  const float y = p.centre.y, high = p.half.height * (p.odd() ? .72f : .6f);
  p.shine(polygon({{4, y}, {p.half.width, y + high}, {2 * p.half.width - 6, y}, {p.half.width, y - high}}, 1));
}

/// A flying blade with its trail.
void blade(const Paint& p) {
  const float radius = p.radius * .82f, degrees = p.turn(60);
  const Material steel{.top = p.look.shaft.first, .bottom = p.look.shaft.second, .bevel = 1.6f, .outlineWidth = .8f};
  // The crescent further behind is fainter: 70 degrees back gives an alpha of .22, 35 degrees back
  // gives .36.
  for (const float back : {-70.f, -35.f})
    p.d.fill(crescent(p.centre, radius, radius * .34f, degrees + back), faded(p.light.trail, .5f + back * .004f));
  p.d.solid(crescent(p.centre, radius, radius * .5f, degrees), steel);
  // The gold disc sits at degrees + 180, in the middle of the crescent's thickest part, which
  // spans .5 to 1 of the radius.
  p.d.solid(disc(onCircle(p.centre, radius * .76f, degrees + 180), radius * .17f),
            {.top = kGoldLight, .bottom = kGoldDark, .bevel = 1, .outlineWidth = .6f});
}

void whirlwind(const Paint& p) {
  constexpr int kRings = 7;
  for (int i = 0; i < kRings; ++i) {
    // Here turn counts radians: 1.57 is a quarter turn, so the sway repeats after four frames.
    const float part = static_cast<float>(i) / (kRings - 1), sway = std::sin(part * 5 + p.turn(1.57f));
    const Point at{p.centre.x + sway * p.half.width * .14f, 6 + part * (p.d.size().height - 14)};
    const float wide = p.half.width * (.24f + .6f * part);
    const Shape ring = ellipse(at, wide, wide * .26f);
    // The hole is moved up by .1 of wide, which leaves the lower rim .18 thick and opens the upper
    // one, since the hole's top at .28 passes the ring's at .26.
    p.shine(ring - ellipse(at + Point{0, wide * .1f}, wide * .86f, wide * .18f), 3);
  }
}

/// Rocks break out of the ground.
void spikes(const Paint& p) {
  // Heights are .55, .8 and then 1 from frame 2 on, where the cap takes hold.
  const float rise = std::min(1.f, .55f + .25f * static_cast<float>(p.frame)), high = (p.d.size().height - 8) * rise;
  // x and wide are shares of half the width, share is a part of the full height, and lean moves
  // the tip sideways in units of the rock's own half width.
  const auto rock = [&](float x, float wide, float share, float lean) {
    const float foot = p.centre.x + x * p.half.width, side = wide * p.half.width;
    const Shape shape = polygon({{foot - side, 2}, {foot + lean * side, 2 + high * share}, {foot + side, 2}}, 1.4f);
    p.d.glow(shape, faded(p.light.glow, .5f), 4);
    p.d.solid(shape, {.top = 0xd9c6a6, .bottom = 0x6b5544, .bevel = 2, .light = .5f, .outlineWidth = .8f});
  };
  rock(-.5f, .3f, .62f, -.9f);
  rock(.5f, .3f, .56f, .9f);
  rock(0, .36f, 1, .1f);
}

/// The hero's face in a flame.
void spirit(const Paint& p) {
  const float unit = p.half.height / 19;
  const Point head{p.half.height + 3, p.centre.y};
  // The points must run in order round the outline: front, top, the three tongues with a notch
  // between neighbours, then bottom.
  const auto flame = [&] {
    std::vector<Point> edge{head + Point{-15 * unit, 0}, head + Point{-4 * unit, 15 * unit}};
    for (float i = 0; i < 3; ++i) {  // flames behind the face
      // The middle tongue is long on odd frames and the outer two on even ones.
      const float y = (10 - 10 * i) * unit, flicker = (p.odd() == (i == 1) ? 1.f : .78f);
      edge.push_back({head.x + (2 * p.half.width - head.x - 4) * flicker, p.centre.y + y * 1.1f});
      if (i < 2) edge.push_back({head.x + 12 * unit, p.centre.y + y - 5 * unit});
    }
    edge.push_back(head + Point{-4 * unit, -15 * unit});
    return polygon(edge, 3);
  };
  p.shine(flame(), 4);
  drawHead(p.pen(head, unit), p.look, -1.7f);
}

/// A rolling wheel.
void wheel(const Paint& p) {
  const float radius = p.radius * .84f;
  Shape spokes = disc(p.centre, radius * .26f);
  for (float i = 0; i < 4; ++i) {
    // Each line spans the whole wheel, so four make eight spokes 45 degrees apart. At 11.25
    // degrees a frame the picture repeats after four frames.
    const float degrees = 45 * i + p.turn(11.25f);
    spokes = spokes | line({onCircle(p.centre, radius * .9f, degrees), onCircle(p.centre, radius * .9f, degrees + 180)},
                           radius * .14f);
  }
  p.d.fill(disc(p.centre, radius), faded(p.light.trail, .3f));
  p.shine(border(disc(p.centre, radius), radius * .2f) | spokes);
}

/// An opening flower of light on the ground.
void lotus(const Paint& p) {
  const Point foot{p.centre.x, 2};
  const float opens = p.frame == 0 ? .8f : p.odd() ? 1 : .94f;
  // A petal is the overlap of two discs. With radius .62 and offset .37 of the length, it is about
  // as long as length and half as wide, and starts at the foot. The angle is scaled by opens too,
  // so an outer petal leans 62.4 degrees on frame 0 and 78 when fully open.
  const auto petal = [&](float degrees) {
    const float length = opens * (2 * p.half.height - 10), round = length * .62f, side = length * .37f;
    const Point middle = onCircle(foot, length / 2, degrees * opens);
    return disc(onCircle(middle, side, degrees * opens + 90), round) &
           disc(onCircle(middle, side, degrees * opens - 90), round);
  };
  // Outer petals come first, so the upright one ends up in front.
  for (const float degrees : {-78.f, 78.f, -52.f, 52.f, -26.f, 26.f, 0.f}) {
    const Shape shape = petal(degrees);
    p.d.glow(shape, faded(p.light.glow, .3f), 4);
    p.d.fill(shape, faded(p.light.trail, .4f));
    p.d.fill(border(shape, 2), p.light.core);
  }
}

/// An explosion in the air.
void blast(const Paint& p) {
  const float reach = p.radius * (.62f + .12f * static_cast<float>(std::min(p.frame, 3)));
  // The hole grows with the frame, from nothing at frame 0 to .6 of reach at frame 3. At frame 5
  // it would be as wide as reach itself.
  p.shine(polygon(around(p.centre, reach, 14, reach * .6f, p.turn(9)), 1) -
          disc(p.centre, reach * .2f * static_cast<float>(p.frame)));
}

/// A flying knife.
void knife(const Paint& p) {
  const float y = p.centre.y, thick = p.half.height * .36f, hilt = p.half.width * 1.3f;
  p.d.fill(polygon({{hilt, y + thick}, {2 * p.half.width - (p.odd() ? 2.f : 8.f), y}, {hilt, y - thick}}),
           faded(p.light.trail, .7f));
  p.d.solid(polygon({{2, y}, {hilt * .5f, y + thick}, {hilt, y + thick}, {hilt, y - thick}, {hilt * .5f, y - thick}}),
            {.top = p.look.shaft.first, .bottom = p.look.shaft.second, .bevel = 1, .outlineWidth = .7f});
  p.d.solid(box({hilt - 1, y - thick * 1.7f, 3, thick * 3.4f}, 1),
            {.top = kGoldLight, .bottom = kGoldDark, .bevel = .6f, .outlineWidth = .5f});
}

/// A cut from above.
void slash(const Paint& p) {
  // The overlap of two large discs is a thin lens, twice radius - apart wide: .24 of half the
  // height on odd frames, .48 on even ones.
  const float radius = p.half.width * 1.6f, apart = radius - (p.odd() ? .12f : .24f) * p.half.height;
  p.shine(disc(onCircle(p.centre, apart, 50), radius) & disc(onCircle(p.centre, apart, 230), radius));
}

/// A wave of sand along the ground.
void gust(const Paint& p) {
  const Color sand(0xe8c888, .8f);
  for (float i = 0; i < 3; ++i) {
    // part runs from 0 to 1 and wraps. Four frames add .332, about the third between two waves, so
    // each wave then stands where the next one was. Waves shrink as they move right, and the
    // centre's height of radius + 3 keeps them on the ground.
    const float part = std::fmod(i / 3 + static_cast<float>(p.frame) * .083f, 1.f),
                radius = std::min(p.half.height, p.half.width * .62f) * (.9f - .4f * part);
    const Point at{(.32f + .5f * part) * 2 * p.half.width, radius + 3};
    const Shape wave = crescent(at, radius, radius * .36f, 60 - 20 * part);
    p.d.fill(wave, sand);
    p.shine(crescent(at, radius * .8f, radius * .22f, 75), 3);
  }
  for (float i = 0; i < 9; ++i) {  // grains of sand
    // Fixed steps and fmod scatter the grains without random numbers, so a frame comes out the
    // same every time.
    const float x = std::fmod(i * .37f + static_cast<float>(p.frame) * .11f, 1.f),
                y = std::fmod(i * .61f + x * .2f, 1.f);
    p.d.fill(disc({4 + x * (2 * p.half.width - 8), 4 + y * (2 * p.half.height - 8)}, 1.3f + std::fmod(i, 2.f)), sand);
  }
}

// Keys are the captions that pictures use, so renaming one leaves its pictures without a brush. A
// new brush needs an entry here.
const std::map<std::string_view, void (*)(const Paint&)> kBrushes{
    {"wheel", wheel},   {"lotus", lotus}, {"blast", blast},         {"orb", orb},
    {"sickle", sickle}, {"whirl", whirl}, {"burst", burst},         {"aura", aura},
    {"beam", beam},     {"blade", blade}, {"whirlwind", whirlwind}, {"spikes", spikes},
    {"spirit", spirit}, {"knife", knife}, {"slash", slash},         {"gust", gust}};

}  // namespace

// Returns false with nothing drawn when no brush has the caption. The Paint lives only for this
// call, so a brush must not keep a reference to it.
bool paintHeroBullet(Drawing& d, const PictureEntry& wanted) {
  const auto brush = kBrushes.find(wanted.caption);
  if (brush == kBrushes.end()) return false;
  brush->second({d, lookOf(wanted), wanted.number()});
  return true;
}

}  // namespace art
