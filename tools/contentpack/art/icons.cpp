#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/parts.h"
#include "tools/contentpack/art/symbols.h"

namespace art {

void paintSlot(Drawing& d, const Wanted& wanted) {
  const Shape frame = box({.5f, .5f, d.size().width - 1, d.size().height - 1}, 6);
  if (wanted.has("mask")) return d.fill(frame, Colour(0, .5f));
  gilded(d, frame);
  sunken(d, grown(frame, -2), 0x8a6238, kWoodDark);
  if (wanted.has("lock") || wanted.has("closed"))
    d.solid(symbol("lock", d.centre(), d.size().height * .28f), kGoldLeaf);
}

void paintItem(Drawing& d, const Wanted& wanted) {
  const Dye& dye = dyeFor(wanted.colour);
  const Shape frame = box({.5f, .5f, d.size().width - 1, d.size().height - 1}, 5);
  d.solid(frame, {.top = dye.light, .bottom = dye.dark, .bevel = 1.6f, .light = .5f, .outlineWidth = .5f});
  const Shape ground = grown(frame, -2.2f);
  d.fill(ground, mix(dye.full, kShadow, .35f), mix(dye.dark, kShadow, .65f));
  d.glow(disc(d.centre(), 1), Colour(0xffffff, .35f), d.size().height * .5f);
  d.shade(ground, Colour(0, .35f), 3);
  write(d, wanted.caption, d.centre(), d.size().height * .74f, kButtonWords);
}

void paintIcon(Drawing& d, const Wanted& wanted) {
  const float radius = (wanted.has("_mark") ? d.size().height / 2 : d.radius()) - 1;
  const Dye& dye = dyeFor(wanted.colour);
  if (wanted.has("opened")) d.glow(disc(d.centre(), radius * .6f), Colour(0xfff3a0, .9f), radius * .55f);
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
  if (!wanted.caption.empty())
    writeWithin(d, wanted.caption, d.centre(), {std::max(2 * radius, d.size().width - 2), radius * 1.5f}, kButtonWords);
}

void paintTrigram(Drawing& d, const Wanted& wanted) {
  const float radius = d.radius() - 1;
  raised(d, disc(d.centre(), radius), dyeFor("gold"));
  const float width = radius * 1.05f, step = radius * .36f;
  for (int i = 0; i < 3; ++i) {  // broken or whole, as the number has it
    const float y = d.centre().y + step * (static_cast<float>(i) - 1.25f);
    Shape bar = box({d.centre().x - width / 2, y, width, step * .5f}, .5f);
    if ((wanted.number() - 1) >> i & 1) bar = bar - box({d.centre().x - width * .09f, y - 1, width * .18f, step + 2});
    d.fill(bar, kInk);
  }
}

void paintFace(Drawing& d, const Wanted& wanted) {
  constexpr const char* kRobes[] = {"red", "blue", "green", "purple", "orange"};
  constexpr Colour kHair[] = {0x2b1a14, 0x22304f, 0x5a2d12, 0x3d1f45, 0x6b6f7a};
  const int hero = std::max(0, wanted.name[wanted.name.find('_') + 1] - '1') % 5;
  const bool woman = hero % 2;
  const Colour hair = kHair[hero], shine = mix(hair, 0xffffff, .3f);
  Wanted ground = wanted;
  ground.colour = kRobes[hero];
  paintItem(d, ground);
  const Shape window = box({2.7f, 2.7f, d.size().width - 5.4f, d.size().height - 5.4f}, 3);
  const auto solid = [&](const Shape& shape, Colour top, Colour bottom) {
    d.solid(shape & window, {.top = top, .bottom = bottom, .bevel = 1, .light = .2f, .outlineWidth = .5f});
  };
  const Point c{d.centre().x, 17.5f};
  const Dye& robe = dyeFor(kRobes[(hero + 1) % 5]);
  solid(woman ? disc(c + Point{0, 1}, 11.5f) | box({c.x - 11, 5, 22, 13}, 4)
              : disc(c + Point{0, 15}, 3.6f) | disc(c + Point{0, 2}, 10.8f),
        shine, hair);
  solid(ellipse({c.x, 1}, 15, 9), robe.light, robe.dark);
  solid(ellipse(c, 8.8f, 8.4f), 0xfff0dc, 0xf3c9a2);
  const Shape fringe = (disc(c + Point{0, 1.6f}, 10) & box({0, c.y + 1.5f, 40, 20})) -
                       ellipse(c + Point{woman ? -3.5f : 2.5f, -.5f}, 5.5f, 4.2f);
  solid(fringe, shine, hair);
  solid(box({c.x - 4, c.y + 9.5f, 8, 2.2f}, 1), kGoldLight, kGoldDark);
  for (const float side : {-1.f, 1.f}) {
    d.fill(ellipse(c + Point{3.6f * side, -1.6f}, 1.15f, 1.7f), kShadow);
    d.fill(disc(c + Point{3.6f * side + .4f, -1}, .5f), 0xffffff);
    d.glow(disc(c + Point{5.4f * side, -4}, .4f), Colour(0xf08a7a, .6f), 1.8f);
  }
  d.fill(line(arc(c + Point{0, -4}, 1.3f, 120, 240), .6f), Colour(0xa8483a));
  if (wanted.has("light")) d.glow(border(box(d.area(), 5), 2), Colour(0xfff3a0, .9f), 5);
}

void paintStar(Drawing& d, const Wanted& wanted) {
  const float radius = d.radius() - .9f;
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

void paintBarGround(Drawing& d, const Wanted& wanted) {
  const Shape bar = box(d.area(), wanted.has("scroll") ? 2 : std::min(4.f, d.size().height * .32f));
  sunken(d, bar, 0x4a2d18, kShadow);
}

}  // namespace art
