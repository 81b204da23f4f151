#pragma once
#include <string_view>

/// Somebody has gone straight to a level (./play --level), and his hero was made to measure for it.
inline constexpr std::string_view QZ_EVENT_HERO_CAME_SO_FAR = "HERO_CAME_SO_FAR";
