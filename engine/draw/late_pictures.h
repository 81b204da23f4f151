#pragma once
#include <future>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/image.h"

namespace engine {

class Texture;

/// Textures whose pictures are decoded by worker threads, since that can take longer than a frame. Until then a texture
/// only knows its size.
class LatePictures {
 public:
  /// Adds a texture that still needs its pixels. `bytes` is the content of its file. Without them the file is read when
  /// the texture is first drawn, or in its turn: one file is begun in each frame.
  void await(Texture& texture, std::string bytes = {});
  void forget(const Texture& texture);

  /// Returns whether the texture can be drawn. Returns false only while a person plays (`letComeLate`). Otherwise it
  /// waits until the texture is loaded, so that tests see complete frames.
  bool ensureLoaded(const Texture& texture, bool mustWait = false);
  void letComeLate(bool late) { mayComeLate_ = late; }
  bool mayComeLate() const { return mayComeLate_; }

  /// Lets worker threads decode small pictures, too. Used for what a loading screen loads, since it waits for all
  /// pictures at the end.
  void letSmallComeLate(bool late) { smallComeLate_ = late; }
  bool isForWorkers(int width, int height) const {
    constexpr int kLarge = 256 * 256;  // in pixels
    return smallComeLate_ || width > kLarge / height;
  }

  /// Returns whether all pictures are loaded. Loading screens wait for this.
  bool areAllThere() const { return all_.empty(); }

 private:
  struct Late {
    Texture* texture;
    std::future<std::optional<Image>> reading;  // invalid: reading hasn't begun

    void read(std::string bytes = {});
    bool isRead() const;
  };
  using Place = std::vector<Late>::iterator;
  Place find(const Texture& texture);
  void take(Place late);
  void lookEachFrame();
  void look();

  static constexpr int kInAFrame = 2048 * 1024;  // once so many pixels are uploaded, other pictures wait a frame
  std::vector<Late> all_;
  int room_ = kInAFrame;  // pixels that may still be uploaded in this frame
  bool mayComeLate_ = false, smallComeLate_ = false, looking_ = false;
};

LatePictures& latePictures();

}  // namespace engine
