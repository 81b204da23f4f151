/*
 * Draws heroes as face tiles, standing figures and portraits. The digit in a picture's name picks
 * a row from one table of looks, and each painter at the end sets up a Pen with its own scale and
 * clipping. That Pen's origin is the middle of the head and y grows upwards, so the body lies at
 * negative y. Shapes are laid from back to front, weapon, body, then head, and a later one covers
 * an earlier one, so the order of calls is part of the picture.
 */
#include "tools/contentpack/art/story.h"

namespace art {
namespace {

constexpr std::pair<Color, Color> kLacquer{0xe2523c, 0x8c1e14}, kBrass{kGoldLight, kGoldDark},
    kSteel{0xd8dde4, 0x69727f}, kBlade{0xe6ecf2, 0x7a8796};
// Row n - 1 belongs to digit n, so the rows must keep their places. The last pair of colours is
// the shaft; drawOnBack has its own colours and does not read it, so a new shaft needs a change in
// both places.
constexpr Look kLooks[] = {{"red", "orange", 0x8a5220, 0xffe2bd, Look::monkey, Look::staff, 0x2a1003, kLacquer},
                           {"blue", "red", 0xf2c9a0, 0xffeedd, Look::none, Look::ringedStaff, 0x2a1003, kBrass},
                           {"green", "blue", 0x55362b, 0xffcdbb, Look::boar, Look::hammer, 0x2a1003, kSteel},
                           {"purple", "green", 0x27385e, 0xf3d3b0, Look::none, Look::spade, 0x2a1003, kBlade},
                           {"orange", "purple", 0x2b2733, 0x4a4456, Look::cat, Look::claws, 0xffc83a, kBlade}};

void drawEars(const Pen& pen, const Look& look) {
  for (const float side : {-1.f, 1.f}) {
    if (look.ears == Look::monkey) {
      pen.solid(pen.ellipse(10.6f * side, 0, 3.4f, 4), lighter(look.hair), look.hair);
      pen.flat(pen.ellipse(10.8f * side, 0, 1.9f, 2.5f), look.skin);
    } else if (look.ears == Look::boar) {
      pen.solid(pen.face({{6 * side, 9}, {14 * side, 10}, {13 * side, 1}, {9 * side, 2}}, 1.6f), look.skin,
                darker(look.skin));
    } else if (look.ears == Look::cat) {
      pen.solid(pen.face({{2.5f * side, 9}, {9.5f * side, 16.5f}, {11 * side, 4}}, 1), lighter(look.hair), look.hair);
      pen.flat(pen.face({{5 * side, 9.5f}, {8.8f * side, 13.6f}, {9.6f * side, 7}}, .6f), 0xd98a94);
    }
  }
}

void drawOnBack(const Pen& pen, const Look& look) {
  // The pole runs from the lower left to the upper right, and the body and head drawn later hide
  // its middle. The weapons' heads are placed around its upper end at (17, 12).
  const auto pole = [&](Color top, Color foot) { pen.solid(pen.stroke({{-15, -38}, {17, 12}}, 2.2f), top, foot); };
  switch (look.weapon) {
    case Look::staff:
      pole(0xe2523c, 0x8c1e14);
      pen.gold(pen.stroke({{-15, -38}, {-11.5f, -32.5f}}, 3) | pen.stroke({{13.5f, 6.5f}, {17, 12}}, 3));
      break;
    case Look::ringedStaff:
      pole(kGoldLight, kGoldDark);
      pen.gold(border(disc(pen.at(19.5f, 16), 6 * pen.unit), 1.6f * pen.unit));
      for (const float angle : {60.f, 130.f, 250.f})
        pen.gold(border(disc(onCircle(pen.at(19.5f, 16), 6 * pen.unit, angle), 2.2f * pen.unit), .8f * pen.unit));
      break;
    case Look::hammer:
      pole(kWoodLight, kWoodDark);
      pen.solid(turned(pen.block(9, 6, 17, 10, 2), pen.at(17.5f, 11), 32), 0xd8dde4, 0x69727f);
      break;
    case Look::spade:
      pole(kWoodLight, kWoodDark);
      pen.solid(disc(pen.at(18.5f, 14.5f), 8 * pen.unit) - disc(pen.at(22.5f, 20), 7.4f * pen.unit), 0xe6ecf2,
                0x7a8796);
      break;
    case Look::sabre:
      break;
    case Look::claws:
      for (const float side : {-1.f, 1.f})
        for (const float step : {-2.f, 0.f, 2.f})
          pen.solid(pen.stroke({{14 * side + step, -24}, {17 * side + step * 1.5f, -34}}, 1.2f), 0xf2f5f8, 0x8895a3);
      break;
  }
}

void drawBody(const Pen& pen, const Look& look) {
  const Dye& robe = dyeFor(look.robe);
  if (look.ears == Look::cat || look.ears == Look::monkey)
    pen.solid(pen.stroke({{6, -34}, {13, -37}, {18, -33}, {19, -26}, {16, -22}}, 2.4f), lighter(look.hair), look.hair);
  for (const float side : {-1.f, 1.f}) {
    pen.solid(pen.block(4.4f * side - 3, -40, 6, 8, 1), 0xf6efe2, 0xcdbb9c);  // trousers
    pen.solid(pen.block(4.6f * side - 3.6f, -43.5f, 7.2f, 5.4f, 2), kWoodLight, kWoodDark);
    pen.solid(pen.ellipse(14.4f * side, -24, 2.8f, 2.8f), lighter(look.skin), look.skin);
    pen.solid(pen.face({{4 * side, -10}, {8.5f * side, -11}, {16.5f * side, -21}, {10 * side, -25}}, 1.3f), robe.light,
              robe.full);
  }
  const Shape coat = pen.face({{-6, -9}, {6, -9}, {10.5f, -35}, {-10.5f, -35}}, 1.6f);
  pen.solid(coat, robe.light, robe.dark);
  pen.solid(pen.face({{-2, -23}, {2, -23}, {3.4f, -35.6f}, {-3.4f, -35.6f}}, .8f), 0xfff3dc, 0xe0bf86);
  // The lapel from the right shoulder comes first, so that the other crosses over it. Their upper
  // ends at -8.6 pass the coat's top edge at -9, and the cut with the coat trims them.
  for (const float side : {1.f, -1.f})  // crossed lapels
    pen.solid(pen.stroke({{5.2f * side, -8.6f}, {-2.4f * side, -20}}, 2.2f) & coat, 0xfff3dc, 0xe9cd98);
  pen.solid(pen.face({{-8, -21.6f}, {8, -21.6f}, {8.4f, -23.4f}, {-8.4f, -23.4f}}, .8f), robe.dark,
            mix(robe.dark, kShadow, .5f));
  pen.gold(pen.ellipse(0, -22.5f, 2.4f, 2.2f));
  pen.solid(pen.ellipse(0, -22.5f, 1.3f, 1.2f), 0x8fe3ff, 0x2a72b8);
}

}  // namespace

// Takes the first digit from 1 to 5 in the name: a 3 gives '3' - '1' = 2, the row with the green
// ground. Other digits are skipped, and a name without a fitting one gets the first row.
const Look& lookOf(const PictureEntry& wanted) {
  const size_t digit = wanted.name.find_first_of("12345");
  return kLooks[digit == wanted.name.npos ? 0 : wanted.name[digit] - '1'];
}

Light lightOf(const Look& look) {
  const Dye& dye = dyeFor(look.robe);
  Color glow = dye.full, trail = mix(dye.light, dye.full, .25f);
  glow.a = .9f, trail.a = .95f;
  return {glow, trail, mix(dye.light, 0xffffff, .88f)};
}

// Ears and back hair stay in place, while the face, fringe, headdress and eyes use a second Pen
// shifted by turn, which makes the head look to the side.
void drawHead(const Pen& head, const Look& look, float turn) {
  drawEars(head, look);
  const Pen pen{head.drawing, head.at(turn, 0), head.unit, head.clip};
  // The weapon also decides the style of the head: ringedStaff means a crown and no fringe, spade
  // means long hair. Giving a look another weapon changes its head too.
  const bool bald = look.weapon == Look::ringedStaff, wild = look.weapon == Look::spade;
  if (wild)
    head.solid(head.ellipse(0, 1, 12.2f, 11.5f) | head.block(-11, -12, 22, 13, 4), lighter(look.hair), look.hair);
  head.solid(head.ellipse(0, 1.4f, 10.8f, 10.6f), lighter(look.hair), look.hair);
  const Shape face = pen.ellipse(0, -1, 8.9f, 8);
  pen.solid(look.ears == Look::monkey
                ? pen.ellipse(-3.6f, 1, 5, 5.2f) | pen.ellipse(3.6f, 1, 5, 5.2f) | pen.ellipse(0, -3, 8, 6)
                : face,
            lighter(look.skin), look.skin);
  // The fringe is the part of an ellipse above y 1.6, with a second ellipse cut out off-centre.
  // That notch reaches up to -.4 + 4.4 = 4 and shows the forehead.
  if (!bald && look.ears != Look::monkey)
    pen.solid((pen.ellipse(0, 1.6f, 10, 9.6f) & pen.block(-20, 1.6f, 40, 20, 0)) -
                  pen.ellipse(wild ? -3.5f : 2.5f, -.4f, 5.6f, 4.4f),
              lighter(look.hair), look.hair);
  if (bald) {  // a crown of lotus leaves
    // The outer leaves come first and the middle one last, on top. The tips sink with the distance
    // from the middle: 14 at x 0, 12.88 at 3.2 and 11.9 at 6.
    for (const float x : {-6.f, 6.f, -3.2f, 3.2f, 0.f})
      pen.gold(
          pen.face({{x - 2.2f, 5.6f}, {x - 2, 10}, {x, 14 - std::abs(x) * .35f}, {x + 2, 10}, {x + 2.2f, 5.6f}}, .8f));
    pen.solid(pen.block(-9, 4.6f, 18, 2.6f, 1), 0xe2523c, 0x9c2618);
  } else {
    pen.gold(pen.block(-9.6f, 5.4f, 19.2f, 2, 1));
    pen.solid(pen.ellipse(0, 6.4f, 1.7f, 1.7f), 0x8fe3ff, 0x2a72b8);
  }
  for (const float side : {-1.f, 1.f}) {
    pen.flat(pen.ellipse(3.7f * side, -1.4f, 1.35f, 1.9f), look.eyes);
    if (look.ears == Look::cat) pen.flat(pen.ellipse(3.7f * side, -1.4f, .45f, 1.7f), kShadow);
    pen.flat(pen.ellipse(3.7f * side + .45f, -.7f, .5f, .55f), 0xffffff);
    pen.drawing.glow(pen.ellipse(5.6f * side, -4, .4f, .4f) & pen.clip, Color(0xf08a7a, .55f), 1.8f * pen.unit);
  }
  if (look.ears == Look::boar) {
    pen.solid(pen.ellipse(0, -4.2f, 3.2f, 2.1f), lighter(0xf2a492), 0xf2a492);
    for (const float side : {-1.f, 1.f}) pen.flat(pen.ellipse(1.2f * side, -4.2f, .55f, .8f), 0x8c4436);
  } else {
    pen.flat(line(arc(pen.at(0, -4.1f), 1.4f * pen.unit, 115, 245), .6f * pen.unit), 0xa8483a);
  }
}

void paintFace(Drawing& d, const PictureEntry& wanted) {
  const Look& look = lookOf(wanted);
  PictureEntry ground = wanted;
  ground.colour = look.ground;
  paintItem(d, ground);
  const Pen pen{d, {d.centre().x, 18.5f}, 1, box({2.7f, 2.7f, d.size().width - 5.4f, d.size().height - 5.4f}, 3)};
  const Dye& robe = dyeFor(look.robe);
  pen.solid(pen.ellipse(0, -17, 15, 9), robe.light, robe.dark);
  drawHead(pen, look);
  if (wanted.has("light")) d.glow(border(box(d.area(), 5), 2), Color(0xfff3a0, .9f), 5);
}

void drawHero(const Pen& pen, const Look& look) {
  pen.drawing.glow(pen.ellipse(0, -43, 12, 1.4f), Color(0x14101e, .55f), 4 * pen.unit);  // the hero's shadow
  drawOnBack(pen, look);
  drawBody(pen, look);
  drawHead(pen, look);
}

void paintHero(Drawing& d, const PictureEntry& wanted) {
  const Look& look = lookOf(wanted);
  const auto [width, height] = d.size();
  // Seventy units fill the height, 46.9 of them below the origin, which leaves room for the shoes
  // down to -43.5.
  const float unit = height / 70;
  const Pen pen{d, {width / 2, height * .67f}, unit, box(d.area())};
  drawHero(pen, look);
}

// Shows 41 units of height, 16.8 of them below the origin, so the picture ends at the chest and
// the rest of the body is clipped away. The shadow from drawHero would lie outside.
void paintPortrait(Drawing& d, const PictureEntry& wanted) {
  const Look& look = lookOf(wanted);
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height * .41f}, height / 41, box(d.area())};  // leaves room for the tallest weapon
  drawOnBack(pen, look);
  drawBody(pen, look);
  drawHead(pen, look);
  // These must follow drawHead, or the face would cover them. Inner ends at 1 and outer ends at
  // 2.9 give the slant.
  for (const float side : {-1.f, 1.f})  // angry eyebrows
    pen.flat(pen.stroke({{1.7f * side, 1}, {6 * side, 2.9f}}, 1.2f), mix(look.hair, kShadow, .6f));
}

}  // namespace art
