#pragma once
#include <string_view>

#include "engine/draw/canvas.h"
#include "engine/draw/sprite_frame.h"
#include "engine/stage/node.h"

namespace engine {

/// A picture on the stage. Its content size starts as the picture's, and may be changed for a larger
/// touch area: the picture keeps its own size, drawn from the content's lower left corner.
class Sprite : public Node {
 public:
  static Sprite* create() { return make<Sprite>(); }
  static Sprite* create(std::string_view file);
  static Sprite* createWithTexture(Texture* texture);
  static Sprite* createWithSpriteFrame(SpriteFrame* frame);
  static Sprite* createWithSpriteFrameName(std::string_view name);

  Sprite();
  ~Sprite() override;

  // All answer false when the picture is missing; overrides may put something in its place.
  bool init() override { return true; }
  virtual bool initWithTexture(Texture* texture);
  virtual bool initWithTexture(Texture* texture, const Rect& rect);
  virtual bool initWithTexture(Texture* texture, const Rect& rect, bool rotated);
  virtual bool initWithSpriteFrame(SpriteFrame* frame);
  virtual bool initWithSpriteFrameName(std::string_view name);
  virtual bool initWithFile(std::string_view file);
  virtual bool initWithFile(std::string_view file, const Rect& rect);

  /// The picture that shows; any other may take its place at any time.
  SpriteFrame* getSpriteFrame() const { return frame_; }
  virtual void setSpriteFrame(SpriteFrame* frame);
  Texture* getTexture() const;
  void setTexture(Texture* texture);  ///< the whole of it
  void setTextureRect(const Rect& rect, bool rotated = false);

  bool isFlipX() const { return flipX_; }
  bool isFlipY() const { return flipY_; }
  void setFlipX(bool flip);
  void setFlipY(bool flip);

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 protected:
  /// Where the picture stands in the node's space.
  const Rect& getPictureRect() const { return picture_; }
  const Corners& getPictureCorners() const { return corners_; }  ///< in the texture
  /// For own paints: a shader that needs a second and a third texture.
  void drawPicture(Canvas& canvas, const Paint& paint);

 private:
  void show(SpriteFrame* frame);
  void layOut();

  Ref<SpriteFrame> frame_;
  const Texture* texture_ = nullptr;  // the frame's
  Rect picture_;
  Corners corners_;
  bool flipX_ = false, flipY_ = false;
};

}  // namespace engine
