/*
 * Draws a sprite and then the outline of its content area on top, in the displayed colour and
 * opacity. The rectangle given at creation sets size and position.
 */
#include "Classes/pictures/debug_rect_spr.h"

#include "engine/draw/shapes.h"

QZDebugRectSpr* QZDebugRectSpr::createWithRect(const Rect& rect) {
  return makeWith<QZDebugRectSpr>([&](QZDebugRectSpr& sprite) { return sprite.initWithRect(rect); });
}

bool QZDebugRectSpr::initWithRect(const Rect& rect) {
  if (!init()) return false;
  setContentSize(rect.size);
  setPosition(rect.origin);
  // With the anchor at the corner, the position is the rectangle's origin and not its centre.
  setAnchorPoint({});
  return true;
}

void QZDebugRectSpr::draw(Canvas& canvas) {
  Sprite::draw(canvas);
  debugDraw(canvas);
}

void QZDebugRectSpr::debugDraw(Canvas& canvas) {
  const auto [width, height] = getContentSize();
  const ColorA line(getDisplayedColor(), getDisplayedOpacity()), none(0, 0, 0, 0);
  drawPolygon(canvas, {{0, 0}, {width, 0}, {width, height}, {0, height}}, none, 1, line);
}
