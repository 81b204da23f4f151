/*
 * Paints items from a short text of looks. Thing parses the text into a shape name, two colours
 * and an outfit's sign, then finds a drawing function in kShapes or falls back to a symbol. The
 * functions paint in layers through a ThingPen, so parts put later cover earlier ones. paintThing
 * sets the result on the ground of a picture, paintLyingThing draws it alone, and lookOfThing
 * returns just the colours and sign. Malformed looks throw a runtime_error.
 */
#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/thing_pen.h"

// The items of players, drawn around (0, 0) in a disc of radius 1.

namespace art {
namespace {

using Draw = void (*)(const ThingPen& pen, const ThingLook& own);

constexpr ThingLook kGolden{kGoldLight, kGoldDark}, kCord{0xe0523a, 0x8c1d12}, kHandle{0xb9763c, kWoodDark};

// Uses just the two colours; a crest in look isn't drawn here, so callers add it by adorn or
// own.crest.
void put(const ThingPen& pen, const Shape& shape, const ThingLook& look) { pen.put(shape, look.light, look.dark); }

/// Draws a part in the outfit's style; for plain items it is just golden.
void adorn(const ThingPen& part, const ThingLook& own, const Shape& plain) {
  own.crest ? own.crest(part) : put(part, plain, kGolden);
}

// --- Weapons

ThingPen lying(const ThingPen& pen) { return pen.at({}, 1, 45); }
Shape shaft(float from, float to, float width = .2f) { return line({{0, from}, {0, to}}, width); }

void staff(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1.05f, 1.05f, .3f), own);
  // Turning comes before moving, so (0, .88) is counted along the turned axis and the caps land at
  // opposite ends. A plain cap is .9 * .46 = .41 wide, against .3 for the shaft.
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
  if (own.crest) own.crest(lying(pen).at({0, .82f}, .42f));
}

void spade(const ThingPen& pen, const ThingLook& own) {
  put(lying(pen), shaft(-1, .4f), kHandle);
  // The second disc, moved up by .4, hollows out the top: the blade is .5 thick at the bottom,
  // from y = -.16 to .34. A crest fills the hollow.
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
  // Tips lean to the right and spread: bases at x = -.42, 0 and .42 lead to tips at -.25, .3 and
  // .85. The band is put afterwards and hides the bases.
  for (const float side : {-1.f, 0.f, 1.f})
    put(pen, polygon({{.42f * side - .13f, -.3f}, {.42f * side + .13f, -.3f}, {.55f * side + .3f, 1}}, .03f), own);
  put(pen, box({-.68f, -.72f, 1.36f, .48f}, .14f), kCord);
  if (own.crest) own.crest(pen.at({0, -.46f}, .56f));
}

// --- Clothes

/// Draws the sign of the outfit on the chest and both shoulders.
void badges(const ThingPen& pen, const ThingLook& own, Point shoulder) {
  if (!own.crest) return;
  for (const float side : {-1.f, 1.f}) own.crest(pen.at({shoulder.x * side, shoulder.y}, .34f, 25 * side));
  own.crest(pen.at({0, .16f}, .34f));
}

void coat(const ThingPen& pen, const ThingLook& own) {
  // Only the left half is outlined, and mirrored adds the other. The outline runs on to x = .5,
  // past the axis, so no edge shows in the middle; its slope from (.5, 0) to (-.3, .8) crosses x =
  // 0 at about y = .5, the bottom of the neckline.
  put(pen,
      mirrored(
          polygon({{.5f, 0}, {-.3f, .8f}, {-.95f, .35f}, {-.7f, -.1f}, {-.48f, .05f}, {-.58f, -.85f}, {.5f, -.85f}},
                  .05f),
          0),
      own);
  put(pen, box({-.55f, -.42f, 1.1f, .2f}, .05f), kGolden);
  badges(pen, own, {.72f, .42f});
}

/// A coat with plates on the shoulders and below the belt.
void heavyCoat(const ThingPen& pen, const ThingLook& own) {
  // The middle plate is last, so it lies over the side plates, which it overlaps by .1. The chest
  // then covers the tops of the three.
  for (const float x : {-.44f, .44f, 0.f}) put(pen, box({x - .27f, -1, .54f, .7f}, .08f), own);
  put(pen, box({-.55f, -.45f, 1.1f, 1.1f}, .16f), own);
  for (const float side : {-1.f, 1.f}) put(pen, ellipse({.68f * side, .42f}, .36f, .4f), own);
  put(pen, box({-.6f, -.48f, 1.2f, .2f}, .05f), kGolden);
  badges(pen, own, {.84f, .68f});
}

/// A robe with wide sleeves, down to the ground.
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

/// A vest with a sash.
void vest(const ThingPen& pen, const ThingLook& own) {
  // The short reach past the axis makes a deeper neckline than the coat's: the slope crosses x = 0
  // at about y = .3.
  put(pen,
      mirrored(polygon({{.2f, -.09f}, {-.28f, .85f}, {-.62f, .7f}, {-.5f, .2f}, {-.6f, -.62f}, {.2f, -.62f}}, .05f), 0),
      own);
  put(pen, line({{.3f, -.4f}, {.45f, -.95f}}, .18f) | box({-.64f, -.55f, 1.28f, .24f}, .08f), kCord);
  badges(pen, own, {.56f, .66f});
}

/// A coat with a fur collar, and a strap for the quiver.
void huntingCoat(const ThingPen& pen, const ThingLook& own) {
  // Passes the colours without the crest, so coat draws no badges. Strap and fur go over the coat
  // first, and the badges follow at the end, where nothing hides them.
  coat(pen, {own.light, own.dark});
  put(pen, line({{-.42f, .55f}, {.5f, -.6f}}, .14f), kHandle);
  // From the outside inwards, so the middle tuft lies on top. Tufts at x = .45 sit at y = .755,
  // the middle one at .62, which bends the collar around the neck.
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
  // A crest replaces the ring, so own's colours don't show on such a pendant.
  if (own.crest) return own.crest(pen.at({0, -.04f}, .68f));
  pen.put(disc({}, .6f) - disc({}, .2f), own.light, own.dark, .4f);
}

void ball(const ThingPen& pen, const ThingLook& own) { pen.put(disc({}, .75f), own.light, own.dark, .6f); }

/// A pill with a symbol of its effect.
void pill(const ThingPen& pen, const ThingLook& own) {
  pen.put(disc({}, .88f), own.light, own.dark, .4f);
  if (own.crest) own.crest(pen.at({0, -.02f}, .54f));
}

void twoPills(const ThingPen& pen, const ThingLook& own) {
  for (const Point at : {Point{-.42f, -.25f}, Point{.42f, .25f}}) pen.put(disc(at, .46f), own.light, own.dark, .5f);
}

void pills(const ThingPen& pen, const ThingLook& own) {
  // The upper pill overlaps the lower two slightly, as its centre is .77 away and the radii add up
  // to .8; it is put last to lie on top.
  for (const Point at : {Point{-.42f, -.3f}, Point{.42f, -.3f}, Point{0, .35f}})
    pen.put(disc(at, .4f), own.light, own.dark, .5f);
}

/// Dried strips of meat, tied together.
void jerky(const ThingPen& pen, const ThingLook& own) {
  for (const float turn : {-24.f, 22.f, 0.f})
    pen.at({0, -.1f}, 1, turn).put(box({-.18f, -.8f, .36f, 1.7f}, .14f), own.light, own.dark);
  put(pen, box({-.36f, -.42f, .72f, .2f}, .06f), kCord);
}

void haunch(const ThingPen& pen, const ThingLook& own) {
  const ThingPen across = pen.at({}, 1, 45);
  across.put(line({{0, -.95f}, {0, 0}}, .22f) | disc({-.15f, -.98f}, .17f) | disc({.15f, -.98f}, .17f), 0xfff8e8,
             0xc8b48c);
  across.put(ellipse({0, .3f}, .62f, .72f), own.light, own.dark, .4f);
}

void gourd(const ThingPen& pen, const ThingLook& own) {
  put(pen, box({-.12f, .72f, .24f, .3f}, .05f), kHandle);
  pen.put(disc({0, .42f}, .38f) | disc({0, -.32f}, .62f), own.light, own.dark, .5f);
  put(pen, box({-.34f, .06f, .68f, .15f}, .06f), kCord);
}

void flask(const ThingPen& pen, const ThingLook& own) {
  // The neck, put next, covers the stopper from y = .5 to .62, so it seems to be stuck in.
  pen.put(box({-.17f, .5f, .34f, .42f}, .06f), 0xb9763c, kWoodDark);
  pen.put(disc({0, -.22f}, .66f) | box({-.22f, .2f, .44f, .42f}, .04f), own.light, own.dark, .55f);
}

void bowl(const ThingPen& pen, const ThingLook& own) {
  // The box ends at y = .2, the ellipse's centre, and keeps just its lower half. The content is a
  // flat ellipse on this rim.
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
  // Glow is drawn on the picture itself, so it takes the pen's centre and radius in picture units
  // rather than shapes of the unit disc.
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
  // Five hairs, from -40 to 40 degrees; these steps are exact in float, so the last one isn't
  // lost. Each turns about its root at y = -.7, and the band covers the roots.
  for (float turn = -40; turn <= 40; turn += 20) {
    const Shape hair = ellipse({0, .15f}, .13f, .78f);
    pen.put(moved(turned(hair, {0, -.7f}, turn), {0, -.05f}), own.light, own.dark);
  }
  pen.put(box({-.3f, -.72f, .6f, .24f}, .08f), kCord.light, kCord.dark);
}

void bamboo(const ThingPen& pen, const ThingLook& own) {
  // Pieces .6 long start every .65, which leaves gaps of .05 for the joints. They turn about the
  // same origin and so stay in one line.
  for (const float foot : {-.95f, -.3f, .35f})
    pen.put(turned(box({-.27f, foot, .54f, .6f}, .08f), {}, -35), own.light, own.dark);
}

/// A twig with leaves and blossoms.
void twig(const ThingPen& pen, const ThingLook& own) {
  pen.put(line({{-.8f, -.85f}, {-.15f, -.1f}, {.7f, .85f}}, .15f) | line({{-.15f, -.1f}, {-.5f, .7f}}, .12f), 0xc8a47c,
          0x6a4630);
  for (const Point at : {Point{.1f, .55f}, Point{.72f, .3f}, Point{-.75f, .25f}, Point{.25f, -.35f}}) {
    pen.put(turned(ellipse(at, .34f, .17f), at, at.x * 60), 0x9ccf8a, 0x35705a);
    pen.put(disc(at + Point{.02f, .12f}, .15f), own.light, own.dark);
  }
}

/// The stone of a peach.
void kernel(const ThingPen& pen, const ThingLook& own) {
  pen.put(ellipse({0, -.1f}, .62f, .72f) | polygon({{-.4f, .35f}, {.4f, .35f}, {0, .95f}}, .05f), own.light, own.dark);
  // Grooves follow the bulge: the one for x = .3 runs through .18, .36 and .21 from top to bottom.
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
    // half is both the height of the ellipse's centre and its radius, so the feather's root is at
    // the origin, about which it turns; the move then brings the roots to (-.62, -.72). From first
    // to last the length falls from 1.64 to .92 and the angle goes from -8 to -84.
    const float step = static_cast<float>(feather), half = .82f - .09f * step;
    pen.put(moved(turned(ellipse({0, half}, .2f, half), {}, -8 - 19 * step), {-.62f, -.72f}), own.light, own.dark);
  }
  pen.put(disc({-.56f, -.6f}, .27f), mix(own.light, 0xffffff, .4f), own.light);
}

/// A string of beads, for pieces of karma. Each piece of a path has a different number of beads.
template <int count>
void beads(const ThingPen& pen, const ThingLook& own) {
  // Beads shrink when there are more than six: six stand .62 apart, wide enough for a diameter of
  // .6, but eight are only .47 apart and get .48. The count is a template argument because Draw
  // has no parameter for it.
  for (const Point at : around({0, -.05f}, .62f, count))
    pen.put(disc(at, count > 6 ? .24f : .3f), own.light, own.dark, .5f);
  pen.put(line({{0, .62f}, {0, .95f}}, .12f), kCord.light, kCord.dark);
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
  // Draws on the picture directly, hence the offsets times radius. The pen's turn has no effect,
  // and the highlight stays at the upper left.
  pen.d.glow(disc(pen.centre, pen.radius * .45f), own.dark, pen.radius * .6f);
  pen.d.fill(disc(pen.centre, pen.radius * .5f), own.light, own.dark);
  pen.d.fill(disc(pen.centre + Point{-.1f, .12f} * pen.radius, pen.radius * .24f), Color(0xffffff, .95f));
}

/// One of the eight trigrams: three lines, each whole or broken, from bottom to top.
template <int broken>
void diagram(const ThingPen& pen, const ThingLook& own) {
  put(pen, disc({}, .95f) - disc({}, .78f), own);
  for (int bar = 0; bar < 3; ++bar) {
    const float y = .38f * static_cast<float>(bar) - .49f;
    const Shape whole = box({-.52f, y, 1.04f, .22f}, .04f);
    // Bit number bar of broken decides: 5 is binary 101, so the bottom and top lines are split and
    // the middle one is whole. The cutter is taller than the line, .42 against .22, so it goes
    // right through.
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

// Maps the shape names used in looks to drawing functions. Names must be unique; the search in
// Thing doesn't stop at a match, so a repeated name would take the later entry. A name given here
// also hides a symbol of the same name.
constexpr struct {
  std::string_view word;
  Draw draw;
} kShapes[] = {{"ball", ball},
               {"bamboo", bamboo},
               {"beads3", beads<3>},
               {"beads4", beads<4>},
               {"beads5", beads<5>},
               {"beads6", beads<6>},
               {"beads7", beads<7>},
               {"beads8", beads<8>},
               {"book", book},
               {"bowl", bowl},
               {"charm", charm},
               {"claws", claws},
               {"coat", coat},
               {"diagram0", diagram<0>},
               {"diagram1", diagram<1>},
               {"diagram2", diagram<2>},
               {"diagram3", diagram<3>},
               {"diagram4", diagram<4>},
               {"diagram5", diagram<5>},
               {"diagram6", diagram<6>},
               {"diagram7", diagram<7>},
               {"drop", drop},
               {"drum", drum},
               {"dust", dust},
               {"fang", fang},
               {"flame", flame},
               {"flask", flask},
               {"gem", gem},
               {"gourd", gourd},
               {"hammer", hammer},
               {"haunch", haunch},
               {"heavy_coat", heavyCoat},
               {"hunting_coat", huntingCoat},
               {"jerky", jerky},
               {"kernel", kernel},
               {"key", key},
               {"orb", orb},
               {"ore", ore},
               {"peach", peach},
               {"pendant", pendant},
               {"pill", pill},
               {"pills", pills},
               {"pills2", twoPills},
               {"ringed_staff", ringedStaff},
               {"robe", robe},
               {"sabre", sabre},
               {"scroll", scroll},
               {"shard", shard},
               {"shield", shield},
               {"spade", spade},
               {"staff", staff},
               {"tuft", tuft},
               {"twig", twig},
               {"vest", vest},
               {"wing", wing}};

/// An item, drawn from its looks: "SHAPE LIGHT DARK", then the crest of its outfit if it has one. After a "/" follow
/// the looks of the item that a scroll teaches to make. An unknown shape is a symbol.
class Thing {
 public:
  // Splits off the part from the first "/" on, with the slash. Without one, find returns npos, and
  // min turns it into the text's size; substr then gives an empty string instead of throwing.
  explicit Thing(const std::string& looks) : taught_(looks.substr(std::min(looks.find('/'), looks.size()))) {
    std::istringstream words(looks.substr(0, looks.size() - taught_.size()));
    uint32_t light = 0, dark = 0;
    std::string shape, crest;
    // hex stays set for both numbers, so colours are read as hexadecimal digits, for example
    // ff8000.
    if (!(words >> shape >> std::hex >> light >> dark)) throw std::runtime_error(looks + ": must be SHAPE LIGHT DARK");
    words >> crest;
    look = {light, dark, findCrest(crest)};
    for (const auto& one : kShapes)
      if (one.word == shape) draw_ = one.draw;
    // symbol is asked only if the table has no such shape; an empty result means that the name is
    // unknown to both.
    if (!draw_ && !(sign_ = symbol(shape, {}, 1))) throw std::runtime_error(looks + ": there is no shape " + shape);
  }
  void draw(const ThingPen& pen) const {
    draw_ ? draw_(pen, look) : put(pen, sign_, look);
    // The looks after the slash make a second Thing, drawn on top at .6 of the size. It is parsed
    // only now, so an error in it throws while drawing; another slash in it would nest one more,
    // at .36.
    if (!taught_.empty()) Thing(taught_.substr(1)).draw(pen.at({}, .6f));
  }

  ThingLook look;

 private:
  std::string taught_;
  Draw draw_ = nullptr;
  Shape sign_;
};

}  // namespace

void paintThing(Drawing& d, const PictureEntry& wanted) {
  // Items without looks keep their caption; for the others paintItem gets a copy without it, and
  // the item is drawn over the result.
  if (wanted.looks.empty()) return paintItem(d, wanted);
  PictureEntry ground = wanted;
  ground.caption.clear();
  paintItem(d, ground);
  Thing(wanted.looks).draw({d, d.centre(), d.size().height * .34f});
}

void paintLyingThing(Drawing& d, const PictureEntry& wanted) {
  const std::string& looks = wanted.subject.empty() ? wanted.caption : wanted.looks;
  if (looks.empty()) return paintItem(d, wanted);
  const bool flickers = wanted.has("bul_") || wanted.has("magic_500012_cast") || wanted.has("magic_500012_launch");
  // The size grows by .09 with each number, so frames differ: number 1 gives .83 and 3 gives 1.01
  // of the radius. Other pictures keep a steady .92.
  const float size = flickers ? .74f + .09f * static_cast<float>(wanted.number()) : .92f;
  Thing(looks).draw({d, d.centre(), d.radius() * size});
}

// Builds the whole Thing, so an unknown shape throws here too, even though only the look is
// wanted.
ThingLook lookOfThing(const std::string& looks) { return Thing(looks).look; }

}  // namespace art
