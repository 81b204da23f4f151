#pragma once
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace host {

/// Where on the stage a player sees these words, or the picture of this name: the middle of each such
/// label or sprite, those in front first. Nothing while one scene gives way to another.
std::vector<engine::Point> findText(std::string_view words);
std::vector<engine::Point> findPicture(std::string_view name);

}  // namespace host
