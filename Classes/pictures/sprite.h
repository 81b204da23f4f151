#pragma once
#include <concepts>
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/draw/sprite.h"

/// A sprite. If its picture is missing, it shows a black triangle, and the log names the picture. Its children inherit
/// colour and opacity.
class QZSprite : public Sprite {
 public:
  /// Creates the triangle, or an empty sprite, whose children don't inherit colour and opacity. The constraint prevents
  /// a conversion of texts to bool.
  static QZSprite* create(std::same_as<bool> auto useDefault) { return createEmpty(useDefault); }
  static QZSprite* create(std::string_view file);
  static QZSprite* create(std::string_view file, const Rect& rect);
  static QZSprite* createWithTexture(Texture* texture);
  static QZSprite* createWithTexture(Texture* texture, const Rect& rect);
  static QZSprite* createWithSpriteFrame(SpriteFrame* frame);
  static QZSprite* createWithSpriteFrameName(std::string_view name);

  static Texture* getDefaultTexture();
  virtual bool initWithDefaultTexture();

  using Sprite::initWithTexture;
  bool initWithTexture(Texture* texture, const Rect& rect, bool rotated) override;

 private:
  static QZSprite* createEmpty(bool useDefault);
};
