#pragma once
#include <vector>

#include "engine/core/make.h"

namespace engine {

class SpriteFrame;

/// Pictures that follow each other on one sprite; `act::animate` plays them. Sprites may share one.
class Animation final : public Object {
 public:
  struct Frame {
    Ref<SpriteFrame> picture;
    float units;  ///< how long it shows, in delays
  };

  static Animation* create(const std::vector<SpriteFrame*>& pictures = {}, float delay = 0, unsigned loops = 1);
  bool init() { return true; }

  void addFrame(SpriteFrame* picture, float units = 1);
  const std::vector<Frame>& getFrames() const { return frames_; }

  /// Seconds in a unit. What plays already keeps the old one.
  float getDelayPerUnit() const { return delay_; }
  void setDelayPerUnit(float seconds) { delay_ = seconds; }
  unsigned getLoops() const { return loops_; }
  void setLoops(unsigned loops) { loops_ = loops; }
  float getDuration() const;  ///< of all loops

  /// Whether the sprite gets back, at the end, what it showed before. Else it keeps the last picture.
  bool isPictureRestored() const { return restores_; }
  void setPictureRestored(bool restored) { restores_ = restored; }

 private:
  std::vector<Frame> frames_;
  float delay_ = 0;
  unsigned loops_ = 1;
  bool restores_ = false;
};

}  // namespace engine
