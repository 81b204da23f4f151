/*
 * Packs frames into one page and describes that page as a property list. packPage measures each
 * frame, lets arrange set the positions, and copies the pixels once the page's size is known. The
 * places stay in the order of the sorted frames, which pairs the two by index when copying; a
 * separate list of pointers is sorted by height instead.
 */
#include "tools/contentpack/makers/sheet.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <stdexcept>

#include "tools/contentpack/makers/pixels.h"

namespace contentpack {
namespace {

constexpr int kLargestPage = 2048;

// Finds the smallest box around the pixels whose alpha isn't zero. `right` and `bottom` are one
// past the last such pixel, so the differences are sizes.
Page::Place cutRim(const Frame& frame) {
  const engine::Image& image = frame.picture;
  int left = image.width, right = 0, top = image.height, bottom = 0;
  for (int y = 0; y < image.height; ++y)
    for (int x = 0; x < image.width; ++x)
      if (image.pixels[offset(image, x, y) + 3]) {
        left = std::min(left, x), right = std::max(right, x + 1);
        top = std::min(top, y), bottom = std::max(bottom, y + 1);
      }
  if (left >= right) left = top = 0, right = bottom = 1;  // an empty picture keeps one pixel
  return {frame.name, 0, 0, right - left, bottom - top, left, top, image.width, image.height};
}

Page::Place whole(const Frame& frame) {
  const auto [width, height] = std::pair(frame.picture.width, frame.picture.height);
  return {frame.name, 0, 0, width, height, 0, 0, width, height};
}

/// Places each picture as low as possible on the previous ones. Returns the height of the page.
int arrange(const std::vector<Page::Place*>& places, int pageWidth) {
  // For each column, the first row that is still free.
  std::vector<int> heights(static_cast<size_t>(pageWidth));
  for (Page::Place* place : places) {
    const int width = place->width + 2;  // one pixel of space, so that neighbours don't show
    int lowest = kLargestPage * 64, at = 0;
    for (int x = 0; x + width <= pageWidth; x += 2) {
      const int floor = *std::max_element(heights.begin() + x, heights.begin() + x + width);
      if (floor < lowest) lowest = floor, at = x;
    }
    place->x = at + 1, place->y = lowest + 1;
    // Free rows between a lower column and `lowest` are given up. On an empty page, a picture of
    // 10 x 6 goes to (1, 1), and columns 0 to 11 rise to 8.
    std::fill_n(heights.begin() + at, width, lowest + place->height + 2);
  }
  return *std::max_element(heights.begin(), heights.end());
}

/// Repeats the border pixels around the picture, so that stretched parts and tiles have no gaps.
void copy(const Page::Place& place, const engine::Image& from, engine::Image& to) {
  // Runs one pixel past each side, into the space that arrange leaves; without that space it would
  // overwrite neighbours.
  for (int y = -1; y <= place.height; ++y)
    for (int x = -1; x <= place.width; ++x) {
      const int column = place.left + std::clamp(x, 0, place.width - 1);
      const int row = place.top + std::clamp(y, 0, place.height - 1);
      std::memcpy(&to.pixels[offset(to, place.x + x, place.y + y)], &from.pixels[offset(from, column, row)], 4);
    }
}

}  // namespace

Page packPage(std::vector<Frame> frames, bool cutRims) {
  std::sort(frames.begin(), frames.end(), [](const Frame& a, const Frame& b) { return a.name < b.name; });
  Page page;
  for (const Frame& frame : frames) page.places.push_back(cutRims ? cutRim(frame) : whole(frame));
  std::vector<Page::Place*> highestFirst;
  int area = 0, width = 64;
  // The pointers stay valid because `places` doesn't grow any more.
  for (Page::Place& place : page.places) {
    highestFirst.push_back(&place);
    // The area gives a first guess at the width: ten frames of 30 x 30 need 10 * 32 * 32 = 10240,
    // more than 64 * 64, so the page starts 128 wide.
    area += (place.width + 2) * (place.height + 2);
    while (width < place.width + 2) width *= 2;
  }
  while (width * width < area) width *= 2;
  std::stable_sort(highestFirst.begin(), highestFirst.end(), [](auto* a, auto* b) { return a->height > b->height; });
  // Gaps can make the page higher than guessed; each further try with twice the width sets all
  // positions anew.
  int height = arrange(highestFirst, width);
  while (height > kLargestPage && width < kLargestPage) height = arrange(highestFirst, width *= 2);
  if (std::max(width, height) > kLargestPage)
    throw std::runtime_error("its frames need " + std::to_string(width) + " x " + std::to_string(height) + " pixels; " +
                             std::to_string(kLargestPage) + " is the most");

  page.picture = {width, height, std::vector<uint8_t>(static_cast<size_t>(width) * static_cast<size_t>(height) * 4)};
  for (size_t i = 0; i < frames.size(); ++i) copy(page.places[i], frames[i].picture, page.picture);
  return page;
}

std::string sheetList(const Page& page, const std::string& pageFile) {
  std::string list =
      "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n<key>frames</key><dict>\n";
  for (const Page::Place& p : page.places) {
    // With 40 visible pixels after a border of 10 in a full width of 100, the horizontal offset is
    // 10 + (40 - 100) / 2 = -20.
    char place[200];  // "offset": from the centre of the full picture to that of the visible part, y up
    std::snprintf(place, sizeof place,
                  "<key>rect</key><string>%d %d %d %d</string>"
                  "<key>offset</key><string>%g %g</string><key>size</key><string>%d %d</string>",
                  p.x, p.y, p.width, p.height, p.left + (p.width - p.fullWidth) / 2.,
                  (p.fullHeight - p.height) / 2. - p.top, p.fullWidth, p.fullHeight);
    list += "<key>" + p.name + "</key><dict>" + place + "</dict>\n";
  }
  return list + "</dict>\n<key>metadata</key><dict><key>textureFileName</key><string>" + pageFile +
         "</string></dict>\n</dict></plist>\n";
}

}  // namespace contentpack
