#pragma once

/// The distances that a position must keep from the sides of a region. A negative distance lets it leave the region.
struct QZRegionMargin {
  float left = 0, right = 0, bottom = 0, top = 0;
};
