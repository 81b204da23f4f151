#pragma once
#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tools/contentpack/art/creatures/creature.h"

namespace contentpack {

/// The transform of a part relative to the drawing: its rotation, position and scale.
enum { TURN, X, Y, WIDE, HIGH };
using Stand = std::array<float, 5>;
constexpr const char* kWhole = "all";  ///< the parent of all parts

struct Moment {
  float time = 0;
  std::map<std::string, Stand> stands;
  std::set<std::string> shown, hidden;

  Stand standOf(const std::string& part) const;
  bool shows(const art::Piece& piece) const;
};
using Motion = std::vector<Moment>;

/// Returns the opacity of a temporarily visible part at the next key frame.
float leftOf(const art::Piece& piece, const Motion& motion, size_t index);

/// Returns whether the change to the next key frame eases in and out. Fast changes are attacks, and don't ease.
bool isGentle(const Motion& motion, size_t index);

/// Reads the motions of a creature by name: its own, and those of its plan or of all creatures.
std::map<std::string, Motion> readMotions(const std::string& file, const art::Creature& creature);

}  // namespace contentpack
