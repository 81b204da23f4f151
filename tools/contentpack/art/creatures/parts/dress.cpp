/*
 * Turns text into pairs of colours and draws eyes to suit the creature's temper. coatCalled()
 * tries the table of names first, then reads the text as two hexadecimal values, and throws if
 * neither works. gaze() passes enemies on to stare() and paints round, shining eyes itself for
 * gentle creatures.
 */
#include "tools/contentpack/art/creatures/parts/dress.h"

#include <cstdlib>
#include <stdexcept>

namespace art {
namespace {

// A new coat needs only a row here. The names hold no comma, which the two-value form requires, so
// the forms cannot be mistaken for each other.
constexpr struct {
  const char* name;
  Coat coat;
} kCoats[] = {{"amber", {0xffd87a, 0xb8741e}},
              {"ash", {0x8a8a92, 0x3a3a44}},
              {"azure", {0x8ad0f4, 0x2a62a0}},
              {"blood", {0xe0483c, 0x701018}},
              {"bone", kBone},
              {"bronze", {0xe0a85a, 0x7a4a1c}},
              {"coal", {0x5a5266, 0x1d1826}},
              {"copper", {0xf0966a, 0x8c3a24}},
              {"fire", {0xffc23a, 0xe0481a}},
              {"gold", {0xffe68a, 0xb8802a}},
              {"ice", {0xe4faff, 0x7ab8dc}},
              {"jade", {0xa6ecc0, 0x2f8f5d}},
              {"leather", kLeather},
              {"lilac", {0xdcb8f0, 0x8a5ab4}},
              {"moss", {0xa8d45a, 0x4f8a34}},
              {"night", {0x5c6cb0, 0x1e2450}},
              {"olive", {0xbcb45a, 0x5c5a24}},
              {"peach", {0xffe2c4, 0xe8b088}},
              {"plum", {0xb070c8, 0x4a2068}},
              {"rose", {0xffc4d4, 0xd85a86}},
              {"rust", {0xd08048, 0x6a301c}},
              {"sand", {0xf0dca8, 0xb08a54}},
              {"scarlet", {0xff8a5a, 0xb0201a}},
              {"sea", {0x6ad8cc, 0x1e6a74}},
              {"smoke", {0xb8bcd0, 0x5c6078}},
              {"snow", {0xffffff, 0xc4ccdc}},
              {"steel", kSteel},
              {"stone", {0xc2c9c4, 0x5f6a70}},
              {"straw", {0xfff0b0, 0xd0b060}},
              {"venom", {0xd4f04a, 0x5a8a1c}},
              {"violet", {0xb98af0, 0x4a2488}},
              {"wood", {0xb8804a, 0x5a3218}}};

}  // namespace

void gaze(const Pen& pen, const Dress& dress, std::span<const Eye> eyes, Color white, Color pupil) {
  // The caller's white and pupil count only for enemies; the gentle eyes below have fixed colours.
  if (!dress.gentle) return stare(pen, eyes, white, pupil);
  for (const auto& [x, y, size] : eyes) {
    // For size 3 the dark oval measures 3.15 by 4.2 from its centre, and the large highlight sits
    // .9 to the right and 1.65 up.
    pen.flat(pen.ellipse(x, y, size * 1.05f, size * 1.4f), 0x2a1a24);
    pen.flat(pen.ellipse(x + size * .3f, y + size * .55f, size * .42f, size * .46f), 0xffffff);
    pen.flat(pen.ellipse(x - size * .3f, y - size * .6f, size * .24f, size * .24f), Color(0xffffff, .7f));
  }
}

Coat coatCalled(const std::string& name) {
  for (const auto& [own, coat] : kCoats)
    if (name == own) return coat;
  char* end = nullptr;
  const auto light = static_cast<uint32_t>(std::strtoul(name.c_str(), &end, 16));
  // strtoul stops at the first character it cannot read, which must be the comma. For "mos" it
  // stops at the m, and for an empty name at the end, so both throw.
  if (*end != ',') throw std::runtime_error("there is no coat " + name);
  const auto dark = static_cast<uint32_t>(std::strtoul(end + 1, &end, 16));
  // Text after the second value is refused too, such as the z in "a8d45a,4f8a34z".
  if (*end) throw std::runtime_error("there is no coat " + name);
  return {light, dark};
}

}  // namespace art
