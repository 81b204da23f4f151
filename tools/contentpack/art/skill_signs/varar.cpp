/*
 * Composes skill symbols, some from shared parts: mill uses spade, chase and swap use knife, and
 * flood uses wave. Parts that take a place and a size are drawn around the origin first, then
 * shrunk and moved by small. The last object registers functions under words of skill names, for
 * paintSkill to find.
 */
#include "tools/contentpack/art/skill_signs/sign.h"

namespace art {
namespace {

Shape crescent() { return disc({0, 0}, .8f) - disc({0, .42f}, .72f); }
Shape spade() {
  const Shape blade = disc({0, .5f}, .5f) - disc({0, .84f}, .46f);
  return blade | line({{0, .1f}, {0, -.7f}}, .17f) |
         polygon({{-.1f, -.6f}, {.1f, -.6f}, {.32f, -.98f}, {-.32f, -.98f}});
}
Shape mill() {
  // The second arc is the first one plus 180 degrees, so the two lie opposite each other; 385 is
  // 25 degrees past the full circle.
  return small(turned(spade(), {}, 50), .72f, {}) | line(arc({}, .9f, 95, 205), .16f) |
         line(arc({}, .9f, 275, 385), .16f);
}
Shape knife(Point at, float size) {
  const Shape upright = polygon({{-.17f, -.2f}, {0, .95f}, {.17f, -.2f}}, .02f) | box({-.36f, -.3f, .72f, .15f}, .05f) |
                        line({{0, -.3f}, {0, -.8f}}, .17f);
  return small(turned(upright, {}, 50), size, at);
}
Shape chase() { return knife({.25f, .2f}, .78f) | line(arc({.1f, .1f}, .98f, 165, 265), .15f); }
Shape doll() {
  const Shape body = line({{0, .1f}, {0, -.4f}}, .36f) | line({{-.6f, .05f}, {.6f, .05f}}, .2f) |
                     line({{-.34f, -.92f}, {0, -.35f}, {.34f, -.92f}}, .2f);
  return disc({0, .58f}, .34f) | body | line({{.3f, -.2f}, {.88f, .4f}}, .09f) | disc({.9f, .42f}, .12f);
}
Shape storm() {
  Shape all = disc({.04f, -.9f}, .09f);
  for (float i = 0; i < 5; ++i) {
    // Bars grow and rise with i: half the width goes from .2 to .84 and y from -.66 to .86. sway
    // shifts odd bars right by .08 and even ones left by .04.
    const float wide = .2f + .16f * i, y = -.66f + .38f * i, sway = static_cast<int>(i) % 2 ? .08f : -.04f;
    all = all | line({{sway - wide, y - .05f}, {sway + wide, y + .05f}}, .17f);
  }
  return all;
}
Shape marks() {
  Shape all = polygon(around({}, .5f, 12, .55f), .02f);
  for (float i = 0; i < 6; ++i) all = all | disc(onCircle({}, .8f, 60 * i), .17f);
  return all;
}
Shape scoop() { return small(turned(crescent(), {}, 0), .7f, {0, -.25f}) | small(sign("up_arrow"), .5f, {0, .45f}); }
Shape wave(Point at, float size) {
  return small(line(arc({}, .7f, 200, 400), .2f) | line(arc({.1f, -.1f}, .34f, 190, 380), .18f), size, at);
}
Shape soar() {
  return small(sign("up_arrow"), .62f, {0, .3f}) | line(arc({0, -.35f}, .85f, 120, 240), .15f) |
         line(arc({0, -.35f}, .5f, 110, 250), .14f);
}
Shape gust() {
  Shape all = line({{-.95f, -.72f}, {.35f, -.72f}}, .16f);
  // Arcs count degrees from the top, so 180 is the lowest point: .05 - .35 = -.3, where the
  // straight line ends. The next curl joins its line in the same way at y = .5 - .4 = .1.
  all = all | line({{-.95f, -.3f}, {.5f, -.3f}}, .16f) | line(arc({.5f, .05f}, .35f, 0, 180), .16f);
  return all | line({{-.7f, .1f}, {-.05f, .1f}}, .16f) | line(arc({-.05f, .5f}, .4f, -60, 180), .16f);
}
Shape swap() {
  return knife({.38f, .3f}, .6f) | disc({-.5f, -.12f}, .2f) |
         polygon({{-.78f, -.9f}, {-.66f, -.36f}, {-.34f, -.36f}, {-.22f, -.9f}}, .05f) |
         line(arc({-.06f, .1f}, .86f, 275, 350), .13f);
}
Shape flood() {
  return wave({-.42f, -.3f}, .62f) | wave({.36f, .12f}, .84f) | line({{-.95f, -.86f}, {.95f, -.86f}}, .17f);
}

const Signs varar({{"翻江", mill},
                   {"追魂", chase},
                   {"草人", doll},
                   {"漩涡", storm},
                   {"六印", marks},
                   {"撩月", scoop},
                   {"旋浪", soar},
                   {"卷地", gust},
                   {"换位", swap},
                   {"巨浪", flood}});

}  // namespace
}  // namespace art
