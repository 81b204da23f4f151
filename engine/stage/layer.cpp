/*
 * Keeps a layer's touch registration in step with its settings and draws filled and gradient
 * rectangles. The touch setters store their value and register again only while the layer runs;
 * before that, `onEnter` picks up whatever is set by then, and `onExit` takes the handler out.
 * Both `draw` methods use the displayed colour and opacity, so tints cascaded from parents take
 * effect.
 */
#include "engine/stage/layer.h"

#include "engine/core/tint.h"
#include "engine/draw/canvas.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {

Layer::Layer() {
  setAnchorPoint({.5f, .5f});
  setAnchorIgnoredForPosition(true);
  setContentSize(director().getWinSize());
}

void Layer::setTouchEnabled(bool enabled) {
  touchEnabled_ = enabled;
  registerAnew();
}

void Layer::setTouchPriority(int priority) {
  touchPriority_ = priority;
  registerAnew();
}

void Layer::setSwallowsTouches(bool swallows) {
  swallowsTouches_ = swallows;
  registerAnew();
}

void Layer::registerAnew() {
  if (!isRunning()) return;
  if (touchEnabled_)
    registerWithTouchDispatcher();
  else
    director().touches().remove(this);
}

void Layer::registerWithTouchDispatcher() { director().touches().add(this, touchPriority_, swallowsTouches_); }

void Layer::onEnter() {
  // Registers before its children: among equal priorities the newest handler is asked first, and children are drawn on
  // top.
  if (touchEnabled_ && !isRunning()) registerWithTouchDispatcher();
  // Makes `isRunning` true, so the test above has to come first; a repeated `onEnter` then doesn't
  // register a second time.
  Node::onEnter();
}

void Layer::onExit() {
  director().touches().remove(this);
  Node::onExit();
}

ColorLayer* ColorLayer::create(ColorA color) { return create(color, director().getWinSize()); }

ColorLayer* ColorLayer::create(ColorA color, Size size) { return make<ColorLayer>(color, size); }

bool ColorLayer::init(ColorA color, Size size) {
  setContentSize(size);
  setColor({color.r, color.g, color.b});
  setOpacity(color.a);
  return Layer::init();
}

void ColorLayer::draw(Canvas& canvas) {
  if (!canvas.shows(getDisplayedOpacity())) return;
  canvas.picture({nullptr, getShaderProgram(), getBlendFunc()}, Rect({}, getContentSize()), {},
                 premultiplied(getDisplayedColor(), getDisplayedOpacity()));
}

bool GradientLayer::init(ColorA start, ColorA end, Point direction) {
  start_ = start;
  end_ = end;
  direction_ = direction;
  return ColorLayer::init({}, director().getWinSize());
}

void GradientLayer::draw(Canvas& canvas) {
  if (!canvas.shows(getDisplayedOpacity())) return;
  const Size size = getContentSize();
  const Point corners[] = {{0, 0}, {size.width, 0}, {0, size.height}, {size.width, size.height}};
  // Measures how far a corner lies along the direction; the extremes get the pure start and end
  // colours. With {0, -1} and 480 × 320 points, both top corners give -320, the minimum, and get
  // the start colour, while both bottom corners give 0 and get the end colour.
  const auto way = [&](Point corner) { return corner.dot(direction_); };
  const auto [first, last] = std::minmax({way(corners[0]), way(corners[1]), way(corners[2]), way(corners[3])});
  const auto shown = [&](ColorA c) {
    return premultiplied(multiply({c.r, c.g, c.b}, getDisplayedColor()), multiply(c.a, getDisplayedOpacity()));
  };
  const uint32_t start = shown(start_), end = shown(end_);
  Vertex* vertex = canvas.quads({nullptr, getShaderProgram(), getBlendFunc()});
  for (Point corner : corners) {
    // With the direction {0, 0} all corners measure the same; part 0 then avoids a division by
    // zero and gives the start colour everywhere.
    const float part = last > first ? (way(corner) - first) / (last - first) : 0;
    uint32_t color = 0;
    // Blends the four bytes of the packed colour separately: from 200 to 100 at part 0.25 gives
    // 175.
    for (int shift = 0; shift < 32; shift += 8) {
      const auto from = static_cast<float>(start >> shift & 255), to = static_cast<float>(end >> shift & 255);
      color |= static_cast<uint32_t>(from + (to - from) * part) << shift;
    }
    const Point place = canvas.transform()(corner);
    *vertex++ = {place.x, place.y, 0, 0, color};
  }
}

}  // namespace engine
