#pragma once
#include <string>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/core/make.h"
#include "engine/draw/image.h"

namespace engine {

/// A picture that can be drawn. Sizes are in points unless the name says pixels.
class Texture final : public Object {
 public:
  static Texture* create(const Image& image) { return make<Texture>(image); }
  static Texture* createFromFile(std::string_view file);
  /// Creates a transparent texture to draw into.
  static Texture* createEmpty(int pixelWidth, int pixelHeight);

  Texture();
  ~Texture() override;
  bool init(const Image& image);

  Size getContentSize() const;
  int getPixelWidth() const { return width_; }
  int getPixelHeight() const { return height_; }
  const std::string& getFile() const { return file_; }  ///< empty if it wasn't loaded from a file
  uint32_t getId() const { return id_; }
  /// Returns the render target for `Canvas::pushTarget`.
  uint32_t getTarget();

  /// Replaces a rectangle, with its top left corner at pixel x, y from the top left.
  void write(int x, int y, const Image& image);

  /// False: scaled pictures get hard pixel edges instead of interpolated ones.
  void setSmooth(bool smooth);
  bool isSmooth() const { return smooth_; }

  /// Loads all textures again after the GL context was lost. Those that don't come from a file are transparent until
  /// their owners draw them again.
  static void restoreAll();
  /// Returns the number of times that the pixels of this texture were lost. The number changes when the owner has to
  /// draw the texture again.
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
