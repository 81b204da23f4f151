/*
 * Paints pictures that are made of their caption: the words of buttons and tabs, titles, the logo
 * and stamps. The caption is placed around the middle, and wanted.has selects variants in colour
 * or size.
 */
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"

namespace art {

void paintWords(Drawing& d, const PictureEntry& wanted) {
  write(d, wanted.caption, d.centre() + Point{0, .5f}, d.size().height, kButtonWords);
}

void paintTabWords(Drawing& d, const PictureEntry& wanted) {
  write(d, wanted.caption, d.centre() + Point{0, .5f}, d.size().height,
        wanted.has("inactive") ? kDullWords : kButtonWords);
}

void paintTitle(Drawing& d, const PictureEntry& wanted) {
  Material look = kTitleWords;
  if (wanted.has("_red_")) look.top = 0xff9d7a, look.bottom = 0xc81e12;
  writeWithin(d, wanted.caption, d.centre() + Point{0, .5f}, d.size(), look);
}

void paintLogo(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // The middle cloud comes last because it is the largest and lies over the other two.
  for (const float x : {.26f, .74f, .5f}) {
    const Shape puff = cloud({width * x, height * .12f}, width * (x == .5f ? .6f : .42f));
    d.glow(puff, Color(0x7fb6d8, .5f), 5);
    d.fill(puff, 0xffffff, Color(0xbfdcec, .9f));
  }
  writeWithin(d, wanted.caption, {width / 2, height * .45f}, {width - 8, height * .8f}, kTitleWords);
}

void paintStamp(Drawing& d, const PictureEntry& wanted) {
  // The stamp is 1.5 times as wide as it is high, so the factor .62 limits it to .93 of the
  // picture's width: 100 by 80 gives a height of 62 and a width of 93.
  float height = std::min(d.size().height, d.size().width * .62f);
  if (wanted.has("_ani_")) height *= 1 - .05f * static_cast<float>(wanted.number());  // frames become smaller
  const float width = height * 1.5f;
  const Color ink(0xc8281c, .92f);
  const Shape frame = box({d.centre() - Point{width / 2, height * .32f}, {width, height * .64f}}, 3);
  // Paper, frame and caption turn by the same angle around the same point, or they would come
  // apart.
  if (wanted.has("sign_in")) d.fill(turned(frame, d.centre(), -10), Color(0xfff4dc, .95f));  // on a dark cell
  d.fill(turned(border(frame, 1.6f), d.centre(), -10), ink);
  d.fill(turned(caption(wanted.caption, d.centre(), height * .54f), d.centre(), -10), ink);
}

}  // namespace art
