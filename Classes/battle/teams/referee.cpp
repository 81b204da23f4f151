/*
 * Runs a team fight frame by frame and turns what happens into messages for the games. Frames from
 * the players are only queued until `advance` handles them. It then waits for the expected
 * players, and once the fight has begun, it chooses targets, reports changed fighters and moves
 * the field on. Orders of the heroes arrive through a callback and add messages to the same list,
 * `says_`. What was last sent for a fighter is remembered, so that changes can be told from what
 * the games already know.
 */
#include "Classes/battle/teams/referee.h"

#include <algorithm>
#include <cmath>

#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/order.h"

using team::Frame;

namespace {

constexpr unsigned kBoss = 424;
constexpr float kTimeout = 10;   // in seconds
constexpr uint32_t kOften = 10;  // interval in frames for sending the complete state

team::Vector sent(Point one) { return {one.x, one.y}; }

}  // namespace

Referee::Referee(BattleField& field, const Team::Heroes& who)
    : field_(field), team_(field, who, -1), waits_(kTimeout), left_(team::kFightLasts) {
  for (int seat = 0; seat < team::kSeats; ++seat) {
    QZRoleObj* hero = team_.getHero(seat);
    seats_[static_cast<size_t>(seat)] = hero != nullptr;
    inputs_[static_cast<size_t>(seat)].setRole(hero);
    // The callback keeps `this`, so the referee must stay at its address for as long as the heroes
    // can give orders.
    if (hero) hero->onOrder = [this, hero](const Order& order) { tell(*hero, order); };
  }
}

void Referee::heard(const Frame& frame) {
  constexpr size_t kMax = 1000;  // limit for the frames of all players between two calls of `advance`
  if (heard_.size() < kMax) heard_.push_back(frame);
}

Referee::Frames Referee::advance() {
  for (const Frame& frame : std::exchange(heard_, {})) {
    if (frame.kind == Frame::ENTERED && frame.object < team::kSeats) {
      uint8_t& seat = seats_[frame.object];
      // Only an expected player can become present, and only before the start. An empty seat stays
      // empty.
      if (seat == 1 && !begun_) seat = 2;
      if (begun_) std::ranges::copy(seats_, say(Frame::BEGINS).seats);  // a late player is told who takes part
    }
    if (frame.kind == Frame::WANTS && begun_) move(frame);
  }
  if (over_ || !isReady()) return {};
  chooseTargets();
  lookAtAll();
  if (says_.empty() && index_ % kOften == 0) say(Frame::ALIVE);
  // Taken before the field moves, so messages from the step below go out with the next call, or at
  // the end of this one if the fight is over.
  Frames said = std::exchange(says_, {});
  field_.advance(frameTime());
  ++index_;
  for (HeroInput& input : inputs_) input.update(frameTime());
  left_ -= frameTime();
  over_ = left_ <= 0 || isWon() || std::ranges::none_of(team_.getAll(), [](const QZGameObj* one) {
            return one->getGroupIndex() == QZGameObj::PLAYER_GROUP && QZGameObj::isFightable(one);
          });
  if (over_) lookAtAll();  // sends a final state, since no frames follow
  if (over_) said.insert(said.end(), says_.begin(), says_.end());
  return said;
}

bool Referee::isWon() const {
  const QZGameObj* boss = team_.find(Frame::FOE);
  return boss && boss->isDead();
}

// --- Seats

bool Referee::isReady() {
  if (begun_) return true;
  over_ = std::ranges::count(seats_, 0) == team::kSeats;
  // The time runs only while an expected player is missing. Once all are present, the fight starts
  // at once.
  const bool waits = std::ranges::count(seats_, 1) && (waits_ -= frameTime()) > 0;
  if (waits || over_) return false;
  begin();
  return begun_;
}

/// Starts the fight. Players who aren't there yet are left out.
void Referee::begin() {
  // `kBlows`: the boss's HP, in attacks of each hero; enough for most of the minute
  constexpr float kAhead = 150, kBlows = 50;
  unsigned level = 0, heroes = 0;
  float attack = 0;
  for (int seat = 0; seat < team::kSeats; ++seat) {
    uint8_t& state = seats_[static_cast<size_t>(seat)];
    if (state == 1) team_.leave(seat), state = 0;
    if (const QZRoleObj* hero = team_.getHero(seat))
      level += hero->getLevel(), attack += hero->getAttackValue(), ++heroes;
  }
  over_ = heroes == 0;
  if (over_) return;
  begun_ = true;
  std::ranges::copy(seats_, say(Frame::BEGINS).seats);
  // This is the average level times (heroes + 2) / (seats + 2), rounded down. With four seats,
  // four heroes of level 30 get 120 * 6 / 24 = 30, and a single one gets 30 * 3 / 6 = 15. A single
  // hero of level 1 would get 0, hence the minimum.
  level = std::max(1u, level * (heroes + 2) / (heroes * (team::kSeats + 2)));  // balanced for four heroes
  const Point place = team_.getMiddle() + Point{kAhead, 0};
  const uint32_t boss = team_.addFoe(kBoss, level, place, kBlows * attack);
  Frame& comes = say(Frame::COMES, boss);
  comes.skill = kBoss;
  comes.step = static_cast<uint16_t>(level);
  comes.place = sent(place);
  comes.hp = team_.find(boss)->getHP();
}

// --- Commands of the players

void Referee::move(const Frame& wish) {
  const uint32_t seat = wish.object - Frame::HERO;
  // An object number below `Frame::HERO` wraps around to a huge unsigned seat, so the first
  // comparison rejects it, too.
  if (seat >= team::kSeats || wish.event < 0 || wish.event > JOYSTICK_LET_GO) return;
  if (wish.event == JOYSTICK_MAGIC) {
    QZMagicWeapon* weapon = team_.getWeapon(static_cast<int>(seat));
    // The magic weapon bypasses `HeroInput`, so its cast is announced here, and only if it
    // succeeded.
    if (weapon && weapon->castSkill()) say(Frame::CASTS, Frame::MAGIC_WEAPON + seat);
    return;
  }
  HeroInput& input = inputs_[seat];
  wish.step ? input.release(wish.event) : input.press(wish.event, wish.skill);
}

/// Lets the boss target the nearest hero, and keep the target for a while.
void Referee::chooseTargets() {
  constexpr uint32_t kSticks = 150;
  using Field = QZGameFieldDetectionDelegate;
  QZGameObj* boss = team_.find(Frame::FOE);
  // A new target is chosen in every 150th frame, and in between only if the current one can't be
  // fought any more.
  if (!boss || boss->isDead() || (index_ % kSticks && QZGameObj::isFightable(boss->getTargetOfHatred()))) return;
  boss->setTargetOfHatred(field_.seekNearestTarget(boss->getPosition(), Field::PLAYER_SIDE | Field::ALIVE, nullptr));
}

// --- Messages to the games

Frame& Referee::say(uint16_t kind, uint32_t object) {
  // The reference points into a vector. Finish filling the message before the next call of `say`,
  // which may move it.
  return says_.emplace_back(Frame{.kind = kind, .index = index_, .object = object, .event = JOYSTICK_NONE});
}

/// Sends the complete state of a fighter. Returns the message, which the caller can complete.
Frame& Referee::describe(uint16_t kind, const QZGameObj& one) {
  const uint32_t object = team_.numberOf(&one);
  // Every complete state is recorded here, which keeps `look` from sending it again as a change.
  told_[object] = {one.getState(), one.getCurrSkillID(), one.getVelocity(), one.getHP()};
  Frame& frame = say(kind, object);
  frame.target = team_.numberOf(one.getTargetOfHatred());
  frame.place = sent(one.getPosition());
  frame.velocity = sent(one.getVelocity());
  frame.state = static_cast<uint8_t>(one.getState());
  frame.facing = one.getOrientation() == 1;
  frame.skill = one.getCurrSkillID();
  frame.hp = one.getHP();
  frame.mp = one.getMP();
  return frame;
}

/// Sends an action of a hero.
void Referee::tell(const QZRoleObj& hero, const Order& order) {
  const uint16_t kind = order.event == JOYSTICK_JUMP                                            ? Frame::JUMPS
                        : order.event == JOYSTICK_LET_GO                                        ? Frame::STOPS
                        : order.event == JOYSTICK_RUN_LEFT || order.event == JOYSTICK_RUN_RIGHT ? Frame::RUNS
                                                                                                : Frame::CASTS;
  Frame& frame = describe(kind, hero);
  frame.event = static_cast<int16_t>(order.event);
  frame.flags = static_cast<uint16_t>(order.flags);
  frame.step = static_cast<uint16_t>(order.step);
  // Replaces the current skill, filled in by `describe`, with the ordered one.
  frame.skill = order.skill;
  frame.goal = sent(order.target);
}

void Referee::lookAtAll() {
  for (const QZGameObj* one : team_.getAll()) look(*one);
}

/// Sends the state of a fighter if it has changed unexpectedly, and at regular intervals.
void Referee::look(const QZGameObj& one) {
  constexpr float kFar = 1e6;
  const uint32_t object = team_.numberOf(&one);
  // This refers to the entry that `describe` overwrites, so all comparisons must come before that
  // call. A new fighter starts with zeros.
  const Told& before = told_[object];
  const Point now = one.getVelocity();
  const unsigned skill = one.getCurrSkillID();
  // Only foes are checked for new skills, since the heroes' casts are sent by `tell`.
  if (object >= Frame::FOE && skill && skill != before.skill) return void(describe(Frame::CASTS, one));
  // A y speed that drops, say from 8 to 7.5, doesn't count, so a steady decrease causes no message
  // in each frame.
  const bool turns = now.x != before.velocity.x || now.y > before.velocity.y;
  if (!turns && one.getState() == before.state && one.getHP() == before.hp && index_ % kOften) return;
  const Point goal = one.getDestinationPosition();
  // The x speed must not be 0, as the travel time below is divided by it.
  const bool arrives = one.hasDestination() && now.x != 0 && std::abs(goal.x) < kFar;
  Frame& frame = describe(arrives ? Frame::GOES_TO : Frame::MOVES, one);
  if (!arrives) return;
  frame.goal = sent(goal);
  // The speed is per frame: a distance of 300 at speed 5 takes 60 frames, which is one second at
  // 60 frames per second.
  frame.seconds = std::abs((goal.x - one.getPosition().x) / now.x) * frameTime();
}
