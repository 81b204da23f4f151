/*
 * Keeps a value within limits, shows it with a bar and a thumb, and reports it to a handler.
 * Setters and drags go through take, which clamps, lays out and returns whether the value changed;
 * tell then calls the handler.
 */
#include "engine/controls/slider.h"

#include "engine/draw/progress_bar.h"

namespace engine {

bool Slider::init(Sprite* track, Sprite* progress, Sprite* thumb) {
  progress_ = ProgressBar::create(progress);
  thumb_ = thumb;
  if (!track || !progress_ || !thumb) return false;
  const Size size = track->getContentSize();
  setAnchorIgnoredForPosition(false);
  setContentSize({size.width, std::max(size.height, thumb->getContentSize().height)});
  for (Node* part : {static_cast<Node*>(track), static_cast<Node*>(progress_), static_cast<Node*>(thumb)}) {
    part->setPosition(Rect({}, getContentSize()).center());
    addChild(part);
  }
  layOut();
  return true;
}

// Outside a handler, this calls the handler even if the value stays the same.
void Slider::setValue(float value) {
  // A handler may round the value and set it again. That calls it again only if the value has changed.
  if (take(value) || telling_ == 0) tell();
}

bool Slider::take(float value) {
  value = std::max(lowest_, std::min(value, highest_));
  // Applied last, so the full range wins over allowed limits that lie outside it.
  value = std::max(minimum_, std::min(value, maximum_));
  const bool changed = std::exchange(value_, value) != value;
  layOut();
  return changed;
}

void Slider::tell() {
  const Ref<Slider> self(this);
  ++telling_;
  changed_(this);
  --telling_;
}

void Slider::layOut() {
  const float span = maximum_ - minimum_;
  // In a range of 20 to 60, the value 30 gives 10 / 40 = 0.25, a quarter of the width. An empty
  // range gives 0 instead of a division by zero.
  const float part = span > 0 ? (value_ - minimum_) / span : 0;
  progress_->setPercentage(part * 100);
  thumb_->setPositionX(part * getContentSize().width);
}

void Slider::setMinimumValue(float value) {
  // Also overwrites the allowed minimum, so a narrower one must be set afterwards.
  minimum_ = value;
  setMinimumAllowedValue(value);
}

void Slider::setMaximumValue(float value) {
  maximum_ = value;
  setMaximumAllowedValue(value);
}

void Slider::setMinimumAllowedValue(float value) {
  lowest_ = value;
  if (take(value_)) tell();
}

void Slider::setMaximumAllowedValue(float value) {
  highest_ = value;
  if (take(value_)) tell();
}

Node* Slider::partUnder(const Touch& touch) {
  // half of the thumb can extend beyond the track
  return touch.isOn(*this) || touch.isOn(*thumb_) ? this : nullptr;
}

void Slider::dragged(const Touch& touch) {
  // A finger at 250 on a width of 200 gives 1.25, which take clamps. Unlike in the base class,
  // distance never drops the touch.
  const float part = touch.getLocationIn(*this).x / getContentSize().width;
  if (take(minimum_ + part * (maximum_ - minimum_))) tell();
}

}  // namespace engine
