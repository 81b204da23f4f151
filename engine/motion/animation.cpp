/*
 * Holds timed pictures and plays them on a sprite. An action made by `act::animate` remembers the
 * sprite's picture when it starts, then turns the elapsed fraction into a frame index and touches
 * the sprite only when that index changes. The animation itself holds no playing state, so several
 * actions can use one.
 */
#include "engine/motion/animation.h"

#include <cmath>

#include "engine/core/lists.h"
#include "engine/draw/sprite.h"
#include "engine/motion/actions.h"

namespace engine {

Animation* Animation::create(const std::vector<SpriteFrame*>& pictures, float delay, unsigned loops) {
  auto* animation = make<Animation>();
  for (SpriteFrame* picture : pictures) animation->addFrame(picture);
  animation->setDelayPerUnit(delay);
  animation->setLoops(loops);
  return animation;
}

void Animation::addFrame(SpriteFrame* picture, float units) {
  if (picture) frames_.push_back({picture, units});
}

float Animation::getDuration() const {
  float units = 0;
  for (const auto& frame : frames_) units += frame.units;
  return units * delay_ * static_cast<float>(loops_);
}

namespace {

class Play final : public TimedAction {
 public:
  // Duration and delay are fixed here, while the frames are read anew during play.
  explicit Play(Animation* animation)
      : TimedAction(animation->getDuration()), animation_(animation), delay_(animation->getDelayPerUnit()) {}

  void start(Node& node) override {
    TimedAction::start(node);
    if (auto* sprite = dynamic_cast<Sprite*>(&node)) before_ = sprite->getSpriteFrame();
    shown_ = kNowhere;
    progress(getDuration() > 0 ? 0 : 1);
  }
  void progress(float t) override {
    const size_t count = animation_->getFrames().size();
    // The end is a special case, since the modulo in `frameAt` would wrap to the first picture.
    // Without frames, `count - 1` wraps to a huge number, which `now < count` rejects.
    if (const size_t now = t < 1 ? frameAt(t) : count - 1; now < count && now != shown_) {
      shown_ = now;
      show(animation_->getFrames()[now].picture);
    }
  }
  void stop() override {
    if (animation_->isPictureRestored() && before_) show(before_);
    before_ = nullptr;
    TimedAction::stop();
  }
  Ref<Action> copy() const override { return new Play(*this); }

 private:
  size_t frameAt(float t) const {
    constexpr float kRounding = 5e-5f;  // tolerance, so that rounding doesn't delay a picture by a frame
    const auto& frames = animation_->getFrames();
    float pass = 0;
    for (const auto& frame : frames) pass += frame.units;
    // Three frames of 1 unit, delay .1 and 2 loops last .6 s: t = .75 gives 4.5 units, 1.5 within
    // the pass, so index 1.
    float units = std::fmod((t * getDuration() + kRounding) / delay_, pass);
    size_t i = 0;
    while (i + 1 < frames.size() && (units -= frames[i].units) >= 0) ++i;
    return i;
  }
  void show(SpriteFrame* picture) {
    if (auto* sprite = dynamic_cast<Sprite*>(getNode())) sprite->setSpriteFrame(picture);
  }

  Ref<Animation> animation_;
  float delay_;
  Ref<SpriteFrame> before_;
  size_t shown_ = 0;
};

}  // namespace

TimedAction* act::animate(Animation* animation) { return animation ? fresh<Play>(animation) : wait(0); }

}  // namespace engine
