/*
 * Builds skill symbols from discs, lines and polygons, joined with | and cut with -. The table at
 * the end gives Signs a word and a function pointer for each symbol during start-up. Nothing is
 * drawn then: paintSkill calls the function when a skill's name contains the word.
 */
#include "tools/contentpack/art/skill_signs/sign.h"

namespace art {
namespace {

// Cuts a second disc, shifted to the right, out of the first. At size 1 the cut starts at x = .5 -
// .86 = -.36, which leaves a body about .64 wide on the left, before the turn about the disc's
// centre.
Shape sickle(Point at, float size, float degrees) {
  return turned(disc(at, size) - disc(at + Point{size * .5f, size * .1f}, size * .86f), at, degrees);
}
Shape cuts() {
  Shape all = line({{0, .9f}, {0, -.9f}}, .2f);
  for (const float side : {-1.f, 1.f}) all = all | line({{.3f * side, .9f}, {.85f * side, -.8f}}, .2f);
  return all;
}
Shape hook() { return sickle({.1f, .15f}, .8f, 30) | line({{-.2f, -.35f}, {-.75f, -.95f}}, .24f); }
Shape dive() {
  // Turned while still centred on the origin; after the move to y = .3 a half turn would carry the
  // arrow to y = -.3.
  return small(turned(sign("up_arrow"), {}, 180), .7f, {0, .3f}) | line({{-.95f, -.55f}, {-.5f, -.9f}}, .16f) |
         line({{.95f, -.55f}, {.5f, -.9f}}, .16f) | line({{-.4f, -.92f}, {.4f, -.92f}}, .14f);
}
Shape moon() { return sickle({-.1f, -.1f}, .7f, 0) | line(arc({}, .92f, 330, 90), .14f); }
Shape frenzy() {
  Shape all = disc({}, .2f);
  for (float i = 0; i < 5; ++i) all = all | sickle(onCircle({}, .62f, 72 * i), .34f, -72 * i);
  return all;
}
Shape wounded() {
  const Shape heart =
      disc({-.42f, .35f}, .48f) | disc({.42f, .35f}, .48f) | polygon({{-.86f, .14f}, {.86f, .14f}, {0, -.92f}}, .06f);
  // Cut last, so that the crack crosses the joined parts; it ends at y = -.6, above the tip at
  // -.92, so the halves stay connected.
  return heart - line({{.1f, .9f}, {-.2f, .3f}, {.2f, 0}, {-.1f, -.6f}}, .16f);
}
Shape cat() {
  const Shape ears =
      polygon({{-.85f, .95f}, {-.8f, .1f}, {-.1f, .5f}}, .05f) | polygon({{.85f, .95f}, {.8f, .1f}, {.1f, .5f}}, .05f);
  const Shape eyes = ellipse({-.34f, -.08f}, .2f, .13f) | ellipse({.34f, -.08f}, .2f, .13f);
  return (ears | ellipse({0, -.15f}, .86f, .7f)) - eyes - polygon({{-.1f, -.38f}, {.1f, -.38f}, {0, -.5f}}, .02f);
}
Shape flip() {
  return line({{-.95f, -.7f}, {.5f, -.7f}}, .16f) | polygon({{.4f, -.4f}, {.95f, -.7f}, {.4f, -1}}, .03f) |
         line(arc({-.1f, .1f}, .62f, 270, 90), .18f) | polygon({{-.98f, .3f}, {-.42f, .3f}, {-.7f, -.2f}}, .03f);
}
Shape orbs() { return disc({0, .5f}, .4f) | disc({-.5f, -.38f}, .4f) | disc({.5f, -.38f}, .4f); }
Shape stance() {
  const Shape shield = polygon({{-.8f, .85f}, {.8f, .85f}, {.72f, -.2f}, {0, -.95f}, {-.72f, -.2f}}, .08f);
  return border(shield, .16f) | small(cuts(), .46f, {0, .08f});
}

const Signs kitty({{"裂风", cuts},
                   {"勾魂", hook},
                   {"扑月", dive},
                   {"新月", moon},
                   {"乱舞", frenzy},
                   {"反噬", wounded},
                   {"灵猫", cat},
                   {"后翻", flip},
                   {"灵珠", orbs},
                   {"守势", stance}});

}  // namespace
}  // namespace art
