/*
 * Lays out pictures from left to right in rows, each with its name below it. A first pass finds
 * the places and with them the height of the sheet; only then can the sheet be created and drawn
 * on. The two lists go together by index, so there must be a picture for each entry.
 */
#include "tools/contentpack/makers/contact_sheet.h"

#include <algorithm>

#include "tools/contentpack/art/brushes/drawing.h"
#include "tools/contentpack/art/brushes/lettering.h"
#include "tools/contentpack/makers/pixels.h"

namespace contentpack {
namespace {

constexpr int kWidth = 2000, kGap = 8;
constexpr int kLargest = 300;  // larger pictures are scaled down

engine::Image nameOf(const PictureEntry& wanted) {
  // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole name is written.
  const art::Words words = art::textFont().write(wanted.name.substr(wanted.name.rfind('/') + 1), 5);
  art::Drawing name({words.width, 8});
  name.fill(art::moved(words.shape, {0, 2}), 0x2a1a0c);
  return name.finish();
}

}  // namespace

engine::Image contactSheet(const std::vector<PictureEntry>& wanted, const std::vector<engine::Image>& pictures) {
  struct Place {
    int x, y, step;
    engine::Image name;
  };
  std::vector<Place> places;
  int x = kGap, y = kGap, row = 0;
  for (size_t i = 0; i < wanted.size(); ++i) {
    // The step is a whole number: a longer side of 299 gives 1, 300 to 599 gives 2.
    const int step = 1 + std::max(pictures[i].width, pictures[i].height) / kLargest;
    Place place{x, y, step, nameOf(wanted[i])};
    const int width = std::max(pictures[i].width / step, place.name.width);
    // Starts a new row below the tallest picture and name of this one. The place was made before
    // the check, so it has to move too.
    if (x + width > kWidth) place.x = x = kGap, place.y = y += row + kGap, row = 0;
    x += width + kGap;
    row = std::max(row, pictures[i].height / step + place.name.height);
    places.push_back(std::move(place));
  }
  engine::Image sheet{kWidth, y + row + kGap, {}};
  constexpr uint8_t kGround[] = {0x9c, 0x8a, 0x74, 255};
  for (int i = 0; i < kWidth * sheet.height; ++i) sheet.pixels.insert(sheet.pixels.end(), kGround, std::end(kGround));
  for (size_t i = 0; i < wanted.size(); ++i) {
    const Place& place = places[i];
    drawOver(pictures[i], sheet, place.x, place.y, place.step);
    drawOver(place.name, sheet, place.x, place.y + pictures[i].height / place.step);
  }
  return sheet;
}

}  // namespace contentpack
