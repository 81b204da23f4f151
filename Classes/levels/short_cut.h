#pragma once
#include "Classes/lib/event.h"

/// A developer has started a level directly (./play --level), and the hero was adjusted to it.
inline constexpr Event<> QZ_EVENT_HERO_CAME_SO_FAR{"HERO_CAME_SO_FAR"};
