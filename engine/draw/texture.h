#pragma once
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/core/make.h"
#include "engine/draw/image.h"

namespace engine {

/// Pixels that can be drawn. Sizes are in points unless they say pixels.
class Texture final : public Object {
 public:
  static Texture* create(const Image& image) { return make<Texture>(image); }
  static Texture* createFromFile(std::string_view file);
  /// Transparent, to draw into.
  static Texture* createEmpty(int pixelWidth, int pixelHeight);

  Texture();
  ~Texture() override;
  bool init(const Image& image);

  Size getContentSize() const;
  int getPixelWidth() const { return width_; }
  int getPixelHeight() const { return height_; }
  const std::string& getFile() const { return file_; }  ///< empty when it comes from none
  uint32_t getId() const { return id_; }
  /// What `Canvas::pushTarget` takes to draw into it.
  uint32_t getTarget();

  /// Replaces a part of it, from the pixel x, y (from the top left) on.
  void write(int x, int y, const Image& image);

  /// Off: the nearest pixel shows as it is, with hard edges.
  void setSmooth(bool smooth);
  bool isSmooth() const { return smooth_; }

  /// Brings all pictures back after the screen has lost them. Those that come from no file are
  /// transparent until their makers draw them again.
  static void restoreAll();
  /// How often that happened to this one: its maker compares it before it relies on the pixels.
  uint32_t getLosses() const { return losses_; }

 private:
  bool loadFile();
  void upload(int width, int height, const uint8_t* pixels);

  uint32_t id_ = 0, target_ = 0;
  uint32_t losses_ = 0;
  int width_ = 0, height_ = 0;
  bool smooth_ = true;
  std::string file_;
};

}  // namespace engine
