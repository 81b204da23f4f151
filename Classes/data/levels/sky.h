#pragma once
#include <string>

/// Returns the background picture of a level or a place. If it has none, that of the home town.
std::string skyOf(int levelOrPlace);
