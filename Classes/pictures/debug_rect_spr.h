#pragma once
#include "Classes/lib/game.h"
#include "engine/draw/sprite.h"

/// The outline of an area, in the sprite's colour: shows engineers where a level's sections lie.
class QZDebugRectSpr : public Sprite {
 public:
  static QZDebugRectSpr* createWithRect(const Rect& rect);
  virtual bool initWithRect(const Rect& rect);

  void draw(Canvas& canvas) override;
  virtual void debugDraw(Canvas& canvas);
};
