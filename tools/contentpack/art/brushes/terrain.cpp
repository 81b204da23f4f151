/*
 * Paints scenery: strips of ground, terraces, plants, small buildings, posts and pools. The
 * functions draw through a pen, relative to a foot point and in its units, and a scenery record
 * joins such a function with the size and foot of its picture. Painting creates the drawing, runs
 * the function, and then blends the finished pixels towards the colour of the air. Within a
 * function the order of calls matters, as later parts cover earlier ones. Fixed scenery is found
 * by a sign of one letter, while ground, terraces and posts are made to measure.
 */
#include "tools/contentpack/art/brushes/terrain.h"

#include <map>
#include <stdexcept>

namespace art {
namespace {

constexpr Color kGrassLight(0xb9e070), kGrass(0x6fae3e), kGrassDark(0x3f7a34);
constexpr Color kBlossomLight(0xffe3ea), kBlossom(0xf59ab4), kBlossomDark(0xc95f86);

// Draws three blades that spread from almost the same place. The more a blade leans, the lower its
// tip: with lean .6 it reaches 1 - .3 * .6 = .82 of the height. Only the blade that leans left is
// dark.
void tuft(const Pen& pen, float x, float y, float height, const Soil& soil = {}) {
  for (const float lean : {-.5f, .1f, .6f})
    pen.flat(pen.face({{x + lean * 4 - 1, y},
                       {x + lean * 4 + 1, y},
                       {x + lean * height, y + height * (1 - .3f * std::abs(lean))}},
                      .2f),
             lean < 0 ? soil.dark : soil.middle);
}

// Lays the bands over each other, from the full height to the dark lower edge, and then scatters
// details. The bands start 20 before the strip and end 20 after it, so their ends stay out of the
// picture.
void drawGround(const Pen& pen, float width, const Soil& soil) {
  pen.flat(pen.block(-20, -8, width + 40, 19, 0), soil.middle);
  pen.drawing.fill(pen.block(-20, 3, width + 40, 8, 0), soil.light, soil.middle);
  // A path along the ground
  pen.drawing.fill(pen.block(-20, -5, width + 40, 7.4f, 0), soil.path, soil.pathDark);
  pen.flat(pen.block(-20, -8, width + 40, 3, 0), soil.dark);
  for (int i = 0; i < 24; ++i) {
    const float x = scatter(i) * width, size = 1 + 1.6f * scatter(i, .37f);
    // pebbles that cross an edge are drawn at both edges: the strip can be repeated
    for (const float at : {x, x - width, x + width}) {
      pen.flat(pen.ellipse(at, -3.6f + 4.6f * scatter(i, .71f), size, size * .5f),
               i % 2 ? mix(soil.path, 0xffffff, .35f) : mix(soil.pathDark, kShadow, .2f));
      tuft(pen, at, 9.4f + scatter(i, .29f), 3 + 4 * scatter(i, .53f), soil);
      // The offset is the same for all three copies, so these details also continue across the
      // edges.
      if (i % 3 == 0) tuft(pen, at + 5, -8, 4 + 2 * scatter(i, .53f), soil);
      if (i % 5 == 0)
        pen.flat(pen.ellipse(at + 3, 5 + 3 * scatter(i, .43f), 1.3f, .9f), mix(soil.light, 0xffffff, .7f));
    }
  }
}

void drawTerrace(const Pen& pen, float width, const Soil& soil) {
  std::vector<Point> under{pen.at(0, 2)};
  const int steps = std::max(2, static_cast<int>(width / 10));
  for (int i = 0; i <= steps; ++i) {
    // `middle` rises from 0 at the ends to 1 halfway. Its root makes the underside drop quickly
    // and then flatten: for width 100, before the scatter, it is at -6 at the end, about -10 after
    // one step and -15 in the middle.
    const float part = static_cast<float>(i) / static_cast<float>(steps), middle = 1 - std::abs(2 * part - 1);
    under.push_back(pen.at(part * width, -6 - 9 * std::sqrt(middle) - 4 * scatter(i)));
  }
  under.push_back(pen.at(width, 2));
  pen.solid(polygon(under, 1.5f), soil.earth, soil.earthDark);
  for (int i = 0; i < steps; ++i)
    pen.solid(pen.ellipse((scatter(i) * .8f + .1f) * width, -7 - 4 * scatter(i, .37f), 2.6f, 1.7f),
              mix(soil.earth, 0xffffff, .4f), mix(soil.earth, soil.earthDark, .4f));
  std::vector<Point> top{pen.at(-2, 5), pen.at(width + 2, 5)};
  // Runs back from right to left, so that the outline does not cross itself. Odd points hang down
  // to -6.5 and even ones to -3, which makes the fringe of grass; both ends are even.
  for (int i = 2 * steps; i >= 0; --i)
    top.push_back(pen.at(-2 + (width + 4) * static_cast<float>(i) / static_cast<float>(2 * steps), i % 2 ? -6.5f : -3));
  pen.solid(polygon(top, 1.2f), soil.light, soil.dark);
  pen.drawing.fill(pen.block(2, -2, width - 4, 4, 2), soil.path, soil.pathDark);
  for (int i = 0; i < steps; ++i) tuft(pen, (scatter(i) * .9f + .05f) * width, 4, 3 + 3 * scatter(i, .37f), soil);
}

// Draws a crown in three layers: a dark-edged cloud, a lighter and smaller one, and single petals.
// The seed turns the six outer puffs by 20 degrees each time and chooses other scatter values for
// the petals, so neighbouring crowns differ.
void blossoms(const Pen& pen, float x, float y, float radius, int seed) {
  Shape cloud = pen.ellipse(x, y, radius, radius * .8f);
  for (int i = 0; i < 6; ++i) {
    const Point p = onCircle({x, y}, radius * .75f, 60 * static_cast<float>(i) + 20 * static_cast<float>(seed));
    cloud = cloud | pen.ellipse(p.x, p.y * 1.f, radius * .45f, radius * .4f);
  }
  pen.solid(cloud, kBlossom, kBlossomDark);
  // Shrinks the same cloud and moves it up and to the left, as if lit from there. The cloud is
  // already in the coordinates of the drawing, so these lengths need the factor pen.unit.
  pen.flat(moved(grown(cloud, -radius * .22f * pen.unit), Point{-1, 2.5f} * pen.unit),
           mix(kBlossom, kBlossomLight, .5f));
  for (int i = 0; i < 9; ++i) {
    // Steps of 137.5 degrees, the golden angle, keep successive petals from lining up in rows.
    const Point p = onCircle({x, y}, radius * 1.05f * scatter(i + seed), 137.5f * static_cast<float>(i));
    pen.flat(pen.ellipse(p.x, p.y, 1.7f, 1.4f), i % 3 ? kBlossomLight : Color(0xffffff));
  }
}

// The trunk comes first, so that the crowns hide the ends of its branches. The last argument of
// each crown is its seed.
void peachTree(const Pen& pen) {
  pen.solid(pen.face({{-9, -2},
                      {-5, 14},
                      {-7, 34},
                      {-20, 58},
                      {-16, 60},
                      {-3, 42},
                      {2, 66},
                      {6, 66},
                      {5, 40},
                      {20, 54},
                      {23, 51},
                      {7, 30},
                      {6, 12},
                      {11, -2}},
                     1.4f),
            0xa06a44, 0x54301c);
  pen.flat(pen.stroke({{-2, 2}, {0, 16}, {-1, 30}}, 1.2f), Color(0x3a2012, .5f));
  blossoms(pen, -26, 66, 17, 1);
  blossoms(pen, 28, 62, 16, 2);
  blossoms(pen, 2, 80, 22, 3);
  blossoms(pen, -8, 62, 13, 4);
}

void bush(const Pen& pen) {
  // The three ellipses are united before they are drawn, so they share one shading and no edges
  // show between them.
  pen.solid(pen.ellipse(-9, 5, 10, 8) | pen.ellipse(8, 6, 11, 9) | pen.ellipse(0, 10, 10, 9), kGrassLight, kGrassDark);
  for (int i = 0; i < 8; ++i)
    pen.flat(pen.ellipse(-14 + 28 * scatter(i), 4 + 11 * scatter(i, .37f), 1.8f, 1.6f),
             i % 2 ? kBlossomLight : kBlossom);
}

void rock(const Pen& pen) {
  pen.solid(pen.face({{-15, -3}, {-12, 9}, {-3, 17}, {6, 13}, {14, 4}, {15, -3}}, 2), 0xcfd4d6, 0x76808a);
  pen.flat(pen.face({{-9, 8}, {-3, 14}, {0, 12}, {-4, 5}}, 1), Color(0xffffff, .35f));
  pen.solid(pen.ellipse(-6, -1, 8, 3.4f), kGrassLight, kGrass);
}

void lantern(const Pen& pen) {
  pen.solid(pen.block(-9, -2, 18, 5, 1) | pen.block(-3, 2, 6, 16, .6f), 0xd3d3cc, 0x8a8f92);
  pen.solid(pen.block(-8, 17, 16, 3, .6f) | pen.block(-6, 19, 12, 10, .6f), 0xd3d3cc, 0x8a8f92);
  // The glow must come before the window, which then covers its middle. Its width is passed to the
  // drawing itself, hence the factor pen.unit.
  pen.drawing.glow(pen.block(-3, 21, 6, 6, 1), Color(0xffc14a, .8f), 5 * pen.unit);
  pen.flat(pen.block(-3, 21, 6, 6, 1), 0xfff0a8);
  pen.solid(pen.face({{-13, 29}, {-4, 36}, {0, 40}, {4, 36}, {13, 29}}, 1), 0xb9bcb8, 0x6d7478);
}

// A kite with its widest place at 40% of the length. `side` is at a right angle to the leaf and
// 14% of its length: a leaf of 15 is 2 * 2.1 = 4.2 wide, 6 from its start.
void leaf(const Pen& pen, Point from, float degrees, float length, Color colour) {
  const Point tip = onCircle(from, length, degrees), side = onCircle({}, length * .14f, degrees + 90);
  const Point middle = from + (tip - from) * .4f;
  pen.flat(pen.face({{from.x, from.y},
                     {middle.x + side.x, middle.y + side.y},
                     {tip.x, tip.y},
                     {middle.x - side.x, middle.y - side.y}},
                    .2f),
           colour);
}

void bamboo(const Pen& pen) {
  constexpr struct {
    float x, top, lean;
    bool isFar;
  } kStalks[] = {{-30, 150, -8, true},  {-8, 176, 5, true}, {22, 160, 9, true},
                 {-20, 178, -4, false}, {6, 148, 3, false}, {32, 172, 10, false}};
  for (const auto& [x, top, lean, isFar] : kStalks) drawBamboo(pen, x, top, lean, isFar);
  for (int i = 0; i < 7; ++i) tuft(pen, -38 + 13 * static_cast<float>(i), -2, 6 + 5 * scatter(i));
}

void fern(const Pen& pen) {
  for (int i = 0; i < 11; ++i) {
    // Eleven leaves from -75 to 75 degrees; the upright one is 19 long, the outermost ones 14.
    const float degrees = -75 + 15 * static_cast<float>(i);
    leaf(pen, {0, -1}, degrees, 19 - 5 * std::abs(degrees) / 75, i % 2 ? kGrassDark : kGrass);
  }
}

void pavilion(const Pen& pen) {
  pen.solid(pen.block(-30, -4, 60, 8, 1), 0xd3d3cc, 0x8a8f92);
  for (const float x : {-22.f, -8.f, 8.f, 22.f}) pen.solid(pen.block(x - 2, 3, 4, 30, .6f), 0xd65a44, 0x8c2a22);
  // The right half of the roof starts at -4, beyond the axis. The mirrored half overlaps it there,
  // so the union has no seam. The axis is given by pen.at, because the shape is already in the
  // coordinates of the drawing.
  const Shape half = pen.face({{-4, 33}, {30, 33}, {44, 40}, {36, 41}, {20, 48}, {8, 60}, {-4, 62}}, 1);
  pen.solid(half | flipped(half, pen.at(0, 0), true, false), 0x7cb0a0, 0x2f6460);
  pen.gold(pen.ellipse(0, 64, 3.4f, 4.4f));
}

void fence(const Pen& pen) {
  for (const float x : {-18.f, 0.f, 18.f}) pen.solid(pen.block(x - 2, -2, 4, 18, 1), kWoodLight, kWoodDark);
  for (const float y : {4.f, 11.f}) pen.solid(pen.block(-24, y, 48, 2.6f, .8f), kWoodLight, kWood);
}

}  // namespace

void drawBamboo(const Pen& pen, float x, float top, float lean, bool isFar) {
  const Color light = isFar ? 0x8fbf6a : 0xb9e07a, dark = isFar ? 0x3f7a4a : 0x4f9640;
  // Bends the stalk like a parabola: no shift at the foot, a quarter of the lean at half height,
  // and all of it at the top.
  const auto at = [&](float y) { return x + lean * y * y / (top * top); };
  constexpr float kStep = 22;
  for (float y = -2; y < top; y += kStep) {
    // A segment runs from y + 1 to y + 21 and the next one starts at y + 23, which marks the
    // joint. The last one is cut at the top.
    const float end = std::min(top, y + kStep - 1);
    pen.solid(pen.stroke({{at(y), y + 1}, {at(end), end}}, isFar ? 4.4f : 5.6f), light, dark);
  }
  // Leaves grow in nine groups between 42% and about 96% of the height, alternately left and
  // right. `side` also mirrors the angles; as 90 degrees is level, the leaves at 128 droop.
  for (int i = 0; i < 9; ++i) {
    const float y = top * (.42f + .068f * static_cast<float>(i)), side = i % 2 ? 1.f : -1.f;
    for (const float turn : {68.f, 98.f, 128.f})
      leaf(pen, {at(y) + side * 2, y}, side * (turn + 14 * scatter(i)), 15 + 7 * scatter(i, .37f),
           mix(light, dark, scatter(i, turn * .01f)));
  }
}

engine::Image paint(const Scenery& scenery) {
  Drawing drawing(scenery.size);
  scenery.draw({drawing, scenery.foot, scenery.unit, box(drawing.area())});
  engine::Image picture = drawing.finish();
  const float air[] = {scenery.air.r * 255, scenery.air.g * 255, scenery.air.b * 255};
  for (size_t i = 0; i < picture.pixels.size(); ++i)
    if (i % 4 < 3)
      picture.pixels[i] =
          static_cast<uint8_t>(std::lerp(static_cast<float>(picture.pixels[i]), air[i % 4], scenery.haze));
  return picture;
}

Scenery ground(const Soil& soil) {
  constexpr float kWidth = 320;
  // The function keeps its own copy of the soil, since it runs only when the scenery is painted,
  // perhaps after the argument is gone.
  return {{kWidth, 30}, {0, 8}, [=](const Pen& pen) { drawGround(pen, kWidth, soil); }};
}

Scenery terrace(float width, const Soil& soil) {
  return {{width + 10, 36}, {5, 22}, [=](const Pen& pen) { drawTerrace(pen, width, soil); }};
}

Scenery Scenery::inTheDistance(Color air) const {
  constexpr float kSmaller = .75f;
  Scenery far = *this;
  // Size, foot and unit must shrink together, or the picture would no longer fit its frame.
  // Scenery that is already hazier than .5 keeps its haze.
  far.size = size * kSmaller, far.foot = foot * kSmaller, far.unit = unit * kSmaller;
  far.haze = std::max(haze, .5f), far.air = air;
  return far;
}

Scenery post(float height, const Post& post) {
  constexpr float kFoot = 3;
  const float room = post.half + 4;
  return {{2 * room, height + kFoot}, {room, kFoot}, [=](const Pen& pen) {
            // Half the width of one shaft, not of the post. With post.half 12 and 3 shafts it is
            // 4, and the centres below are at -8, 0 and 8.
            const float half = post.half / static_cast<float>(post.shafts);
            // Builds the pieces from the top down, so a piece that does not fit ends up at the
            // foot. post.part must be positive, or the loop would not end.
            for (float top = height; top > 0; top -= post.part)
              for (int i = 0; i < post.shafts; ++i) {
                const float x = (static_cast<float>(2 * i + 1 - post.shafts)) * half;
                pen.solid(pen.block(x - half, top - post.part, 2 * half, post.part, post.corner), post.light,
                          post.dark);
                pen.flat(pen.block(x - half * .7f, top - post.part + 1, half * .4f, post.part - 2, .6f),
                         Color(0xffffff, .3f));
              }
            // A second pass, so that the rings lie across all shafts. A ring colour with alpha 0
            // means no rings.
            for (float top = height; top > 0 && post.ring.a > 0; top -= post.part)
              pen.solid(pen.block(-post.half - 1.6f, top - 2, 2 * post.half + 3.2f, 4, 1.2f), post.ring, post.ringDark);
          }};
}

void paintPool(Drawing& d, const PictureEntry& wanted, const Pool& pool) {
  const auto [width, height] = d.size();
  const bool active = wanted.has("_active");
  const Pen pen{d, {width / 2, height * .42f}, 1, box(d.area())};
  const float half = width / 2 - 3;
  pen.solid(pen.ellipse(0, 0, half, 8), pool.rim, pool.rimDark);
  d.fill(pen.ellipse(0, -.4f, half - 4, 6), pool.light, pool.dark);
  // Four pictures of the water. A step moves the scatter index by 3, so a glint takes the x that
  // the third one after it had before, and keeps its own height.
  const int step = wanted.number() % 4;
  for (int i = 0; i < 9; ++i) {
    const float x = (scatter(i + step * 3) - .5f) * 1.6f * half, y = 3.6f * (scatter(i, .37f) - .5f);
    const float long_ = (active ? 8.f : 5.f) + 3 * scatter(i, .71f);
    pen.flat(pen.stroke({{x - long_, y}, {x + long_, y}}, 1.2f), pool.glint);
  }
}

const Scenery& sceneryOf(char sign) {
  // Built at the first call and kept until the program ends, so the returned references stay
  // valid.
  static const std::map<char, Scenery> all = [] {
    std::map<char, Scenery> all = townHouses();
    // `insert` does not replace entries: a sign that the town houses already use would keep its
    // house.
    all.insert({{'T', {{104, 116}, {50, 4}, peachTree}},
                {'t', {{104, 116}, {50, 4}, peachTree, .55f}},
                {'h', {{92, 76}, {46, 5}, pavilion}},
                {'p', {{92, 76}, {46, 5}, pavilion, .5f}},
                {'B', {{132, 196}, {64, 4}, bamboo}},
                {'i', {{132, 196}, {64, 4}, bamboo, .6f}},
                {'v', {{44, 24}, {22, 3}, fern}},
                {'b', {{44, 26}, {22, 4}, bush}},
                {'r', {{34, 24}, {17, 4}, rock}},
                {'l', {{30, 46}, {15, 4}, lantern}},
                {'f', {{52, 22}, {26, 4}, fence}}});
    return all;
  }();
  const auto at = all.find(sign);
  if (at == all.end()) throw std::runtime_error(std::string("no scenery has the sign ") + sign);
  return at->second;
}

}  // namespace art
