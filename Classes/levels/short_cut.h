#pragma once
#include "Classes/lib/event.h"

/// Somebody has gone straight to a level (./play --level), and his hero was made to measure for it.
inline constexpr Event<> QZ_EVENT_HERO_CAME_SO_FAR{"HERO_CAME_SO_FAR"};
