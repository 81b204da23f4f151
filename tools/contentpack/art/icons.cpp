#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/parts.h"
#include "tools/contentpack/art/symbols.h"

namespace art {

void paintSlot(Drawing& d, const Wanted& wanted) {
  const Shape frame = box({.5f, .5f, d.size().width - 1, d.size().height - 1}, 6);
  if (wanted.has("mask")) return d.fill(frame, Colour(0, .5f));
  if (wanted.has("lighted") || wanted.has("border")) {
    d.glow(border(frame, 2), Colour(0xffe27a, .8f), 3);
    return d.fill(border(frame, 2), 0xfff3b0, kGold);
  }
  gilded(d, frame);
  sunken(d, grown(frame, -2), 0x8a6238, kWoodDark);
  if (const Shape sign = symbol(wanted.name, d.centre(), d.size().height * .28f)) d.solid(sign, kGoldLeaf);
}

void paintItem(Drawing& d, const Wanted& wanted) {
  const Dye& dye = dyeFor(wanted.colour);
  const Shape frame = box({.5f, .5f, d.size().width - 1, d.size().height - 1}, 5);
  d.solid(frame,
          {.top = dye.light, .bottom = dye.dark, .bevel = 1.6f, .light = .5f, .outline = kShadow, .outlineWidth = .5f});
  const Shape ground = grown(frame, -2.2f);
  d.fill(ground, mix(dye.full, kShadow, .35f), mix(dye.dark, kShadow, .65f));
  d.glow(disc(d.centre(), 1), Colour(0xffffff, .35f), d.size().height * .5f);
  d.shade(ground, Colour(0, .35f), 3);
  write(d, wanted.caption, d.centre(), d.size().height * .74f, kButtonWords);
}

void paintIcon(Drawing& d, const Wanted& wanted) {
  const float radius = std::min(d.size().width, d.size().height) / 2 - 1;
  const Dye& dye = dyeFor(wanted.colour);
  const Shape sign = symbol(wanted.name, d.centre(), radius);
  if (wanted.caption.empty() && sign)
    return d.solid(sign, {.top = dye.light,
                          .bottom = dye.full,
                          .bevel = 1.2f,
                          .light = .5f,
                          .outline = mix(dye.dark, kShadow, .5f),
                          .outlineWidth = .9f,
                          .shadow = .3f});
  raised(d, disc(d.centre(), radius), dye, radius > 12 ? 1.6f : 1);
  if (!wanted.caption.empty()) write(d, wanted.caption, d.centre(), radius * 1.5f, kButtonWords);
}

void paintStar(Drawing& d, const Wanted& wanted) {
  const float radius = std::min(d.size().width, d.size().height) / 2 - .9f;
  const Shape star = symbol("star", d.centre(), radius);
  if (wanted.has("bg")) return d.fill(star, Colour(0x3b1f0e, .55f));
  d.solid(star,
          {.top = 0xfff7b8, .bottom = 0xf0930f, .bevel = 1.6f, .light = .5f, .outline = 0x7a3206, .outlineWidth = .8f});
}

void paintBar(Drawing& d, const Wanted& wanted) {
  const Dye& dye = dyeFor(wanted.has("hp")    ? "red"
                          : wanted.has("mp")  ? "blue"
                          : wanted.has("exp") ? "green"
                                              : "orange");
  const Shape bar = box(d.area(), std::min(3.f, d.size().height * .32f));
  d.solid(bar, {.top = dye.light, .bottom = dye.dark, .bevel = 1, .light = .25f, .gloss = .35f});
}

void paintBarGround(Drawing& d, const Wanted&) {
  const Shape bar = box(d.area(), std::min(4.f, d.size().height * .32f));
  sunken(d, bar, 0x4a2d18, kShadow);
}

}  // namespace art
