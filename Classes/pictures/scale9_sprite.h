#pragma once
#include "Classes/lib/game.h"
#include "engine/draw/nine_patch.h"

/// A nine-patch. If its picture is missing, it shows a red square, and the log names the picture. Its children inherit
/// colour and opacity. They also get a shader that is set after they were added.
class QZScale9Sprite : public NinePatch {
 public:
  static QZScale9Sprite* create() { return make<QZScale9Sprite>(); }  ///< creates the red square
  static QZScale9Sprite* create(std::string_view file, const Rect& capInsets = {});
  static QZScale9Sprite* create(std::string_view file, const Rect& rect, const Rect& capInsets);
  static QZScale9Sprite* createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});
  static QZScale9Sprite* createWithSpriteFrameName(std::string_view name, const Rect& capInsets = {});

  QZScale9Sprite();

  static Texture* getDefaultTexture();
  bool init() override { return initWithDefaultTexture(); }
  virtual bool initWithDefaultTexture();
  using NinePatch::initWithFile;
  bool initWithFile(std::string_view file, const Rect& rect, const Rect& capInsets) override;
  bool initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {}) override;
  bool initWithSpriteFrameName(std::string_view name, const Rect& capInsets = {}) override;

  void setShaderProgram(Shader* shader) override;
};
