/*
 * Each painter here draws one object of a level, from back to front, since later shapes cover
 * earlier ones. A Pen moves the origin to a handy point, mostly the middle, and y grows upwards.
 * Swamp and brook also read the wanted name: "_active" chooses the livelier look and the number
 * picks one of four animation steps. The thicket reads it for its seal, and the others ignore it.
 */
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/paint.h"

// Platforms, barriers, water and traps in the landscape.

namespace art {

/// A floating platform of bamboo poles.
void paintRaft(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height / 2}, 1, box(d.area())};
  // The posts come first, so that the poles cover their upper ends.
  for (const float x : {-width * .3f, width * .3f}) pen.solid(pen.block(x - 2, -9, 4, 8, 1.6f), 0xc98549, 0x6b3415);
  // The poles are 5.2 high but 4.4 apart, so neighbours overlap by 0.8 and no gap shows between
  // them.
  for (const float y : {-4.6f, -.2f, 4.2f}) {
    pen.solid(pen.block(-width / 2 + 2, y - 2.6f, width - 4, 5.2f, 2.6f), 0xd2e88a, 0x5f8f34);
    // Adding y shifts the joints from pole to pole, by -4.6, -0.2 and 4.2, so that they don't line
    // up across the raft.
    for (float x = -width / 2 + 16; x < width / 2 - 8; x += 18)
      pen.flat(pen.block(x + y, y - 2.4f, 1.2f, 4.8f, 0), Color(0x3f6e25, .8f));
  }
  // The bindings reach from -7.4 to 7.4, just past the outer poles at -7.2 and 6.8, and must be
  // drawn after them.
  for (const float x : {-width * .3f, width * .3f}) pen.solid(pen.block(x - 3, -7.4f, 6, 14.8f, 2), 0xe8cf9a, 0x9a6a34);
}

/// A swamp with bubbles; there are more while a fighter is in it.
void paintSwamp(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const bool active = wanted.has("_active");
  const Pen pen{d, {width / 2, height * .42f}, 1, box(d.area())};
  const float half = width / 2 - 3;
  pen.solid(pen.ellipse(0, 0, half, 7.4f), 0x8fae5a, 0x3a4a24);
  // The liquid is smaller than the mud below it and sits 0.4 lower. This leaves a rim of 5 at the
  // sides, 2.6 above and 1.8 below.
  pen.drawing.fill(pen.ellipse(0, -.4f, half - 5, 5.2f), active ? 0x9a5ac8 : 0x6a5a8c, active ? 0x4a1f6e : 0x33294a);
  const int step = wanted.number() % 4;
  for (int i = 0; i < (active ? 9 : 4); ++i) {
    // Scatters the bubbles without random numbers, so that a picture comes out the same each time.
    // i = 0 gives 0.11 - 0.5 = -0.39, thus x = -0.624 * half; the factor 1.6 keeps the centres
    // within 0.8 * half.
    const float x = (static_cast<float>((i * 37 + 11) % 100) / 100 - .5f) * 1.6f * half;
    // A bubble ages by one per step and starts again after 3. Bubble 1 has age 3 in step 2 and age
    // 0 in step 3. Adding i keeps the bubbles from rising together.
    const float age = static_cast<float>((step + i) % 4);
    const float size = .8f + .7f * age;
    // Older bubbles are larger and higher: at age 3 the radius is 2.9, and y is 8.8 in an active
    // swamp but 4.6 in a calm one.
    pen.solid(pen.ellipse(x, 1 + age * (active ? 2.6f : 1.2f), size, size), active ? 0xe2b4ff : 0xa89ac8, 0x6a4a9a);
  }
}

/// A brook with petals. Its ripples are longer while a fighter wades through it.
void paintBrook(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const bool active = wanted.has("_active");
  const Pen pen{d, {width / 2, height * .42f}, 1, box(d.area())};
  const float half = width / 2 - 3;
  pen.solid(pen.ellipse(0, 0, half, 8), 0xe9cf9a, 0x8a6a44);
  pen.drawing.fill(pen.ellipse(0, -.4f, half - 4, 6.2f), 0x9fe0f2, 0x3f8fc0);
  const int step = wanted.number() % 4;
  for (int i = 0; i < 7; ++i) {
    // The same scatter as in the swamp, but each step adds 4 to the hundredths, so that ripples
    // and petals drift to the right by 0.064 * half.
    const float place = static_cast<float>((i * 37 + 11 + step * 4) % 100) / 100 - .5f, x = place * 1.6f * half;
    // The last digit of i * 53 differs for all seven ripples (0, 3, 6, 9, 2, 5, 8), so no two
    // share a height. y stays between -1.7 and 1.36.
    const float y = 3.4f * (static_cast<float>(i * 53 % 10) / 10 - .5f);
    const float ripple = active ? 9 : 6;
    pen.flat(pen.stroke({{x - ripple, y}, {x + ripple, y}}, 1), Color(0xffffff, active ? .9f : .55f));
    // The petal's left end is at x + 11.4, clear of the ripple even when that reaches to x + 9.
    pen.solid(pen.ellipse(x + 14, y + .6f, 2.6f, 1.5f), 0xffe0ea, 0xf08aac);
  }
}

/// A small cloud that carries a fighter, with a flat top.
void paintCloudRaft(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height / 2}, 1, box(d.area())};
  const float half = width / 2 - 3;
  // The puffs are centred at -5 and rise to 2.5 at most, below the bank's top at 9. They therefore
  // bulge out underneath and leave the top flat to stand on. Joining them before painting gives
  // one outline for the whole cloud.
  Shape bank = pen.block(-half, -4, 2 * half, 13, 6);
  for (const auto& [x, size] : {std::pair{-.62f, 7.f}, {-.2f, 10.f}, {.25f, 9.f}, {.66f, 7.f}})
    bank = bank | pen.ellipse(x * half, -5, size * 1.5f, size * .75f);
  pen.solid(bank, 0xffffff, 0x9cc4e6);
  pen.flat(pen.stroke({{-half + 8, 5.4f}, {half - 8, 5.4f}}, 1.4f), Color(0xffe9b8, .9f));
}

/// A barrier of bamboo. Those with a paper seal can be opened.
void paintThicket(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, 5}, 1, box(d.area())};
  // Far stalks must come before near ones, because the loop draws them in this order.
  constexpr struct {
    float x, top, lean;
    bool isFar;
  } kStalks[] = {{-17, 240, -6, true}, {-5, 258, 4, true},   {9, 250, 5, true},
                 {20, 236, 6, true},   {-22, 226, 3, false}, {-12, 250, -5, false},
                 {0, 258, 3, false},   {12, 246, 4, false},  {23, 230, -3, false}};
  for (const auto& [x, top, lean, isFar] : kStalks) drawBamboo(pen, x, top, lean, isFar);
  for (const float y : {34.f, 120.f, 206.f})
    pen.solid(pen.stroke({{-27, y}, {0, y - 3}, {27, y + 1}}, 4), 0xe8cf9a, 0x9a6a34);
  // A barrier without this number in its name ends here, without a seal.
  if (!wanted.has("6100005")) return;
  // The seal spans 46 to 98, which fits between the bindings at 34 and 120. The red strokes stay
  // inside it.
  pen.solid(pen.block(-11, 46, 22, 52, 1), 0xffe27a, 0xe0a030);
  for (const float y : {88.f, 80.f, 64.f, 55.f}) pen.flat(pen.stroke({{-6, y}, {6, y + 1}}, 2), 0xc22a1c);
  pen.flat(pen.stroke({{0, 92}, {-1, 72}, {1, 51}}, 2), 0xc22a1c);
}

void paintStep(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height / 2}, 1, box(d.area())};
  pen.solid(pen.block(-width / 2 + 2, -6, width - 4, 6, 1.4f), 0x9aa2a8, 0x565e66);
  // The plate starts at -1 while the base ends at 0, so they overlap and no gap shows. It is 5
  // narrower on either side.
  pen.solid(pen.block(-width / 2 + 7, -1, width - 14, 6.4f, 1.6f), 0xe8e2cc, 0xa89c7c);
  for (const float x : {-9.f, 0.f, 9.f}) pen.flat(pen.ellipse(x, 2.4f, 2.4f, 1.4f), 0xd8463c);
}

void paintPortalDoor(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, 0}, 1, box(d.area())};
  // Cutting out the inner block leaves posts 10 wide and a lintel 6 high. Both blocks start at -6,
  // below the picture, so the opening has no sill.
  pen.solid(pen.block(-34, -6, 68, 70, 2) - pen.block(-24, -6, 48, 64, 2), 0xe0624a, 0x7c1a14);
  pen.solid(pen.block(-37, -4, 14, 9, 1) | pen.block(23, -4, 14, 9, 1), 0xd3d3cc, 0x8a8f92);
  // Half of the roof, which starts at -2 instead of 0: joined with its mirror image it overlaps in
  // the middle and shows no seam.
  const Shape half = pen.face({{-2, 62}, {32, 62}, {39, 67}, {30, 69}, {18, 74}, {8, 81}, {-2, 82}}, .8f);
  pen.solid(half | flipped(half, pen.at(0, 0), true, false), 0x7cb0a0, 0x2f6460);
  // Drawn last, the gold bar hides the edge where the lintel ends at 58.
  pen.gold(pen.block(-26, 57.5f, 52, 3.4f, 1));
}

// --- Traps

void paintCrossbow(Drawing& d, const PictureEntry&) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  for (const float lean : {-8.f, 8.f}) pen.solid(pen.stroke({{4, -2}, {4 + lean, -17}}, 3.4f), kWoodLight, kWoodDark);
  pen.solid(pen.stroke({{-16, 3}, {18, 3}}, 5), 0xd2e88a, 0x5f8f34);
  pen.solid(pen.stroke({{-8, 16}, {-15, 8}, {-16, 3}, {-15, -2}, {-8, -10}}, 3.2f), 0xd8463c, 0x7c1a14);
  // The string shares its ends with the bow, and its middle is drawn back to x = 8.
  pen.flat(pen.stroke({{-8, 16}, {8, 3}, {-8, -10}}, .9f), 0xfff4dc);
  pen.gold(pen.ellipse(9, 3, 3, 3));
}

void paintBolt(Drawing& d, const PictureEntry&) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  pen.solid(pen.stroke({{-8, 0}, {11, 0}}, 2), 0xd2e88a, 0x5f8f34);
  // The head is at the left, so the bolt points the same way as the crossbow.
  pen.solid(pen.face({{-14, 0}, {-7, 3}, {-7, -3}}, .3f), 0xe6ecf2, 0x7a8796);
  for (const float side : {-1.f, 1.f}) pen.flat(pen.face({{8, 0}, {14, 3.6f * side}, {12, 0}}, .2f), 0xd8463c);
}

void paintSpikes(Drawing& d, const PictureEntry&) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  pen.solid(pen.ellipse(0, -1, 24, 3.6f), 0x8a6a4c, 0x3c2a22);
  for (int i = 0; i < 7; ++i) {  // pale wood with red points, so that it isn't mistaken for grass
    // Stakes stand 6 apart from -18 to 18, the odd ones taller: 21 against 15.
    const float x = -18 + 6 * static_cast<float>(i), top = i % 2 ? 21.f : 15.f;
    const Shape stake =
        pen.face({{x - 2.8f, -1}, {x - 2.4f, top - 7}, {x, top}, {x + 2.4f, top - 7}, {x + 2.8f, -1}}, .4f);
    pen.solid(stake, 0xfff0cc, 0xa07c54);
    // Shrinking the stake by 0.7 before the cut keeps the red inside its outline. A stake with top
    // 21 is red from 15 upwards.
    pen.flat(grown(stake, -.7f) & pen.block(x - 3, top - 6, 6, 7, 0), 0xd8402c);
  }
}

/// A red, cracked rock that will fall.
void paintLooseRock(Drawing& d, const PictureEntry&) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  const Shape rock = pen.face({{-14, -4}, {-12, 7}, {-4, 14}, {6, 13}, {14, 5}, {14, -6}, {6, -14}, {-7, -13}}, 2.4f);
  pen.solid(rock, 0xf4a878, 0x7c302a);
  pen.flat(pen.face({{-9, 5}, {-3, 11}, {3, 10}, {-4, 3}}, 1), Color(0xffe8cc, .55f));
  pen.flat(pen.stroke({{4, 13}, {1, 5}, {5, -1}, {0, -8}}, 1.3f), Color(0x4c1a1c, .8f));
  // This crack starts at {1, 5}, a bend of the first one, and so branches off it.
  pen.flat(pen.stroke({{1, 5}, {-6, 0}, {-9, -6}}, 1.1f), Color(0x4c1a1c, .7f));
}

}  // namespace art
