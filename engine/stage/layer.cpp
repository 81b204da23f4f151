#include "engine/stage/layer.h"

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
  // Before the children: of equal priority the newest is asked first, and those lie on top.
  if (touchEnabled_ && !isRunning()) registerWithTouchDispatcher();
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
  if (getDisplayedOpacity() == 0) return;
  canvas.picture({nullptr, getShaderProgram(), getBlendFunc()}, Rect({}, getContentSize()), {},
                 premultiplied(getDisplayedColor(), getDisplayedOpacity()));
}

}  // namespace engine
