/*
 * Converts between PNG data and `Image` with libpng's simplified interface. `read` serves both
 * ways of loading: it checks the header, stops there if only the size is wanted, and otherwise
 * decodes to RGBA and premultiplies.
 */
#include "engine/draw/image.h"

#include <png.h>

#include "engine/core/log.h"

namespace engine {
namespace {

constexpr png_uint_32 kMaxPixels = 64u << 20;  // limits the memory that a damaged header can request

void premultiply(std::vector<uint8_t>& rgba) {
  for (size_t i = 0; i < rgba.size(); i += 4) {
    const unsigned alpha = rgba[i + 3];
    if (alpha == 255) continue;
    // Adding 127 rounds to the nearest value: 100 at alpha 129 gives 13027 / 255 = 51, not 50.
    for (size_t k = i; k < i + 3; ++k) rgba[k] = static_cast<uint8_t>((rgba[k] * alpha + 127) / 255);
  }
}

std::optional<Image> read(std::string_view bytes, std::string_view name, bool withPixels) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  const auto fail = [&](const char* why) {
    logError("picture " + std::string(name) + ": " + why);
    png_image_free(&png);
    return std::nullopt;
  };
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return fail(png.message);
  // Dividing avoids the overflow that width * height could have in 32 bits. Zero heights are
  // caught before.
  if (png.width == 0 || png.height == 0 || png.width > kMaxPixels / png.height) return fail("impossible size");
  Image image{static_cast<int>(png.width), static_cast<int>(png.height), {}};
  if (!withPixels) {
    // `png_image_finish_read` would free libpng's state, but it isn't reached here.
    png_image_free(&png);
    return image;
  }
  png.format = PNG_FORMAT_RGBA;
  image.pixels.resize(PNG_IMAGE_SIZE(png));
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) return fail(png.message);
  premultiply(image.pixels);
  return image;
}

}  // namespace

std::optional<Image> Image::fromPng(std::string_view bytes, std::string_view name) { return read(bytes, name, true); }
std::optional<Image> Image::sizeOfPng(std::string_view bytes, std::string_view name) {
  return read(bytes, name, false);
}

std::string Image::toPng() const {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(width);
  png.height = static_cast<png_uint_32>(height);
  png.format = PNG_FORMAT_RGBA;
  // This is an upper bound. Writing stores the real length in `size`, and the string is then cut
  // to it.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, nullptr)) return {};
  bytes.resize(size);
  return bytes;
}

}  // namespace engine
