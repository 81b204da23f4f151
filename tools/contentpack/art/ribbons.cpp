/*
 * Paints ribbons, corner bands and tags of cloth that carry titles or mark a corner of a board.
 * The functions work alike: they derive a polygon from the picture's size, dye it and add gold as
 * trimming. Words in the picture's name choose the colour or the corner, its number chooses the
 * piece of a belt, and paintTag also writes the caption.
 */
#include "engine/text/utf8.h"
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/paint.h"

namespace art {

void paintRibbon(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // The fold is limited by the width so that short ribbons keep a front: 200 by 40 gives min(24,
  // 30) = 24, but 100 by 40 gives 15.
  const float foot = height * .28f, band = height * .6f, fold = std::min(height * .6f, width * .15f);
  const Dye& dye = dyeFor(wanted.has("blue") ? "blue" : "red");
  const Material cloth{
      .top = dye.full, .bottom = dye.dark, .bevel = 1.5f, .light = .3f, .outlineWidth = .7f, .shadow = .35f};
  // The tail extends to 1.6 folds while the front starts at 1, so its inner part disappears behind
  // the front, which is painted later. The last point is the notch at the outer end.
  const Shape tail = polygon({{1, foot - band * .35f},
                              {fold * 1.6f, foot - band * .35f},
                              {fold * 1.6f, foot + band * .6f},
                              {1, foot + band * .6f},
                              {fold * .5f, foot + band * .12f}});
  d.solid(mirrored(tail, width / 2), cloth);
  const Shape front = box({fold, foot, width - 2 * fold, band}, 1.5f);
  d.solid(front, {.top = dye.light, .bottom = dye.dark, .bevel = 2, .light = .3f, .outlineWidth = .7f});
  d.fill(box({fold + 1, foot + 2, width - 2 * fold - 2, .9f}) |
             box({fold + 1, foot + band - 3, width - 2 * fold - 2, .9f}),
         kGold);
}

void paintSash(Drawing& d, const PictureEntry& wanted) {
  const float size = std::min(d.size().width, d.size().height);
  const Shape left = polygon({{0, size * .35f}, {0, size * .8f}, {size * .2f, size}, {size * .65f, size}});
  // The band is built for the left side and then mirrored around the centre: sideways for "right",
  // in the other direction for "belt".
  const Shape band = flipped(left, d.centre(), wanted.has("right"), wanted.has("belt"));
  const Dye& dye = dyeFor("red");
  d.solid(band, {.top = dye.light, .bottom = dye.dark, .bevel = 1.5f, .light = .3f, .outlineWidth = .5f});
  d.fill(border(grown(band, -1.5f), .8f), kGold);
}

/// Draws a ribbon across the corner of a board. Piece 1 is its middle, pieces 0 and 2 are the ends that are folded
/// back.
void paintBelt(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Dye& dye = dyeFor("red");
  // A name without a number also counts as piece 0, and numbers other than 0 and 2 give the middle
  // piece.
  if (wanted.number() == 0) return d.fill(polygon({{width, 0}, {width, height}, {0, height * .4f}}), dye.dark);
  if (wanted.number() == 2) return d.fill(polygon({{0, height}, {width, height}, {width * .4f, 0}}), dye.dark);
  const Shape band = polygon({{0, height}, {0, height * .68f}, {width * .7f, 0}, {width, 0}});
  d.solid(band, {.top = dye.light, .bottom = dye.dark, .bevel = 1.5f, .light = .3f, .outlineWidth = .5f});
  d.fill(border(grown(band, -1.5f), .8f), kGold);
}

void paintTag(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Shape cloth = polygon({{1, height - 1}, {width - 1, height - 1}, {width - 1, 1}, {width / 2, 7}, {1, 1}});
  const Dye& dye = dyeFor("red");
  d.solid(cloth, {.top = dye.full, .bottom = dye.dark, .bevel = 1.5f, .light = .3f, .outlineWidth = .6f});
  d.fill(border(grown(cloth, -1.5f), .8f), kGold);
  if (width > height)
    return writeWithin(d, wanted.caption, {width / 2, height * .62f}, {width - 12, height - 8}, kButtonWords);
  // Splitting into whole characters first keeps the bytes of a UTF-8 character together.
  const std::u32string words = engine::toCharacters(wanted.caption);  // vertical text
  // The 12 are 3 points above the text and 9 below, which clears the notch at 7. A 30 by 100 tag
  // with 4 characters gets a step of 22 with centres from 86 down to 20. An empty caption counts
  // as one character to avoid a division by zero.
  const float step = std::min(width - 4, (height - 12) / static_cast<float>(std::max<size_t>(1, words.size())));
  for (size_t i = 0; i < words.size(); ++i)
    write(d, engine::toUtf8({&words[i], 1}), {width / 2, height - 3 - step * (static_cast<float>(i) + .5f)}, step,
          kButtonWords);
}

}  // namespace art
