#pragma once
#include "engine/draw/sprite.h"

namespace engine {

/// A picture of which only a part is shown, from 0 to 100 percent. By default it grows from the left.
class ProgressBar : public Sprite {
 public:
  /// Copies the picture, colour and opacity of the sprite. Returns null if there is no sprite.
  static ProgressBar* create(const Sprite* picture);

  float getPercentage() const { return percentage_; }
  void setPercentage(float percentage) { percentage_ = std::clamp(percentage, 0.f, 100.f); }

  /// The point from which the shown part grows: (0, 0) lower left, (1, 1) upper right.
  void setMidpoint(Point midpoint) { midpoint_ = midpoint; }
  Point getMidpoint() const { return midpoint_; }
  /// Sets the share of the width and the height that depends on the percentage. With a rate of 0, the full width or
  /// height is always shown.
  void setBarChangeRate(Point rate) { rate_ = rate; }
  Point getBarChangeRate() const { return rate_; }

  void draw(Canvas& canvas) override;

 private:
  float percentage_ = 0;
  Point midpoint_, rate_{1, 0};
};

}  // namespace engine
