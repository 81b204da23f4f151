#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/paint.h"

// Pieces of a level's landscape that do something.

namespace art {

/// Bamboo poles, tied together: it hangs in the air and carries.
void paintRaft(Drawing& d, const Wanted&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height / 2}, 1, box(d.area())};
  for (const float x : {-width * .3f, width * .3f}) pen.solid(pen.block(x - 2, -9, 4, 8, 1.6f), 0xc98549, 0x6b3415);
  for (const float y : {-4.6f, -.2f, 4.2f}) {
    pen.solid(pen.block(-width / 2 + 2, y - 2.6f, width - 4, 5.2f, 2.6f), 0xd2e88a, 0x5f8f34);
    for (float x = -width / 2 + 16; x < width / 2 - 8; x += 18)
      pen.flat(pen.block(x + y, y - 2.4f, 1.2f, 4.8f, 0), Colour(0x3f6e25, .8f));
  }
  for (const float x : {-width * .3f, width * .3f}) pen.solid(pen.block(x - 3, -7.4f, 6, 14.8f, 2), 0xe8cf9a, 0x9a6a34);
}

/// Bubbles rise in it; more of them when somebody is caught.
void paintSwamp(Drawing& d, const Wanted& wanted) {
  const auto [width, height] = d.size();
  const bool active = wanted.has("_active");
  const Pen pen{d, {width / 2, height * .42f}, 1, box(d.area())};
  const float half = width / 2 - 3;
  pen.solid(pen.egg(0, 0, half, 7.4f), 0x8fae5a, 0x3a4a24);
  pen.drawing.fill(pen.egg(0, -.4f, half - 5, 5.2f), active ? 0x9a5ac8 : 0x6a5a8c, active ? 0x4a1f6e : 0x33294a);
  const int step = wanted.number() % 4;
  for (int i = 0; i < (active ? 9 : 4); ++i) {
    const float x = (static_cast<float>((i * 37 + 11) % 100) / 100 - .5f) * 1.6f * half;
    const float age = static_cast<float>((step + i) % 4);
    const float size = .8f + .7f * age;
    pen.solid(pen.egg(x, 1 + age * (active ? 2.6f : 1.2f), size, size), active ? 0xe2b4ff : 0xa89ac8, 0x6a4a9a);
  }
}

}  // namespace art
