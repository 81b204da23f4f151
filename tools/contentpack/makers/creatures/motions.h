#pragma once
#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tools/contentpack/art/creatures/creature.h"

namespace contentpack {

/// How a part stands that doesn't stand as it is drawn.
enum { TURN, X, Y, WIDE, HIGH };
using Stand = std::array<float, 5>;
constexpr const char* kWhole = "all";  ///< all parts hang on it

struct Moment {
  float time = 0;
  std::map<std::string, Stand> stands;
  std::set<std::string> shown, hidden;

  Stand standOf(const std::string& part) const;
  bool shows(const art::Piece& piece) const;
};
using Motion = std::vector<Moment>;

/// How much of a part that shows only for a while is left when the next moment comes.
float leftOf(const art::Piece& piece, const Motion& motion, size_t index);

/// Whether the way to the next moment begins and ends slowly. Fast ones hit.
bool isGentle(const Motion& motion, size_t index);

/// By name, from such a file: what the creature does by itself, and what it does as its plan or all others do.
std::map<std::string, Motion> readMotions(const std::string& file, const art::Creature& creature);

}  // namespace contentpack
