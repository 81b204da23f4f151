#include "Classes/world/fighters/captive.h"

#include "Classes/world/objects/game_obj.h"

static constexpr int64_t kHeld = -3;  // source number of the hero's invincibility

Ref<Captive> Captive::seize(QZGameObj& hero, QZGameObj& captor, float seconds, Fate fate, const Callback<>& released) {
  const Ref<Captive> one(fresh<Captive>());
  one->hero_ = &hero;
  one->captor_ = &captor;
  one->left_ = seconds;
  one->released_ = released;
  hero.setInvincibleEnabled(fate == SAFE, kHeld);
  one->hold();
  one->clock_ = captor.getScheduler();
  one->clock_->schedule(one.get(), &Captive::watch);
  return one;
}

void Captive::watch(float seconds) {
  left_ -= seconds;
  if (left_ <= 0 || !QZGameObj::isFightable(hero_) || !QZGameObj::isFightable(captor_)) return release();
  if (!hero_->getIsPaused()) hold();  // another effect had frozen the hero, and has ended
}

/// Freezes the hero and hides it. If the hero is casting, freezing ends the skill, and that makes the hero visible
/// again.
void Captive::hold() {
  hero_->setVisible(false);
  hero_->pauseForDuration(left_);
  hero_->setVisible(false);
}

void Captive::release() {
  const Ref<Captive> alive(this);
  const Ref<QZGameObj> hero = std::exchange(hero_, nullptr), captor = std::exchange(captor_, nullptr);
  if (!hero) return;
  if (clock_) clock_->cancelAll(this);
  hero->endPause();
  hero->setInvincibleEnabled(false, kHeld);
  hero->setVisible(true);
  std::exchange(released_, nullptr)();
}
