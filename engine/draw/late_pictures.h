#pragma once
#include <future>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/image.h"

namespace engine {

class Texture;

/// Large pictures, which other threads read from their files: that takes longer than a frame. Until its pixels are
/// there, a texture only knows its size.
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
  bool mayComeLate_ = false, looking_ = false;
};

LatePictures& latePictures();

}  // namespace engine
