#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/draw/render_texture.h"
#include "engine/draw/sprite.h"

/// Shows its children in the shape of a picture, the mask. A second picture can replace their colours. The result is a
/// still picture. It is updated when a child is added, when the sprite moves, and by the automatic layout.
class QZMaskSprite : public Sprite {
 public:
  static QZMaskSprite* create(std::string_view imageFile, std::string_view colorMaskFile = {});
  static QZMaskSprite* createWithSpriteFrameName(std::string_view frameName, std::string_view colorMaskFrameName = {});
  virtual bool initWithMaskTextureFile(std::string_view imageFile, std::string_view colorMaskFile);
  using Sprite::initWithSpriteFrameName;
  virtual bool initWithSpriteFrameName(std::string_view frameName, std::string_view colorMaskFrameName);

  QZ_PROPERTY(Ref<Texture>, getAlphaMaskTexture, setAlphaMaskTexture);
  QZ_PROPERTY(Ref<Texture>, getColorMaskTexture, setColorMaskTexture);  ///< null = the children's own colours

  /// Updates the picture every `interval` seconds; 0 = in every frame.
  void setAutoLayoutEnabled(bool enabled, float interval = 0);
  virtual void updateLayout(float) { needsLayout(); }
  void needsLayout();
  virtual void visitChildren(Canvas& canvas);

  using Sprite::setPosition;
  void setPosition(Point position) override;
  using Sprite::addChild;
  void addChild(Node* child, int z, int tag) override;
  void visit(Canvas& canvas) override;
  void draw(Canvas& canvas) override;

 private:
  bool init_impl(Sprite* mask, Sprite* colors);
  Ref<RenderTexture> masks_[2];  // render textures, since these are drawn again after the loss of the GL context
  Ref<RenderTexture> layout_;
};
