#include "Classes/battle/teams/team_fight.h"

#include <algorithm>
#include <cmath>

#include "Classes/heroes/body/order.h"
#include "Classes/world/fighters/skilled_obj.h"

using team::Frame;

namespace {

constexpr uint32_t kFarAhead = 45, kNearAgain = 10, kLeap = 45;  // in frames
constexpr float kTimeout = 20;                                   // in seconds: for the start, and between two messages

Point taken(team::Vector one) { return {one.x, one.y}; }

/// Returns whether all numbers are finite. Others would stay in the fight for good.
bool isSound(const Frame& frame) {
  for (const float one : {frame.place.x, frame.place.y, frame.velocity.x, frame.velocity.y, frame.goal.x, frame.goal.y,
                          frame.seconds, frame.hp, frame.mp})
    if (!std::isfinite(one)) return false;
  return true;
}

}  // namespace

TeamFight::TeamFight(BattleField& field, const Team::Heroes& who, int own, Send send)
    : field_(field), team_(field, who, own), own_(own), send_(std::move(send)), waits_(kTimeout) {}

void TeamFight::enter() { send_({.kind = Frame::ENTERED, .object = static_cast<uint32_t>(own_)}); }

float TeamFight::getSecondsLeft() const {
  return std::max(0.f, team::kFightLasts - static_cast<float>(index_) * frameTime());
}

void TeamFight::wentOn() {
  ++index_;
  over_ |= getSecondsLeft() <= 0;
}

/// Advances the fight to the index of the next frames, then applies them.
bool TeamFight::takeFrames() {
  const bool isNews = !heard_.empty();
  uint32_t steps = kLeap;
  while (!heard_.empty() && !over_) {
    const Frame frame = heard_.front();
    heard_.pop_front();
    newest_ = std::max(newest_, frame.index);
    for (; begun_ && index_ < frame.index && steps && !over_; --steps) field_.advance(frameTime()), wentOn();
    if (begun_) index_ = std::max(index_, frame.index);  // skips the frames in between
    if (isSound(frame)) take(frame);
  }
  waits_ = begun_ && isNews ? kTimeout : waits_ - frameTime();
  over_ |= waits_ <= 0;
  throttled_ = index_ > newest_ + (throttled_ ? kNearAgain : kFarAhead);
  return begun_ && !over_ && !throttled_;
}

void TeamFight::take(const Frame& frame) {
  if (frame.kind == Frame::BEGINS) return begin(frame);
  if (!begun_) return;
  if (frame.kind == Frame::COMES) {
    const uint32_t number = team_.addFoe(frame.skill, frame.step, taken(frame.place), frame.hp);
    if (!number) return;
    team_.find(number)->setIsOutOfControl(true);  // the server makes all decisions for the enemy
    field_.objHPChanged(team_.find(number));
  } else if (const uint32_t seat = frame.object - Frame::MAGIC_WEAPON; seat < team::kSeats) {
    QZMagicWeapon* weapon = team_.getWeapon(static_cast<int>(seat));
    if (weapon && weapon->getMaster())
      weapon->getMaster()->setMP(weapon->getMaster()->getSumMPBase()), weapon->castSkill();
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
  over_ = frame.seats[own_] < kIsThere;  // the fight has begun without this player
  begun_ = true;
  index_ = frame.index;
}

// --- Applying the state of a fighter

void TeamFight::follow(const Frame& frame, QZGameObj& who) {
  if (who.isDead()) return;
  const float late = static_cast<float>(index_ - std::min(index_, frame.index));
  const Point velocity = taken(frame.velocity), place = taken(frame.place) + velocity * late;
  setHP(who, frame.hp);
  if (who.isDead()) return;
  who.setTargetOfHatred(team_.find(frame.target));
  if (auto* hero = dynamic_cast<QZRoleObj*>(&who); hero && frame.event != JOYSTICK_NONE) {
    obey(frame, *hero, place);
  } else {
    who.setPosition(place);
    who.setOrientation(frame.facing);
    frame.kind == Frame::CASTS ? cast(frame, static_cast<QZSkilledObj&>(who)) : settle(frame, who);
    who.clearImpulse();
    const float left = std::max(0.f, frame.seconds - late * frameTime());
    frame.kind == Frame::GOES_TO ? who.movingWithOffset(taken(frame.goal) - place, left, true)
                                 : who.setVelocity(velocity, false);
  }
  who.setMP(frame.mp);
}

/// Applies a hero's action. This device doesn't know the skills of the other players' heroes, so the hero learns the
/// skill first. On the server, the hero has already cast it.
void TeamFight::obey(const Frame& frame, QZRoleObj& hero, Point place) {
  QZRoleInfoDesc& desc = *hero.getRoleInfoDesc();
  const auto skill = static_cast<int>(frame.skill);
  if (skill && !desc.isInitiativeSkillLearned(skill)) {
    auto skills = desc.getInitiativeSkillList();
    skills.emplace_back(skill, 0);
    desc.setInitialSkillList(skills);
  }
  hero.setMP(hero.getSumMPBase());
  hero.follow({.event = frame.event,
               .at = place,
               .facing = frame.facing,
               .flags = frame.flags,
               .step = frame.step,
               .skill = frame.skill,
               .target = taken(frame.goal)});
}

/// Lets an enemy cast a skill, whatever it is doing.
void TeamFight::cast(const Frame& frame, QZSkilledObj& foe) {
  if (foe.getCurrSkillID() == frame.skill) return;
  foe.setState(QZGameObj::HURT, true);
  foe.setState(QZGameObj::IDLE, true);
  foe.castSkill(frame.skill, 0);
}

/// Returns whether a state may be set directly. Attacks and skills start in another way, and death follows from HP.
static bool canBePutInto(int state, bool isHero) {
  switch (state) {
    case QZGameObj::IDLE:
    case QZGameObj::MOVING:
    case QZGameObj::HURT:
      return true;
    case QZRoleObj::RUNNING:
    case QZRoleObj::IN_AIR:
      return isHero;
    default:
      return false;
  }
}

void TeamFight::settle(const Frame& frame, QZGameObj& who) {
  const bool isBusy = who.getState() == QZGameObj::ATTACKING || who.isCastingSkillNaturally();
  if (frame.state == who.getState() || (isBusy && frame.state != QZGameObj::HURT)) return;
  if (canBePutInto(frame.state, frame.object < Frame::FOE)) who.setState(frame.state, true);
}

/// Sets the HP of a fighter. A loss is shown as damage.
void TeamFight::setHP(QZGameObj& who, float hp) {
  hp = std::clamp(hp, 0.f, who.getSumHPBase());
  if (hp < who.getHP()) who.takeDamage(QZGameObj::UNREDUCED, who.getHP() - hp, false, false);
  if (who.isDead() || who.getHP() == hp) return;
  who.setHP(hp);
  field_.objHPChanged(&who);
}

// --- Commands of the player

void TeamFight::wants(int event, unsigned skill, bool released) {
  if (!begun_ || over_ || event == JOYSTICK_NONE) return;
  send_({.kind = Frame::WANTS,
         .step = released,
         .index = index_,
         .object = Frame::HERO + static_cast<uint32_t>(own_),
         .skill = skill,
         .event = static_cast<int16_t>(event)});
}
