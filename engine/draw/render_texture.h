#pragma once
#include "engine/core/callback.h"
#include "engine/draw/canvas.h"
#include "engine/draw/texture.h"

namespace engine {

/// A picture that is drawn by code, with nodes that need not be on stage:
///   RenderTexture::create(size, [node](Canvas& canvas) { node->visit(canvas); });
/// It is drawn when it is made, whenever `redraw` says so, and again when the screen was lost. It
/// stands upside down in its texture: who shows it flips it (Sprite::setFlipY).
class RenderTexture final : public Object {
 public:
  static RenderTexture* create(Size points, Callback<Canvas&> drawing) { return make<RenderTexture>(points, drawing); }
  RenderTexture();
  ~RenderTexture() override;
  bool init(Size points, Callback<Canvas&> drawing);

  /// On an empty picture; at any time, also between frames.
  void redraw();
  Texture* getTexture() const { return texture_; }

  /// After textures and shaders are back.
  static void restoreAll();

 private:
  Ref<Texture> texture_;
  Callback<Canvas&> drawing_;
};

}  // namespace engine
