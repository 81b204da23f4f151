/*
 * Draws creatures with Puppet and joins the pictures into one PNG sheet. drawStrips gives each
 * motion a row of nine moments, or hands over to drawEverybody, which takes a single moment of
 * each creature. Both end in write, which lays out a grid of equal cells and lets add fill them.
 */
#include "tools/contentpack/makers/creatures/strips.h"

#include <algorithm>
#include <stdexcept>

#include "tools/contentpack/files/work.h"
#include "tools/contentpack/makers/creatures/kinds.h"
#include "tools/contentpack/makers/creatures/puppet.h"
#include "tools/contentpack/makers/pixels.h"

namespace contentpack {
namespace {

using engine::Image;
using engine::Rect;

/// Copies a picture onto the sheet, on a light background with a darker ground.
void add(const Image& picture, Image& sheet, int column, int row) {
  const int left = column * picture.width, top = row * picture.height;
  // Fills only the three colour bytes; alpha keeps the 255 from write. The lowest 19 rows become
  // the ground, and above them the grey alternates by column, which sets neighbouring cells apart.
  // This must come before drawOver, which puts the creature on top.
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      std::fill_n(&sheet.pixels[offset(sheet, left + x, top + y)], 3,
                  static_cast<uint8_t>(y > picture.height - 20 ? 120
                                       : column % 2            ? 196
                                                               : 186));
  drawOver(picture, sheet, left, top);
}

// Needs at least one picture, and all of the same size, since the first one sets the size of the
// cells.
void write(const std::vector<Image>& pictures, size_t columns, const std::string& file) {
  // Rounds up: 23 pictures in 10 columns make (23 + 9) / 10 = 3 rows.
  const size_t rows = (pictures.size() + columns - 1) / columns;
  Image sheet{pictures[0].width * static_cast<int>(columns), pictures[0].height * static_cast<int>(rows), {}};
  sheet.pixels.assign(static_cast<size_t>(sheet.width * sheet.height * 4), 255);
  for (size_t i = 0; i < pictures.size(); ++i)
    add(pictures[i], sheet, static_cast<int>(i % columns), static_cast<int>(i / columns));
  Output(".").write(file, sheet.toPng());
}

void drawEverybody(const std::vector<art::Creature>& all, const std::string& motions, const std::string& file) {
  // Both areas measure 100 by 96, so the cells match. The one for flying creatures reaches down to
  // -48 instead of -6.
  const Rect kStanding{-50, -6, 100, 96}, kFlying{-50, -48, 100, 96};
  std::vector<Image> pictures(all.size());
  // Each call writes only the element with its own index, so the sheet keeps the order of the
  // creatures. Those without motions leave an empty picture, which is removed afterwards.
  forEach(all.size(), [&](size_t i) {
    const auto own = readMotions(motions, all[i]);
    if (own.empty()) return;
    const Motion& motion = own.contains("rest") ? own.at("rest") : own.begin()->second;
    pictures[i] = Puppet(all[i]).draw(motion, 0, own.contains("fly") ? kFlying : kStanding);
  });
  std::erase_if(pictures, [](const Image& picture) { return picture.pixels.empty(); });
  write(pictures, 10, file);
}

}  // namespace

void drawStrips(const std::string& folder, const std::string& number, const std::string& file) {
  const auto all = readCreatures(folder);
  if (number == "all") return drawEverybody(all, folder + "/motions.tsv", file);
  const auto creature =
      std::find_if(all.begin(), all.end(), [&](const auto& one) { return std::to_string(one.number) == number; });
  if (creature == all.end()) throw std::runtime_error("nobody has drawn " + number);
  constexpr int kPictures = 9;
  const Puppet puppet(*creature);
  // The area grows with the creature, but never shrinks below that for 30. A `middle` of 50 gives
  // a left edge of -110, a width of 180 and a height of 135. At 30 or less the area also starts
  // lower, at -30.
  const float high = std::max(30.f, creature->middle);
  const Rect shown{-30 - 1.6f * high, high == 30 ? -30.f : -6.f, 50 + 2.6f * high, 20 + 2.3f * high};
  std::vector<Image> pictures;
  // Dividing by kPictures - 1 includes both ends: a motion of .8 seconds is drawn at 0, .1 and so
  // on up to .8.
  for (const auto& [name, motion] : readMotions(folder + "/motions.tsv", *creature))
    for (int i = 0; i < kPictures; ++i)
      pictures.push_back(puppet.draw(motion, motion.back().time * static_cast<float>(i) / (kPictures - 1), shown));
  write(pictures, kPictures, file);
}

}  // namespace contentpack
