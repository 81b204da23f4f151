#pragma once
#include <concepts>
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/draw/sprite.h"

/// A sprite that never fails to appear: where its picture is missing, a black triangle stands, and the log names what
/// is missing. Colour and opacity reach its children.
class QZSprite : public Sprite {
 public:
  /// The triangle, or nothing yet. (No text turns into a bool here.)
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
