/*
 * Turns button and stick events into actions of the hero. A press is tried at once; if it fails,
 * it becomes the single wish, which update() repeats until it succeeds or its time is over, and
 * which a later button press replaces. The stick's direction and the attack button are remembered
 * as held until they are released, and update() acts on them again in each frame.
 */
#include "Classes/heroes/hero_input.h"

#include "Classes/heroes/skills/skill_manager.h"

void HeroInput::press(int event) {
  constexpr float kPatience = .2f;
  if (event >= WALK && event < STICK_RELEASED) {
    // WALK + 2 = 12 and RUN + 2 = 20 both give 2, which is RIGHT.
    direction_ = (event - WALK) % 8;
    runs_ = event >= RUN;
    return steer();
  }
  if (event == STICK_RELEASED) return release(event);
  attacks_ |= event == ATTACK;
  wish_ = tryTo(event) ? NOTHING : event;
  wishLasts_ = kPatience;
}

void HeroInput::release(int event) {
  attacks_ &= event != ATTACK;
  if (event < WALK || direction_ == NOTHING) return;
  direction_ = NOTHING;
  if (hero_) hero_->stopPacing();
}

void HeroInput::releaseAll() {
  release(ATTACK);
  release(STICK_RELEASED);
  wish_ = NOTHING;
}

void HeroInput::update(float seconds) {
  if (!hero_) return;
  // Time is taken off only after a failed attempt, so even a long frame leaves the wish one more
  // try.
  if (wish_ != NOTHING && (tryTo(wish_) || (wishLasts_ -= seconds) <= 0)) wish_ = NOTHING;
  if (wish_ == NOTHING && attacks_) hero_->attack();
  steer();
}

bool HeroInput::tryTo(int event) {
  if (!hero_) return false;
  switch (event) {
    case JUMP:
      return jump();
    case ATTACK:
      return hero_->attack();
    case HYPER:
      return hero_->enterHyperState();
    default:
      const QZSkillObj* skill = QZSkillManager::sharedManager()->getInitiativeSkillObjByIndex(event - SKILL_1 + 1);
      return skill && hero_->castSkill(static_cast<unsigned>(skill->getSkillID()));
  }
}

int HeroInput::side() const {
  // Directions 1 to 3 give 1 and 5 to 7 give -1. Straight up, straight down and a released stick
  // give 0.
  return direction_ > UP && direction_ < DOWN ? 1 : direction_ > DOWN ? -1 : 0;
}

bool HeroInput::jump() {
  if (direction_ == DOWN && runs_ && hero_->fallFromTerrace()) return true;
  constexpr int kWays[] = {QZRoleObj::JUMP_LEFT, 0, QZRoleObj::JUMP_RIGHT};
  return hero_->jump(QZRoleObj::JUMP_UP | kWays[side() + 1]);
}

/// He goes on in the direction that is held, whatever has stopped him, and turns in the air.
void HeroInput::steer() {
  if (!hero_ || side() == 0) return;
  const bool right = side() > 0;
  if (hero_->getIsOnTerra())
    hero_->walkWithoutDestination(right ? QZRoleObj::WALK_RIGHT : QZRoleObj::WALK_LEFT, runs_);
  else if (hero_->isFloatingNaturally())
    hero_->jump(right ? QZRoleObj::JUMP_RIGHT : QZRoleObj::JUMP_LEFT);
}
