/*
 * Builds skill symbols, several of them by repeating a part in a loop or through a local lambda.
 * Where figures overlap, the one behind is cut back with grown to leave a visible gap. Signs
 * receives the words and function pointers before main; paintSkill calls the one that matches.
 */
#include "tools/contentpack/art/skill_signs/sign.h"

namespace art {
namespace {

Shape wheel() {
  Shape all = border(disc({}, .9f), .17f) | disc({}, .24f);
  for (float i = 0; i < 8; ++i) all = all | line({{}, onCircle({}, .85f, 45 * i)}, .1f);
  return all;
}
Shape staff() {
  const Shape rings = line(arc({}, .55f, 200, 340), .13f) | line(arc({}, .9f, 210, 330), .13f);
  return line({{0, .95f}, {0, -.6f}}, .17f) | border(disc({0, .6f}, .34f), .13f) | small(rings, .9f, {0, -.1f});
}
Shape palm() {
  Shape hand = box({-.5f, -.85f, 1, .95f}, .26f) | line({{.4f, -.45f}, {.85f, .1f}}, .22f);
  const float tips[] = {.62f, .88f, .84f, .58f};
  for (int i = 0; i < 4; ++i) {
    // Fingers stand .265 apart, at x = -.4, -.135, .13 and .395. They start at y = 0, inside the
    // box that ends at y = .1, so they join the palm.
    const float x = -.4f + .265f * static_cast<float>(i);
    hand = hand | line({{x, 0}, {x, tips[i]}}, .21f);
  }
  return hand;
}
Shape petal(float degrees, float size) {
  // The overlap of two discs is an upright leaf: it spans x = -.18 to .18, as .7 - .52 = .18.
  // Turning about (0, -.6), just below its foot, makes the petals fan out from one point.
  const Shape upright = disc({-.52f, .45f}, .7f) & disc({.52f, .45f}, .7f);
  return turned(small(upright, size, {0, -.5f}), {0, -.6f}, degrees);
}
Shape lotus() {
  const Shape middle = petal(0, 1.1f);
  const Shape inner = petal(38, 1) | petal(-38, 1), outer = petal(74, .95f) | petal(-74, .95f);
  // The two layers behind are cut back by the one in front, enlarged by .07, which keeps a gap
  // between petals.
  return (outer - grown(inner, .07f)) | (inner - grown(middle, .07f)) | middle;
}
Shape light() {
  Shape all = disc({}, .4f);
  for (float i = 0; i < 12; ++i) {
    const bool isLong = static_cast<int>(i) % 2 == 0;
    all = all | line({onCircle({}, .54f, 30 * i), onCircle({}, isLong ? .95f : .74f, 30 * i)}, .13f);
  }
  return all;
}
Shape moon() { return disc({.1f, 0}, .88f) - disc({-.32f, .12f}, .78f); }
Shape storms() {
  const auto storm = [](float x) {
    Shape all = line({{x, -.8f}, {x, -.78f}}, .12f);
    // The bars widen upwards, from .12 to .39 on each side of x. With centres at -.52 and .52
    // their ends stay .13 from the middle.
    for (float i = 0; i < 4; ++i)
      all = all | line({{x - .12f - .09f * i, -.55f + .42f * i}, {x + .12f + .09f * i, -.47f + .42f * i}}, .15f);
    return all;
  };
  return storm(-.52f) | storm(.52f);
}
Shape shadow() {
  const auto person = [](Point at) {
    return disc(at + Point{0, .45f}, .27f) |
           polygon({at + Point{-.4f, -.6f}, at + Point{-.2f, .12f}, at + Point{.2f, .12f}, at + Point{.4f, -.6f}},
                   .06f);
  };
  const Shape front = person({-.36f, -.12f});
  return front | (border(person({.38f, .16f}), .1f) - grown(front, .09f));
}
Shape calm() {
  return disc({0, .6f}, .3f) | polygon({{-.3f, .22f}, {.3f, .22f}, {.36f, -.35f}, {-.36f, -.35f}}, .08f) |
         line({{-.78f, -.62f}, {0, -.42f}, {.78f, -.62f}}, .26f);
}
Shape relic() {
  const Shape blast = polygon(around({}, .98f, 16, .6f), .02f);
  return (blast - disc({}, .48f)) | disc({}, .34f);
}

const Signs tang({{"金轮", wheel},
                  {"顿杖", staff},
                  {"伏魔", palm},
                  {"莲华", lotus},
                  {"佛光", light},
                  {"飞月", moon},
                  {"罡风", storms},
                  {"影身", shadow},
                  {"禅定", calm},
                  {"舍利", relic}});

}  // namespace
}  // namespace art
