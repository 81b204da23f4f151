#pragma once
#include <vector>

#include "engine/core/make.h"

namespace engine {

class SpriteFrame;

/// A sequence of pictures for a sprite; `act::animate` plays it. Several sprites can share one.
class Animation final : public Object {
 public:
  struct Frame {
    Ref<SpriteFrame> picture;
    float units;  ///< duration, in units of the delay
  };

  static Animation* create(const std::vector<SpriteFrame*>& pictures = {}, float delay = 0, unsigned loops = 1);
  bool init() { return true; }

  void addFrame(SpriteFrame* picture, float units = 1);
  const std::vector<Frame>& getFrames() const { return frames_; }

  /// Length of a unit in seconds. Animations that are already playing keep the old value.
  float getDelayPerUnit() const { return delay_; }
  void setDelayPerUnit(float seconds) { delay_ = seconds; }
  unsigned getLoops() const { return loops_; }
  void setLoops(unsigned loops) { loops_ = loops; }
  float getDuration() const;  ///< including all loops

  /// Whether the sprite shows its former picture again at the end, instead of the last one.
  bool isPictureRestored() const { return restores_; }
  void setPictureRestored(bool restored) { restores_ = restored; }

 private:
  std::vector<Frame> frames_;
  float delay_ = 0;
  unsigned loops_ = 1;
  bool restores_ = false;
};

}  // namespace engine
