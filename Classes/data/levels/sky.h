#pragma once
#include <string>

/// The picture of the land behind a level, or a whole place; where neither has one, the valley in which the town lies.
std::string skyOf(int levelOrPlace);
