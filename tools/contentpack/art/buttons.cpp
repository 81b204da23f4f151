/*
 * Paints the plates of a user interface, from buttons to round medals and tabs, into a drawing
 * whose size decides the shape. The entry that describes the wanted picture chooses the variant:
 * words in it select the dye, and its caption or name supplies the lettering or symbol. Plates are
 * painted before the signs on them, because later layers cover earlier ones.
 */
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"

namespace art {
namespace {

// Stands in for the entry's own colour when a button or tab is inactive, so dyeFor() isn't asked
// in that case.
constexpr Dye kWoodDye{"wood", kWoodLight, kWood, kWoodDark};

/// Returns the picture's area without the outline and the shadow.
Rect body(const Drawing& d) { return {.8f, 2, d.size().width - 1.6f, d.size().height - 2.8f}; }

/// Returns a corner radius that a nine-patch doesn't stretch.
float cornerRadius(const Drawing& d) { return std::min({8.f, d.size().height / 3 - 2, d.size().width / 3 - 1}); }

}  // namespace

void paintButton(Drawing& d, const PictureEntry& wanted) {
  // The smallest of the three limits wins: a drawing of 60 by 24 gets min(8, 6, 19) = 6 as its
  // corner radius.
  raised(d, box(body(d), cornerRadius(d)), wanted.has("inactive") ? kWoodDye : dyeFor(wanted.colour));
  // The letter height follows the button up to 18: at a height of 24 it is 15.84, from about 27.3
  // on it stays 18.
  if (!wanted.caption.empty())
    writeWithin(d, wanted.caption, d.centre() + Point{0, .8f},
                {d.size().width - 6, std::min(18.f, d.size().height * .66f)}, kButtonWords);
}

void paintListItem(Drawing& d, const PictureEntry& wanted) {
  const Shape plate = box(body(d), 7);
  const bool special = wanted.has("elite") || wanted.has("_active");
  gilded(d, plate);
  // The face is 1.5 smaller on each side, which leaves the gilded plate visible as a rim.
  const Shape face = grown(plate, -1.5f);
  const Color top = special ? Color(0xffe9a8) : kPaperLight, foot = special ? Color(0xf0b65a) : kPaperDark;
  d.solid(face, {.top = top, .bottom = foot, .bevel = 2, .light = .3f, .outline = kWood, .outlineWidth = .4f});
}

void paintMedal(Drawing& d, const PictureEntry& wanted) {
  const bool words = wanted.caption.size() > 3;  // a single character is only drawn if there is no symbol
  const float radius = d.radius() - (words ? 2.5f : 1.5f);
  // The disc is pushed up until its top is 1 below the upper edge, so that spare height is left at
  // the bottom for the words. With a radius of 20 in a height of 50, the centre is at 29.
  const Point middle{d.centre().x, d.size().height - radius - 1};
  raised(d, disc(middle, radius), dyeFor(wanted.colour), 2);
  if (const Shape sign = symbol(wanted.name, middle + Point{0, words ? 2.5f : 0}, radius * (words ? .52f : .6f)))
    d.solid(sign,
            {.top = 0xffffff, .bottom = kGoldLight, .bevel = 1, .light = .3f, .outlineWidth = .9f, .shadow = .4f});
  else if (!words)
    write(d, wanted.caption, middle, radius * 1.5f, kButtonWords);
  // Words are written over the lower part of the disc whether or not a symbol was found, so they
  // must come last.
  if (words) write(d, wanted.caption, {d.centre().x, 6.5f}, 13.5f, kButtonWords);
}

void paintTab(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // The tab is attached to the upper or right edge of its board.
  const Rect rect = wanted.has("right") ? Rect{-9, 1, width + 8, height - 2} : Rect{1, -9, width - 2, height + 8};
  // The rectangle starts 9 outside the drawing on the attached side. As the corner radius is 8,
  // the round corners there are cut off and the tab ends in a straight edge.
  raised(d, box(rect, 8), wanted.has("inactive") ? kWoodDye : dyeFor("orange"));
}

void paintSignButton(Drawing& d, const PictureEntry& wanted) {
  const float radius = d.radius() - 1.2f;
  if (wanted.has("close") || wanted.has("plus")) {
    raised(d, disc(d.centre(), radius), dyeFor(wanted.has("close") ? "red" : "green"), 1.4f);
    d.solid(symbol(wanted.name, d.centre(), radius * .62f),
            {.top = 0xffffff, .bottom = kGoldLight, .outlineWidth = .6f});
  } else {
    // Green is tested before red, and gold is the fallback. Here the symbol itself is the button,
    // so it gets the full radius instead of .62 of it.
    const Dye& dye = dyeFor(wanted.has("green") ? "green" : wanted.has("red") ? "red" : "gold");
    d.solid(symbol(wanted.name, d.centre(), radius), lettering(dye));
  }
}

}  // namespace art
