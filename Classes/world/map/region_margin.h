#pragma once

/// How far from each side of a region a body's position stays; below 0 it may leave the region by so much.
struct QZRegionMargin {
  float left = 0, right = 0, bottom = 0, top = 0;
};
