/*
 * Paints hazards and special ground into a Drawing, back to front, since later shapes cover
 * earlier ones. Heights count upwards from the origin of each painter's Pen, which sits near the
 * lower edge for things on the ground and near the upper edge for things one stands on. Snow, jet
 * and lightning read a frame number from the PictureEntry and change their shapes with it; the
 * pools pass the entry on to paintPool(). The other painters ignore it and draw a single picture.
 */
#include <array>

#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/paint.h"

// Traps, barriers, platforms and special ground, from the ice cave to the thunder cliff.

namespace art {
namespace {

/// Returns a pen on the ground, five points above the middle of the picture's lower edge.
Pen onGround(Drawing& d) { return {d, {d.size().width / 2, 5}, 1, box(d.area())}; }

}  // namespace

// --- Ice

void paintIcicle(Drawing& d, const PictureEntry&) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  pen.solid(pen.face({{-9, 18}, {9, 18}, {6, 6}, {2, -8}, {0, -19}, {-3, -6}, {-6, 8}}, .6f), 0xf4fdff, 0x5fa8dc);
  pen.flat(pen.face({{-6, 16}, {-1, 16}, {-1, -8}, {-3, 4}}, .4f), Color(0xffffff, .75f));
  pen.flat(pen.stroke({{4, 15}, {3, 2}}, 1), Color(0x2f6ea8, .5f));
}

/// A heap of snow, which whirls up while a fighter wades through it.
void paintSnow(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const bool active = wanted.has("_active");
  const Pen pen{d, {width / 2, height * .3f}, 1, box(d.area())};
  Shape drift = pen.ellipse(0, 0, width / 2 - 4, 8);
  // Seven mounds from -.375 to .375 of the width, joined into one shape before painting, so that
  // the outline and bevel run around the whole heap and not around each mound.
  for (int i = 0; i < 7; ++i)
    drift = drift | pen.ellipse((static_cast<float>(i) - 3) * width * .125f, 3 + 3 * scatter(i), width * .1f, 7);
  pen.solid(drift, 0xffffff, 0x9cc4e6);
  for (int i = 0; i < 6; ++i) {
    const float x = (scatter(i) - .5f) * width * .7f;
    pen.flat(pen.stroke({{x - 7, 1 - 4 * scatter(i, .37f)}, {x + 7, 2 - 4 * scatter(i, .37f)}}, 1.2f),
             Color(0x7fb0dc, .6f));
  }
  // The flakes repeat after four frames.
  const int step = wanted.number() % 4;
  // At rest the condition fails at once and no flakes appear. The step shifts the numbers given to
  // scatter(), so each frame places the flakes differently, while the drift above doesn't depend
  // on it and stays put.
  for (int i = 0; active && i < 12; ++i)
    pen.flat(pen.ellipse((scatter(i + step) - .5f) * width * .7f, 8 + 11 * scatter(i + 5 * step, .37f), 1.7f, 1.7f),
             0xffffff);
}

void paintIceWater(Drawing& d, const PictureEntry& wanted) {
  paintPool(d, wanted, {0xf2fcff, 0x6fa8cc, 0x3f86c0, 0x12355e, Color(0xd8f4ff, .8f)});
}

void paintFloe(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  // The origin hangs 10 below the upper edge, so the surface keeps its place whatever the height
  // of the picture.
  const Pen pen{d, {width / 2, height - 10}, 1, box(d.area())};
  const float half = width / 2 - 2;
  // The side comes first, because the surface painted next has to cover its upper border.
  pen.solid(
      pen.face({{-half + 3, 2}, {half - 2, 2}, {half - 9, -9}, {half * .3f, -16}, {-half * .2f, -12}, {-half + 8, -11}},
               1.4f),
      0xbfe6fa, 0x4f8fc4);
  pen.solid(pen.face({{-half, 1}, {-half + 6, 7}, {half - 8, 7}, {half, 2}, {half - 6, -2}, {-half + 5, -2}}, 1.4f),
            0xffffff, 0xc4e6f6);
  pen.flat(pen.stroke({{-12, 5}, {-4, 1}, {6, 2}}, 1), Color(0x6fb0dc, .7f));
}

// --- Fire

void paintLava(Drawing& d, const PictureEntry& wanted) {
  // The glow has to come before the pool, which would otherwise be tinted by it.
  d.glow(ellipse({d.size().width / 2, d.size().height * .42f}, d.size().width * .38f, 3), Color(0xff8a2a, .7f), 10);
  paintPool(d, wanted, {0x6a5650, 0x2a1618, 0xffd05a, 0xe2401a, Color(0xfff4b0, .9f)});
}

void paintBasalt(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height - 11}, 1, box(d.area())};
  // Painted first, so the light shows just below and between the columns.
  d.glow(pen.block(-width * .32f, -15, width * .64f, 4, 2), Color(0xff7a1a, .8f), 7);
  constexpr int kColumns = 6;
  const float step = (width - 6) / kColumns;
  for (int i = 0; i < kColumns; ++i) {
    // x is the left edge of a column. With a width of 96 the step is 15 and x runs from -45 to 30,
    // which centres the row. The first and last column, where i % 5 is 0, hang down less: with
    // scatter() at 1 they end at -13.2, the others at -18.
    const float x = (static_cast<float>(i) - kColumns / 2.f) * step,
                foot = -10 - 8 * scatter(i, .37f) * (i % 5 ? 1.f : .4f);
    // The height of 4 - foot puts every top at 4, however deep the column reaches, so the caps
    // painted below form an even walkway.
    pen.solid(pen.block(x, foot, step - .6f, 4 - foot, .8f), 0x7c6a70, 0x2c2028);
    pen.flat(pen.block(x + 1, foot, step - 2.6f, 2, .6f), Color(0xff9a3a, .85f));
    pen.solid(pen.block(x, 2, step - .6f, 5.6f, 1.4f), 0xa8989c, 0x6a5a62);
  }
}

void paintCrack(Drawing& d, const PictureEntry&) {
  const Pen pen = onGround(d);
  pen.solid(pen.ellipse(0, 0, 20, 4.6f), 0x7a625c, 0x2e1c1c);
  pen.flat(pen.face({{-16, 0}, {-8, 2}, {-2, .6f}, {5, 2.4f}, {16, 0}, {6, -2}, {-1, -1}, {-9, -2.2f}}, .5f), 0x1a0a0c);
  pen.flat(pen.stroke({{-12, 0}, {-3, .4f}, {4, -.3f}, {12, .2f}}, 1.4f), 0xd2461c);
}

/// A flame jet: frames with glow and sparks, followed by flames.
void paintJet(Drawing& d, const PictureEntry& wanted) {
  constexpr int kFirstFlame = 4;
  const int step = wanted.number();
  const Pen pen = onGround(d);
  // Rises by a quarter in each of the frames 0 to 3 and stays at 1 once the flames are out.
  const float heat = std::min(1.f, static_cast<float>(step + 1) / kFirstFlame);
  d.glow(pen.ellipse(0, 0, 10 * heat, 2), Color(0xff8a2a, .8f * heat), 9 * heat);
  pen.flat(pen.ellipse(0, 0, 13 * heat, 2.2f * heat), 0xffe07a);
  if (step < kFirstFlame) {
    // No sparks in frame 0, then two, four and six.
    for (int i = 0; i < 2 * step; ++i)  // sparks
      pen.flat(pen.ellipse(20 * (scatter(i + step) - .5f), 4 + 18 * heat * scatter(i, .37f), 1.3f, 1.3f), 0xffc24a);
    return;
  }
  // The flames sway with the frame: -4 in frame 4, 0 in frame 5 and 4 in frame 6.
  const float lean = 4.f * static_cast<float>(step - kFirstFlame - 1), top = 112;
  // The lean is added to some points and subtracted from others, so the tongues bend against each
  // other. The lowest points have none, which keeps the foot of the flame on the vent.
  const auto flame = [&](float width, float high) {  // three tongues
    return pen.face({{-width, 0},
                     {-width * 1.1f, high * .24f},
                     {-width * .95f + lean, high * .56f},
                     {-width * .5f + lean, high * .4f},
                     {-width * .3f - lean, high * .72f},
                     {lean * 1.4f, high},
                     {width * .45f - lean, high * .6f},
                     {width * .55f + lean, high * .42f},
                     {width + lean, high * .66f},
                     {width * 1.1f, high * .26f},
                     {width, 0}},
                    2);
  };
  d.glow(pen.stroke({{0, 6}, {0, top * .7f}}, 18), Color(0xff6a1a, .55f), 8);
  // From the largest to the smallest, 112, about 87 and 58 high, so each hotter colour lies within
  // the one before.
  d.fill(flame(16, top), 0xf2501a, 0xd8301a);
  d.fill(flame(11, top * .78f), 0xffa02a, 0xff8a1a);
  d.fill(flame(6, top * .52f), 0xfff2a0, 0xffd85a);
}

// --- Darkness

/// A rock wall with faces, which can't be crossed.
void paintRockFace(Drawing& d, const PictureEntry&) {
  const Pen pen = onGround(d);
  pen.solid(pen.face({{-44, -3},
                      {-40, 60},
                      {-33, 120},
                      {-36, 176},
                      {-24, 226},
                      {-6, 258},
                      {12, 250},
                      {26, 214},
                      {34, 160},
                      {31, 104},
                      {41, 50},
                      {45, -3}},
                     5),
            0x6f928f, 0x1c2b34);
  for (int i = 0; i < 7; ++i) {
    const float y = 22 + 32 * static_cast<float>(i), x = 12 * (scatter(i) - .5f);
    pen.flat(pen.stroke({{x - 26, y}, {x - 8, y + 7}, {x + 8, y + 3}}, 1.6f), Color(0x0e1a22, .45f));
  }
  // Each face is x, y and size, smaller towards the top. Eyes and mouth are placed and scaled by
  // size: the lowest face has its eyes at height 67 and its mouth at 53.
  constexpr std::array<std::array<float, 3>, 3> kFaces{{{-8, 60, 1}, {9, 128, .85f}, {-6, 190, .7f}}};
  for (const auto& [x, y, size] : kFaces) {
    for (const float side : {-1.f, 1.f}) {
      const Shape eye = pen.ellipse(x + side * 8 * size, y + 7 * size, 4.4f * size, 3 * size);
      // Before the eye itself, so that the glow doesn't tint it.
      d.glow(eye, Color(0x6affd8, .7f), 6 * size);
      pen.flat(eye, 0xd6fff0);
    }
    pen.flat(pen.ellipse(x, y - 7 * size, 6.4f * size, 8 * size), 0x0a141c);
  }
}

void paintYellowSpring(Drawing& d, const PictureEntry& wanted) {
  paintPool(d, wanted, {0x7d9a94, 0x22333c, 0xd8b84a, 0x5a4a1c, Color(0xfff2b8, .75f)});
}

// --- Thunder

/// A disc in the ground that attracts lightning.
void paintThunderSign(Drawing& d, const PictureEntry&) {
  const Pen pen = onGround(d);
  pen.solid(pen.ellipse(0, 0, 31, 5), 0xb8bccc, 0x4a5068);
  pen.solid(pen.ellipse(0, .6f, 24, 3.4f), 0x6c7690, 0x3c4258);
  // paintLightning() repeats these points to light up the same sign. Change them there too, or the
  // light will miss the groove.
  pen.flat(pen.stroke({{-12, 1.6f}, {2, 2}, {-3, 0}, {12, -.6f}}, 1.6f), 0xc9b46a);
}

/// Frames with a glowing sign, followed by lightning.
void paintLightning(Drawing& d, const PictureEntry& wanted) {
  constexpr int kFirstStroke = 3;
  const int step = wanted.number();
  const Pen pen = onGround(d);
  // The first frame shows a thin line and nothing else; the wider one further down belongs to the
  // later frames.
  if (step == 0) return pen.flat(pen.stroke({{-12, 1.6f}, {2, 2}, {-3, 0}, {12, -.6f}}, 1), 0xffe9a0);
  // Frame 1 is a weaker step towards the full light of frame 2, and the factor also scales the
  // reach of the glow and the height of the beams.
  const float glow = step == 1 ? .55f : 1;
  d.glow(pen.ellipse(0, .6f, 22, 2.6f), Color(0xffe45a, .8f * glow), 12 * glow);
  pen.flat(pen.ellipse(0, .6f, 24, 3.2f), Color(0xfff0a0, .7f * glow));
  for (int i = 0; i < 5; ++i) {  // rising light
    const float x = -20 + 10 * static_cast<float>(i), top = glow * (34 + 26 * scatter(i + 2 * step, .37f));
    // Nearly clear at the top and strong at the foot, so the beams fade upwards.
    d.fill(pen.face({{x - 4, 2}, {x - 2.4f, top}, {x + 2.4f, top}, {x + 4, 2}}, .4f), Color(0xffe87a, .08f),
           Color(0xffe87a, .75f));
  }
  pen.flat(pen.stroke({{-12, 1.6f}, {2, 2}, {-3, 0}, {12, -.6f}}, 2), 0xffffff);
  if (step < kFirstStroke) return;
  // The bolt changes sides from frame to frame and gets thinner and dimmer: the width is 7, 4.9
  // and 2.8 in frames 3, 4 and 5. It stays above zero up to frame 6.
  const float side = step % 2 ? 1.f : -1.f, rest = 1 - .3f * static_cast<float>(step - kFirstStroke);
  const Shape bolt = pen.stroke(
      {{side * 18, 204}, {side * 6, 150}, {side * 17, 142}, {-side * 7, 84}, {side * 8, 76}, {0, 2}}, 7 * rest);
  d.glow(bolt, Color(0x9a8cff, .75f * rest), 13);
  pen.flat(bolt, 0xfff6c4);
  // Both branches start at corners of the bolt, {-side * 7, 84} and {side * 17, 142}, and must
  // move along with them.
  pen.flat(pen.stroke({{-side * 7, 84}, {-side * 26, 50}, {-side * 21, 44}, {-side * 31, 22}}, 2.6f * rest), 0xe6e0ff);
  pen.flat(pen.stroke({{side * 17, 142}, {side * 31, 112}, {side * 27, 104}}, 2.2f * rest), 0xe6e0ff);
}

}  // namespace art
