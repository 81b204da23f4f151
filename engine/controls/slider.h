#pragma once
#include "engine/controls/control.h"

namespace engine {

class ProgressBar;
class Sprite;

/// A control for choosing a value. The player drags its thumb along a track, which is filled up to the thumb. At the
/// minimum and the maximum, the centre of the thumb is at an end of the track.
class Slider : public Control {
 public:
  static Slider* create(Sprite* track, Sprite* progress, Sprite* thumb) { return make<Slider>(track, progress, thumb); }
  bool init() override { return false; }
  bool init(Sprite* track, Sprite* progress, Sprite* thumb);

  float getValue() const { return value_; }
  /// Sets the value, limited to the allowed range.
  void setValue(float value);
  /// The handler gets the slider when a finger, a smaller range or `setValue` sets the value. `setValue` also calls it
  /// if the value stays the same.
  void onChange(Callback<Object*> handler) { changed_ = std::move(handler); }

  /// Called when the touch ends, for any reason.
  void onRelease(Callback<> handler) { released_ = std::move(handler); }

  /// The values at the ends of the track. Setting one also resets the allowed limit on that side.
  float getMinimumValue() const { return minimum_; }
  float getMaximumValue() const { return maximum_; }
  void setMinimumValue(float value);
  void setMaximumValue(float value);
  /// The range that can be chosen. If the limits cross, the minimum is used.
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
