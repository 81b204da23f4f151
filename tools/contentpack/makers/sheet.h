#pragma once
#include <string>
#include <vector>

#include "engine/draw/image.h"

namespace contentpack {

struct Frame {
  std::string name;
  engine::Image picture;  // alpha isn't premultiplied
};

/// A picture that contains several frames.
struct Page {
  struct Place {
    std::string name;
    int x, y, width, height;    // the visible part on the page
    int left, top;              // the border that was cut off
    int fullWidth, fullHeight;  // including the border
  };
  engine::Image picture;
  std::vector<Place> places;  // sorted by name
};

/// Packs the frames closely, without their transparent borders. Throws if they don't fit into the largest page that all
/// devices support.
Page packPage(std::vector<Frame> frames, bool cutRims = true);

/// Returns the property list of a sheet with this page. `pageFile`: name of the picture in the same folder.
std::string sheetList(const Page& page, const std::string& pageFile);

}  // namespace contentpack
