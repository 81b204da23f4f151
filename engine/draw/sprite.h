#pragma once
#include <string_view>

#include "engine/draw/canvas.h"
#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

namespace engine {

/// A picture on the stage. Each new picture sets the content size to its own. For a larger touch area, the content size
/// can be changed afterwards: the picture keeps its size, and is drawn from the lower left corner of the content.
class Sprite : public Node {
 public:
  static Sprite* create() { return make<Sprite>(); }
  static Sprite* create(std::string_view file);
  static Sprite* createWithTexture(Texture* texture);
  static Sprite* createWithSpriteFrame(SpriteFrame* frame);
  static Sprite* createWithSpriteFrameName(std::string_view name);

  Sprite();
  ~Sprite() override;

  // Initialisers. With a missing picture they return false. Overrides may show a replacement.
  bool init() override { return true; }
  virtual bool initWithTexture(Texture* texture);
  virtual bool initWithTexture(Texture* texture, const Rect& rect);
  virtual bool initWithTexture(Texture* texture, const Rect& rect, bool rotated);
  virtual bool initWithSpriteFrame(SpriteFrame* frame);
  virtual bool initWithSpriteFrameName(std::string_view name);
  virtual bool initWithFile(std::string_view file);
  virtual bool initWithFile(std::string_view file, const Rect& rect);

  /// The picture that is shown. It can be changed at any time.
  SpriteFrame* getSpriteFrame() const { return frame_; }
  virtual void setSpriteFrame(SpriteFrame* frame);
  Texture* getTexture() const;
  void setTexture(Texture* texture);  ///< shows the whole texture
  void setTextureRect(const Rect& rect, bool rotated = false);

  bool isFlipX() const { return flipX_; }
  bool isFlipY() const { return flipY_; }
  void setFlipX(bool flip);
  void setFlipY(bool flip);

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 protected:
  /// The position of the picture in the node's space.
  const Rect& getPictureRect() const { return picture_; }
  const Corners& getPictureCorners() const { return corners_; }  ///< in the texture
  /// Draws the picture with another paint, for example with a shader that needs more textures.
  void drawPicture(Canvas& canvas, const Paint& paint);

 private:
  void show(SpriteFrame* frame);
  void layOut();

  Ref<SpriteFrame> frame_;
  const Texture* texture_ = nullptr;  // texture of `frame_`
  Rect picture_;
  Corners corners_;
  bool flipX_ = false, flipY_ = false;
};

}  // namespace engine
