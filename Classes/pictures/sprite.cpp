/*
 * Creates sprites that show a black triangle when their picture fails. The create functions for
 * pictures hand their init call to createOrDefault, which logs a failure and falls back to
 * create(true). That path goes through createEmpty and doesn't return to createOrDefault, so a
 * failing triangle can't cause endless calls. The triangle is drawn once and then shared.
 */
#include "Classes/pictures/sprite.h"

#include "engine/core/log.h"
#include "engine/draw/render_texture.h"
#include "engine/draw/shapes.h"

namespace {

// A null from makeWith means that initialise has failed. The text in picture is only used for the
// log, so callers without a name pass a general word.
template <class Initialise>
QZSprite* createOrDefault(std::string_view picture, Initialise initialise) {
  if (auto* sprite = makeWith<QZSprite>(initialise)) return sprite;
  logOnce("missing picture: " + std::string(picture));
  return QZSprite::create(true);
}

}  // namespace

QZSprite* QZSprite::createEmpty(bool useDefault) {
  return makeWith<QZSprite>(
      [&](QZSprite& sprite) { return useDefault ? sprite.initWithDefaultTexture() : sprite.init(); });
}

QZSprite* QZSprite::create(std::string_view file) {
  return createOrDefault(file, [&](QZSprite& sprite) { return sprite.initWithFile(file); });
}

QZSprite* QZSprite::create(std::string_view file, const Rect& rect) {
  return createOrDefault(file, [&](QZSprite& sprite) { return sprite.initWithFile(file, rect); });
}

QZSprite* QZSprite::createWithTexture(Texture* texture) {
  return createOrDefault("a texture", [&](QZSprite& sprite) { return sprite.initWithTexture(texture); });
}

QZSprite* QZSprite::createWithTexture(Texture* texture, const Rect& rect) {
  return createOrDefault("a texture", [&](QZSprite& sprite) { return sprite.initWithTexture(texture, rect); });
}

QZSprite* QZSprite::createWithSpriteFrame(SpriteFrame* frame) {
  return createOrDefault("a frame", [&](QZSprite& sprite) { return sprite.initWithSpriteFrame(frame); });
}

QZSprite* QZSprite::createWithSpriteFrameName(std::string_view name) {
  return createOrDefault(name, [&](QZSprite& sprite) { return sprite.initWithSpriteFrameName(name); });
}

Texture* QZSprite::getDefaultTexture() {
  // The Ref is never deleted, so the texture is kept until the program ends.
  static const auto* picture = new Ref(RenderTexture::create({20, 10}, [](Canvas& canvas) {
    drawPolygon(canvas, {{0, 10}, {20, 10}, {10, 0}}, kBlack, 1, kBlack);  // drawn upside down: sprites show it upright
  }));
  return (*picture)->getTexture();
}

bool QZSprite::initWithDefaultTexture() { return initWithTexture(getDefaultTexture()); }

bool QZSprite::initWithTexture(Texture* texture, const Rect& rect, bool rotated) {
  if (!Sprite::initWithTexture(texture, rect, rotated)) return false;
  // The flags are only set once the base class has accepted the texture.
  setCascadeOpacityEnabled(true);
  setCascadeColorEnabled(true);
  return true;
}
