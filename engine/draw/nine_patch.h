#pragma once
#include <string_view>

#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

namespace engine {

/// A picture that can be resized without stretching its corners: for frames, buttons and bars. `capInsets` is the
/// middle part that stretches, in points of the picture, y down. By default it is the middle third.
class NinePatch : public Node {
 public:
  static NinePatch* create(std::string_view file, const Rect& capInsets = {});
  static NinePatch* createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});
  static NinePatch* createWithSpriteFrameName(std::string_view name, const Rect& capInsets = {});

  NinePatch();

  // Initialisers. With a missing picture they return false. Overrides may show a replacement.
  bool init() override { return true; }
  virtual bool initWithFile(std::string_view file, const Rect& capInsets = {});
  virtual bool initWithFile(std::string_view file, const Rect& rect, const Rect& capInsets);
  virtual bool initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});
  virtual bool initWithSpriteFrameName(std::string_view name, const Rect& capInsets = {});

  SpriteFrame* getSpriteFrame() const { return frame_; }
  const Rect& getCapInsets() const { return middle_; }
  /// The first frame also sets the size.
  virtual void setSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});

  virtual Size getPreferredSize() const { return getContentSize(); }
  virtual void setPreferredSize(Size size) { setContentSize(size); }

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 private:
  Ref<SpriteFrame> frame_;
  Rect middle_;
};

}  // namespace engine
