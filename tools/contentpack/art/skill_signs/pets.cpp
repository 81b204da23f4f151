/*
 * Composes its symbols from shapes in the unit disc, partly by reusing named symbols through sign.
 * The Signs object keeps nothing itself: its constructor passes the words and function pointers on
 * before main, and paintSkill later picks a function by searching the skill's name for these
 * words.
 */
#include "tools/contentpack/art/skill_signs/sign.h"

// The symbols of pets' skills, by a word in their names.

namespace art {
namespace {

Shape spark() { return polygon(around({}, .98f, 8, .42f), .03f); }
Shape fireArrow() {
  return line({{-.75f, -.75f}, {.35f, .35f}}, .17f) | polygon({{.95f, .95f}, {.1f, .62f}, {.62f, .1f}}, .03f) |
         small(sign("spirit"), .42f, {-.5f, -.42f});
}
// The hub is joined after the cut; inside the brackets it would be cut away with the middle.
// Between the radii .26 and .5 a ring stays empty.
Shape fireWheel() { return (polygon(around({}, 1, 10, .74f), .03f) - disc({}, .5f)) | disc({}, .26f); }
Shape volley() { return disc({-.68f, -.5f}, .24f) | disc({-.1f, -.05f}, .32f) | disc({.56f, .46f}, .4f); }
Shape jaws() {
  Shape all = line(arc({0, -.1f}, .92f, -62, 62), .18f) | line(arc({0, .1f}, .92f, 118, 242), .18f);
  // The tips of the upper and lower teeth are placed at y = .06 and -.06, so the two rows don't
  // merge.
  for (const float x : {-.5f, 0.f, .5f})
    all = all | polygon({{x - .2f, .62f}, {x + .2f, .62f}, {x, .06f}}, .02f) |
          polygon({{x - .2f, -.62f}, {x + .2f, -.62f}, {x, -.06f}}, .02f);
  return all;
}
Shape thunder() {
  return polygon({{.35f, 1}, {-.62f, -.12f}, {-.1f, -.12f}, {-.35f, -1}, {.62f, .24f}, {.1f, .24f}}, .03f);
}
Shape bittenMoon() { return disc({}, .92f) - disc({.62f, .42f}, .34f) - disc({.72f, -.12f}, .34f); }
Shape paw() { return sign("pet"); }
Shape roar() {
  Shape all = disc({-.72f, 0}, .2f);
  // The arcs share the disc's centre at x = -.72, so the widest one reaches x = -.72 + 1.5 = .78.
  for (const float radius : {.55f, 1.02f, 1.5f}) all = all | line(arc({-.72f, 0}, radius, 52, 128), .2f);
  return all;
}
Shape scratches() {
  Shape all = line({{-.75f, .7f}, {-.35f, -.85f}}, .2f);
  for (const float x : {.45f, .9f}) all = all | line({{-.75f + x, .85f}, {-.35f + x, -.85f}}, .2f);
  return all;
}
Shape seed() {
  // The seed turns about its own centre, so the angle changes its slant but not its place.
  return turned(ellipse({.25f, 0}, .42f, .62f), {.25f, 0}, 60) | line({{-.95f, .05f}, {-.45f, .05f}}, .12f) |
         line({{-.8f, -.3f}, {-.35f, -.3f}}, .12f);
}
Shape leap() { return sign("jump"); }
Shape thorns() {
  Shape all = line({{-.9f, -.7f}, {-.2f, -.1f}, {.3f, .3f}, {.85f, .85f}}, .17f);
  for (const Point at : {Point{-.55f, -.4f}, Point{0, .06f}, Point{.5f, .5f}})
    all = all | polygon({at + Point{-.12f, .02f}, at + Point{.1f, .18f}, at + Point{-.3f, .48f}}, .02f) |
          polygon({at + Point{.02f, -.14f}, at + Point{.18f, .08f}, at + Point{.46f, -.32f}}, .02f);
  return all;
}

const Signs pets({{"火星", spark},
                  {"火矢", fireArrow},
                  {"火轮凌空", fireWheel},
                  {"连珠炮", volley},
                  {"连咬", jaws},
                  {"火雷", thunder},
                  {"吞月", bittenMoon},
                  {"虎扑", paw},
                  {"虎啸", roar},
                  {"狂怒", scratches},
                  {"飞籽", seed},
                  {"飞扑", leap},
                  {"荆棘丛", thorns}});

}  // namespace
}  // namespace art
