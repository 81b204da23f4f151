/*
 * Builds the common raised, sunken and gilded surfaces and the captions out of layered fills.
 * Measuring and drawing a caption both go through `handFor`, so they agree on the font and size
 * for a given height.
 */
#include "tools/contentpack/art/brushes/parts.h"

#include "tools/contentpack/art/brushes/lettering.h"

namespace art {
namespace {

struct Hand {
  const Lettering& font;
  float size, boldness;
};

// Low captions use the plain font, those from 22 points the brush font with twice the boldness. A
// height of 22 gives a size of about 19.9. Heights have to exceed 3.5, or the size is no longer
// positive.
Hand handFor(float height) {
  constexpr float kBrushFrom = 22;
  const float size = (height - 3.5f) / .93f;
  return height < kBrushFrom ? Hand{textFont(), size, size / 60} : Hand{titleFont(), size, size / 30};
}

}  // namespace

void raised(Drawing& drawing, const Shape& shape, const Dye& dye, float rim) {
  drawing.solid(
      shape, {.top = kGoldLight, .bottom = kGoldDark, .bevel = rim, .light = .5f, .outlineWidth = .7f, .shadow = .4f});
  // Shrinking by `rim` leaves the gold visible around the body. The next fill, half a point
  // larger, remains as a dark line between them.
  const Shape body = grown(shape, -rim);
  drawing.fill(grown(body, .5f), mix(dye.dark, kShadow, .6f));
  drawing.solid(body, {.top = dye.light, .bottom = dye.dark, .bevel = 2.5f, .light = .35f, .gloss = .3f});
  drawing.shade(body, Color(0xffffff, .18f), 1.2f);
}

void sunken(Drawing& drawing, const Shape& shape, Color colour, Color edge) {
  drawing.fill(shape, edge);
  const Shape floor = grown(shape, -1);
  drawing.fill(floor, mix(colour, edge, .12f), colour);
  Color shadow = edge;
  shadow.a = .35f;
  // Drawn last, as the shadow that the rim casts on the floor.
  drawing.shade(floor, shadow, 3);
}

void gilded(Drawing& drawing, const Shape& shape) {
  drawing.solid(
      shape,
      {.top = kGoldLight, .bottom = kGoldDark, .bevel = 1.2f, .light = .6f, .outlineWidth = .6f, .shadow = .35f});
}

float captionWidth(std::string_view text, float height) {
  const Hand hand = handFor(height);
  // The 4 extra points leave a margin of 2 on each side.
  return std::ceil(hand.font.write(text, hand.size).width + 4);
}

Shape caption(std::string_view text, Point centre, float height) {
  const Hand hand = handFor(height);
  const Words words = hand.font.write(text, hand.size);
  // Words begin at x = 0 and stand on y = 0, so they move left by half their width and down by .37
  // of the size to be centred.
  return moved(grown(words.shape, hand.boldness), centre - Point{words.width / 2, .37f * hand.size});
}

void write(Drawing& drawing, std::string_view text, Point centre, float height, const Material& material) {
  drawing.solid(caption(text, centre, height), material);
}

void writeWithin(Drawing& drawing, std::string_view text, Point centre, Size room, const Material& material) {
  const float width = captionWidth(text, room.height);
  // Only shrinks: a text 125 wide in a room of 100 by 30 is written 24 high, while a short one
  // keeps the full 30.
  write(drawing, text, centre, room.height * std::min(1.f, room.width / width), material);
}

}  // namespace art
