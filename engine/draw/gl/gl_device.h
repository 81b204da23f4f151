#pragma once
#include <unordered_map>

#include "engine/draw/device.h"

namespace engine {

/// Draws with OpenGL ES 2. Each draw call sets all GL state that it needs, so other code may use GL, too.
class GlDevice final : public Device {
 public:
  /// Returns whether this thread has a GL context.
  static bool hasContext();
  /// Returns whether the context that holds this device's textures still exists.
  bool isAlive() const;
  /// Call this when a context has been created, also after one was lost.
  void contextCreated();
  /// Sets the part of the screen that shows the stage, in pixels from the lower left corner.
  void setScreenArea(int left, int bottom, int width, int height) { screen_ = {0, left, bottom, width, height}; }
  /// False skips all drawing to the screen, but not to render targets.
  void setWatched(bool watched) { watched_ = watched; }

  bool isReal() const override { return true; }
  uint32_t newTexture(int width, int height, const uint8_t* pixels) override;
  void writeTexture(uint32_t texture, int x, int y, int width, int height, const uint8_t* pixels) override;
  void setTextureSmooth(uint32_t texture, bool smooth) override;
  void deleteTexture(uint32_t texture) override;
  uint32_t newTarget(uint32_t texture, int width, int height) override;
  void deleteTarget(uint32_t target) override;
  uint32_t newProgram(std::string_view vertex, std::string_view fragment, std::string& error) override;
  void deleteProgram(uint32_t program) override;
  void setUniform(uint32_t program, const std::string& name, std::span<const float> values) override;
  void clear(const Region& region, std::array<float, 4> rgba) override;
  void draw(const Batch& batch) override;
  std::vector<uint8_t> readPixels(uint32_t target, int width, int height) override;

 private:
  struct Target {
    uint32_t stencil = 0;
    int left = 0, bottom = 0, width = 0, height = 0;
  };
  bool isSeen(const Region& region) const { return watched_ || region.target; }
  void aim(const Region& region);

  Target screen_;
  bool watched_ = true;
  uint32_t white_ = 0, vertices_ = 0, indices_ = 0;
  std::unordered_map<uint32_t, Target> targets_;
  std::unordered_map<uint32_t, int> projections_;  // location of the projection matrix in each program
};

}  // namespace engine
