#pragma once
#include "engine/core/callback.h"
#include "engine/draw/canvas.h"
#include "engine/draw/texture.h"

namespace engine {

/// A texture that code draws, with nodes that needn't be on stage:
///   RenderTexture::create(size, [node = Ref(node)](Canvas& canvas) { node->visit(canvas); });
/// It is drawn on creation, by `redraw`, and again after the GL context was lost. The result is upside down in its
/// texture: flip the sprite that shows it (Sprite::setFlipY).
class RenderTexture final : public Object {
 public:
  static RenderTexture* create(Size points, Callback<Canvas&> drawing) { return make<RenderTexture>(points, drawing); }
  RenderTexture();
  ~RenderTexture() override;
  bool init(Size points, Callback<Canvas&> drawing);

  /// Clears the texture and draws it again. Can be called at any time, also between frames.
  void redraw();
  Texture* getTexture() const { return texture_; }

  /// Draws all render textures again. Call it after textures and shaders have been restored.
  static void restoreAll();

 private:
  Ref<Texture> texture_;
  Callback<Canvas&> drawing_;
};

}  // namespace engine
