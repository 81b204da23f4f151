#include <cmath>

#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/thing_pen.h"

// What a player carries, each drawn as itself: around (0, 0), within a disc of radius 1.

namespace art {
namespace {

using Draw = void (*)(const ThingPen& pen, const ThingLook& own);

constexpr ThingLook kGolden{kGoldLight, kGoldDark}, kCord{0xe0523a, 0x8c1d12}, kHandle{0xb9763c, kWoodDark};

void put(const ThingPen& pen, const Shape& shape, const ThingLook& look) { pen.put(shape, look.light, look.dark); }

/// A part that shows whose it is; of plain things it is only golden.
void adorn(const ThingPen& part, const ThingLook& own, const Shape& plain) {
  own.crest ? own.crest(part) : put(part, plain, kGolden);
}

// --- Weapons lie across the slot

ThingPen lying(const ThingPen& pen) { return pen.at({}, 1, 45); }
Shape shaft(float from, float to, float width = .2f) { return line({{0, from}, {0, to}}, width); }

void staff(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1.05f, 1.05f, .3f), own);
  for (const float end : {180.f, 0.f}) adorn(lying(pen).at({}, 1, end).at({0, .88f}, .46f), own, shaft(-.4f, .4f, .9f));
}

void ringedStaff(const ThingPen& pen, const ThingLook& own) {
  const auto ring = [](Point at, float radius) { return border(disc(at, radius), .13f); };
  put(lying(pen), shaft(-1.1f, .5f), own);
  for (const float side : {-1.f, 1.f}) put(lying(pen), ring({.5f * side, .36f}, .2f), kGolden);
  adorn(lying(pen).at({0, .68f}, own.crest ? .5f : 1), own, ring({}, .42f));
}

void hammer(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1.1f, .6f), kHandle);
  put(lying(pen), box({-.66f, .3f, 1.32f, .66f}, .12f), own);
}

void rake(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1.1f, .6f), kHandle);
  for (const float x : {-.75f, -.38f, .38f, .75f})
    put(lying(pen), polygon({{x - .1f, .5f}, {x + .1f, .5f}, {x, 1}}, .03f), own);
  put(lying(pen), box({-.88f, .34f, 1.76f, .24f}, .08f), own);
  adorn(lying(pen).at({0, .55f}, .44f), own, disc({}, .4f));
}

void spade(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1, .4f), kHandle);
  put(lying(pen), disc({0, .5f}, .66f) - disc({0, .9f}, .56f), own);
  if (own.crest) own.crest(lying(pen).at({0, .78f}, .42f));
}

void sabre(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), polygon({{-.14f, -.3f}, {.14f, -.3f}, {.38f, .6f}, {.26f, 1.1f}, {-.2f, .75f}, {-.26f, .2f}}, .05f),
      own);
  put(lying(pen), shaft(-.95f, -.4f, .22f), kCord);
  put(lying(pen), box({-.32f, -.42f, .64f, .16f}, .05f), kGolden);
}

void claws(const ThingPen& pen, const ThingLook& own) {
  for (const float side : {-1.f, 0.f, 1.f})
    put(pen, polygon({{.42f * side - .13f, -.3f}, {.42f * side + .13f, -.3f}, {.55f * side + .3f, 1}}, .03f), own);
  put(pen, box({-.68f, -.72f, 1.36f, .48f}, .14f), kCord);
  if (own.crest) own.crest(pen.at({0, -.46f}, .56f));
}

// --- What is worn, by its cut

/// On the breast and both shoulders
void badges(const ThingPen& pen, const ThingLook& own, Point shoulder) {
  if (!own.crest) return;
  for (const float side : {-1.f, 1.f}) own.crest(pen.at({shoulder.x * side, shoulder.y}, .34f, 25 * side));
  own.crest(pen.at({0, .16f}, .34f));
}

void coat(const ThingPen& pen, const ThingLook& own) {
  put(pen,
      mirrored(
          polygon({{.5f, 0}, {-.3f, .8f}, {-.95f, .35f}, {-.7f, -.1f}, {-.48f, .05f}, {-.58f, -.85f}, {.5f, -.85f}},
                  .05f),
          0),
      own);
  put(pen, box({-.55f, -.42f, 1.1f, .2f}, .05f), kGolden);
  badges(pen, own, {.72f, .42f});
}

/// With plates on its shoulders and below its belt
void heavyCoat(const ThingPen& pen, const ThingLook& own) {
  for (const float x : {-.44f, .44f, 0.f}) put(pen, box({x - .27f, -1, .54f, .7f}, .08f), own);
  put(pen, box({-.55f, -.45f, 1.1f, 1.1f}, .16f), own);
  for (const float side : {-1.f, 1.f}) put(pen, ellipse({.68f * side, .42f}, .36f, .4f), own);
  put(pen, box({-.6f, -.48f, 1.2f, .2f}, .05f), kGolden);
  badges(pen, own, {.84f, .68f});
}

/// With wide sleeves, down to the ground
void robe(const ThingPen& pen, const ThingLook& own) {
  put(pen,
      mirrored(polygon({{.4f, .12f},
                        {-.28f, .85f},
                        {-.6f, .65f},
                        {-1.02f, -.3f},
                        {-.62f, -.42f},
                        {-.42f, .1f},
                        {-.66f, -1},
                        {.4f, -1}},
                       .05f),
               0),
      own);
  put(pen, line({{-.26f, .78f}, {.1f, .3f}}, .12f) | line({{.26f, .78f}, {-.1f, .3f}}, .12f), kGolden);
  put(pen, box({-.5f, -.3f, 1, .14f}, .05f), kCord);
  own.crest ? badges(pen, own, {.76f, -.1f}) : put(pen, polygon(around({0, .05f}, .2f, 5)), kGolden);
}

/// Without sleeves, with a sash
void vest(const ThingPen& pen, const ThingLook& own) {
  put(pen,
      mirrored(polygon({{.2f, -.09f}, {-.28f, .85f}, {-.62f, .7f}, {-.5f, .2f}, {-.6f, -.62f}, {.2f, -.62f}}, .05f), 0),
      own);
  put(pen, line({{.3f, -.4f}, {.45f, -.95f}}, .18f) | box({-.64f, -.55f, 1.28f, .24f}, .08f), kCord);
  badges(pen, own, {.56f, .66f});
}

/// With fur round its neck, and a strap for the quiver
void huntingCoat(const ThingPen& pen, const ThingLook& own) {
  coat(pen, {own.light, own.dark});
  put(pen, line({{-.42f, .55f}, {.5f, -.6f}}, .14f), kHandle);
  for (const float x : {-.45f, .45f, -.22f, .22f, 0.f})
    pen.put(disc({x, .62f + std::abs(x) * .3f}, .2f), 0xfff4dc, 0xa8906c);
  badges(pen, own, {.84f, .3f});
}

void charm(const ThingPen& pen, const ThingLook& own) {
  put(pen, line({{0, .95f}, {0, .6f}}, .12f), kGolden);
  put(pen, polygon({{-.5f, .35f}, {-.3f, .65f}, {.3f, .65f}, {.5f, .35f}, {.5f, -.85f}, {-.5f, -.85f}}, .06f), own);
  adorn(pen.at({0, -.16f}, own.crest ? .72f : .46f), own, border(disc({}, .56f), .26f));
}

void shield(const ThingPen& pen, const ThingLook& own) {
  pen.put(polygon({{-.78f, .6f}, {0, .85f}, {.78f, .6f}, {.7f, -.3f}, {0, -.95f}, {-.7f, -.3f}}, .12f), own.light,
          own.dark, .3f);
  put(pen, border(polygon(around({0, .02f}, .5f, 6)), .15f), kGolden);
}

void pendant(const ThingPen& pen, const ThingLook& own) {
  put(pen, line({{-.3f, .95f}, {0, .5f}, {.3f, .95f}}, .1f) | line({{0, -.5f}, {0, -1}}, .2f), kCord);
  if (own.crest) return own.crest(pen.at({0, -.04f}, .68f));
  pen.put(disc({}, .6f) - disc({}, .2f), own.light, own.dark, .4f);
}

void ball(const ThingPen& pen, const ThingLook& own) { pen.put(disc({}, .75f), own.light, own.dark, .6f); }

void pills(const ThingPen& pen, const ThingLook& own) {
  for (const Point at : {Point{-.42f, -.3f}, Point{.42f, -.3f}, Point{0, .35f}})
    pen.put(disc(at, .4f), own.light, own.dark, .5f);
}

void flask(const ThingPen& pen, const ThingLook& own) {
  pen.put(box({-.17f, .5f, .34f, .42f}, .06f), 0xb9763c, kWoodDark);
  pen.put(disc({0, -.22f}, .66f) | box({-.22f, .2f, .44f, .42f}, .04f), own.light, own.dark, .55f);
}

void bowl(const ThingPen& pen, const ThingLook& own) {
  pen.put((ellipse({0, .2f}, .9f, .95f) & box({-1, -1, 2, 1.2f})) | box({-.35f, -.9f, .7f, .25f}, .05f), 0xe8dcc0,
          0x8d7550);
  pen.put(ellipse({0, .2f}, .88f, .24f), own.light, own.dark);
}

void ore(const ThingPen& pen, const ThingLook& own) {
  pen.put(polygon({{-.9f, -.6f}, {-.7f, .05f}, {-.2f, .3f}, {.1f, -.1f}, {.05f, -.7f}}, .04f),
          mix(own.light, own.dark, .4f), own.dark);
  pen.put(polygon({{-.25f, -.75f}, {-.3f, .1f}, {.15f, .75f}, {.7f, .35f}, {.9f, -.35f}, {.55f, -.78f}}, .04f),
          own.light, own.dark);
  pen.put(polygon({{.1f, .5f}, {.45f, .25f}, {.2f, -.1f}, {-.05f, .1f}}, .02f), mix(own.light, 0xffffff, .55f),
          own.light);
}

void gem(const ThingPen& pen, const ThingLook& own) {
  pen.put(polygon({{-.5f, .7f}, {.5f, .7f}, {.9f, .2f}, {0, -.85f}, {-.9f, .2f}}, .03f), own.light, own.dark, .3f);
  pen.put(polygon({{-.28f, .5f}, {.28f, .5f}, {.45f, .2f}, {0, -.35f}, {-.45f, .2f}}, .02f),
          mix(own.light, 0xffffff, .5f), own.light);
}

void drop(const ThingPen& pen, const ThingLook& own) {
  pen.put(disc({0, -.25f}, .58f) | polygon({{0, .95f}, {-.5f, .02f}, {.5f, .02f}}, .03f), own.light, own.dark, .5f);
}

void flame(const ThingPen& pen, const ThingLook& own) {
  const Shape tongue = polygon(
      {{-.55f, -.45f}, {-.5f, .1f}, {-.1f, .45f}, {.05f, .95f}, {.5f, .2f}, {.58f, -.4f}, {.1f, -.85f}, {-.3f, -.8f}},
      .08f);
  pen.d.glow(disc(pen.centre, pen.radius * .5f), own.light, pen.radius * .5f);
  pen.put(tongue, own.light, own.dark, .3f);
  pen.put(ellipse({0, -.35f}, .24f, .34f), 0xffffff, own.light);
}

void peach(const ThingPen& pen, const ThingLook& own) {
  pen.put(ellipse({.42f, .62f}, .4f, .17f), 0x9ad05a, 0x3f7a26);
  pen.put(disc({-.22f, -.12f}, .62f) | disc({.22f, -.12f}, .62f) | polygon({{-.5f, .2f}, {.5f, .2f}, {0, .72f}}, .05f),
          own.light, own.dark, .4f);
}

void tuft(const ThingPen& pen, const ThingLook& own) {
  for (float turn = -40; turn <= 40; turn += 20) {
    const Shape hair = ellipse({0, .15f}, .13f, .78f);
    pen.put(moved(turned(hair, {0, -.7f}, turn), {0, -.05f}), own.light, own.dark);
  }
  pen.put(box({-.3f, -.72f, .6f, .24f}, .08f), kCord.light, kCord.dark);
}

void bamboo(const ThingPen& pen, const ThingLook& own) {
  for (const float foot : {-.95f, -.3f, .35f})
    pen.put(turned(box({-.27f, foot, .54f, .6f}, .08f), {}, -35), own.light, own.dark);
}

/// With blossoms in pairs
void twig(const ThingPen& pen, const ThingLook& own) {
  pen.put(line({{-.8f, -.85f}, {-.15f, -.1f}, {.7f, .85f}}, .15f) | line({{-.15f, -.1f}, {-.5f, .7f}}, .12f), 0xc8a47c,
          0x6a4630);
  for (const Point at : {Point{.1f, .55f}, Point{.72f, .3f}, Point{-.75f, .25f}, Point{.25f, -.35f}}) {
    pen.put(turned(ellipse(at, .34f, .17f), at, at.x * 60), 0x9ccf8a, 0x35705a);
    pen.put(disc(at + Point{.02f, .12f}, .15f), own.light, own.dark);
  }
}

/// Of a peach, with its furrows
void kernel(const ThingPen& pen, const ThingLook& own) {
  pen.put(ellipse({0, -.1f}, .62f, .72f) | polygon({{-.4f, .35f}, {.4f, .35f}, {0, .95f}}, .05f), own.light, own.dark);
  for (const float x : {-.3f, 0.f, .3f})
    pen.put(line({{x * .6f, .5f}, {x * 1.2f, 0}, {x * .7f, -.55f}}, .07f), own.dark, own.dark);
}

void fang(const ThingPen& pen, const ThingLook& own) {
  pen.put(polygon({{-.45f, .75f}, {.45f, .75f}, {.4f, .1f}, {.1f, -.5f}, {-.35f, -.9f}, {-.2f, -.3f}}, .06f), own.light,
          own.dark);
}

void shard(const ThingPen& pen, const ThingLook& own) {
  pen.put(polygon({{-.15f, .9f}, {.6f, .35f}, {.35f, -.8f}, {-.45f, -.5f}, {-.6f, .2f}}, .03f), own.light, own.dark,
          .3f);
  pen.put(polygon({{-.15f, .9f}, {.05f, .1f}, {-.6f, .2f}}, .02f), mix(own.light, 0xffffff, .5f), own.light);
  pen.put(polygon({{.7f, -.25f}, {.92f, -.5f}, {.66f, -.85f}, {.52f, -.55f}}, .02f), own.light, own.dark);
}

void scroll(const ThingPen& pen, const ThingLook& own) {
  pen.put(box({-.62f, -.7f, 1.24f, 1.4f}, .03f), 0xf6e8c4, 0xd0b27c);
  for (const float line : {.32f, 0.f, -.32f}) pen.put(box({-.4f, line - .05f, .8f, .1f}, .03f), own.dark, own.dark);
  for (const float end : {.72f, -.72f}) pen.put(box({-.85f, end - .14f, 1.7f, .28f}, .12f), own.light, own.dark);
}

void wing(const ThingPen& pen, const ThingLook& own) {
  for (int feather = 0; feather < 5; ++feather) {
    const float step = static_cast<float>(feather), half = .82f - .09f * step;
    pen.put(moved(turned(ellipse({0, half}, .2f, half), {}, -8 - 19 * step), {-.62f, -.72f}), own.light, own.dark);
  }
  pen.put(disc({-.56f, -.6f}, .27f), mix(own.light, 0xffffff, .4f), own.light);
}

/// One more in each of the six pieces of a path
template <int count>
void beads(const ThingPen& pen, const ThingLook& own) {
  for (const Point at : around({0, -.05f}, .62f, count))
    pen.put(disc(at, count > 6 ? .24f : .3f), own.light, own.dark, .5f);
  pen.put(line({{0, .62f}, {0, .95f}}, .12f), kCord.light, kCord.dark);
}

/// Coiled up, with a loop at its end
void rope(const ThingPen& pen, const ThingLook& own) {
  for (const float y : {-.55f, -.25f, .05f}) put(pen, border(ellipse({-.1f, y}, .78f, .36f), .2f), own);
  put(pen, border(ellipse({.45f, .62f}, .38f, .3f), .17f), own);
  put(pen, disc({.12f, .42f}, .16f), kGolden);
}

void drum(const ThingPen& pen, const ThingLook& own) {
  put(pen, box({-.82f, -.5f, 1.64f, .95f}, .2f) | ellipse({0, -.5f}, .82f, .32f), own);
  for (const float x : {-.55f, 0.f, .55f}) put(pen, disc({x, -.35f - .2f * (1 - std::abs(x))}, .1f), kGolden);
  pen.put(ellipse({0, .45f}, .84f, .34f), 0xfff4dc, 0xd0b27c);
  put(pen, border(ellipse({0, .45f}, .84f, .34f), .1f), kGolden);
}

void dust(const ThingPen& pen, const ThingLook& own) {
  pen.put(ellipse({0, -.5f}, .85f, .32f) | polygon({{-.8f, -.5f}, {0, .45f}, {.8f, -.5f}}, .1f), own.light, own.dark);
  for (const Point at : {Point{-.55f, .35f}, Point{.5f, .5f}, Point{0, .85f}})
    pen.put(disc(at, .1f), mix(own.light, 0xffffff, .6f), own.light);
}

void orb(const ThingPen& pen, const ThingLook& own) {
  pen.d.glow(disc(pen.centre, pen.radius * .45f), own.dark, pen.radius * .6f);
  pen.d.fill(disc(pen.centre, pen.radius * .5f), own.light, own.dark);
  pen.d.fill(disc(pen.centre + Point{-.1f, .12f} * pen.radius, pen.radius * .24f), Colour(0xffffff, .95f));
}

/// One of the eight diagrams: three bars, each whole or broken, from below.
template <int broken>
void diagram(const ThingPen& pen, const ThingLook& own) {
  put(pen, disc({}, .95f) - disc({}, .78f), own);
  for (int bar = 0; bar < 3; ++bar) {
    const float y = .38f * static_cast<float>(bar) - .49f;
    const Shape whole = box({-.52f, y, 1.04f, .22f}, .04f);
    put(pen, broken >> bar & 1 ? whole - box({-.12f, y - .1f, .24f, .42f}) : whole, own);
  }
}

void book(const ThingPen& pen, const ThingLook& own) {
  put(pen, box({-.6f, -.88f, 1.3f, 1.7f}, .06f), {0xfffbe8, 0xb09a70});
  put(pen, box({-.72f, -.82f, 1.3f, 1.7f}, .06f), own);
  put(pen, box({-.3f, -.1f, .64f, .8f}, .05f), {0xfff4d0, 0xd8b878});
  for (const float y : {-.6f, -.2f, .2f, .6f}) put(pen, line({{-.72f, y}, {-.52f, y}}, .08f), kGolden);
}

void key(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1, .3f), own);
  for (const float tooth : {-.85f, -.5f}) put(lying(pen), box({0, tooth - .1f, .45f, .2f}, .04f), own);
  put(lying(pen), border(disc({0, .6f}, .4f), .2f), own);
}

/// By a word in its name: the first row that fits.
constexpr struct Thing {
  std::string_view word;
  Draw draw;  // null: the sign of that name
  ThingLook look;
  const char* sign = nullptr;
} kThings[] = {
    {"红光", orb, {0xffa08c, 0xe02438}},
    {"蓝光", orb, {0xa8d4ff, 0x2f6ae8}},
    {"魂光", orb, {0xe6ccff, 0x8a44f0}},
    {"金光", orb, {0xfff0ae, 0xf08a18}},
    {"图谱", scroll, {0xe0523a, 0x8c1d12}},
    {"诏令", scroll, {0xffe08a, 0xb8641a}},
    {"生命碎片", shard, {0xff8f8f, 0xb02030}},
    {"防御碎片", shard, {0x9fdc8a, 0x2f7a3c}},
    {"魔法碎片", shard, {0x9ac4ff, 0x2b56c0}},
    {"攻击碎片", shard, {0xffb866, 0xb4561a}},
    {"残念碎片", shard, {0xffe27a, 0xb08a14}},
    {"生命启灵珠", ball, {0xff9a9a, 0xb02030}},
    {"魔法启灵珠", ball, {0x9ac4ff, 0x2b56c0}},
    {"攻击启灵珠", ball, {0xffb866, 0xb4561a}},
    {"防御启灵珠", ball, {0x9fdc8a, 0x2f7a3c}},
    {"暴击启灵珠", ball, {0xffe27a, 0xb08a14}},
    {"闪避启灵珠", ball, {0x9ff0e4, 0x1f8a8a}},
    {"魔抗启灵珠", ball, {0xcdb0ff, 0x6034b8}},
    {"狂暴启灵珠", ball, {0xff7ac0, 0x8c1450}},
    {"虚灵道业力·子", beads<3>, {0xcdb0ff, 0x4a2a96}},
    {"虚灵道业力·丑", beads<4>, {0xcdb0ff, 0x4a2a96}},
    {"虚灵道业力·寅", beads<5>, {0xcdb0ff, 0x4a2a96}},
    {"虚灵道业力·卯", beads<6>, {0xcdb0ff, 0x4a2a96}},
    {"虚灵道业力·辰", beads<7>, {0xcdb0ff, 0x4a2a96}},
    {"虚灵道业力·巳", beads<8>, {0xcdb0ff, 0x4a2a96}},
    {"天道业力·子", beads<3>, {0xffe9b0, 0xb87a1c}},
    {"天道业力·丑", beads<4>, {0xffe9b0, 0xb87a1c}},
    {"天道业力·寅", beads<5>, {0xffe9b0, 0xb87a1c}},
    {"天道业力·卯", beads<6>, {0xffe9b0, 0xb87a1c}},
    {"天道业力·辰", beads<7>, {0xffe9b0, 0xb87a1c}},
    {"天道业力·巳", beads<8>, {0xffe9b0, 0xb87a1c}},
    {"朴玉灵核", ball, {0xd6f5d0, 0x4f9a78}},
    {"灵核", ball, {0xffc29a, 0xb0442a}},
    {"翼", wing, {0x9fe6d8, 0x2a7a86}},
    {"雷神时装", robe, {0xc8b4ff, 0x5a3ab0}},
    {"火云时装", robe, {0xffa05a, 0xb02a14}},
    {"飞羽时装", robe, {0xd8f0ff, 0x5f8fc9}},
    {"噬魂时装", robe, {0x8a7a9c, 0x2c1f3c}},
    {"冰霜时装", robe, {0xd0f4ff, 0x4aa0c8}},
    {"时装", robe, {0xc9c2b0, 0x6e6650}},
    // What pets wear, eat and learn from
    {"乾卦", diagram<0>, {0xffe08a, 0xa8701c}},
    {"巽卦", diagram<1>, {0xb4ecc0, 0x2f7a4c}},
    {"离卦", diagram<2>, {0xffa05a, 0xb02a14}},
    {"艮卦", diagram<3>, {0xe0c8a0, 0x7a5430}},
    {"兑卦", diagram<4>, {0xd0e8ff, 0x4f7ac0}},
    {"坎卦", diagram<5>, {0x8fb4ff, 0x24469c}},
    {"震卦", diagram<6>, {0xd8c0ff, 0x5a34a8}},
    {"坤卦", diagram<7>, {0xffd89a, 0x8c5a1c}},
    {"赤血涅槃", pills, {0xff7a7a, 0xa01f2a}},
    {"碧海涅槃", pills, {0x9ac4ff, 0x2b56c0}},
    {"虎力涅槃", pills, {0xffc05a, 0xb4561a}},
    {"玄龟涅槃", pills, {0x9fdc8a, 0x2f7a3c}},
    {"慧心涅槃", pills, {0xffb0dc, 0x9c2a86}},
    {"通灵涅槃", pills, {0xcdb0ff, 0x6034b8}},
    {"锻骨涅槃", pills, {0xe6ecf2, 0x6a7684}},
    {"反震技能书", book, {0xffe27a, 0xb08a14}},
    {"回春技能书", book, {0x9fdc8a, 0x2f7a3c}},
    {"灵雷技能书", book, {0xc8b4ff, 0x5a3ab0}},
    {"怒吼技能书", book, {0xff8a4a, 0x8c1d12}},
    {"荆棘技能书", book, {0xc07a9c, 0x5c1f44}},
    {"追风技能书", book, {0xb4ecf4, 0x2a86a0}},
    {"琉璃石", gem, {0xffb0dc, 0x9c2a86}},
    {"闪避石", gem, {0x9ff0c8, 0x1f8a5a}},
    {"渡劫石", ore, {0xc79bf2, 0x4a1f86}},
    {"仙尘", dust, {0xd8f2ff, 0x5f8fc9}},
    {"龙鳞", shield, {0x8fd0b4, 0x1f5e4c}},
    {"凤羽", tuft, {0xff9a5a, 0xb02a2a}},
    {"赤焰棍", staff, {0xff8a4a, 0x8c1d12}},
    {"擎天神棒", staff, {0xffe9a0, 0x9c4ac8}},
    {"擎天棒", staff, {0xd8b4ff, 0x4a2a96}},
    {"银鳞甲", coat, {0xe8f0f8, 0x7a8ca0}},
    {"金丝甲", coat, {0xffe08a, 0xa8701c}},
    {"玄龙圣甲", coat, {0xffe9a0, 0x5a2a96}},
    {"玄龙甲", coat, {0x7a8cc8, 0x1d2250}},
    {"琥珀佩", pendant, {0xffcf6a, 0xb0601a}},
    {"紫霞佩", pendant, {0xe0b0ff, 0x7a34b8}},
    {"星辰圣佩", pendant, {0xfff4c0, 0x5a4ad0}},
    {"星辰佩", pendant, {0x9ab0ff, 0x2a2f86}},
    {"葫芦", nullptr, {0xf0705a, 0x8c1d12}, "magic_weapon"},
    {"玉净瓶", flask, {0xd8f6ea, 0x4fa08a}},
    {"缚灵索", rope, {0xffd98a, 0xa8601a}},
    {"兽皮鼓", drum, {0xd88a4a, 0x6b3415}},
    {"龙吟鼓", drum, {0x5fb8a0, 0x1f5e4c}},
    {"龟甲盾", shield, {0x9cc95a, 0x3f6e25}},
    {"荆棘盾", shield, {0xc79bf2, 0x5a2aa0}},
    {"飞剑", nullptr, {0xe6ecf2, 0x5f86c9}, "attack"},
    {"聚灵幡", nullptr, {0x9ad8ff, 0x2f5fc0}, "guild"},
    {"灵弹", orb, {0xd8f2ff, 0x3f8fe8}},
    {"枣木棍", staff, {0xc98549, 0x6b3415}},
    {"青竹棍", staff, {0x9cc95a, 0x3f6e25}},
    {"棍", staff, {0xa9b2bd, 0x444c58}},
    {"盘龙棒", staff, {0xe0523a, 0x7c1a14}},
    {"棒", staff, {0x5f86c9, 0x1d2f66}},
    {"禅杖", ringedStaff, {0xc98549, 0x6b3415}},
    {"杖", ringedStaff, {0xf2cc5e, 0x7a5414}},
    {"石头锤", hammer, {0xb8ad9c, 0x5e554a}},
    {"锤", hammer, {0xa9b2bd, 0x444c58}},
    {"月牙铲", spade, {0xd6ecff, 0x5f86a8}},
    {"铲", spade, {0xb2ac9c, 0x5c554a}},
    {"耙", rake, {0xa9b2bd, 0x444c58}},
    {"猎户刀", sabre, {0xb8bcc2, 0x565c66}},
    {"刀", sabre, {0xbfe6f2, 0x2f7890}},
    {"竹爪", claws, {0xb4dc6e, 0x4a7a28}},
    {"爪", claws, {0xe6ecf2, 0x6a7684}},
    {"藤甲", coat, {0xb5b257, 0x5a5a1f}},
    {"道袍", robe, {0xe8d8a8, 0x8a6a3c}},
    {"短打", vest, {0xd88a6a, 0x7c3424}},
    {"猎装", huntingCoat, {0x9cb878, 0x46602c}},
    {"厚竹甲", heavyCoat, {0x9cc95a, 0x3f6e25}},
    {"厚麻衣", heavyCoat, {0xd8c8a0, 0x7a6440}},
    {"重甲", heavyCoat, {0xc3ccd6, 0x4b5563}},
    {"甲", coat, {0xc3ccd6, 0x4b5563}},
    {"衣", coat, {0x8fb3d9, 0x3a5a86}},
    {"护佑符", charm, {0x6fa8f0, 0x1f3f96}},
    {"幸运符", charm, {0xffcf5a, 0xa8601a}},
    {"符", charm, {0xe0523a, 0x8c1d12}},
    {"玉佩", pendant, {0xa6ecc0, 0x2f8f5d}},
    {"佩", pendant, {0xb4e4f4, 0x3a78a8}},
    {"坠", pendant, {0xd8c8ff, 0x5a48a8}},
    {"珠", ball, {0xcfeaff, 0x3f78c4}},
    {"孟婆汤", bowl, {0x7fa3a8, 0x2c4a52}},
    {"丹砂", dust, {0xff7a5a, 0xa01f2a}},
    {"丹", pills, {0xf0803c, 0x8a2a10}},
    {"小瓶经验", flask, {0x8fe07a, 0x2a7a2c}},
    {"大瓶经验", flask, {0xc79bf2, 0x5a2aa0}},
    {"仙气", flask, {0x9fe6f0, 0x2a86a0}},
    {"青铜矿", ore, {0x7fc0a0, 0x2d5e4c}},
    {"寒铁矿", ore, {0xa9c4de, 0x3e5876}},
    {"玄金矿", ore, {0xf2cc5e, 0x7a5414}},
    {"强化石", gem, {0x8fd0ff, 0x2356a8}},
    {"攻击石", gem, {0xff9a7a, 0xa8281f}},
    {"防御石", gem, {0xd8c08a, 0x6e5024}},
    {"生命石", gem, {0xa8f08a, 0x2f8a3a}},
    {"魔力石", gem, {0xa0b0ff, 0x3438a8}},
    {"暴击石", gem, {0xffe07a, 0xb8641a}},
    {"眼泪", drop, {0xcfeaff, 0x3f78c4}},
    {"甘露", drop, {0x9fb8ff, 0x2f48b0}},
    {"蟠桃", peach, {0xffb6a0, 0xd8463c}},
    {"剑屑", shard, {0xe6eef4, 0x66788c}},
    {"骨粉", dust, {0xfffbe8, 0xb09a70}},
    {"天铁", ore, {0x9cf0dc, 0x1f6e78}},
    {"猴毛", tuft, {0xf6cf6a, 0xa0641c}},
    {"竹节", bamboo, {0xb4dc6e, 0x4a7a28}},
    {"牛魔皮", tuft, {0xb07a5a, 0x4a2818}},
    {"牛魔角", fang, {0xe0e4ea, 0x5a6474}},
    {"牛魔鼻环", pendant, {0xffe08a, 0xa8641a}},
    {"狼牙", fang, {0xfffaf0, 0xb8a888}},
    {"寒冰", shard, {0xe6faff, 0x5fa8dc}},
    {"火晶", gem, {0xffc25a, 0xc9301a}},
    {"幽火", flame, {0xb4ffe4, 0x1f8a7a}},
    {"雷石", ore, {0xd8c8ff, 0x5a48a8}},
    {"钥匙", key, {0xffe08a, 0xa8641a}},
    {"乾坤袋", nullptr, {0x8fe0d0, 0x1f6e78}, "bag"},
    {"灵魂袋", nullptr, {0xc79bf2, 0x5a2aa0}, "bag"},
    {"灵魂", nullptr, {0xbfa0ff, 0x5030b0}, "spirit"},
    {"礼包", nullptr, {0xf0705a, 0x8c1d12}, "gift"},
    {"经验", nullptr, {0xfff0ae, 0xd88a18}, "star"},
    {"点券", nullptr, {0xfff0ae, 0xb87a1c}, "point"},
    {"仙魂币", nullptr, {0xd0e0f0, 0x58708c}, "point"},
    {"战功", nullptr, {0xe8ecf2, 0x76808e}, "attack"},
    {"贡献", nullptr, {0xfff0ae, 0xb87a1c}, "ingot"},
    {"繁荣", nullptr, {0xfff0ae, 0xd84a28}, "star"},
    {"神木令", pendant, {0xb8e08a, 0x4f6e2a}},
    {"神木", twig, {0xc8e89a, 0x7a5428}},
    {"改名卡", nullptr, {0xffe9b0, 0xb87a1c}, "pencil"},
    // What outfits are made of
    {"云羽", tuft, {0xffffff, 0x7fa6dc}},
    {"桃核", kernel, {0xd89a5a, 0x6b3415}},
    {"桂枝", twig, {0xfff0a0, 0xd89a2c}},
    {"玉屑", dust, {0xd6f5d0, 0x4f9a78}},
    {"狱铁", ore, {0xb07a86, 0x3c1a28}},
    {"器魂", orb, {0xffe0b0, 0xc0641c}},
    // What friends give each other
    {"一枝梅", twig, {0xffc0d0, 0xc83a5c}},
    {"同心结", pendant, {0xff8a6a, 0xb01f1f}},
    {"百花露", flask, {0xffc0e4, 0xa83a8c}},
};

std::optional<Thing> findThing(std::string_view name) {
  const auto isNamed = [&](const Thing& row) { return name.find(row.word) != name.npos; };
  const auto* at = std::find_if(std::begin(kThings), std::end(kThings), isNamed);
  if (at == std::end(kThings)) return std::nullopt;
  Thing thing = *at;
  if (const Outfit* outfit = outfitOf(name)) {
    const ThingLook own = thing.look;
    thing.look = outfit->look;
    if (!outfit->hasColours()) thing.look.light = own.light, thing.look.dark = own.dark;
  }
  return thing;
}

void drawThing(const ThingPen& pen, std::string_view name, const Thing& thing) {
  const ThingLook& look = thing.look;
  thing.draw ? thing.draw(pen, look) : put(pen, symbol(thing.sign, {}, 1), look);
  if (thing.draw != scroll) return;
  const std::string_view taught = name.substr(0, name.find(thing.word));
  if (const std::optional<Thing> product = findThing(taught)) drawThing(pen.at({}, .6f), taught, *product);
}

}  // namespace

void paintThing(Drawing& d, const Wanted& wanted) {
  const std::optional<Thing> thing = findThing(wanted.subject);
  if (!thing) return paintItem(d, wanted);
  Wanted ground = wanted;
  ground.caption.clear();
  paintItem(d, ground);
  drawThing({d, d.centre(), d.size().height * .34f}, wanted.subject, *thing);
}

void paintLyingThing(Drawing& d, const Wanted& wanted) {
  const std::string& name = wanted.subject.empty() ? wanted.caption : wanted.subject;
  const std::optional<Thing> thing = findThing(name);
  const bool flickers = wanted.has("bul_") || wanted.has("magic_500012_cast") || wanted.has("magic_500012_launch");
  const float size = flickers ? .74f + .09f * static_cast<float>(wanted.number()) : .92f;
  thing ? drawThing({d, d.centre(), d.radius() * size}, name, *thing) : paintItem(d, wanted);
}

std::optional<std::pair<Colour, Colour>> coloursOfThing(std::string_view name) {
  const std::optional<Thing> thing = findThing(name);
  if (!thing) return std::nullopt;
  return {{thing->look.light, thing->look.dark}};
}

}  // namespace art
