#pragma once
#include "engine/controls/control.h"

namespace engine {

class ProgressBar;
class Sprite;

/// A value between two ends, chosen by dragging a thumb along a track. The thumb's middle goes from
/// one end of the track to the other; the track is filled up to it.
class Slider : public Control {
 public:
  static Slider* create(Sprite* track, Sprite* progress, Sprite* thumb) { return make<Slider>(track, progress, thumb); }
  bool init() override { return false; }
  bool init(Sprite* track, Sprite* progress, Sprite* thumb);

  float getValue() const { return value_; }
  /// As near to it as is allowed.
  void setValue(float value);
  /// Called with the slider when a finger, a narrower range or `setValue` sets the value; by
  /// `setValue` even to what it was.
  void onChange(Callback<Object*> handler) { changed_ = std::move(handler); }

  /// Called when the finger has left it.
  void onRelease(Callback<> handler) { released_ = std::move(handler); }

  /// The values at the track's ends. A new end is allowed, too, whatever was so before.
  float getMinimumValue() const { return minimum_; }
  float getMaximumValue() const { return maximum_; }
  void setMinimumValue(float value);
  void setMaximumValue(float value);
  /// How far the thumb gets inside of them. Of ends that cross, the lower one holds.
  float getMinimumAllowedValue() const { return lowest_; }
  float getMaximumAllowedValue() const { return highest_; }
  void setMinimumAllowedValue(float value);
  void setMaximumAllowedValue(float value);

 protected:
  Node* partUnder(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released() override { released_(); }

 private:
  bool take(float value);
  void tell();
  void layOut();

  float minimum_ = 0, maximum_ = 1;
  float lowest_ = 0, highest_ = 1;
  float value_ = 0;
  Callback<Object*> changed_;
  Callback<> released_;
  int telling_ = 0;
  Ref<ProgressBar> progress_;
  Ref<Sprite> thumb_;
};

}  // namespace engine
