/*
 * Draws small emblems and finds them by word. The emblems are written in units of the pen's radius
 * around a centre at zero, so that the same points serve any size. ThingPen turns, scales and
 * moves each shape into the picture and hands it to the Drawing with a common material.
 * findCrest() looks a word up in the table and returns the function, which the caller then runs
 * with a pen of its own.
 */
#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "tools/contentpack/art/brushes/palette.h"
#include "tools/contentpack/art/thing_pen.h"

namespace art {

// A shape is a function from a point to a distance. The point is divided by the radius and the
// result multiplied by it, so distances come out in the picture's measure: with radius 20, a point
// 10 from the centre of a unit disc is asked for at .5, and -.5 becomes -10. The radius must not
// be zero.
Shape ThingPen::placed(const Shape& shape) const {
  const Shape upright = turn == 0 ? shape : turned(shape, {}, turn);
  // The radius is copied as size because a plain capture would hold the pen itself, and at()
  // returns pens that may be gone before the shape is used.
  return moved([=, size = radius](Point p) { return upright(p / size) * size; }, centre);
}

// The bevel grows with the radius up to 8, where it reaches 1.6, so that small emblems keep a flat
// middle. The outline stays .8 wide at any radius, since placed() has already scaled the
// distances.
void ThingPen::put(const Shape& shape, Color light, Color dark, float gloss) const {
  d.solid(placed(shape), {.top = light,
                          .bottom = dark,
                          .bevel = std::min(1.6f, .2f * radius),
                          .light = .55f,
                          .gloss = gloss,
                          .outline = mix(dark, kShadow, .7f),
                          .outlineWidth = .8f,
                          .shadow = .45f});
}

// Nested pens add up: place and size count in this pen's radius, and turned is added to its turn.
// From radius 20, the place {0, .5} with size .5 lies 10 from the centre and has radius 10.
ThingPen ThingPen::at(Point place, float size, float turned) const {
  const float far = std::hypot(place.x, place.y);
  // With x before y, the angle starts at straight up and grows to the right: {1, 0} gives 90. An
  // empty place gives 0 and stays at the centre.
  const float degrees = std::atan2(place.x, place.y) * 180 / static_cast<float>(M_PI);
  return {d, onCircle(centre, far * radius, degrees + turn), radius * size, turn + turned};
}

namespace {

/// A leaf that is pointed at both ends.
Shape leaf(float halfWidth, float halfHeight) {
  // Chosen so that both circles pass through the tips at the top and foot. For .62 by 1 the radius
  // is about 1.12 and the centres lie .5 to each side. The half width must be above zero.
  const float radius = (halfWidth * halfWidth + halfHeight * halfHeight) / (2 * halfWidth), away = radius - halfWidth;
  return disc({-away, 0}, radius) & disc({away, 0}, radius);
}

void broadLeaf(const ThingPen& pen) {
  pen.put(leaf(.62f, 1), 0xb4dc6e, 0x4a7a28);
  pen.put(line({{0, -1}, {0, .6f}}, .1f), 0x4a7a28, 0x35591c);
}

void bambooLeaves(const ThingPen& pen) {
  // The leaves turn about a point just above their lower tips, which makes a fan. The upright one
  // comes last and covers the other two where they meet.
  for (const float turn : {-62.f, 62.f, 0.f})
    pen.at({}, 1, turn).put(moved(leaf(.24f, .62f), {0, .42f}), 0xc6ec7c, 0x3f7a26);
}

void cloudlet(const ThingPen& pen) {
  // The box ends at -.56, level with the two outer discs, and fills the gaps between them, which
  // gives the cloud a flat foot.
  pen.put(disc({-.52f, -.12f}, .44f) | disc({.05f, .22f}, .58f) | disc({.58f, -.14f}, .42f) |
              box({-.8f, -.56f, 1.64f, .5f}, .24f),
          0xffffff, 0x8fb8e8);
  pen.put(line(arc({.05f, .12f}, .26f, -150, 110), .12f), 0x6a9cd8, 0x4a7ab8);
}

void iceAndFire(const ThingPen& pen) {
  pen.put(polygon({{-.08f, -.95f}, {-.85f, -.35f}, {-.6f, .95f}, {-.08f, .2f}}, .03f), 0xe8fbff, 0x5fa8dc);
  pen.put(polygon({{.08f, -.95f}, {.08f, .2f}, {.38f, 1}, {.55f, .25f}, {.85f, .4f}, {.75f, -.5f}}, .06f), 0xffc25a,
          0xd8341a);
}

void bolt(const ThingPen& pen) {
  pen.put(polygon({{.35f, 1}, {-.62f, -.12f}, {-.1f, -.12f}, {-.35f, -1}, {.62f, .24f}, {.1f, .24f}}, .03f), 0xfff6a0,
          0xe8a01c);
}

void brokenBlade(const ThingPen& pen) {
  pen.put(polygon({{0, 1.05f}, {.42f, .45f}, {.42f, -.5f}, {.14f, -.25f}, {-.06f, -.8f}, {-.42f, -.4f}, {-.42f, .45f}},
                  .03f),
          0xf2f6f8, 0x66788c);
  pen.put(line({{0, .7f}, {0, -.2f}}, .1f), 0x8a9aac, 0x5a6a7c);
}

void meteor(const ThingPen& pen) {
  pen.put(polygon(around({}, 1, 6, .58f), .05f), 0xb8ccec, 0x2a3860);
  pen.put(disc({}, .36f), 0xffd27a, 0xd8501a, .4f);
}

void crescent(const ThingPen& pen) {
  // The second disc is cut out off centre, so it breaks through the rim at the upper right and
  // leaves the opposite side about .68 thick.
  pen.put(disc({}, .95f) - disc({.42f, .26f}, .76f), 0xfffbe0, 0xc8b45a);
  for (const Point petal : around({.36f, .2f}, .2f, 4)) pen.put(disc(petal, .18f), 0xffe08a, 0xd89a2c);
}

void sun(const ThingPen& pen) {
  pen.put(polygon(around({}, 1.05f, 8, .6f), .02f), 0xfff6b8, 0xd88a18);
  pen.put(disc({}, .42f), 0xff8a5a, 0xb02a1a, .5f);
}

void hornedSkull(const ThingPen& pen) {
  // The horns are painted before the skull, which hides their roots. Multiplying x by side mirrors
  // the points.
  for (const float side : {-1.f, 1.f})
    pen.put(
        polygon({{.25f * side, .25f}, {.62f * side, .3f}, {.95f * side, 1}, {.8f * side, -.02f}, {.4f * side, -.2f}},
                .04f),
        0x9a3a34, 0x2c0a1c);
  pen.put(disc({0, .02f}, .58f) | box({-.32f, -.9f, .64f, .6f}, .1f), 0xfff4dc, 0xb09a80);
  for (const float side : {-1.f, 1.f}) pen.put(disc({.24f * side, 0}, .16f), 0xc8281a, 0x5a0a0a);
}

void taiji(const ThingPen& pen) {
  // The right half of the disc, with a half-size disc added above and one taken away below, gives
  // the curved border. The point {-.2, .4} is therefore dark and {.2, -.4} light.
  const Shape dark = ((disc({}, .8f) & box({0, -1, 1, 2})) | disc({0, .4f}, .4f)) - disc({0, -.4f}, .4f);
  pen.put(disc({}, 1), 0xfff0ae, 0xa8701c);
  // The inner parts use fill() instead of put(), so they get no bevel, outline or shadow of their
  // own and meet without a seam line.
  pen.d.fill(pen.placed(disc({}, .8f)), 0xffffff, 0xd8d0f0);
  pen.d.fill(pen.placed(dark | disc({0, -.4f}, .14f)), 0x5a2a8c, 0x1c0a34);
  pen.d.fill(pen.placed(disc({0, .4f}, .14f)), 0xffffff);
}

void tongues(const ThingPen& pen) {
  pen.put(
      polygon({{-.6f, -.6f}, {-.75f, .3f}, {-.3f, 0}, {0, 1.05f}, {.32f, .1f}, {.75f, .5f}, {.6f, -.6f}, {0, -.95f}},
              .08f),
      0xffd25a, 0xd8301a);
}

void coil(const ThingPen& pen) {
  std::vector<Point> path;
  // The radius grows from .12 to .92 over 560 degrees. That is about .51 for each full turn, so
  // the line of width .26 leaves a gap between its windings.
  for (float turn = 0; turn <= 560; turn += 20) path.push_back(onCircle({}, .12f + turn / 700, turn));
  pen.put(line(path, .26f), 0xffe08a, 0xa8501c);
}

void waves(const ThingPen& pen) {
  for (const float y : {.42f, -.42f})
    pen.put(line({{-.9f, y - .2f}, {-.5f, y + .25f}, {0, y - .2f}, {.5f, y + .25f}, {.9f, y - .2f}}, .3f), 0xd8f2ff,
            0x2f6ae8);
}

void pagoda(const ThingPen& pen) {
  // From the lowest roof up, so each covers the tip of the one below. The half width shrinks from
  // about 1.03 to .75 on the way.
  for (const float y : {-.7f, -.15f, .4f})
    pen.put(polygon({{-.85f + .25f * y, y - .12f}, {.85f - .25f * y, y - .12f}, {0, y + .55f}}, .04f), 0xfff0ae,
            0x9c4ac8);
}

void star(const ThingPen& pen) { pen.put(polygon(around({}, 1.05f, 5, .45f), .03f), 0xfffce0, 0x6a7ae0, .3f); }

void sunset(const ThingPen& pen) {
  // The box keeps just what lies above zero, the half disc over the horizon.
  pen.put(disc({0, .05f}, .62f) & box({-1, 0, 2, 1}), 0xffd27a, 0xe0503a);
  for (const float y : {-.12f, -.5f})
    pen.put(box({-.9f - .6f * y, y - .12f, 1.8f + 1.2f * y, .26f}, .12f), 0xe8c0ff, 0x7a34b8);
}

void amber(const ThingPen& pen) {
  pen.put(disc({0, -.25f}, .68f) | polygon({{0, 1}, {-.58f, .1f}, {.58f, .1f}}, .03f), 0xffdc7a, 0xb0601a, .5f);
  pen.put(ellipse({0, -.25f}, .14f, .32f), 0x7c3a10, 0x4a2008);
}

void scales(const ThingPen& pen) {
  // From the lowest row up, so that the upper scales overlap the lower ones.
  for (const Point at : {Point{-.4f, -.5f}, Point{.4f, -.5f}, Point{0, 0}, Point{-.4f, .5f}, Point{.4f, .5f}})
    pen.put(disc(at, .42f), 0xf4f8fc, 0x7a8ca0);
}

void rings(const ThingPen& pen) {
  for (const Point at : {Point{-.45f, -.35f}, Point{.45f, -.35f}, Point{0, .4f}})
    pen.put(border(disc(at, .5f), .17f), 0xe6ecf2, 0x5a6674);
}

void lattice(const ThingPen& pen) {
  for (const float turn : {45.f, -45.f})
    for (const float x : {-.4f, .4f}) pen.at({}, 1, turn).put(line({{x, -.75f}, {x, .75f}}, .2f), 0xe6dc8a, 0x8a7a2c);
}

constexpr struct {
  std::string_view word;
  Crest draw;
} kCrests[] = {{"cloudlet", cloudlet},
               {"ice_and_fire", iceAndFire},
               {"bolt", bolt},
               {"broken_blade", brokenBlade},
               {"meteor", meteor},
               {"crescent", crescent},
               {"sun", sun},
               {"horned_skull", hornedSkull},
               {"taiji", taiji},
               {"tongues", tongues},
               {"coil", coil},
               {"waves", waves},
               {"pagoda", pagoda},
               {"star", star},
               {"sunset", sunset},
               {"amber", amber},
               {"scales", scales},
               {"rings", rings},
               {"lattice", lattice},
               {"bamboo_leaves", bambooLeaves},
               {"broad_leaf", broadLeaf}};

}  // namespace

// An empty word means no crest and gives a null pointer, which the caller must check before the
// call. An unknown word throws, so a misspelt one can't pass as a missing crest.
Crest findCrest(std::string_view word) {
  for (const auto& one : kCrests)
    if (one.word == word) return one.draw;
  if (!word.empty()) throw std::runtime_error("there is no crest " + std::string(word));
  return nullptr;
}

}  // namespace art
