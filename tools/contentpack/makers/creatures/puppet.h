#pragma once
#include "engine/draw/image.h"
#include "tools/contentpack/makers/creatures/motions.h"

namespace contentpack {

engine::Image paintPiece(const art::Piece& piece, float unit);

/// Draws a creature at any time of a motion.
class Puppet {
 public:
  explicit Puppet(const art::Creature& creature);
  /// `area`: the visible area in points, relative to the creature's position on the ground. The creature faces left.
  engine::Image draw(const Motion& motion, float time, engine::Rect area) const;

 private:
  engine::Transform standOnGround(const std::string& part, const Moment& now) const;

  const art::Creature& creature_;
  std::vector<engine::Image> pictures_;
};

}  // namespace contentpack
