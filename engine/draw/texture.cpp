/*
 * Holds pictures on the graphics device and brings them back after the context is lost. Pixels are
 * uploaded at once or, for files that `latePictures()` takes, left to it with only the size set
 * here. A shared set lists the living textures, and `restoreAll` walks it to replace ids that went
 * with the lost context.
 */
#include "engine/draw/texture.h"

#include <unordered_set>

#include "engine/draw/canvas.h"
#include "engine/draw/device.h"
#include "engine/draw/late_pictures.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

std::unordered_set<Texture*>& living() {
  // Never deleted, so that a texture destroyed while the program ends can still erase itself.
  static auto* all = new std::unordered_set<Texture*>;
  return *all;
}

}  // namespace

Texture::Texture() { living().insert(this); }

Texture::~Texture() {
  if (Canvas* canvas = Canvas::current()) canvas->flush();  // draw collected vertices that still use this texture
  living().erase(this);
  latePictures().forget(*this);
  if (target_) Device::current().deleteTarget(target_);
  if (id_) Device::current().deleteTexture(id_);
}

Texture* Texture::createFromFile(std::string_view file) {
  return makeWith<Texture>([&](Texture& texture) {
    texture.file_ = file;
    return texture.loadFile();
  });
}

Texture* Texture::createEmpty(int width, int height) {
  return makeWith<Texture>([&](Texture& texture) {
    texture.upload(width, height, nullptr);
    return true;
  });
}

bool Texture::init(const Image& image) {
  upload(image.width, image.height, image.pixels.data());
  return true;
}

bool Texture::loadFile() {
  auto bytes = files().read(file_);
  if (!bytes) return false;
  const bool seen = Device::current().isReal();  // without a screen, only the size is read
  auto image = Image::sizeOfPng(*bytes, file_);
  if (seen && image && latePictures().isForWorkers(image->width, image->height)) {
    // The size is known before the pixels are decoded, so `getContentSize` works at once. True
    // doesn't mean here that the pixels could be decoded.
    width_ = image->width;
    height_ = image->height;
    latePictures().await(*this, std::move(*bytes));
    return true;
  }
  if (seen && image) image = Image::fromPng(*bytes, file_);
  if (image) upload(image->width, image->height, seen ? image->pixels.data() : nullptr);
  return image.has_value();
}

// Overwrites both ids without deleting them, so the texture must not own any when this is called.
void Texture::upload(int width, int height, const uint8_t* pixels) {
  width_ = width;
  height_ = height;
  id_ = Device::current().newTexture(width, height, pixels);
  target_ = 0;
  if (!smooth_) Device::current().setTextureSmooth(id_, false);
}

uint32_t Texture::getTarget() {
  // The target is built on `id_`, so the picture has to be loaded first.
  latePictures().ensureLoaded(*this, true);
  if (!target_) target_ = Device::current().newTarget(id_, width_, height_);
  return target_;
}

Size Texture::getContentSize() const {
  const float scale = director().getContentScaleFactor();
  return {static_cast<float>(width_) / scale, static_cast<float>(height_) / scale};
}

void Texture::write(int x, int y, const Image& image) {
  Device::current().writeTexture(id_, x, y, image.width, image.height, image.pixels.data());
}

void Texture::setSmooth(bool smooth) {
  smooth_ = smooth;
  // Without an id the setting is only stored, and `upload` applies it later.
  if (id_) Device::current().setTextureSmooth(id_, smooth);
}

void Texture::restoreAll() {
  for (Texture* texture : living()) {
    ++texture->losses_;
    // These ids belonged to the lost context, so they are dropped, not deleted.
    texture->id_ = texture->target_ = 0;
    if (texture->file_.empty() || !Device::current().isReal())
      texture->upload(texture->width_, texture->height_, nullptr);
    else
      latePictures().await(*texture);
  }
}

}  // namespace engine
