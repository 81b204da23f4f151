/*
 * Turns button and stick events into calls on the hero, and keeps one refused command to try
 * again. press() tries a command at once and stores it as the wish if the hero refuses; update()
 * repeats the wish until it succeeds or its time runs out. Held buttons and the stick direction
 * are kept separately, so update() can go on attacking and steering without new events.
 */
#include "Classes/heroes/body/hero_input.h"

#include "Classes/heroes/skills/skill_manager.h"

static unsigned shownSkillIn(int slot) {
  const QZSkillObj* skill = shownSkills().getInitiativeSkillObjByIndex(slot);
  return skill ? static_cast<unsigned>(skill->getSkillID()) : 0;
}

void HeroInput::press(int event, unsigned skill) {
  if (event >= JOYSTICK_WALK && event < JOYSTICK_LET_GO) {
    // The direction counts clockwise from UP: JOYSTICK_WALK + 2 gives 2, RIGHT. The remainder maps
    // a second group of eight events to the same directions.
    direction_ = (event - JOYSTICK_WALK) % 8;
    runs_ = event >= JOYSTICK_RUN;
    return steer();
  }
  if (event == JOYSTICK_LET_GO) return release(event);
  attacks_ |= event == JOYSTICK_ATTACK;
  jumps_ |= event == JOYSTICK_JUMP;
  // The skill is stored apart from the wish, so a later try casts the one chosen at the press,
  // even if the slot shows another by then. An empty slot gives 0, which tryTo() refuses.
  if (event > JOYSTICK_SKILL) skill_ = skill ? skill : shownSkillIn(event - JOYSTICK_SKILL);
  // A command that succeeds also drops an older wish that was still waiting.
  if (tryTo(event)) return void(wish_ = JOYSTICK_NONE);
  const bool wantsMore = wish_ != JOYSTICK_NONE && wish_ != JOYSTICK_ATTACK;
  if (event == JOYSTICK_ATTACK && wantsMore) return;  // repeated attack presses don't replace a requested jump or skill
  constexpr float kTimeout = .2f, kLongestBlow = 1;
  const bool strikes = hero_ && hero_->getState() == QZRoleObj::ATTACKING;
  const bool canFollow = event == JOYSTICK_JUMP ? strikes && hero_->getAvaliableJumpTimes() : event != JOYSTICK_ATTACK;
  wish_ = event;
  // A skill pressed during an attack waits up to a second, so the blow can finish; the same press
  // outside an attack is dropped after 0.2 seconds. A jump gets the long wait only if the hero has
  // jumps left.
  wishLasts_ = strikes && canFollow ? kLongestBlow : kTimeout;
}

void HeroInput::release(int event) {
  attacks_ &= event != JOYSTICK_ATTACK;
  jumps_ &= event != JOYSTICK_JUMP;
  if (event < JOYSTICK_WALK || direction_ == JOYSTICK_NONE) return;
  direction_ = JOYSTICK_NONE;
  if (hero_) hero_->stopPacing();
}

void HeroInput::releaseAll() {
  release(JOYSTICK_ATTACK);
  release(JOYSTICK_JUMP);
  release(JOYSTICK_LET_GO);
  wish_ = JOYSTICK_NONE;
}

void HeroInput::update(float seconds) {
  if (!hero_) return;
  // The time counts down only after a failed try, so even a wish about to expire gets one more
  // chance.
  if (wish_ != JOYSTICK_NONE && (tryTo(wish_) || (wishLasts_ -= seconds) <= 0)) wish_ = JOYSTICK_NONE;
  if (attacks_) hero_->attack();
  if (!jumps_) hero_->jumpRelease();
  steer();
}

bool HeroInput::tryTo(int event) {
  if (!hero_) return false;
  switch (event) {
    case JOYSTICK_JUMP:
      return jump();
    case JOYSTICK_ATTACK:
      return hero_->attack();
    case JOYSTICK_HYPER:
      return hero_->enterHyperState();
    default:
      return skill_ && hero_->castSkill(skill_);
  }
}

// Values 1 to 3 point right and 5 to 7 left; UP (0) and DOWN (4) have no side.
int HeroInput::side() const { return direction_ > UP && direction_ < DOWN ? 1 : direction_ > DOWN ? -1 : 0; }

bool HeroInput::jump() {
  if (direction_ == DOWN && runs_ && hero_->fallFromTerrace()) return true;
  constexpr int kWays[] = {QZRoleObj::JUMP_LEFT, 0, QZRoleObj::JUMP_RIGHT};
  // With the stick at UP_LEFT, side() is -1 and index 0 adds JUMP_LEFT; without a side, index 1
  // adds nothing and the jump goes straight up.
  return hero_->jump(QZRoleObj::JUMP_UP | kWays[side() + 1]);
}

/// Moves the hero in the held direction again after it was stopped, and turns it in the air.
void HeroInput::steer() {
  // Without a side the hero is left as it is; stopping it is the task of release().
  if (!hero_ || side() == 0) return;
  const bool right = side() > 0;
  if (hero_->getIsOnTerra())
    hero_->walkWithoutDestination(right ? QZRoleObj::WALK_RIGHT : QZRoleObj::WALK_LEFT, runs_);
  else if (hero_->isFloatingNaturally())
    hero_->jump(right ? QZRoleObj::JUMP_RIGHT : QZRoleObj::JUMP_LEFT);
}
