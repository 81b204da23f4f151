/*
 * Paints the controls of the fight, two broad arrows and a ray of light. paintControl reads the
 * kind of control from parts of the entry's name and leaves early for pads, shades and slots; what
 * remains is a round button with a sign. Pads and slots share the translucent surface of glass,
 * and both arrows share one outline that differs in its dye.
 */
#include <string_view>

#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"

namespace art {
namespace {

/// Draws a transparent surface, so that the fight stays visible.
void glass(Drawing& d, const Shape& shape) {
  // The dark glow lies under the surface and starts 3 inside its edge, so it looks like a soft
  // shadow. The golden rim comes last and stays clear.
  d.glow(grown(shape, -3), Color(0, .35f), 4);
  d.fill(shape, Color(0x2a1608, .34f), Color(0x120a06, .5f));
  d.shade(shape, Color(0xfff0c8, .35f), 5);
  d.solid(border(shape, 1.8f), {.top = kGoldLight, .bottom = kGoldDark, .bevel = .8f, .outlineWidth = .4f});
}

void paintPad(Drawing& d) {
  glass(d, disc(d.centre(), d.radius() - 3));
  for (float i = 0; i < 4; ++i) {
    const Point tip = onCircle(d.centre(), d.radius() * .84f, 90 * i);
    // The head is built pointing up and then turned around its own tip. The same angle places the
    // tip, so place and direction go round together.
    const Shape head = turned(polygon({tip, tip + Point{-7, -9}, tip + Point{7, -9}}, 1), tip, 90 * i);
    d.solid(head, {.top = kGoldLight, .bottom = kGold, .bevel = 1, .outlineWidth = .6f});
  }
}

}  // namespace

void paintControl(Drawing& d, const PictureEntry& wanted) {
  const Shape slot = box({1, 1, d.size().width - 2, d.size().height - 2}, 7);
  if (wanted.has("pad")) return paintPad(d);
  if (wanted.has("shade")) return d.fill(slot, Color(0x0a0503, .66f));
  if (wanted.has("slot")) {
    glass(d, slot);
    if (wanted.has("locked")) d.solid(symbol("lock", d.centre(), d.radius() * .5f), kGoldLeaf);
    return;
  }
  const Dye& dye = dyeFor(wanted.has("attack") ? "red" : wanted.has("jump") ? "blue" : "orange");
  if (wanted.has("hyper")) d.glow(disc(d.centre(), d.radius() - 8), Color(0xffd24a, .9f), 8);
  // A "hyper" button is 4 smaller than others, so that its glow has space inside the picture.
  const float radius = d.radius() - (wanted.has("hyper") ? 6 : 2);
  raised(d, disc(d.centre(), radius), wanted.has("knob") ? dyeFor("gold") : dye, 2.4f);
  // The rest of the name from the first underscore on, with the underscore, selects the sign. A
  // name that comes this far must contain one: with npos as its start, substr throws
  // std::out_of_range.
  const std::string_view use = std::string_view(wanted.name).substr(wanted.name.find('_'));
  // Without a shape for this name the button stays plain.
  if (const Shape sign = symbol(use, d.centre(), radius * .58f))
    d.solid(sign,
            {.top = 0xffffff, .bottom = kGoldLight, .bevel = 1.2f, .light = .3f, .outlineWidth = 1, .shadow = .45f});
}

/// A wide arrow to the right, with room for a text.
static void paintBroadArrow(Drawing& d, const char* dye) {
  const auto [width, height] = d.size();
  // Half the thickness of the shaft is .27 of the height, but at most 13: a height of 40 gives
  // 10.8, a height of 60 gives 13.
  const float middle = height / 2, neck = width * .62f, half = std::min(13.f, height * .27f);
  const Shape arrow = polygon({{4, middle + half},
                               {neck, middle + half},
                               {neck, height - 3},
                               {width - 3, middle},
                               {neck, 3},
                               {neck, middle - half},
                               {4, middle - half}},
                              3);
  raised(d, arrow, dyeFor(dye), 2);
}

void paintGoArrow(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  paintBroadArrow(d, "orange");
  write(d, "GO", {width * .42f, height / 2}, 27, kTitleWords);
}
void paintGreenArrow(Drawing& d, const PictureEntry&) { paintBroadArrow(d, "green"); }

void paintRay(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  // The line ends one height before each side, so that its wide glow fades out inside the picture.
  d.glow(line({{height, height / 2}, {width - height, height / 2}}, .6f), Color(0xfff2c0, .8f), height * .45f);
  d.fill(ellipse(d.centre(), width / 2, height * .16f), Color(0xffffff, .9f));
}

}  // namespace art
