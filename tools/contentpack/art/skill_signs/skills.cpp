/*
 * Keeps the list of skill symbols and paints a skill's picture from it. Signs objects add their
 * entries while the program starts; paintSkill then searches the list for a word inside the
 * skill's name and draws the first match over the ground that paintItem paints. small and rock are
 * parts for symbols here and in other files. The remaining shapes are symbols that this code
 * registers itself, through common.
 */
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/skill_signs/sign.h"

namespace art {
namespace {

std::vector<Sign>& entered() {
  // Being local, the list is created at the first call. Signs objects in other files may be
  // constructed before this file's globals, as the language leaves the order across files open.
  static std::vector<Sign> signs;
  return signs;
}

}  // namespace

Signs::Signs(std::vector<Sign> signs) { entered().insert(entered().end(), signs.begin(), signs.end()); }

// Scales a shape and then moves it. Points are divided by size to look them up in the original,
// and the distance found is multiplied back: at size .5 the point .8 is read at 1.6, and a
// distance of .6 there becomes .3. The lambda copies shape, so the result doesn't depend on the
// argument's lifetime. size must not be 0.
Shape small(const Shape& shape, float size, Point place) {
  return moved([=](Point p) { return shape(p / size) * size; }, place);
}

Shape rock(Point at, float size) {
  return polygon({at + Point{-.9f, .1f} * size, at + Point{-.3f, .9f} * size, at + Point{.7f, .7f} * size,
                  at + Point{.95f, -.2f} * size, at + Point{.2f, -.9f} * size, at + Point{-.6f, -.7f} * size},
                 .04f);
}

// --- Skills of hero 1, and those for all heroes

namespace {

Shape spear(float x, float y, float length) {
  return polygon({{x - length, y + .05f}, {x - .2f, y + .15f}, {x, y}, {x - .2f, y - .15f}, {x - length, y - .05f}});
}
Shape staff(Point from, Point to) { return line({from, to}, .17f); }
Shape sweep() {
  return (disc({}, .95f) - disc({-.3f, .22f}, .88f)) | staff({-.75f, -.35f}, {.3f, .3f}) | disc({-.1f, .05f}, .17f);
}
Shape flurry() { return spear(.95f, 0, 1.8f) | spear(.6f, .52f, 1.2f) | spear(.6f, -.52f, 1.2f); }
Shape blood() {
  return (disc({0, -.25f}, .64f) | polygon({{0, .98f}, {-.55f, .05f}, {.55f, .05f}}, .03f)) -
         small(sign("plus"), .34f, {0, -.25f});
}
Shape plunge() { return cloud({0, .42f}, 1.5f) | small(sign("town_arrows"), .62f, {0, -.36f}); }
Shape dash() {
  const Shape head = line({{-.25f, .55f}, {.3f, 0}, {-.25f, -.55f}}, .26f);
  return moved(head, {-.52f, 0}) | head | moved(head, {.52f, 0});
}
Shape thrown() {
  const Shape air = line({{-.95f, .2f}, {-.4f, .2f}}, .1f) | line({{-.8f, -.1f}, {-.25f, -.1f}}, .1f) |
                    line({{-.95f, -.4f}, {-.5f, -.4f}}, .1f);
  return air | staff({-.1f, -.75f}, {.75f, .7f});
}
Shape whirl() {
  return line(arc({}, .84f, 20, 150), .2f) | line(arc({}, .84f, 200, 330), .2f) | staff({-.45f, -.45f}, {.45f, .45f});
}
Shape rise() {
  return small(sign("up_arrow"), .8f, {0, .18f}) | line({{-.7f, -.82f}, {-.25f, -.62f}}, .14f) |
         line({{.7f, -.82f}, {.25f, -.62f}}, .14f);
}
Shape stones() {
  const auto fall = [](Point at) { return line({at + Point{-.05f, .4f}, at + Point{-.15f, .75f}}, .09f); };
  return rock({-.5f, .1f}, .34f) | rock({.5f, .3f}, .3f) | rock({.1f, -.55f}, .4f) | fall({-.5f, .1f}) |
         fall({.5f, .25f}) | fall({.1f, -.45f});
}

Shape heart() {
  return disc({-.4f, .3f}, .46f) | disc({.4f, .3f}, .46f) | polygon({{-.82f, .1f}, {.82f, .1f}, {0, -.88f}}, .06f);
}
Shape breath() {
  const auto wave = [](float y, float x) {
    return line({{x - .8f, y}, {x - .4f, y + .16f}, {x, y}, {x + .4f, y - .16f}, {x + .8f, y}}, .2f);
  };
  return wave(.5f, .08f) | wave(0, -.08f) | wave(-.5f, .08f);
}
Shape shield() {
  const Shape plate = polygon({{-.75f, .7f}, {0, .92f}, {.75f, .7f}, {.66f, -.2f}, {0, -.95f}, {-.66f, -.2f}}, .06f);
  return border(plate, .2f) | grown(plate, -.34f);
}
Shape eye() {
  const Shape lids = disc({0, -.52f}, 1.05f) & disc({0, .52f}, 1.05f);
  return (lids - disc({}, .38f)) | disc({}, .2f);
}

// Lambdas without captures convert to the plain function pointers that Sign holds.
const Signs common({{"横扫", sweep},
                    {"连棍", flurry},
                    {"之血", blood},
                    {"化身", [] { return sign("friends"); }},
                    {"坠击", plunge},
                    {"踏影", dash},
                    {"飞棍", thrown},
                    {"旋风", whirl},
                    {"冲天", rise},
                    {"石雨", stones},
                    {"强身", heart},
                    {"聚气", breath},
                    {"巨力", [] { return sign("attack"); }},
                    {"铁骨", shield},
                    {"鹰眼", eye},
                    {"调息", [] { return sign("flower"); }}});

}  // namespace

void paintSkill(Drawing& d, const PictureEntry& wanted) {
  const auto& signs = entered();
  // The first entry that matches wins, and an empty word would match any name. Two words of the
  // list should therefore not occur in one name.
  const auto at = std::find_if(signs.begin(), signs.end(),
                               [&](const Sign& one) { return wanted.subject.find(one.word) != std::string::npos; });
  if (at == signs.end()) return paintItem(d, wanted);
  PictureEntry ground = wanted;
  ground.caption.clear();
  paintItem(d, ground);
  const float radius = d.size().height * .33f;
  const Shape shape = at->draw();
  // Maps picture points to the unit disc and scales the distance back to picture units. On a
  // picture 100 high the radius is 33, so a point 33 right of the centre is read at (1, 0).
  d.solid([&](Point p) { return shape((p - d.centre()) / radius) * radius; },
          {.top = 0xffffff, .bottom = 0xffd98a, .bevel = 1, .outline = kShadow, .outlineWidth = .9f, .shadow = .5f});
}

}  // namespace art
