/*
 * Builds skill symbols from a few strokes and solid shapes; fling and spin share hammer, and roll
 * takes its boulder from rock. The functions only describe shapes around the origin, while
 * paintSkill places and colours them. Their words and addresses go into the common list through
 * the constructor of vuror, before main.
 */
#include "tools/contentpack/art/skill_signs/sign.h"

namespace art {
namespace {

Shape hammer(float degrees) {
  return turned(box({-.55f, .28f, 1.1f, .56f}, .1f) | line({{0, .3f}, {0, -.9f}}, .2f), {}, degrees);
}
Shape fling() { return small(hammer(40), .78f, {.12f, -.05f}) | line(arc({}, .9f, 215, 330), .16f); }
Shape roar() {
  const Shape mouth =
      polygon({{-.95f, .3f}, {-.4f, .3f}, {-.05f, .62f}, {-.05f, -.62f}, {-.4f, -.3f}, {-.95f, -.3f}}, .05f);
  return mouth | line(arc({-.2f, 0}, .55f, 50, 130), .15f) | line(arc({-.2f, 0}, .95f, 50, 130), .17f);
}
Shape hide() {
  const Shape plate = disc({}, .92f);
  return border(plate, .2f) | small(sign("plus"), .55f, {});
}
Shape butt() {
  // The box keeps only the part of the burst from x = .2 to 1. The burst would otherwise reach
  // left to x = 0, into the arrow's place.
  return small(sign("arrow"), .62f, {-.38f, 0}) | (polygon(around({.62f, 0}, .62f, 7, .28f)) & box({.2f, -1, .8f, 2}));
}
Shape toss() {
  // A half turn about the origin takes the copy from (-.42, .25) to (.42, -.25), so one arrow
  // points up and the other down.
  return small(sign("up_arrow"), .62f, {-.42f, .25f}) | turned(small(sign("up_arrow"), .62f, {-.42f, .25f}), {}, 180);
}
Shape spikes() {
  return polygon({{-.95f, -.7f}, {-.62f, .1f}, {-.3f, -.7f}}, .03f) |
         polygon({{-.38f, -.7f}, {0, .5f}, {.36f, -.7f}}, .03f) |
         polygon({{.26f, -.7f}, {.68f, .95f}, {.98f, -.7f}}, .03f);
}
Shape spin() {
  return small(hammer(90), .6f, {}) | line(arc({}, .88f, 20, 140), .17f) | line(arc({}, .88f, 200, 320), .17f);
}
Shape roll() {
  return rock({.28f, 0}, .66f) | line({{-.95f, .45f}, {-.5f, .45f}}, .13f) | line({{-.98f, 0}, {-.58f, 0}}, .13f) |
         line({{-.95f, -.45f}, {-.5f, -.45f}}, .13f);
}
Shape spirit() {
  const Shape flame = polygon({{-.7f, -.2f},
                               {-.5f, .5f},
                               {-.2f, .2f},
                               {.05f, .98f},
                               {.4f, .3f},
                               {.6f, .55f},
                               {.7f, -.2f},
                               {.35f, -.85f},
                               {-.35f, -.85f}},
                              .12f);
  return flame - disc({-.24f, -.25f}, .13f) - disc({.24f, -.25f}, .13f);
}
Shape stars() {
  Shape all = disc({}, .3f);
  // Ten dots at steps of 36 degrees: neighbours are about .49 apart and .3 wide, so they don't
  // touch.
  for (float i = 0; i < 10; ++i) all = all | disc(onCircle({}, .8f, 36 * i), .15f);
  return all;
}

const Signs vuror({{"扫岳", fling},
                   {"怒吼", roar},
                   {"厚皮", hide},
                   {"铁头", butt},
                   {"抛天", toss},
                   {"裂地", spikes},
                   {"旋锤", spin},
                   {"滚石", roll},
                   {"野灵", spirit},
                   {"星环", stars}});

}  // namespace
}  // namespace art
