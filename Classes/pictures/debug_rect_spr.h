#pragma once
#include "Classes/lib/game.h"
#include "engine/draw/sprite.h"

/// Public API, unused in this repository.
/// The outline of an area, in the sprite's colour.
class QZDebugRectSpr : public Sprite {
 public:
  static QZDebugRectSpr* createWithRect(const Rect& rect);
  virtual bool initWithRect(const Rect& rect);

  void draw(Canvas& canvas) override;
  virtual void debugDraw(Canvas& canvas);
};
