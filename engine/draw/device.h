#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/draw/blend.h"

namespace engine {

/// One corner of a drawn shape: position on the target in points, position in the texture (0 to 1), and premultiplied
/// colour with red in the lowest byte.
struct Vertex {
  float x, y, u, v;
  uint32_t color;
};

enum class Shape : uint8_t { quads, triangles };

/// The render target, and which part of it drawing may change.
struct Region {
  uint32_t target = 0;  // 0: the screen
  Size size;            // of the target, in points
  bool clipped = false;
  Rect clip;              // in points
  uint8_t mask = 0;       // draw only where the stencil has this value; 0: everywhere
  int8_t maskChange = 0;  // if not 0: draw no colour, but add this to the stencil
  bool operator==(const Region&) const = default;
};

/// The vertices and settings of one draw call.
struct Batch {
  Shape shape;
  std::span<const Vertex> vertices;
  uint32_t program;
  std::array<uint32_t, 3> textures;
  Blend blend;
  const Region& region;
};

/// The rendering backend. This base class draws nothing, and is used without a screen. Only the drawing classes and the
/// host use it.
class Device {
 public:
  static Device& current();
  /// The device must outlive its use. Null restores the one that draws nothing.
  static void use(Device* device);
  virtual ~Device() = default;
  virtual bool isReal() const { return false; }

  /// Pixels are premultiplied RGBA, top row first. Null creates a transparent texture.
  virtual uint32_t newTexture(int width, int height, const uint8_t* pixels);
  /// Replaces a rectangle of the texture; x and y count from the top left.
  virtual void writeTexture(uint32_t, int /*x*/, int /*y*/, int /*width*/, int /*height*/, const uint8_t* /*pixels*/) {}
  virtual void setTextureSmooth(uint32_t, bool /*smooth*/) {}
  virtual void deleteTexture(uint32_t) {}

  /// Creates a render target for this texture. The result is upside down in the texture.
  virtual uint32_t newTarget(uint32_t /*texture*/, int /*width*/, int /*height*/) { return newTexture(0, 0, nullptr); }
  virtual void deleteTarget(uint32_t) {}

  /// Returns 0 and sets `error` if the sources don't compile.
  virtual uint32_t newProgram(std::string_view vertex, std::string_view fragment, std::string& error);
  virtual void deleteProgram(uint32_t) {}
  virtual void setUniform(uint32_t /*program*/, const std::string& /*name*/, std::span<const float>) {}

  virtual void clear(const Region&, std::array<float, 4> /*rgba*/) {}
  virtual void draw(const Batch&) {}
  /// Returns the RGBA pixels of a whole target, top row first. Empty without a screen.
  virtual std::vector<uint8_t> readPixels(uint32_t /*target*/, int /*width*/, int /*height*/) { return {}; }

 private:
  uint32_t last_ = 0;
};

}  // namespace engine
