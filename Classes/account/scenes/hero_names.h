#pragma once
#include <string>

/// A name for a new hero, one of some thousands: not everybody can type Chinese signs.
std::string drawHeroName();
