/*
 * Paints the places of a world map from layered shapes, and two larger scenes beside them.
 * paintPlace sets up a pen whose units follow the picture's size, takes the number from the
 * picture's name, finds it in kPlaces and calls the function listed there. Those functions build
 * their picture from shared helpers such as hall, peaks and clouds, in pen units with x = 0 in the
 * middle and y growing upwards from the ground. Later shapes cover earlier ones, so the order of
 * calls decides what stands in front. paintIsland and paintPurgatory set up pens of their own and
 * don't use the table.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/creatures/creature.h"

// The places on the world map. Most pictures show what the place is named after.

namespace art {
namespace {

constexpr Coat kStone{0xe4e6ea, 0x8a94a4}, kCliff{0xd9c2a0, 0x8a6444}, kNight{0x7a6a9a, 0x2c2144},
    kSnow{0xffffff, 0xb4cfe6}, kIce{0xeafcff, 0x58a8dc}, kGrassy{0xb9e070, 0x5d9a3c}, kPetals{0xffd3e0, 0xe2789c},
    kPillar{0xe0523a, 0x8c1d12}, kSand{0xffe6a2, 0xc99448}, kSteelBlade{0xf6faff, 0x8c9db4};

// The pen converts the ellipse to the drawing's coordinates, but the spread of the glow goes
// straight to the drawing and has to be multiplied by pen.unit here. Paint a light before the
// thing that it surrounds, or it lies like a haze over it.
void light(const Pen& pen, float x, float y, float size, Color colour) {
  pen.drawing.glow(pen.ellipse(x, y, size * .4f, size * .4f), colour, size * pen.unit);
}

/// A hall with a curved roof; `half` is half of its width.
void hall(const Pen& pen, float x, float y, float half, const char* roof, Coat wall = {0xfdf0d2, 0xdcb988}) {
  const Dye& dye = dyeFor(roof);
  // The heights follow from `half`: with half = 15 and y = 5 the walls are 12 high, the eaves lie
  // at 18 and the roof ends at 27.3. The base starts 1 below y, so that a hall sinks a little into
  // the ground under it.
  const float high = half * .8f;
  fill(pen, pen.block(x - half - 2, y - 1, 2 * half + 4, 4, .8f), kStone);
  fill(pen, pen.block(x - half + 2, y + 2, 2 * half - 4, high, 0), wall);
  pen.solid(pen.block(x - half * .24f, y + 2, half * .48f, high * .74f, .8f), 0x5a2f1a, 0x24100a);
  // The sign of `side` mirrors one pillar and one window to the other half. The pillars keep their
  // width of 2.4 in a hall of any size, while the windows grow with it.
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.block(x + side * (half - 2.4f) - 1.2f, y + 2, 2.4f, high + 1, .5f), kPillar);
    pen.flat(pen.block(x + side * half * .54f - half * .13f, y + 2 + high * .36f, half * .26f, high * .36f, .3f),
             0xffd87a);
  }
  const float eaves = y + high + 1, top = half * .62f;
  // The outer corners reach 7 beyond `half` and lie 3.4 above the eaves, which turns the ends of
  // the roof upwards. A hall therefore needs more room than its walls: half = 17 takes up 24 units
  // on either side.
  pen.solid(pen.face({{x - half - 7, eaves + 3.4f},
                      {x - half - 2, eaves},
                      {x + half + 2, eaves},
                      {x + half + 7, eaves + 3.4f},
                      {x + half - 2, eaves + top * .55f},
                      {x + half * .5f, eaves + top},
                      {x - half * .5f, eaves + top},
                      {x - half + 2, eaves + top * .55f}},
                     1),
            dye.light, dye.dark);
  pen.gold(pen.block(x - half * .54f, eaves + top - 1, half * 1.08f, 2.2f, .8f));
}

void clouds(const Pen& pen, float y, std::initializer_list<float> places, Color colour = 0xffffff) {
  for (const float x : places) {
    // The cloud is built in the drawing's coordinates, so both its place and its size are
    // converted by hand. The glow comes first and shows only around the edge.
    const Shape bank = cloud(pen.at(x, y), 24 * pen.unit);
    pen.drawing.glow(bank, Color(0xffffff, .25f), 2);
    pen.drawing.fill(bank, colour, mix(colour, 0xa8c8e4, .45f));
  }
}

void tree(const Pen& pen, float x, float y, float size, Coat crown) {
  fill(pen, pen.face({{x - 1.6f, y}, {x + 1.8f, y}, {x + .8f, y + size}, {x - .8f, y + size}}, .4f), kLeather);
  // One large ellipse and two smaller, lower ones are joined before they are filled, so that the
  // crown is shaded as a whole and has no seams.
  const Shape leaves = pen.ellipse(x, y + size * 1.35f, size * .78f, size * .62f) |
                       pen.ellipse(x - size * .6f, y + size, size * .54f, size * .44f) |
                       pen.ellipse(x + size * .62f, y + size * 1.05f, size * .54f, size * .44f);
  fill(pen, leaves, crown);
  // Five light spots, 80 degrees apart, lie at 0, 80, 160, 240 and 320 degrees. The intersection
  // with `leaves` cuts off whatever would stick out of the crown.
  for (int i = 0; i < 5; ++i) {
    const Point p = onCircle({x, y + size * 1.2f}, size * .55f, 80 * static_cast<float>(i));
    pen.flat(pen.ellipse(p.x, p.y, size * .1f, size * .09f) & leaves, lighter(crown.light));
  }
}

void mound(const Pen& pen, Coat coat, float half = 30, float height = 8) {
  // The block removes what lies below y = -1, which gives the ellipse a flat foot. It spans x from
  // -40 to 40, so `half` must not exceed 40.
  fill(pen, pen.ellipse(0, 1, half, height) - pen.block(-40, -20, 80, 19, 0), coat);
}

/// Jagged rocks with these tops.
void peaks(const Pen& pen, Coat coat, std::initializer_list<Point> tops, float width = 11) {
  for (const Point top : tops) {
    // Higher rocks are also broader: with width = 16 a top at y = 50 gives a half width of about
    // 20, and one at y = 26 about 16. Rocks are painted in the order of the list, so the one meant
    // to stand in front comes last.
    const float half = width * (.7f + top.y / 90);
    fill(pen,
         pen.face({{top.x - half, 0},
                   {top.x - half * .6f, top.y * .5f},
                   {top.x - 2, top.y * .86f},
                   {top.x + 1, top.y},
                   {top.x + half * .4f, top.y * .7f},
                   {top.x + half * .7f, top.y * .34f},
                   {top.x + half, 0}},
                  1),
         coat);
    // A thin dark layer over the right side, from the top down to the foot, makes the light seem
    // to come from the left. Its corners repeat those of the outline above and have to change with
    // them.
    pen.flat(pen.face({{top.x + 1, top.y}, {top.x + half * .4f, top.y * .7f}, {top.x + half, 0}, {top.x + 2, 0}}, .6f),
             Color(0x2a1003, .16f));
  }
}

void cave(const Pen& pen, float x, float half, float height, Color glow) {
  // The ellipse is placed so that its top lies exactly at `height`: with height = 20 its middle is
  // at 8 and its radius 12. The block cuts it off below y = 1, which leaves a level floor.
  const Shape mouth = pen.ellipse(x, height * .4f, half, height * .6f) - pen.block(-40, -20, 80, 21, 0);
  pen.solid(mouth, 0x2c1a34, 0x0e0616);
  pen.drawing.shade(mouth, glow, 5 * pen.unit);
}

void flame(const Pen& pen, float x, float y, float size) {
  light(pen, x, y + size * .5f, size * .9f, Color(0xff8a2c, .5f));
  // Both tongues share the foot at (x, y), because only the size is scaled. The inner one, at .56
  // of the size, thus stays low in the outer one, like the hot core of a fire.
  const auto tongue = [&](float part) {
    const float s = size * part;
    return pen.face({{x - s * .42f, y},
                     {x - s * .5f, y + s * .44f},
                     {x - s * .18f, y + s * .4f},
                     {x - s * .02f, y + s},
                     {x + s * .24f, y + s * .5f},
                     {x + s * .46f, y + s * .6f},
                     {x + s * .4f, y}},
                    1);
  };
  pen.solid(tongue(1), 0xffb03a, 0xd8321a);
  pen.flat(tongue(.56f), 0xfff0a0);
}

void sword(const Pen& pen, float x, float y, float length, float lean) {
  // `along` runs from the lower end of the blade at 0 to the knob of the hilt at 1, so the sword
  // stands with its hilt up. `lean` is how far the knob lies to the side of the foot, in units and
  // not as an angle: length = 28 and lean = -5 put it 28 higher and 5 to the left.
  const auto at = [&](float along, float aside) { return Point{x + lean * along + aside, y + length * along}; };
  fill(pen, pen.face({at(0, -1.5f), at(0, 1.5f), at(.68f, 1.6f), at(.68f, -1.6f)}, .2f), kSteelBlade);
  pen.gold(pen.stroke({at(.7f, -3.4f), at(.7f, 3.4f)}, 1.8f));
  fill(pen, pen.stroke({at(.74f, 0), at(.94f, 0)}, 1.7f), kLeather);
  pen.gold(pen.ellipse(at(1, 0).x, at(1, 0).y, 1.3f, 1.3f));
}

// --- The places, by their ids

void peachValley(const Pen& pen) {
  mound(pen, kGrassy);
  hall(pen, 1, 6, 9, "orange");
  tree(pen, -20, 4, 15, kPetals);
  tree(pen, 21, 3, 16, kPetals);
  tree(pen, -9, 1, 9, kPetals);
  // The path starts just below the hall's door and has to come after the mound, which would cover
  // it.
  pen.flat(pen.stroke({{3, 5}, {1, 2}, {6, -1}}, 3), 0xf6e4b4);
}

void bambooForest(const Pen& pen) {
  mound(pen, kGrassy);
  for (int i = 0; i < 9; ++i) {
    // The remainder makes the tops rise in steps and start again after four stems: 34, 38.3, 42.7,
    // 47, 34 and so on. Neighbouring stems lean in opposite directions.
    const float x = -27 + 6.7f * static_cast<float>(i), top = 34 + 13 * static_cast<float>(i * 5 % 4) / 3,
                lean = i % 2 ? 1.6f : -1.4f;
    fill(pen, pen.stroke({{x, 3}, {x + lean, top}}, 2.4f), {0xb8e68a, 0x4a8f3a});
    // The joints follow the slant of the stem: at height y they are shifted by the share y / top
    // of the lean.
    for (float y = 10; y < top; y += 8) pen.flat(pen.block(x + lean * y / top - 1.4f, y, 2.8f, .8f, 0), 0x2f6a2a);
    for (const float side : {-1.f, 1.f})
      for (const float y : {top - 13, top - 5, top + 1})
        fill(pen, pen.face({{x + lean, y}, {x + side * 5 + lean, y + 1.6f}, {x + side * 8.6f + lean, y - 3}}, .5f),
             {0xa4dc74, 0x3f8a44});
  }
  hall(pen, 2, 1, 9, "green", {0xf0dca8, 0xb08a50});
}

void cloudIsle(const Pen& pen) {
  // These clouds lie behind the halls, those of the last call in front of them, where they hide
  // the foot of the lower hall.
  clouds(pen, 20, {-19, 20}, 0xeaf6ff);
  hall(pen, 0, 5, 15, "blue");
  // The base of the upper hall covers 24 to 28 and so overlaps the lower roof, which ends at 27.3.
  // Without the overlap the storeys would come apart.
  hall(pen, 0, 25, 9, "blue");
  clouds(pen, -1, {-22, 22, 0});
}

void sunsetPeak(const Pen& pen) {
  light(pen, 12, 34, 20, Color(0xff9a5a, .55f));
  // The sun has to come before the peaks, which hide its lower part.
  pen.solid(pen.ellipse(13, 35, 11, 11), 0xfff0a8, 0xff7a3c);
  peaks(pen, {0xf2b48a, 0x7a4a5a}, {{16, 26}, {-17, 32}, {-1, 50}}, 16);
  // The bright cap begins at (0, 50) although the peak is listed at (-1, 50), because peaks() puts
  // the tip of a rock one unit to the right of the given point.
  pen.flat(pen.face({{-6, 42}, {0, 50}, {5, 42}, {2, 39}, {-1, 42}, {-4, 38}}, .6f), 0xffe6c8);
  clouds(pen, 14, {-16, 15}, 0xffdcc4);
}

void iceCave(const Pen& pen) {
  mound(pen, kSnow, 31);
  // The rock in the middle comes last so that it overlaps its neighbours. The cave of the last
  // call is cut into it, and the small rocks between the two calls hide the feet of the large
  // ones.
  peaks(pen, kIce, {{-21, 29}, {21, 33}, {0, 46}}, 14);
  peaks(pen, {0xffffff, 0x8accf0}, {{-27, 15}, {28, 17}, {-11, 19}, {12, 15}}, 6);
  cave(pen, 0, 9, 20, Color(0x7ad8ff, .8f));
}

void flameValley(const Pen& pen) {
  peaks(pen, {0xb06a4a, 0x3c1a1a}, {{-20, 36}, {20, 40}}, 17);
  mound(pen, {0x8a4a34, 0x3c1a1a});
  pen.solid(pen.face({{-6, 12}, {7, 12}, {4, 6}, {9, 1}, {-9, 1}, {-3, 6}}, 1), 0xfff08a, 0xff5a1c);
  // The foot of the large flame lies at 11, just below the upper end of the glowing stream at 12,
  // so the two join.
  flame(pen, 0, 11, 27);
  flame(pen, -14, 5, 14);
  flame(pen, 15, 4, 15);
}

void netherRavine(const Pen& pen) {
  peaks(pen, kNight, {{-23, 40}, {23, 44}, {-12, 26}, {13, 24}}, 14);
  pen.solid(pen.face({{-5, 30}, {5, 30}, {8, 12}, {13, -1}, {-13, -1}, {-8, 12}}, 2), 0x8affd8, 0x1c7a7a);
  // The first element names its type because the loop deduces the type of the whole list from it.
  // The bare braces that follow couldn't be deduced on their own.
  for (const Point p : {Point{-14, 22}, {12, 32}, {0, 41}}) {
    light(pen, p.x, p.y, 8, Color(0x8affc8, .8f));
    pen.flat(pen.ellipse(p.x, p.y, 2.2f, 2.8f), 0xeafff4);
  }
}

void thunderCliff(const Pen& pen) {
  fill(pen, pen.face({{-27, 0}, {-24, 17}, {-19, 24}, {18, 24}, {25, 14}, {27, 0}}, 2), kCliff);
  for (const float x : {-13.f, -2.f, 11.f})
    pen.flat(pen.stroke({{x, 20}, {x - 2, 11}, {x, 2}}, 1), Color(0x4a2a14, .4f));
  // The cliff's upper edge is level at y = 24, which is where the hall stands.
  hall(pen, -6, 24, 11, "purple");
  const Shape bolt = pen.face({{19, 55}, {11, 40}, {16, 40}, {11, 26}, {25, 43}, {19, 43}, {25, 55}}, .4f);
  pen.drawing.glow(bolt, Color(0xfff08a, .8f), 6 * pen.unit);
  pen.solid(bolt, 0xfffce0, 0xffc02c);
}

void swordTomb(const Pen& pen) {
  // These four swords come before the mound, which covers the lower ends of their blades so that
  // they seem to be stuck in it. The swords after the mound stand in front of it.
  sword(pen, -21, 6, 28, -5);
  sword(pen, 20, 6, 30, 6);
  sword(pen, -10, 9, 33, -3);
  sword(pen, 10, 9, 32, 3);
  mound(pen, {0xc4b8a4, 0x6e6456}, 31, 13);
  sword(pen, 0, 7, 44, 0);
  sword(pen, -26, 0, 17, -3);
  sword(pen, 27, 0, 18, 4);
  pen.solid(pen.ellipse(-9, 6, 4, 2.6f) | pen.ellipse(10, 5, 5, 3), 0xe4dccc, 0x8a8070);
}

void boneBeach(const Pen& pen) {
  mound(pen, kSand, 32);
  for (int i = 0; i < 4; ++i) {
    // The ribs get lower towards the right: x = 8, 14, 20, 26 with heights 26, 22, 18, 14. Each
    // one bends back to the left at its tip.
    const float x = 8 + 6 * static_cast<float>(i), high = 26 - 4 * static_cast<float>(i);
    fill(pen, pen.stroke({{x, 3}, {x + 4, high * .6f}, {x + 1, high}, {x - 5, high + 3}}, 2.4f), kBone);
  }
  // The skull is an ellipse joined with a block for the jaw. Its parts are arranged symmetrically
  // around x = -9, so moving it means shifting the eyes, the nose and the gaps between the teeth
  // too.
  fill(pen, pen.ellipse(-9, 20, 16, 14) | pen.block(-17, 3, 16, 12, 3), kBone);
  for (const float x : {-15.f, -3.f}) pen.solid(pen.ellipse(x, 18, 4, 4.6f), 0x4a2a3a, 0x1c0c14);
  pen.flat(pen.face({{-11, 10}, {-9, 14}, {-7, 10}}, .4f), 0x3a1c26);
  for (const float x : {-13.f, -9.f, -5.f}) pen.flat(pen.block(x - .4f, 4, .9f, 4, 0), 0x6a4a3a);
}

void sandRiver(const Pen& pen) {
  mound(pen, kSand, 32, 10);
  for (int i = 0; i < 3; ++i) {
    // The three rings shrink and sink at the same time: their sizes are 25, 17.5 and 10, and their
    // lower edges lie at 5.5, 6.25 and 7, close together, while the upper ones are far apart. That
    // gives the view down into a funnel, and the alternating colours separate the rings.
    const float size = 25 - 7.5f * static_cast<float>(i), y = 16 - 2.4f * static_cast<float>(i);
    fill(pen, pen.ellipse(0, y, size, size * .42f), i % 2 ? Coat{0xffe9b0, 0xd8a04c} : Coat{0xe8b45c, 0x9a6428});
  }
  pen.solid(pen.ellipse(0, 10.6f, 5, 2.2f), 0x7a4a1c, 0x3a200a);
  fill(pen, pen.stroke({{-22, 5}, {-19, 44}}, 2.2f), kLeather);
  pen.solid(pen.face({{-19, 44}, {-1, 38}, {-4, 32}, {0, 26}, {-20, 29}}, .8f), 0xff8a5a, 0xa8201a);
}

void southGate(const Pen& pen) {
  constexpr Coat kJade{0xffffff, 0xbcd6e8};
  for (const float side : {-1.f, 1.f}) {
    // The pillars stand from 17 to 29 on either side. The light in the gate ends at 16, so that it
    // stays between them.
    fill(pen, pen.block(side * 23 - 6, 0, 12, 32, 1), kJade);
    pen.gold(pen.block(side * 23 - 7, 28, 14, 3.4f, .8f));
  }
  fill(pen, pen.block(-29, 31, 58, 9, 1), kJade);
  const Dye& dye = dyeFor("blue");
  pen.solid(pen.face({{-34, 42}, {-28, 39}, {28, 39}, {34, 42}, {25, 48}, {14, 53}, {-14, 53}, {-25, 48}}, 1),
            dye.light, dye.dark);
  pen.gold(pen.block(-15, 52, 30, 2.4f, .8f));
  light(pen, 0, 16, 17, Color(0xfff3b0, .8f));
  pen.flat(pen.block(-16, 0, 32, 30, 2), Color(0xfffbe0, .7f));
  clouds(pen, -2, {-20, 20, 0});
}

void snowMountain(const Pen& pen) {
  peaks(pen, {0xcfe0f0, 0x5f7f9c}, {{-20, 35}, {20, 31}, {0, 52}}, 18);
  // The snow caps use the same tops as the peaks above, so both lists have to be changed together.
  // The cap's tip at top.x + 1 matches the one that peaks() draws.
  for (const Point top : {Point{-20, 35}, {20, 31}, {0, 52}})
    fill(pen,
         pen.face({{top.x - 6, top.y - 10},
                   {top.x + 1, top.y},
                   {top.x + 6, top.y - 9},
                   {top.x + 3, top.y - 12},
                   {top.x, top.y - 8},
                   {top.x - 3, top.y - 13}},
                  .6f),
         kSnow);
  hall(pen, 0, 8, 11, "blue");
  clouds(pen, -1, {-21, 21});
}

void peachOrchard(const Pen& pen) {
  mound(pen, kGrassy);
  tree(pen, 0, 2, 27, {0xb4e07c, 0x4a9a44});
  // The fruits are placed by hand to fit a crown of size 27 at (0, 2) and don't follow the tree
  // when it is moved or scaled.
  for (const Point p : {Point{-16, 29}, {-4, 42}, {13, 39}, {2, 28}, {19, 29}, {-10, 36}}) {
    pen.solid(pen.ellipse(p.x, p.y, 4.4f, 4.4f), 0xfff0c8, 0xf26a7a);
    pen.flat(pen.face({{p.x, p.y + 4}, {p.x + 4, p.y + 6}, {p.x + 1, p.y + 3}}, .3f), 0x3f8a44);
  }
}

void moonPalace(const Pen& pen) {
  light(pen, 0, 30, 34, Color(0xd8ecff, .8f));
  pen.solid(pen.ellipse(0, 31, 24, 24), 0xffffff, 0xe8dca0);
  for (const Point p : {Point{-10, 40}, {12, 36}, {4, 47}})
    pen.flat(pen.ellipse(p.x, p.y, 3.4f, 2.6f), Color(0xd8c88a, .6f));
  hall(pen, 0, 4, 14, "blue", {0xf4fbff, 0xb4cce6});
  clouds(pen, -2, {-21, 21, 2});
}

void dragonPalace(const Pen& pen) {
  const Coat coral{0xff9a8a, 0xc8324a}, shell{0xfff4e4, 0xe8a4b8};
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.stroke({{side * 22, 0}, {side * 24, 18}, {side * 29, 28}}, 3.4f), coral);
    fill(pen, pen.stroke({{side * 23, 12}, {side * 17, 24}}, 2.8f), coral);
  }
  hall(pen, 0, 3, 15, "green", {0xd8fff4, 0x6ac4c0});
  fill(pen, pen.ellipse(0, 33, 9, 8), shell);
  // The lines fan out from one point at the foot of the shell. The pearl is painted afterwards and
  // hides the place where they meet.
  for (const float x : {-.6f, -.2f, .2f, .6f}) pen.flat(pen.stroke({{0, 26}, {x * 13, 39}}, .8f), Color(0xb86a84, .6f));
  light(pen, 0, 27, 7, Color(0xffffff, .9f));
  pen.solid(pen.ellipse(0, 27, 3, 3), 0xffffff, 0xc8d8f0);
}

void fireCloudCave(const Pen& pen) {
  fill(pen, pen.face({{-29, 0}, {-24, 20}, {-11, 33}, {11, 34}, {24, 21}, {29, 0}}, 5), {0xd88a5a, 0x6a2c24});
  cave(pen, 0, 12, 26, Color(0xff8a2c, .9f));
  flame(pen, 0, 1, 13);
  clouds(pen, 28, {-14, 15}, 0xffb08a);
  clouds(pen, 38, {0}, 0xffc8a0);
}

void chaosGate(const Pen& pen) {
  const Shape ring = pen.ellipse(0, 27, 23, 25), hole = pen.ellipse(0, 27, 16, 18);
  light(pen, 0, 27, 30, Color(0xb47aff, .6f));
  // The dark opening and the arcs come first; the stone ring then covers the edge of the opening,
  // so no gap shows between them.
  pen.solid(hole, 0x5a2ca8, 0x140a3c);
  for (int i = 0; i < 3; ++i) {
    // The arcs get smaller and more opaque towards the middle: sizes 13, 9.4 and 5.8 with
    // opacities .5, .7 and .9. Each covers 250 degrees and starts a quarter turn after the one
    // before, which looks like a whirl.
    const float size = 13 - 3.6f * static_cast<float>(i), turn = 90 * static_cast<float>(i);
    pen.drawing.fill(line(arc(pen.at(0, 27), size * pen.unit, turn, turn + 250), 1.8f * pen.unit),
                     Color(0xd8b4ff, .5f + .2f * static_cast<float>(i)));
  }
  fill(pen, ring - hole, kStone);
  for (int i = 0; i < 8; ++i) {
    // The gems lie on a circle although the ring is an oval. The radius 20.5 suits both
    // directions: with their own radius of 1.9 they reach from 18.6 to 22.4, and the ring spans 16
    // to 23 sideways and 18 to 25 upwards.
    const Point p = onCircle({0, 27}, 20.5f, 45 * static_cast<float>(i));
    pen.solid(pen.ellipse(p.x, p.y, 1.9f, 1.9f), 0xe4c8ff, 0x8a3ce0);
  }
  fill(pen, pen.block(-24, -1, 48, 6, 1.4f), kStone);
}

void highPalace(const Pen& pen) {
  light(pen, 0, 28, 34, Color(0xffe48a, .6f));
  // The side wings come first, so the broad hall in the middle overlaps their roofs.
  for (const float side : {-1.f, 1.f}) hall(pen, side * 22, 4, 8, "orange");
  hall(pen, 0, 4, 17, "orange");
  hall(pen, 0, 27, 10, "orange");
  clouds(pen, -2, {-23, 23, 0});
}

void ghostTown(const Pen& pen) {
  light(pen, 0, 20, 30, Color(0x6aff9a, .35f));
  fill(pen, pen.block(-29, 0, 58, 25, 1), kNight);
  // The battlements are 5 wide with gaps of 3. They start at 24, one below the top of the wall, so
  // that they grow out of it without a seam.
  for (float x = -28; x < 28; x += 8) fill(pen, pen.block(x, 24, 5, 5, .6f), kNight);
  cave(pen, 0, 8, 20, Color(0x6aff9a, .7f));
  hall(pen, 0, 25, 12, "purple", {0xa494c4, 0x5a4a7a});
  for (const float x : {-20.f, 20.f}) {
    light(pen, x, 14, 7, Color(0x8affa8, .9f));
    pen.solid(pen.ellipse(x, 14, 3.2f, 3.8f), 0xe4ffe8, 0x4ac87a);
  }
}

void inferno(const Pen& pen) {
  peaks(pen, {0x8a3a34, 0x1c0a10}, {{-24, 38}, {24, 42}, {-13, 50}, {13, 47}}, 10);
  pen.solid(pen.ellipse(0, 10, 27, 9), 0xffe07a, 0xe8321a);
  for (const Point p : {Point{-13, 11}, {3, 8}, {15, 12}})
    pen.flat(pen.ellipse(p.x, p.y, 4, 1.8f), Color(0x5a1410, .6f));
  flame(pen, 0, 12, 22);
}

void jadePond(const Pen& pen) {
  fill(pen, pen.ellipse(0, 9, 31, 11), kStone);
  // The water is smaller than the stone and lies .6 higher, so the rim looks thicker at the front
  // than at the back.
  pen.solid(pen.ellipse(0, 9.6f, 28, 8.8f), 0xb4f4f0, 0x3a9ac0);
  hall(pen, 0, 14, 12, "green");
  for (const Point p : {Point{-17, 8}, {16, 6}, {1, 4}}) {
    pen.flat(pen.ellipse(p.x, p.y - 1, 6, 2.2f), 0x4aa45a);
    // The upright petal comes last and lies over the two slanting ones. It is also the highest: 8
    // units against 8 - 3.4 * .5 = 6.3.
    for (const float lean : {-3.4f, 3.4f, 0.f})
      fill(pen, pen.face({{p.x - 1.6f, p.y}, {p.x + lean, p.y + 8 - std::abs(lean) * .5f}, {p.x + 1.6f, p.y}}, .8f),
           kPetals);
  }
}

void unknownStele(const Pen& pen) {
  light(pen, 0, 28, 28, Color(0x8ad8ff, .6f));
  fill(pen, pen.block(-20, -1, 40, 8, 1.4f), kStone);
  fill(pen, pen.face({{-14, 6}, {-15, 40}, {-9, 50}, {9, 50}, {15, 40}, {14, 6}}, 2.4f), {0x9ab4cc, 0x3a5474});
  write(pen.drawing, "?", pen.at(0, 28), 26 * pen.unit, kTitleWords);
}

// Links the number in a picture's name to the function that paints it. The numbers have gaps and
// must be unique, since paintPlace doesn't stop at the first match and would paint two places over
// each other.
constexpr struct {
  int id;
  void (*draw)(const Pen& pen);
} kPlaces[] = {{100001, peachValley},   {100002, bambooForest}, {100003, cloudIsle},    {100004, sunsetPeak},
               {100005, iceCave},       {100006, flameValley},  {100007, netherRavine}, {100008, thunderCliff},
               {100009, swordTomb},     {100010, boneBeach},    {100011, sandRiver},    {100012, southGate},
               {100025, snowMountain},  {100026, peachOrchard}, {100027, moonPalace},   {100028, dragonPalace},
               {100032, fireCloudCave}, {100033, chaosGate},    {100038, highPalace},   {100041, ghostTown},
               {100044, inferno},       {100045, jadePond},     {100046, unknownStele}};

}  // namespace

void paintPlace(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // An 80 by 61 picture has a unit of 1 and shows x from -40 to 40 and y from -4 to 57. Taking the
  // smaller of the two ratios keeps the scene whole in pictures of other proportions.
  const Pen pen{d, {width / 2, 4}, std::min(width / 80, height / 61), box(d.area())};
  // an additional picture beside the ice cave
  if (wanted.has("addend")) return peaks(pen, kIce, {{-13, 26}, {13, 32}, {0, 44}}, 12);
  // A number that isn't in the table paints no place and reports nothing. The lock is added after
  // the loop and therefore lies on top.
  for (const auto& place : kPlaces)
    if (place.id == wanted.number()) place.draw(pen);
  if (wanted.has("locked")) d.solid(symbol("lock", d.centre(), 13), kGoldLeaf);
}

/// A floating island: grass on rock.
void paintIsland(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  // The unit depends on the width alone, and the ground lies at 68% of the height. The rock
  // reaches down to y = -33, so a picture lower than about .54 of its width would lose its tip.
  const Pen pen{d, {width / 2, height * .68f}, width / 90, box(d.area())};
  fill(pen,
       pen.face({{-38, 1},
                 {38, 1},
                 {33, -10},
                 {25, -13},
                 {20, -22},
                 {11, -24},
                 {4, -33},
                 {-4, -25},
                 {-13, -23},
                 {-19, -14},
                 {-30, -11}},
                2.4f),
       {0xc49a6c, 0x5a3a20});
  for (const Point p : {Point{-20, -6}, {-6, -14}, {8, -9}, {21, -7}, {3, -22}})
    pen.solid(pen.ellipse(p.x, p.y, 5, 3), 0xdcc09a, 0x8a6644);
  std::vector<Point> grass{pen.at(-41, 3)};
  for (int i = 0; i <= 16; ++i) {
    const float x = -40 + 5 * static_cast<float>(i);
    // The lower edge of the grass hangs down in uneven tufts: odd points are longer, the remainder
    // by 3 varies them, and the root lowers the middle. For i = 8, x is 0 and y is -1.5 - 5 - 3 =
    // -9.5. std::max keeps the root from getting a negative number.
    grass.push_back(pen.at(
        x, (i % 2 ? -5.f : -1.5f) - 2.5f * static_cast<float>(i % 3) - 3 * std::sqrt(std::max(0.f, 1 - x * x / 1600))));
  }
  grass.push_back(pen.at(41, 3));
  // The polygon is straight along its upper edge at y = 3; the ellipse adds the curved surface
  // above it.
  pen.solid(polygon(grass, 1.6f) | pen.ellipse(0, 2, 41, 10), 0xc0e67c, 0x5a9a3c);
  pen.flat(pen.ellipse(0, 3, 33, 6.4f), Color(0xd8f29a, .6f));
  for (const Point p : {Point{-31, 4}, {29, 5}, {-24, -1}, {20, -2}})
    pen.flat(pen.ellipse(p.x, p.y, 1.6f, 1.2f), 0xffe3ea);
}

/// Dark rock in a sea of fire, as large as the map can be scrolled.
void paintPurgatory(Drawing& d, const PictureEntry&) {
  // With this pen one unit is one point of the drawing, so the rocks can be used with the pen and
  // with the drawing alike.
  const Pen pen{d, {0, 0}, 1, box(d.area())};
  // Gives the fraction of a multiple of `step`, for example .618 and then .236 for a step of .618.
  // The values look random, yet they are the same in every run.
  const auto chance = [](int i, float step) { return std::fmod(static_cast<float>(i + 1) * step, 1.f); };
  d.fill(box(d.area()), 0x8a1c10, 0x3a0a0c);
  for (int i = 0; i < 60; ++i) {  // glowing spots
    const Point at{d.size().width * chance(i, .618f), d.size().height * chance(i, .37f)};
    const float length = 18 + 34 * chance(i, .53f);
    d.glow(box({at, {length, 1.2f}}, .6f), Color(i % 3 ? 0xff7a2c : 0xffd05a, .7f), 5);
  }
  constexpr struct {
    float x, y, width, height;
  } kRocks[] = {{160, 268, 104, 44}, {356, 332, 92, 42}, {560, 250, 110, 50}, {70, 420, 90, 34},
                {250, 440, 70, 26},  {610, 400, 92, 40}, {430, 160, 120, 48}, {120, 110, 130, 50},
                {300, 60, 90, 34},   {640, 90, 90, 40},  {470, 450, 70, 24}};
  // A start for the union in the loop, far outside the picture so that it doesn't show.
  Shape rock = pen.ellipse(-200, -200, 1, 1);
  for (const auto& one : kRocks) rock = rock | pen.ellipse(one.x, one.y, one.width, one.height);
  const Shape rough = [rock](Point p) {
    // Shifting the point before asking the smooth shape bends its outline into waves, by up to 11
    // sideways and 5 upwards or downwards.
    return rock(p + Point{7 * std::sin(p.y * .09f) + 4 * std::sin(p.y * .23f), 5 * std::sin(p.x * .08f)});
  };
  d.glow(rough, Color(0xffb03a, .8f), 14);
  // The same outline, 10 lower and darker, forms the steep side of the rocks. It has to come
  // before the upper surface.
  d.fill(moved(rough, {0, -10}), 0x3a1418, 0x1a0608);
  d.solid(rough,
          {.top = 0x7a4a4c, .bottom = 0x4a2830, .bevel = 6, .light = .25f, .outline = 0x1a0608, .outlineWidth = .8f});
  const Shape road = line({{160, 262}, {232, 286}, {290, 312}, {356, 326}}, 9);
  d.fill(road, 0xb89a8a, 0x8a6a60);
  for (int i = 0; i < 22; ++i) {
    // There are 22 spikes for 11 rocks, so each rock gets two. As 11 is odd, `side` differs
    // between the two: rock 0 gets i = 0 on the left and i = 11 on the right.
    const auto& one = kRocks[static_cast<size_t>(i) % std::size(kRocks)];
    const float side = i % 2 ? 1.f : -1.f, size = 9 + 9 * chance(i, .71f);
    // The foot lies at .55 to .8 of the rock's half width and .3 of its half height, which is
    // still inside the ellipse.
    const Point foot{one.x + side * one.width * (.55f + .25f * chance(i, .43f)), one.y + one.height * .3f};
    fill(pen,
         pen.face({foot + Point{-size * .6f, 0}, foot + Point{-size * .1f, size * 1.9f}, foot + Point{size * .6f, 0}},
                  .8f),
         {0x8a5a62, 0x2c1018});
  }
  d.grain(.1f, 26, 14);
}

}  // namespace art
