/*
 * Paints the strip of earth as different kinds of ground, each built up in layers from back to
 * front. The painters lay a full background first, then their own features, and several finish
 * with scattered stones. The picture has to join up with itself at its left and right edges, so
 * features are drawn with copies one width aside, or follow curves that repeat over the width.
 * Positions and sizes come from a fixed seed and from index numbers, so the same input gives the
 * same picture. Two functions return a painter that keeps its own copy of the arguments.
 */
#include "tools/contentpack/art/brushes/earth.h"

#include <algorithm>
#include <random>

namespace art {
namespace {

void paintBare(Drawing& d, const Soil& soil) {
  d.fill(box(d.area()), mix(soil.earth, 0xffffff, .06f), mix(soil.earthDark, kShadow, .15f));
  d.grain(.1f, 60, 5, true);
}

/// Calls `draw` for this place, and for one picture width to the left and right, so that the picture can be repeated.
template <class Draw>
void around(const Drawing& d, Point place, Draw draw) {
  // The copies at -width and +width lie mostly outside the picture. What sticks out over one edge
  // is completed by the copy at the other.
  for (const float turn : {-1.f, 0.f, 1.f}) draw(place + Point{d.size().width * turn, 0});
}

/// Returns places with a minimum distance, the same on every machine.
std::vector<Point> places(const Drawing& d, int count, float apart) {
  // Tries random points and keeps those far enough from all earlier ones. After 20 tries per
  // wanted place it gives up, so a crowded picture may get fewer than `count`.
  const float width = d.size().width, height = d.size().height;
  // The standard fixes the sequence of this generator, but not the results of its distributions,
  // so `chance` computes the fraction itself.
  std::minstd_rand dice(7);
  const auto chance = [&] { return static_cast<float>(dice() % 1000) / 1000; };
  std::vector<Point> all;
  for (int tries = 0; tries < 20 * count && static_cast<int>(all.size()) < count; ++tries) {
    // The braces guarantee that x is drawn before y. With parentheses the compiler could choose
    // the order, and the places could differ.
    const Point place{width * chance(), height * (.06f + .84f * chance())};
    if (std::none_of(all.begin(), all.end(), [&](Point other) {
          const float x = std::abs(place.x - other.x);
          // Measures the shorter way round, since the edges meet. With a width of 100, x = 5 and x
          // = 95 are 10 apart, not 90.
          return Point{std::min(x, width - x), place.y - other.y}.distance({}) < apart;
        }))
      all.push_back(place);
  }
  return all;
}

void layStones(Drawing& d, const Soil& soil, int count) {
  const Color light = mix(soil.earth, 0xffffff, .36f), foot = mix(soil.earth, soil.earthDark, .5f);
  for (int i = 0; const Point place : places(d, count, 13)) {
    const float size = 2.4f + 6 * scatter(i, .37f) * scatter(i, .71f);
    around(d, place, [&](Point at) {
      // The dark rim is a little larger and lower than the stone and has to come first, so that
      // only its border shows as a shadow.
      d.fill(ellipse(at - Point{0, 1.5f}, size + 1, size * .6f + 1), mix(soil.earthDark, kShadow, .5f).withAlpha(.45f));
      d.fill(ellipse(at, size, size * .6f), light.withAlpha(.8f), foot.withAlpha(.8f));
    });
    ++i;
  }
}

}  // namespace

void paintEarth(Drawing& d, const Soil& soil) {
  paintBare(d, soil);
  layStones(d, soil, 46);
}

void paintStrata(Drawing& d, const Soil& soil) {
  const auto [width, height] = d.size();
  paintBare(d, soil);
  constexpr int kLayers = 6;
  for (int i = 0; i < kLayers; ++i) {
    // Layers run from top to bottom: the first lies at .9 of the height, the last at about .07.
    // `turn` is one full wave over the width.
    const float foot = height * (1 - (static_cast<float>(i) + .6f) / kLayers), turn = 6.2832f / width;
    const auto top = [=](float x) {
      // Whole numbers of waves, 2 and 5, bring the curve back to its starting height at the right
      // edge. A fraction would leave a visible step there.
      return foot + 2.4f * std::sin(2 * turn * x + static_cast<float>(2 * i)) +
             1.6f * std::sin(5 * turn * x + static_cast<float>(i));
    };
    const float thick = 3 + 5 * scatter(i, .37f);
    const Color colour = i % 2 ? mix(soil.earth, 0xffffff, .3f) : mix(soil.earthDark, kShadow, .2f);
    // Measures only the vertical distance to the curve, negative within the band, which is close
    // enough for such gentle waves.
    d.fill([=](Point p) { return std::abs(p.y - top(p.x)) - thick / 2; }, colour.withAlpha(.4f));
  }
  layStones(d, soil, 16);
}

void paintMasonry(Drawing& d, const Soil& soil) {
  const auto [width, height] = d.size();
  paintBare(d, soil);
  constexpr int kRows = 4, kBlocks = 8;
  const float high = height / kRows, wide = width / kBlocks;
  for (int row = 0; row < kRows; ++row)
    for (int i = 0; i < kBlocks; ++i) {
      const float shade = .16f * scatter(i + kBlocks * row, .37f);
      const Color top = mix(mix(soil.earth, soil.earthDark, .2f * static_cast<float>(row)), 0xffffff, .1f + shade);
      // Odd rows are shifted by half a block, so their last block crosses the right edge. With a
      // width of 320 it covers 300 to 340, and its copy fills 0 to 20 on the left.
      around(d, {wide * (static_cast<float>(i) + (row % 2 ? .5f : 0)), height - high * static_cast<float>(row + 1)},
             [&](Point at) {
               d.solid(box({at + Point{1, 1}, {wide - 2, high - 2}}, 2),
                       {.top = top.withAlpha(.75f),
                        .bottom = mix(top, soil.earthDark, .45f).withAlpha(.75f),
                        .bevel = 1.6f,
                        .light = .25f,
                        .outline = soil.earthDark,
                        .outlineWidth = .6f});
             });
    }
}

void paintCloudBank(Drawing& d, const Soil& soil) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), soil.earth, soil.earthDark);
  constexpr int kRows = 5, kPuffs = 12;
  for (int row = 0; row < kRows; ++row) {
    // Rows go from the back, high up and pale, to the front, low and dark. The puffs are drawn
    // over one another, so this order makes the near rows cover the far ones.
    const float near = static_cast<float>(row) / (kRows - 1), y = height * (.92f - .24f * static_cast<float>(row));
    const Color top = mix(mix(soil.earth, 0xffffff, .55f), soil.earth, near),
                foot = mix(soil.earth, soil.earthDark, .25f + .5f * near);
    for (int i = 0; i < kPuffs; ++i) {
      const float size = 26 + 16 * scatter(i + 5 * row, .37f);
      // The centre sinks with the size, so a puff's top is only .11 of its size above `y` and big
      // puffs don't tower over their row.
      around(d, {width * (static_cast<float>(i) + scatter(i + 9 * row)) / kPuffs, y - size * .45f},
             [&](Point at) { d.fill(ellipse(at, size, size * .56f), top, foot); });
    }
  }
}

Shape roofOfRock(float height, int which) {
  const auto shift = static_cast<float>(which);
  // Negative, and so inside, above the wavy line, which stays within 8 points of `height`. `which`
  // shifts both waves, giving each number a different outline.
  return [=](Point p) { return height + 5 * std::sin(p.x / 37 + 2 * shift) + 3 * std::sin(p.x / 13 + shift) - p.y; };
}

Earth cracked(Color light) {
  return [=](Drawing& d, const Soil& soil) {
    const float width = d.size().width, height = d.size().height;
    paintBare(d, soil);
    constexpr int kCracks = 4, kSteps = 16;
    for (int i = 0; i < kCracks; ++i) {
      const auto at = [&, i](int step) {
        // The irregularities repeat after 16 steps, so `at(step + 16)` is `at(step)` moved by
        // exactly one width.
        const int k = (step + kSteps) % kSteps;
        return Point{width * (static_cast<float>(step) + .5f * scatter(k + 7 * i, .71f)) / kSteps,
                     height * (.85f - .22f * static_cast<float>(i)) + 15 * (scatter(k + 5 * i, .37f) - .5f)};
      };
      // Goes one segment beyond both edges, so that the line and its glow continue across the
      // seam. `own` gives such a segment the gaps, widths and branches of its counterpart: -1 is
      // drawn like 15, and 16 like 0.
      for (int k = -1; k <= kSteps; ++k) {
        const int own = (k + kSteps) % kSteps;
        if ((own + 3 * i) % 5 == 0) continue;  // leaves gaps in the line
        const Shape crack = line({at(k), at(k + 1)}, own % 2 ? 1.6f : 2.4f);
        d.glow(crack, light.withAlpha(.12f), 7);
        d.fill(crack, light.withAlpha(.38f));
        if (own % 3 == 0) d.fill(line({at(k), at(k) + Point{9, -13}}, 1.2f), light.withAlpha(.28f));
      }
    }
    layStones(d, soil, 14);
  };
}

Earth holding(std::function<void(const Pen&, int which)> thing) {
  return [=](Drawing& d, const Soil& soil) {
    paintBare(d, soil);
    for (int i = 0; const Point place : places(d, 15, 46)) {
      // All three copies get the same number, otherwise an object cut by the edge would continue
      // as another one. The spacing of 46 keeps objects of up to 40 points apart.
      around(d, place, [&](Point at) { thing({d, at, 1, box(d.area())}, i); });
      ++i;
    }
    d.fill(box(d.area()), soil.earth.withAlpha(.5f),
           mix(soil.earthDark, kShadow, .15f).withAlpha(.6f));  // partly covered by earth
    // Stones come after the covering layer, so they stay clear and seem to lie in front of the
    // objects.
    layStones(d, soil, 18);
  };
}

}  // namespace art
