/*
 * Paints backgrounds and small pieces of scenery: landscapes, clouds, stones, gates and skies.
 * Landscapes are built from back to front by paintHills, which turns rows of Hills into shapes and
 * puts trees and mist between them; paintTitleScene starts from such a landscape and adds peaks,
 * towers and a sea of clouds. Variety comes from the number in the picture's name and from fixed
 * formulas, so a picture doesn't change between runs. Words in the name select variants such as a
 * faint cloud or a single layer of a gate.
 */
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/paint.h"

namespace art {
namespace {

/// A row of hills.
struct Hills {
  float foot, height, length, shift;

  float at(float place) const {
    const float x = place / length + shift;
    // The waves have unrelated lengths, so the outline doesn't visibly repeat. Their strengths add
    // up to .53, which keeps the result between about -.03 and 1.03 of `height` above the foot.
    return foot + height * (.5f + .28f * std::sin(x) + .17f * std::sin(2.3f * x + 1) + .08f * std::sin(5.1f * x + 2));
  }
  operator Shape() const {  // the area below their outline
    // The value is negative below the outline, which means inside. On a slope the vertical
    // distance is larger than the true one, and .7 makes up for that roughly. The lambda keeps a
    // copy because the shape may outlive the row it was made from.
    return [own = *this](Point p) { return (p.y - own.at(p.x)) * .7f; };
  }
};

/// A row of trees along hills.
void wood(Drawing& d, const Hills& hills, float size, Color light, Color dark) {
  // One tree for every 1.7 sizes of width, rounded down: 480 wide with size 9 gives 31. If the
  // picture is narrower than one such step, the count is 0 and nothing is painted.
  const int count = static_cast<int>(d.size().width / size / 1.7f);
  for (int i = 0; i < count; ++i) {
    const float x = d.size().width * (static_cast<float>(i) + scatter(i)) / static_cast<float>(count),
                own = size * (.6f + .6f * scatter(i, .37f));
    const Point top{x, hills.at(x) + own * .4f};
    d.fill(ellipse(top, own, own * .8f) | ellipse(top - Point{own * .7f, own * .3f}, own * .7f, own * .5f),
           mix(light, dark, .5f * scatter(i, .53f)), dark);
  }
}

/// Distant cranes.
void cranes(Drawing& d, Point first, float size) {
  for (const Point at : {Point{0, 0}, Point{2.6f, .9f}, Point{4.6f, -.5f}}) {
    const Point p = first + at * size;
    for (const float side : {-1.f, 1.f})
      d.fill(line({p, p + Point{side * size * .45f, size * .34f}, p + Point{side * size, size * .18f}}, size * .13f),
             Color(0xffffff, .85f));
  }
}

/// A tower of several storeys, each with a curved roof.
void tower(Drawing& d, Point foot, float width, int storeys, const Dye& roof) {
  const float step = width * .42f;
  d.solid(box({foot.x - width * .55f, foot.y, width * 1.1f, width * .12f}, 1),
          {.top = 0xd9d2c4, .bottom = 0x8f8676, .bevel = 1, .outlineWidth = .5f});
  foot.y += width * .12f;
  // `foot` and `width` are copies, so the loop can move them up storey by storey. A width of 50
  // becomes 39 and then 30.4.
  for (int i = 0; i < storeys; ++i, foot.y += step, width *= .78f) {
    const Shape wall = box({foot.x - width * .34f, foot.y, width * .68f, width * .34f});
    d.solid(wall, {.top = 0xf0d9a8, .bottom = 0xc08a4e, .outlineWidth = .5f});
    // On the ground floor the openings start at the floor and serve as doors; higher up they are
    // raised a little and become windows.
    for (const float x : {-.2f, 0.f, .2f})
      d.fill(
          box({foot.x + (x - .05f) * width, foot.y + (i ? .06f : 0) * width, width * .1f, width * .2f}, width * .03f),
          kWoodDark);
    const float y = foot.y + width * .3f;
    const auto at = [&](float x, float up) { return foot + Point{x * width, y - foot.y + up * width}; };
    // Only the right half is described. It begins at -.2, left of the middle, so that it overlaps
    // its mirror image and the joined roof has no seam.
    const Shape right =
        polygon({at(-.2f, 0), at(.42f, 0), at(.62f, .1f), at(.5f, .11f), at(.3f, .2f), at(.16f, .3f), at(-.1f, .3f)});
    d.solid(right | flipped(right, foot, true, false),
            {.top = roof.light, .bottom = roof.dark, .bevel = 1.2f, .light = .35f, .outlineWidth = .7f});
  }
  d.solid(disc({foot.x, foot.y + width * .16f}, width * .09f + .8f),
          {.top = kGoldLight, .bottom = kGoldDark, .outlineWidth = .5f});
}

// `high` and `low` are the sky at the top and the bottom, `far` and `near` the hills at the back
// and the front.
struct Mood {
  Color high, low, far, near;
};

/// Several rows of hills with the sun or moon; `shift` varies the picture.
void paintHills(Drawing& d, const Mood& mood, float shift) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), mood.high, mood.low);
  const Point sun{width * .72f, height * .78f};
  d.glow(disc(sun, height * .05f), Color(0xfff6d8, .55f), height * .3f);
  d.fill(disc(sun, height * .07f), Color(0xfffbe8, .95f), Color(0xffe9b0, .9f));
  for (int i = 0; i < 4; ++i) {
    const Shape bank =
        cloud({width * scatter(i + static_cast<int>(shift)), height * (.66f + .08f * static_cast<float>(i))},
              height * (.12f + .1f * scatter(i, .37f)));
    d.fill(bank, Color(0xffffff, .75f), mix(mood.low, Color(0xffffff, 0), .5f));
  }
  for (int i = 0; i < 4; ++i) {  // rows of hills, the most distant first
    const float near = static_cast<float>(i);
    const Color colour = mix(mood.far, mood.near, near / 3);
    // Nearer rows lie lower, are flatter and have longer waves: the foot goes from .3 of the
    // height down to -.06. The added 2.1 per row keeps the outlines from running in parallel.
    const Hills row{height * (.3f - .12f * near), height * (.5f - .08f * near), width * (.09f + .03f * near),
                    shift + 2.1f * near};
    // Only the two nearest rows have trees. They come before their row, so the hill covers the
    // lower parts of the crowns.
    if (i > 1) wood(d, row, height * (.012f + .008f * near), mix(colour, mood.low, .35f), colour);
    d.fill(row, colour, mix(colour, mood.low, .55f));
    Color mist = mix(mood.low, 0xffffff, .3f);
    mist.a = .3f;
    // Mist over the foot of a row sets it apart from the next one. The box is three pictures wide
    // so that its ends don't show.
    d.glow(box({-width, height * (.28f - .08f * near), 3 * width, height * .03f}), mist, height * .08f);
  }
}

}  // namespace

void paintLandscape(Drawing& d, const PictureEntry& wanted) {
  constexpr Mood kMoods[] = {{0x6fb6d8, 0xfbe9c4, 0x86aebb, 0x3f6b4a},  // morning
                             {0x39508e, 0xf3a76f, 0x7a5f8c, 0x3d2f4f},  // evening
                             {0x58253a, 0xf07b3c, 0x7c3030, 0x2f1116},  // purgatory
                             {0x9fc7c9, 0xf4f4e2, 0x9dbcb5, 0x54816d}};
  const auto [width, height] = d.size();
  const bool nether = wanted.name == "world_map_edge.png" || wanted.name == "world_map_bg.png" || wanted.has("7001");
  // The number selects both the mood and the shape of the hills: 21 gives mood 21 % 4 = 1 and
  // shift 21 % 17 = 4. Numbers that differ by 68 therefore give the same landscape.
  paintHills(d, kMoods[nether ? 2 : wanted.number() % 4], static_cast<float>(wanted.number() % 17));
  if (!nether && width > 200) cranes(d, {width * .2f, height * .8f}, height * .022f);
  if (!wanted.caption.empty()) writeWithin(d, wanted.caption, d.centre(), {width - 10, 30}, kTitleWords);
}

void paintTitleScene(Drawing& d, const PictureEntry& wanted) {
  paintLandscape(d, wanted);
  const auto [width, height] = d.size();
  // Peaks above the clouds, with towers on the two highest ones.
  constexpr struct {
    float x, top, width;
    int storeys;
  } kPeaks[] = {{.3f, .36f, 46, 0}, {.86f, .56f, 92, 4}, {.12f, .5f, 74, 2}, {.7f, .3f, 40, 0}};
  // Places are shares of the picture but widths are in points. The rocks reach .6 of the height
  // below their tops, so even the highest, at .56, runs past the lower edge.
  for (const auto& peak : kPeaks) {
    const Point top{width * peak.x, height * peak.top};
    const float half = peak.width / 2;
    const Shape rock = polygon({top + Point{-half, 0}, top + Point{half, 0}, top + Point{half * .8f, -height * .2f},
                                top + Point{half * 1.1f, -height * .6f}, top + Point{-half * 1.2f, -height * .6f},
                                top + Point{-half * .7f, -height * .25f}},
                               4);
    d.solid(rock, {.top = 0x9fb3a2, .bottom = 0x42584f, .bevel = 7, .light = .3f, .outlineWidth = .5f});
    d.solid(ellipse(top, half * 1.08f, half * .22f) |
                ellipse(top - Point{half * .3f, half * .14f}, half * .7f, half * .22f),
            {.top = 0xa8d47a, .bottom = 0x4c8a45, .bevel = 3, .light = .3f, .outlineWidth = .5f});
    if (peak.storeys) tower(d, top, half * 1.15f, peak.storeys, dyeFor("blue"));
  }
  for (float i = 0; i < 26; ++i) {  // a sea of clouds, brighter towards the front
    // The rows hold 9, 9 and 8 clouds. Later rows are larger, lower and brighter, and cover those
    // behind them.
    const float row = std::floor(i / 9), size = 90 + 26 * row + 14 * std::fmod(i * 1.7f, 3);
    const Point foot{width * (std::fmod(i * .618f, 1.1f) - .05f), height * (.2f - .1f * row) - size * .22f};
    const Shape bank = cloud(foot, size);
    d.glow(bank, Color(0xffffff, .25f), 5);
    d.fill(bank, mix(0xf3e6d6, 0xffffff, row / 2), mix(0xbfd4de, 0xe6eff4, row / 2));
  }
}

void paintCloud(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const float size = std::min(width * .95f, height * 1.7f);
  Shape shape = cloud({width / 2, height * .1f}, size);
  // Runs only if the picture is wider than 3 sizes: 400 by 40 gives a size of 68 and 7 more
  // clouds, 54.4 apart. They overlap and merge into one bank.
  for (float x = size * .4f; width > 3 * size && x < width; x += size * .8f)  // a wide cloud
    shape = shape | cloud({x, height * .1f}, size);
  // the background of texts
  if (wanted.has("shading")) return d.fill(shape, Color(0xffffff, .13f), Color(0xd6e6f2, .03f));
  const bool faint = wanted.has("bg");
  d.glow(shape, Color(0xffffff, faint ? .15f : .4f), 4);
  d.fill(shape, Color(0xffffff, faint ? .35f : .95f), Color(0xd6e6f2, faint ? .1f : .8f));
}

void paintPetal(Drawing& d, const PictureEntry&) {
  const Point middle = d.centre();
  // The petal ends 4.2 right of the middle and the disc begins at 3.5, so the notch is .7 deep.
  const Shape petal = ellipse(middle, 4.2f, 2.9f) - disc(middle + Point{4.8f, 0}, 1.3f);  // the petal has a notch
  d.fill(petal, 0xffe6ee, 0xf59ab4);
  d.fill(line({middle - Point{3, 0}, middle + Point{1.6f, 0}}, .5f), Color(0xc95f86, .5f));
}

void paintRoad(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const float bend = wanted.number() % 2 ? 1 : -1;
  // Gives six stones, at 1/12, 3/12 and so on up to 11/12 of the width, along one full wave. Odd
  // numbers start upwards, even ones downwards.
  for (float part = 1.f / 12; part < 1; part += 1.f / 6) {
    const Point at{width * part, height * (.5f + bend * .28f * std::sin(part * 3.1416f * 2))};
    d.solid(ellipse(at, 4, 2.6f),
            {.top = 0xf4e6c4, .bottom = 0xa8895c, .bevel = 1, .outlineWidth = .5f, .shadow = .3f});
  }
}

void paintRock(Drawing& d, const PictureEntry& wanted) {
  const float radius = d.radius() - 2;
  const Shape rock = polygon(
      around(d.centre(), radius, 5 + wanted.number() % 3, radius * .85f, 20.f * static_cast<float>(wanted.number())),
      1);
  d.solid(rock, {.top = 0xc9b8a8, .bottom = 0x5d5048, .bevel = 4, .light = .5f, .outlineWidth = .6f});
}

void paintGate(Drawing& d, const PictureEntry& wanted) {
  const float width = d.size().width, height = d.size().height;
  // The box and the disc meet at the same height for any margin. The box starts 10 below the
  // picture, so no lower edge shows. Between margins 2 and 10 the frame is 8 thick at the sides
  // and 16 at the top, because the margin also lowers the disc.
  const auto arch = [=](float margin) {
    return box({margin, -10, width - 2 * margin, height * .62f + 10 - margin}) |
           disc({width / 2, height * .62f - margin}, width / 2 - margin);
  };
  const Material stone{.top = 0xc7bba8, .bottom = 0x7a6d5e, .bevel = 2, .light = .4f, .outlineWidth = .7f};
  // The margin of 9 is one less than the opening of the frame, so the darkness reaches under the
  // stone when the layers are stacked.
  if (wanted.has("backdoor")) return d.fill(arch(9), 0x14101e, 0x2b2140);
  if (wanted.has("frontdoor")) return d.solid(arch(2) - arch(10), stone);
  const Shape wings = arch(10) - box({width / 2 - .5f, 0, 1, height});
  d.solid(wings, {.top = kWoodLight, .bottom = kWoodDark, .bevel = 2, .light = .35f, .outlineWidth = .7f});
  for (const float side : {-1.f, 1.f}) d.solid(border(disc({width / 2 + side * 7, height * .4f}, 4), 1.3f), kGoldLeaf);
  d.solid(arch(2) - arch(10), stone);
}

void paintStars(Drawing& d, const PictureEntry&) {
  d.fill(box(d.area(), 4), 0x14234d, 0x3f2c66);
  constexpr float kFew = 26, kRoom = 1400;  // minimum number of stars, and the area for each star
  // A 200 by 100 picture would get 15 stars by its area and so gets the minimum of 26; 480 by 320
  // gets 110. The growing step in the vertical place keeps the stars from forming lines.
  for (float i = 0; i < std::max(kFew, d.size().width * d.size().height / kRoom); ++i) {
    const Point place{std::fmod(i * 37.7f, d.size().width), std::fmod(i * (61.3f + i * 7.9f), d.size().height)};
    d.glow(disc(place, .2f + .25f * std::fmod(i, 3)), Color(0xfff8d8, .9f), 1.6f);
  }
}

void paintConstellation(Drawing& d, const PictureEntry&) {
  // The stars of the Big Dipper; the board's cells are placed on them.
  std::vector<Point> stars{{76, 149}, {110, 202}, {175, 202}, {217, 146}, {279, 122}, {351, 109}, {407, 131}};
  // Moves (240, 158) to the centre of the drawing, whatever its size: the first star ends up 164
  // to the left and 9 below it.
  for (Point& star : stars) star = star - Point{240, 158} + d.centre();
  d.glow(line(stars, 1.5f), Color(0x9ad8ff, .8f), 3);
  d.fill(line(stars, 1.5f), 0xffffff);
}

void paintGlobe(Drawing& d, const PictureEntry& wanted) {
  const float width = d.size().width, height = d.size().height;
  if (wanted.has("fresnel")) {  // the light along the edge of a ball
    const Shape ball = disc(d.centre(), std::min(width, height) / 2 - 1);
    return d.shade(ball, Color(0xbfe6ff, .9f), width * .22f);
  }
  // The surface of the earth, which can be repeated horizontally.
  const float turn = 6.2832f / width;
  const Shape land = [=](Point p) {
    const float y = p.y / height * 6.2832f;
    // Across the width the waves make 3, 5 and 9 whole turns, so the left and right edges fit
    // together. Other factors for p.x would leave a seam unless they are whole too. The added 2
    // makes the land smaller than the sea.
    return 6 * (std::sin(3 * turn * p.x + y) + std::sin(5 * turn * p.x - 1.7f * y) +
                .6f * std::sin(9 * turn * p.x + 2.9f * y)) +
           2;
  };
  // Clouds reuse the land's pattern, shrunk by 5, and leave the rest of the picture unpainted.
  if (wanted.has("cloud")) return d.glow(grown(land, -5), Color(0xffffff, .8f), 5);
  d.fill(box(d.area()), 0x3b7fc4, 0x1f4f92);
  d.fill(land, 0xa9c46a, 0x6f8f3f);
}

}  // namespace art
