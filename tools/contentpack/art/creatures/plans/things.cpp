// Creatures that don't walk: turrets, idols and walls.
#include "tools/contentpack/art/creatures/parts/bandages.h"
#include "tools/contentpack/art/creatures/parts/grave.h"
#include "tools/contentpack/art/creatures/parts/rarities.h"
#include "tools/contentpack/art/creatures/plans/forms.h"

namespace art {
namespace {

// The origin of a standing form is on the ground below its middle. The dark window at (3, 23) is
// where the table below puts the eye, so the two have to move together.
void tower(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-13, 0}, {13, 0}, {10, 30}, {-10, 30}}, 1.4f), d.skin);
  for (const float y : {9.f, 18.f}) pen.flat(pen.stroke({{-12, y}, {12, y}}, .9f), d.skin.dark);
  fill(pen, pen.block(-14, 28, 28, 6, 1.4f), d.trim);
  fill(pen, pen.face({{-17, 34}, {17, 34}, {6, 44}, {0, 50}, {-6, 44}}, 1.2f), d.cloth);
  pen.flat(pen.ellipse(3, 23, 4.6f, 5), kShadow);
}

void wall(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-12, 0}, {12, 0}, {13, 58}, {4, 64}, {-3, 59}, {-12, 62}}, 1.6f), d.skin);
  for (int i = 0; i < 6; ++i) {
    // The rows lie 9 apart, from 8 up to 53. The upright joint switches between x = 3 in even rows
    // and -4 in odd ones, so that the stones are bonded like masonry.
    const float y = 9.f * static_cast<float>(i) + 8, x = i % 2 ? -4.f : 3.f;
    pen.flat(pen.stroke({{-12, y}, {12, y}}, .9f) | pen.stroke({{x, y}, {x, y + 8}}, .9f), d.skin.dark);
  }
  // This comes last, because it has to lie over the uneven top edge and the joint that runs up to
  // it.
  fill(pen, pen.ellipse(-4, 60, 8, 3), d.pale);
}

void idol(const Pen& pen, const Dress& d) {
  fill(pen, pen.block(-16, 0, 32, 7, 1.6f), d.trim);
  fill(pen, pen.ellipse(0, 16, 15, 11), d.skin);
  fill(pen, pen.ellipse(1, 34, 11, 11.6f), d.skin);
  fill(pen, pen.face({{-9, 40}, {11, 40}, {7, 49}, {1, 53}, {-5, 49}}, 1.2f), d.trim);
  // The gap between these strokes runs from 1.4 to 5.6, and the eye of the idol is placed there,
  // at x = 4.
  for (const float x : {-1.f, 8.f}) pen.flat(pen.stroke({{x - 2.4f, 35}, {x + 2.4f, 35}}, 1.4f), kShadow);
  pen.flat(pen.stroke({{0, 28.6f}, {8, 28.6f}}, 1.2f), kShadow);
}

void crystal(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(0, 2.4f, 15, 4.6f), {0x8a8f92, 0x4a4e56});
  // The tall crystal is listed last so that it covers the feet of the other two. Its shoulders
  // differ in height, 44 * .7 = 30.8 on the right and about 28.2 on the left, which keeps it from
  // looking like a plain spike.
  for (const auto& [x, wide, high] : {std::array{-8.f, 6.f, 22.f}, {9.f, 6.f, 26.f}, {0.f, 9.f, 44.f}}) {
    fill(
        pen,
        pen.face({{x - wide, 3}, {x + wide, 3}, {x + wide * .9f, high * .7f}, {x, high}, {x - wide * .9f, high * .64f}},
                 .6f),
        d.skin);
    pen.flat(
        pen.face({{x - wide * .5f, 5}, {x - wide * .1f, 5}, {x - wide * .1f, high * .8f}, {x - wide * .6f, high * .6f}},
                 .4f),
        Color(0xffffff, .4f));
  }
}

void ballForm(const Pen& pen, const Dress& d) {
  pen.drawing.glow(pen.ellipse(0, 30, 15, 15), d.glow, 6 * pen.unit);
  fill(pen, pen.ellipse(0, 30, 15, 15), d.skin);
  pen.flat(pen.ellipse(-5, 36, 4.6f, 3.4f), Color(0xffffff, .6f));
  // The block keeps just the part of the ring below y = 30, the front half. The upper half is left
  // out, as if it ran behind the ball.
  pen.gold(border(pen.ellipse(0, 30, 17, 6), 1.8f * pen.unit) & pen.block(-20, 22, 40, 8, 0));
}

void flower(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{0, 0}, {-3, 12}, {1, 26}}, 4), {0x8ac85a, 0x2f7a34});
  for (const float side : {-1.f, 1.f})
    fill(pen, pen.face({{side * 2, 5}, {side * 15, 12}, {side * 9, 3}}, 1), {0x8ac85a, 0x2f7a34});
  for (int i = 0; i < 8; ++i) {
    // The points are in the pen's units, not yet scaled, since pen.ellipse() does that. The petals
    // cover distances from 4 to 16 around the centre, and the disc of 7.4 drawn afterwards hides
    // their inner ends.
    const Point p = onCircle({1, 33}, 10, 45 * static_cast<float>(i));
    fill(pen, pen.ellipse(p.x, p.y, 6, 6), d.skin);
  }
  fill(pen, pen.ellipse(1, 33, 7.4f, 7.4f), d.pale);
  pen.flat(pen.face({{-4, 33}, {7, 33}, {4, 28.4f}, {-1, 28.4f}}, .8f), 0x6a1e1c);
  for (const float x : {-2.f, 2.f, 5.f}) fang(pen, x, 33, 2.6f);
}

/// A treasure chest whose lid is slightly open.
void chest(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-19, 0}, {19, 0}, {21, 20}, {-21, 20}}, 1.6f), d.skin);
  // The glow and the coins belong between the box and the lid. The coins reach from 17.4 to 24.6,
  // so they lap over the edge of the box at 20, and the lid then covers their tops on the left,
  // where it hangs lowest.
  pen.drawing.glow(pen.block(-17, 19, 34, 4, 1), d.glow, 6 * pen.unit);
  for (const float x : {-12.f, -4.f, 5.f, 12.f}) pen.gold(pen.ellipse(x, 21, 5, 3.6f));
  fill(pen, pen.face({{-22, 24}, {21, 27}, {18, 36}, {8, 40}, {-9, 39}, {-20, 33}}, 2.4f), d.cloth);
  for (const float x : {-15.f, 13.f}) fill(pen, pen.block(x - 2.4f, 0, 4.8f, 20, .6f), d.trim);
  pen.flat(pen.stroke({{-19, 10}, {19, 10}}, .9f), d.skin.dark);
  // The lock is centred on (0, 15), which is also the place of the eye in the table.
  fill(pen, pen.block(-4.6f, 10, 9.2f, 10, 1.6f), d.trim);
}

// These entries have a fifth value that kFlying leaves out: the point on the body where thing()
// fastens the eye. It is measured from the same origin as the drawing.
const Form kStanding[] = {
    {"cocoon", cocoon, {-23, -1, 38, 52}, {4, 33}}, {"crystal", crystal, {-16, -3, 33, 49}, {0, 22}},
    {"flower", flower, {-17, -1, 34, 52}, {1, 36}}, {"idol", idol, {-17, -1, 34, 56}, {4, 35}},
    {"orb", ballForm, {-20, 10, 40, 40}, {0, 30}},  {"tower", tower, {-18, -1, 36, 53}, {3, 23}},
    {"wall", wall, {-14, -1, 29, 67}, {2, 40}},     {"bell", bell, {-25, -7, 50, 244}, {3, 29}},
    {"mound", mound, {-40, -9, 80, 52}, {3, 3}},    {"soul", soul, {-30, 0, 60, 74}, {0, 24}},
    {"totem", totem, {-24, -1, 48, 99}, {1, 76}},   {"chest", chest, {-24, -1, 48, 43}, {0, 15}}};

}  // namespace

Pieces thing(const Kind& kind) {
  const Form& form = formCalled(kind.word("form", "tower"), kStanding);
  Dress d = kind.dress({.skin = {0xc2c9c4, 0x5f6a70}, .dark = {0x949ea0, 0x454e56}, .pale = {0xa8d45a, 0x4f8a34}});
  Pieces all{{"body", "", {}, form.room, [d, &form](const Pen& pen) { form.draw(pen, d); }}};
  // The eye is a piece of its own, drawn around its own origin and hung on the body at form.eye.
  // One drawing thus serves every form, and it can move apart from the body.
  all.push_back({"eye", "body", form.eye, {-9, -9, 18, 18}, [d](const Pen& pen) {
                   pen.drawing.glow(pen.ellipse(0, 0, 2.6f, 2.6f), d.glow, 5 * pen.unit);
                   pen.flat(pen.ellipse(0, 0, 2.6f, 2.6f), mix(d.glow, 0xffffff, .6f));
                 }});
  // The glint sits 6 above the eye: for the tower, with its eye at (3, 23), that is (3, 29).
  all.push_back(glintOn("body", form.eye + Point{0, 6}));
  addBlows(all, 32, 24, d.glow);
  return all;
}

}  // namespace art
