#include "Classes/battle/teams/team_fight.h"

#include <algorithm>
#include <cmath>

#include "Classes/heroes/body/joystick_event.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "engine/stage/director.h"

using team::Frame;

namespace {

constexpr uint32_t kFarAhead = 45, kNearAgain = 10, kLeap = 45;  // frames
constexpr float kPatience = 20, kFight = 60;                     // seconds

float frameTime() { return static_cast<float>(director().getFrameInterval()); }
Point taken(team::Vector one) { return {one.x, one.y}; }

/// Infinities and the like would stay in the fight for good.
bool isSound(const Frame& frame) {
  for (const float one : {frame.place.x, frame.place.y, frame.velocity.x, frame.velocity.y, frame.goal.x, frame.goal.y,
                          frame.seconds, frame.hp, frame.mp})
    if (!std::isfinite(one)) return false;
  return true;
}

}  // namespace

TeamFight::TeamFight(BattleField& field, const Team::Heroes& who, int own, Send send)
    : field_(field), team_(field, who, own), own_(own), send_(std::move(send)), waits_(kPatience) {
  send_({.kind = Frame::ENTERED, .object = static_cast<uint32_t>(own)});
}

float TeamFight::getSecondsLeft() const { return std::max(0.f, kFight - static_cast<float>(index_) * frameTime()); }

void TeamFight::wentOn() {
  ++index_;
  over_ |= getSecondsLeft() <= 0;
}

/// Frames of one index belong together: the fight goes on to there, then they hold.
bool TeamFight::takeFrames() {
  uint32_t steps = kLeap;
  while (!heard_.empty() && !over_) {
    const Frame frame = heard_.front();
    heard_.pop_front();
    newest_ = std::max(newest_, frame.index);
    for (; begun_ && index_ < frame.index && steps && !over_; --steps) field_.advance(frameTime()), wentOn();
    if (begun_) index_ = std::max(index_, frame.index);  // the rest it leaps over
    if (isSound(frame)) take(frame);
  }
  if (!begun_) over_ |= (waits_ -= frameTime()) <= 0;
  throttled_ = index_ > newest_ + (throttled_ ? kNearAgain : kFarAhead);
  return begun_ && !over_ && !throttled_;
}

void TeamFight::take(const Frame& frame) {
  if (frame.kind == Frame::BEGINS) return begin(frame);
  if (!begun_) return;
  if (frame.kind == Frame::COMES) {
    if (const uint32_t foe = team_.addFoe(frame.skill, frame.step, taken(frame.place)))
      team_.find(foe)->setIsOutOfControl(true);
  } else if (QZGameObj* who = team_.find(frame.object); who && frame.kind >= Frame::MOVES) {
    telling_ = true;
    follow(frame, *who);
    telling_ = false;
  }
}

void TeamFight::begin(const Frame& frame) {
  constexpr uint8_t kIsThere = 2;
  if (begun_) return;
  for (int seat = 0; seat < team::kSeats; ++seat)
    if (frame.seats[seat] < kIsThere && seat != own_) team_.leave(seat);
  over_ = frame.seats[own_] < kIsThere;  // it has begun without him
  begun_ = true;
  index_ = frame.index;
}

// --- How somebody is

void TeamFight::follow(const Frame& frame, QZGameObj& who) {
  if (who.isDead()) return;
  const float late = static_cast<float>(index_ - std::min(index_, frame.index));
  const Point velocity = taken(frame.velocity), place = taken(frame.place);
  who.setPosition(place + velocity * late);
  who.setOrientation(frame.facing);
  who.setTargetOfHatred(team_.find(frame.target));
  setHP(who, frame.hp);
  if (who.isDead()) return;
  const bool isBusy = frame.state == QZRoleObj::ATTACKING || who.isCastingSkillNaturally();
  if (frame.kind == Frame::CASTS) {
    cast(frame, who);
  } else if (frame.state != who.getState() && !(isBusy && frame.skill)) {
    if (auto* hero = dynamic_cast<QZRoleObj*>(&who)) hero->interruptAnySkillCastingForcibly();
    who.setState(frame.state, true);
  }
  who.setMP(frame.mp);
  who.clearImpulse();
  if (frame.kind == Frame::GOES_TO)
    who.movingWithOffset(taken(frame.goal) - who.getPosition(), std::max(0.f, frame.seconds - late * frameTime()),
                         true);
  else
    who.setVelocity(velocity, false);
}

/// Whatever he is doing, and whether or not he could.
void TeamFight::cast(const Frame& frame, QZGameObj& who) {
  auto* hero = dynamic_cast<QZRoleObj*>(&who);
  if (!hero) {
    auto& foe = static_cast<QZSkilledObj&>(who);
    if (foe.getCurrSkillID() == frame.skill) return;
    foe.setState(QZGameObj::HURT, true);
    foe.setState(QZGameObj::IDLE, true);
    return foe.castSkill(frame.skill, 0);
  }
  hero->setMP(hero->getSumMPBase());
  if (frame.state == QZRoleObj::CASTING && frame.step && hero->castSkill(frame.skill)) return;  // the next step
  hero->interruptAnySkillCastingForcibly();
  hero->setState(hero->getIsOnTerra() ? QZRoleObj::IDLE : QZRoleObj::IN_AIR, true);
  hero->setSkillCD(hero->getLastBlow(), 0);
  hero->setSkillCD(frame.skill, 0);
  frame.state == QZRoleObj::ATTACKING ? hero->attack() : hero->castSkill(frame.skill);
}

/// The player sees how much he has lost.
void TeamFight::setHP(QZGameObj& who, float hp) {
  hp = std::clamp(hp, 0.f, who.getSumHPBase());
  if (hp < who.getHP()) who.takeDamage(QZGameObj::UNREDUCED, who.getHP() - hp, false, false);
  if (who.isDead() || who.getHP() == hp) return;
  who.setHP(hp);
  field_.objHPChanged(&who);
}

// --- What the player wants

void TeamFight::wants(int event, unsigned skill, bool released) {
  if (!begun_ || over_ || event == JOYSTICK_NONE) return;
  send_({.kind = Frame::WANTS,
         .step = released,
         .index = index_,
         .object = Frame::HERO + static_cast<uint32_t>(own_),
         .skill = skill,
         .event = static_cast<int16_t>(event)});
}
