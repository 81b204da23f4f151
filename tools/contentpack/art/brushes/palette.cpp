/*
 * Picks a set of shades for a text and builds the material for coloured lettering. Aliases are
 * translated first, then colour names are searched, and only a text without either is hashed to a
 * colour.
 */
#include "tools/contentpack/art/brushes/palette.h"

#include <utility>

namespace art {
namespace {

constexpr Dye kDyes[] = {{"green", 0xb4e668, 0x5fae2b, 0x2b6a12},  {"orange", 0xffc861, 0xf08a24, 0xa84a0c},
                         {"blue", 0x9adcff, 0x3f97d8, 0x1a4f8e},   {"red", 0xff9a7a, 0xd63a2c, 0x7e1414},
                         {"purple", 0xe0b2ff, 0x9a58d0, 0x552488}, {"gold", 0xfff0ae, 0xe8b548, 0x9c5f17},
                         {"mono", 0xf2f2f2, 0xb4b4b4, 0x6a6a6a},   {"cyan", 0xb8fff6, 0x2fd0d0, 0x0e7480},
                         {"brown", 0xd9a574, 0x9b5f32, 0x5a3016}};
// The order of `kDyes` matters, as only its first six entries can be picked by the hash.
constexpr size_t kForAnything = 6;  // a text without a colour name gets one of the first six colours

constexpr std::pair<std::string_view, std::string_view> kAliases[] = {
    {"guide_target", "mono"}, {"grey", "mono"}, {"gray", "mono"},    {"yellow", "gold"},   {"_def_", "mono"},
    {"_hp_", "red"},          {"_mp_", "blue"}, {"_str_", "purple"}, {"_special_", "gold"}};

}  // namespace

const Dye& dyeFor(std::string_view text) {
  // No alias occurs within a colour name, so the first one found settles the colour.
  for (const auto& [alias, name] : kAliases)
    if (text.find(alias) != text.npos) text = name;
  // The table's order decides, not the text's: "red_blue" gives blue. Parts of words count too, so
  // "hundred" gives red.
  for (const Dye& dye : kDyes)
    if (text.find(dye.name) != text.npos) return dye;
  uint32_t sum = 2166136261u;
  // An FNV-1a hash. The cast gives the same result whether `char` is signed or not, and overflow
  // of unsigned numbers simply wraps.
  for (const char c : text) sum = (sum ^ static_cast<uint8_t>(c)) * 16777619u;
  return kDyes[(sum ^ sum >> 15) % kForAnything];  // never grey, which means disabled
}

Material lettering(const Dye& dye) {
  return {.top = mix(dye.light, Color(0xffffff), .5f),
          .bottom = dye.full,
          .bevel = 1.2f,
          .light = .45f,
          .outline = mix(dye.dark, kShadow, .55f),
          .outlineWidth = 1.5f,
          .shadow = .5f};
}

}  // namespace art
