#pragma once
#include "engine/draw/sprite.h"

namespace engine {

/// A picture of which only a part shows: 0 to 100 percent, from the left.
class ProgressBar : public Sprite {
 public:
  /// Takes the sprite's picture and looks; null for none.
  static ProgressBar* create(const Sprite* picture);

  float getPercentage() const { return percentage_; }
  void setPercentage(float percentage) { percentage_ = std::clamp(percentage, 0.f, 100.f); }

  /// Where the part that shows begins to grow: (0, 0) lower left, (1, 1) upper right.
  void setMidpoint(Point midpoint) { midpoint_ = midpoint; }
  Point getMidpoint() const { return midpoint_; }
  /// How far its width and its height follow the percentage: 0 = always whole.
  void setBarChangeRate(Point rate) { rate_ = rate; }
  Point getBarChangeRate() const { return rate_; }

  void draw(Canvas& canvas) override;

 private:
  float percentage_ = 0;
  Point midpoint_, rate_{1, 0};
};

}  // namespace engine
