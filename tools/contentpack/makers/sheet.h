#pragma once
#include <string>
#include <vector>

#include "engine/draw/image.h"

namespace contentpack {

struct Frame {
  std::string name;
  engine::Image picture;  // colours not multiplied by alpha
};

/// Many pictures on one.
struct Page {
  struct Place {
    std::string name;
    int x, y, width, height;    // what shows, on the page
    int left, top;              // the rim that was cut off
    int fullWidth, fullHeight;  // with it
  };
  engine::Image picture;
  std::vector<Place> places;  // by name
};

/// Packs the frames closely, without their transparent rims. Throws when they don't fit on the largest page that every
/// device can show.
Page packPage(std::vector<Frame> frames, bool cutRims = true);

/// The property list of a sheet with this page. `pageFile` is the picture's name beside the list.
std::string sheetList(const Page& page, const std::string& pageFile);

}  // namespace contentpack
