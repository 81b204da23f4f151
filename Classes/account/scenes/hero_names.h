#pragma once
#include <string>

/// Returns a random name for a new hero, for players who can't type Chinese characters.
std::string randomHeroName();
