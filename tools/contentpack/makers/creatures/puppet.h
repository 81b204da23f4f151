#pragma once
#include "engine/draw/image.h"
#include "tools/contentpack/makers/creatures/motions.h"

namespace contentpack {

engine::Image paintPiece(const art::Piece& piece, float unit);

/// Draws a creature as it stands at any time.
class Puppet {
 public:
  explicit Puppet(const art::Creature& creature);
  /// `area` is what the picture shows, in points from the creature's place on the ground. It looks to the left.
  engine::Image draw(const Motion& motion, float time, engine::Rect area) const;

 private:
  engine::Transform standOnGround(const std::string& part, const Moment& now) const;

  const art::Creature& creature_;
  std::vector<engine::Image> pictures_;
};

}  // namespace contentpack
