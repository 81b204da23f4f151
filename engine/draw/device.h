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

/// One corner of what is drawn: its place on the target in points, its place in the picture (0..1)
/// and its colour, premultiplied, red in the lowest byte.
struct Vertex {
  float x, y, u, v;
  uint32_t color;
};

enum class Shape : uint8_t { quads, triangles };

/// Where drawing goes and which part of it may change.
struct Region {
  uint32_t target = 0;  // 0 = the screen
  Size size;            // of the target, in points
  bool clipped = false;
  Rect clip;              // in points
  uint8_t mask = 0;       // only where the stencil has this value; 0 = everywhere
  int8_t maskChange = 0;  // draws no colour, but adds this to the stencil there
  bool operator==(const Region&) const = default;
};

/// All that goes out in one draw call.
struct Batch {
  Shape shape;
  std::span<const Vertex> vertices;
  uint32_t program;
  std::array<uint32_t, 3> textures;
  Blend blend;
  const Region& region;
};

/// What draws: the GL one, or this one, which draws nothing and serves where there is no screen.
/// Only the drawing classes and the host speak to it.
class Device {
 public:
  static Device& current();
  /// The device must outlive all use; null brings the one back that draws nothing.
  static void use(Device* device);
  virtual ~Device() = default;
  virtual bool isReal() const { return false; }

  /// Pixels are premultiplied RGBA, top row first; none = transparent.
  virtual uint32_t newTexture(int width, int height, const uint8_t* pixels);
  /// Replaces a part of it; x and y from the top left.
  virtual void writeTexture(uint32_t, int /*x*/, int /*y*/, int /*width*/, int /*height*/, const uint8_t* /*pixels*/) {}
  virtual void setTextureSmooth(uint32_t, bool /*smooth*/) {}
  virtual void deleteTexture(uint32_t) {}

  /// Something to draw into, which fills that texture; its picture stands upside down in it.
  virtual uint32_t newTarget(uint32_t /*texture*/, int /*width*/, int /*height*/) { return newTexture(0, 0, nullptr); }
  virtual void deleteTarget(uint32_t) {}

  /// 0 and the reason when the sources don't compile.
  virtual uint32_t newProgram(std::string_view vertex, std::string_view fragment, std::string& error);
  virtual void deleteProgram(uint32_t) {}
  virtual void setUniform(uint32_t /*program*/, const std::string& /*name*/, std::span<const float>) {}

  virtual void clear(const Region&, std::array<float, 4> /*rgba*/) {}
  virtual void draw(const Batch&) {}
  /// RGBA of a whole target, top row first; empty without a screen.
  virtual std::vector<uint8_t> readPixels(uint32_t /*target*/, int /*width*/, int /*height*/) { return {}; }

 private:
  uint32_t last_ = 0;
};

}  // namespace engine
