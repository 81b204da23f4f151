/*
 * Paints the small pictures of the interface, from slots, items and icons to stars and bars. The
 * painters take their measures from the Drawing and their variant from the words that has finds in
 * the PictureEntry, while the fairy's chest has fixed coordinates instead. paintIcon hands the
 * containers of rewards to paintPrize, and paintItem also serves as the ground of the heroes'
 * faces. Layers go from back to front.
 */
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"

namespace art {

void paintSlot(Drawing& d, const PictureEntry& wanted) {
  const Shape frame = box({.5f, .5f, d.size().width - 1, d.size().height - 1}, 6);
  // A mask leaves here, before any gold or wood is drawn, and stays a half-transparent sheet in
  // the frame's shape.
  if (wanted.has("mask")) return d.fill(frame, Color(0, .5f));
  gilded(d, frame);
  sunken(d, grown(frame, -2), 0x8a6238, kWoodDark);
  if (wanted.has("lock") || wanted.has("closed"))
    d.solid(symbol("lock", d.centre(), d.size().height * .28f), kGoldLeaf);
}

void paintItem(Drawing& d, const PictureEntry& wanted) {
  const Dye& dye = dyeFor(wanted.colour);
  const Shape frame = box({.5f, .5f, d.size().width - 1, d.size().height - 1}, 5);
  d.solid(frame, {.top = dye.light, .bottom = dye.dark, .bevel = 1.6f, .light = .5f, .outlineWidth = .5f});
  const Shape ground = grown(frame, -2.2f);
  d.fill(ground, mix(dye.full, kShadow, .35f), mix(dye.dark, kShadow, .65f));
  d.glow(disc(d.centre(), 1), Color(0xffffff, .35f), d.size().height * .5f);
  d.shade(ground, Color(0, .35f), 3);
  write(d, wanted.caption, d.centre(), d.size().height * .74f, kButtonWords);
}

/// The containers of a campaign's rewards: wooden chests, red bags and jewels, with gold at their edges.
static void paintPrize(Drawing& d, const PictureEntry& wanted) {
  const bool isChest = wanted.has("treasure"), isOpen = wanted.has("opened") || wanted.has("jwel");
  // The margin of 2.5 holds the gold edge, which grows 1.8 beyond the sign and so leaves .7 free.
  const float radius = d.radius() - 2.5f;
  const Shape sign = symbol(wanted.name, d.centre(), radius);
  const Dye& dye = dyeFor("red");
  if (isOpen) d.glow(sign, Color(0xfff3a0, .8f), 4);
  d.solid(grown(sign, 1.8f), kGoldLeaf);
  d.solid(sign, {.top = isChest ? kWoodLight : dye.light,
                 .bottom = isChest ? kWoodDark : dye.dark,
                 .bevel = 1.6f,
                 .light = .5f,
                 .gloss = .25f,
                 .outlineWidth = .6f});
  if (wanted.has("bag")) write(d, "福", d.centre() - Point{0, radius * .26f}, radius * .8f, kTitleWords);
}

void paintIcon(Drawing& d, const PictureEntry& wanted) {
  if (wanted.has("treasure") || wanted.has("_bag") || wanted.has("jwel")) return paintPrize(d, wanted);
  const float radius = (wanted.has("_mark") ? d.size().height / 2 : d.radius()) - 1;
  const Dye& dye = dyeFor(wanted.colour);
  if (wanted.has("opened")) d.glow(disc(d.centre(), radius * .6f), Color(0xfff3a0, .9f), radius * .55f);
  const Shape sign = symbol(wanted.name, d.centre(), radius);
  // A caption wins over a symbol. With a caption, or when the name has no symbol, a round button
  // is drawn instead.
  if (wanted.caption.empty() && sign)
    return d.solid(sign, {.top = dye.light,
                          .bottom = dye.full,
                          .bevel = 1.2f,
                          .light = .5f,
                          .outline = mix(dye.dark, kShadow, .5f),
                          .outlineWidth = .9f,
                          .shadow = .3f});
  raised(d, disc(d.centre(), radius), dye, radius > 12 ? 1.6f : 1);
  // The words may be wider than the disc: in a mark of 60 by 20 the radius is 9, and they get 58
  // by 13.5.
  if (!wanted.caption.empty())
    writeWithin(d, wanted.caption, d.centre(), {std::max(2 * radius, d.size().width - 2), radius * 1.5f}, kButtonWords);
}

/// Draws a chest with gold in it. It is wide and low, since the goods of the fairy's shop cover what lies above it.
void paintFairyChest(Drawing& d, const PictureEntry&) {
  constexpr Point kCoins[] = {{26, 21}, {37, 23}, {48, 22}, {59, 23}, {66, 21}};
  const Shape lid = ellipse({45, 25}, 33, 14) & box({0, 27, 90, 20}), body = box({12, 1, 66, 21}, 2.5f);
  const auto bands = [](const Shape& part) { return part & (box({22, 0, 6, 60}) | box({62, 0, 6, 60})); };
  const auto wood = [&](const Shape& part) {
    d.solid(part, {.top = kWoodLight, .bottom = kWoodDark, .bevel = 1.6f, .light = .5f, .outlineWidth = .9f});
    d.solid(bands(grown(part, -1)), kGoldLeaf);
  };
  // The order makes the depth: the light and the coins show in the gap between the body's top at
  // 22 and the lid's edge at 27, and the body, drawn after the coins, hides their lower parts.
  d.glow(box({16, 18, 58, 10}), Color(0xfff3a0, .9f), 7);
  wood(lid);
  for (const Point coin : kCoins) d.solid(disc(coin, 5), kGoldLeaf);
  wood(body);
  d.solid(box({40, 10, 10, 13}, 2), kGoldLeaf);
  d.fill(disc({45, 16}, 1.8f) | box({44.2f, 12, 1.6f, 4}), kShadow);
}

void paintPointer(Drawing& d, const PictureEntry& wanted) {
  d.solid(symbol(wanted.name, d.centre(), d.radius() - 1), {.top = 0xfffaf0,
                                                            .bottom = 0xf2ae6a,
                                                            .bevel = 1.4f,
                                                            .light = .4f,
                                                            .outline = 0x6b2f12,
                                                            .outlineWidth = 1.2f,
                                                            .shadow = .4f});
}

void paintTrigram(Drawing& d, const PictureEntry& wanted) {
  const float radius = d.radius() - 1;
  raised(d, disc(d.centre(), radius), dyeFor("gold"));
  const float width = radius * 1.05f, step = radius * .36f;
  // Bit i of the number less one breaks line i, counted from the bottom: 1 gives 0 and three whole
  // lines, while 6 gives 5, binary 101, and breaks the lowest and the highest.
  for (int i = 0; i < 3; ++i) {  // the picture's number decides which lines are broken
    // A bar is half a step high and y is its lower edge, so -1.25 + .25 puts the middles of the
    // lines at -1, 0 and 1 steps from the centre.
    const float y = d.centre().y + step * (static_cast<float>(i) - 1.25f);
    Shape bar = box({d.centre().x - width / 2, y, width, step * .5f}, .5f);
    // The cut reaches beyond the bar above and below, so that no sliver remains; it acts on this
    // bar alone.
    if ((wanted.number() - 1) >> i & 1) bar = bar - box({d.centre().x - width * .09f, y - 1, width * .18f, step + 2});
    d.fill(bar, kInk);
  }
}

void paintStar(Drawing& d, const PictureEntry& wanted) {
  const float radius = d.radius() - .9f;
  const Shape star = symbol("star", d.centre(), radius);
  if (wanted.has("bg")) return d.fill(star, Color(0x3b1f0e, .55f));
  d.solid(star,
          {.top = 0xfff7b8, .bottom = 0xf0930f, .bevel = 1.6f, .light = .5f, .outline = 0x7a3206, .outlineWidth = .8f});
}

void paintBar(Drawing& d, const PictureEntry& wanted) {
  // The first word that fits decides, and a bar with none of them is orange.
  const Dye& dye = dyeFor(wanted.has("hp")    ? "red"
                          : wanted.has("mp")  ? "blue"
                          : wanted.has("exp") ? "green"
                                              : "orange");
  // The corner stays below half the height on thin bars: a height of 6 gives 1.92 instead of 3.
  const Shape bar = box(d.area(), std::min(3.f, d.size().height * .32f));
  d.solid(bar, {.top = dye.light, .bottom = dye.dark, .bevel = 1, .light = .25f, .gloss = .35f});
}

void paintBarGround(Drawing& d, const PictureEntry& wanted) {
  const Shape bar = box(d.area(), wanted.has("scroll") ? 2 : std::min(4.f, d.size().height * .32f));
  sunken(d, bar, 0x4a2d18, kShadow);
}

}  // namespace art
