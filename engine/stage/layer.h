#pragma once
#include "engine/core/color.h"
#include "engine/stage/node.h"
#include "engine/touch/touch.h"

namespace engine {

/// A node of the window's size that can receive touches. It registers for them when it enters the stage, with its
/// current priority and swallowing.
class Layer : public Node, public TouchHandler {
 public:
  static Layer* create() { return make<Layer>(); }
  Layer();

  bool isTouchEnabled() const { return touchEnabled_; }
  virtual void setTouchEnabled(bool enabled);
  int getTouchPriority() const { return touchPriority_; }
  virtual void setTouchPriority(int priority);
  bool getSwallowsTouches() const { return swallowsTouches_; }
  void setSwallowsTouches(bool swallows);
  /// Override this to register differently.
  virtual void registerWithTouchDispatcher();

  void onEnter() override;
  void onExit() override;

 private:
  void registerAnew();

  bool touchEnabled_ = false;
  bool swallowsTouches_ = true;
  int touchPriority_ = 0;
};

/// A layer filled with one colour. With opacity 0 it draws nothing, but still has a size and can serve as a mask or a
/// parent.
class ColorLayer : public Layer {
 public:
  static ColorLayer* create(ColorA color);
  static ColorLayer* create(ColorA color, Size size);
  bool init() override { return true; }
  bool init(ColorA color, Size size);
  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;
};

/// A gradient between two colours, in any direction.
class GradientLayer : public ColorLayer {
 public:
  static GradientLayer* create(ColorA start, ColorA end, Point direction = {0, -1}) {
    return make<GradientLayer>(start, end, direction);
  }
  bool init(ColorA start, ColorA end, Point direction);
  void draw(Canvas& canvas) override;

 private:
  ColorA start_, end_;
  Point direction_;
};

}  // namespace engine
