#pragma once
#include <future>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/image.h"

namespace engine {

class Texture;

/// Pictures that worker threads decode, because that takes longer than a frame. Until its pixels are there, a texture
/// only knows its size.
class LatePictures {
 public:
  /// Reads it from these bytes of its file. Without them, once it is drawn, or nothing else is left to read.
  void await(Texture& texture, std::string bytes = {});
  void forget(const Texture& texture);

  /// Whether it can be drawn now. Only people may hear that it can't, who would see that the picture stands still: for
  /// all others this waits, so that they find each frame whole.
  bool bring(const Texture& texture, bool mustWait = false);
  void letComeLate(bool late) { mayComeLate_ = late; }
  bool mayComeLate() const { return mayComeLate_; }

  /// Lets worker threads decode small pictures, too. For a place that waits for all its pictures before it appears.
  void letSmallComeLate(bool late) { smallComeLate_ = late; }
  bool isForWorkers(int width, int height) const {
    constexpr int kLarge = 256 * 256;  // pixels
    return smallComeLate_ || width > kLarge / height;
  }

  /// A new place asks before it shows itself.
  bool areAllThere() const { return all_.empty(); }

 private:
  struct Late {
    Texture* texture;
    std::future<std::optional<Image>> reading;  // none: it hasn't begun

    void read(std::string bytes = {});
    bool isRead() const;
  };
  using Place = std::vector<Late>::iterator;
  Place find(const Texture& texture);
  void take(Place late);
  void lookEachFrame();
  void look();

  static constexpr int kInAFrame = 2048 * 1024;  // pixels that come to the screen's memory
  std::vector<Late> all_;
  int room_ = kInAFrame;  // for so many in this frame
  bool mayComeLate_ = false, smallComeLate_ = false, looking_ = false;
};

LatePictures& latePictures();

}  // namespace engine
