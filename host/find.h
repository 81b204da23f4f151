#pragma once
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace host {

/// Returns the centres of all visible labels that contain this text, or sprites with this picture, in stage points.
/// Labels with exactly this text come before others. Otherwise those in front come first. Returns none during a scene
/// transition.
std::vector<engine::Point> findText(std::string_view words);
std::vector<engine::Point> findPicture(std::string_view name);

}  // namespace host
