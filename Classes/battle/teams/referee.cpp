#include "Classes/battle/teams/referee.h"

#include <algorithm>
#include <cmath>

#include "Classes/enemies/enemy_obj.h"
#include "engine/stage/director.h"

using team::Frame;

namespace {

constexpr unsigned kBoss = 424;
constexpr float kPatience = 10, kFight = 60;  // seconds
constexpr uint32_t kOften = 10;               // frames: so often all is told, whatever has happened

float frame() { return static_cast<float>(director().getFrameInterval()); }
team::Vector sent(Point one) { return {one.x, one.y}; }

}  // namespace

Referee::Referee(BattleField& field, const Team::Heroes& who)
    : field_(field), team_(field, who, -1), waits_(kPatience), left_(kFight) {
  for (int seat = 0; seat < team::kSeats; ++seat) {
    QZRoleObj* hero = team_.getHero(seat);
    seats_[static_cast<size_t>(seat)] = hero != nullptr;
    thumbs_[static_cast<size_t>(seat)].input.setRole(hero);
  }
}

void Referee::heard(const Frame& frame) {
  constexpr size_t kMost = 1000;  // more than anybody's thumbs do
  if (heard_.size() < kMost) heard_.push_back(frame);
}

Referee::Frames Referee::advance() {
  says_.clear();
  for (const Frame& frame : std::exchange(heard_, {})) {
    if (frame.kind == Frame::ENTERED && frame.object < team::kSeats) {
      uint8_t& seat = seats_[frame.object];
      if (seat == 1 && !begun_) seat = 2;
    }
    if (frame.kind == Frame::WANTS && begun_) move(frame);
  }
  if (over_ || !isReady()) return {};
  tryWishes();
  chooseTargets();
  lookAtAll();
  if (says_.empty() && index_ % kOften == 0) say(Frame::ALIVE);
  field_.advance(frame());
  for (Thumbs& thumbs : thumbs_) thumbs.input.update(frame());
  ++index_;
  left_ -= frame();
  over_ = left_ <= 0 || isWon() || std::ranges::none_of(team_.getAll(), [](const QZGameObj* one) {
            return one->getGroupIndex() == 1 && QZGameObj::isFightable(one);
          });
  if (over_) lookAtAll();  // nobody will ask again
  return std::exchange(says_, {});
}

bool Referee::isWon() const {
  const QZGameObj* boss = team_.find(Frame::FOE);
  return boss && boss->isDead();
}

// --- Who is there

bool Referee::isReady() {
  if (begun_) return true;
  over_ = std::ranges::count(seats_, 0) == team::kSeats;
  const bool waits = std::ranges::count(seats_, 1) && (waits_ -= frame()) > 0;
  if (waits || over_) return false;
  begin();
  return begun_;
}

/// Who hasn't come by now isn't in it.
void Referee::begin() {
  constexpr float kAhead = 150;
  unsigned level = 0, heroes = 0;
  for (int seat = 0; seat < team::kSeats; ++seat) {
    uint8_t& state = seats_[static_cast<size_t>(seat)];
    if (state == 1) team_.leave(seat), state = 0;
    if (const QZRoleObj* hero = team_.getHero(seat)) level += hero->getLevel(), ++heroes;
  }
  over_ = heroes == 0;
  if (over_) return;
  begun_ = true;
  std::ranges::copy(seats_, say(Frame::BEGINS).seats);
  level /= heroes;
  const Point place = team_.getMiddle() + Point{kAhead, 0};
  const uint32_t boss = team_.addFoe(kBoss, level, place);
  Frame& comes = say(Frame::COMES, boss);
  comes.skill = kBoss;
  comes.step = static_cast<uint16_t>(level);
  comes.place = sent(place);
}

// --- What the players want

void Referee::move(const Frame& wish) {
  const uint32_t seat = wish.object - Frame::HERO;
  if (seat >= team::kSeats || !team_.getHero(static_cast<int>(seat))) return;
  Thumbs& thumbs = thumbs_[seat];
  const int event = wish.event;
  const bool isSkill = event > JOYSTICK_SKILL && event <= JOYSTICK_SKILL + 4;
  const bool isMove = event >= JOYSTICK_WALK && event <= JOYSTICK_LET_GO;
  constexpr float kPatience = .5f;
  if (isSkill && wish.step == 0) {
    thumbs.wish = wish.skill;
    thumbs.wishLasts = kPatience;
  } else if (isMove || event == JOYSTICK_ATTACK || event == JOYSTICK_JUMP) {
    wish.step ? thumbs.input.release(event) : thumbs.input.press(event);
  }
}

void Referee::tryWishes() {
  for (int seat = 0; seat < team::kSeats; ++seat) {
    Thumbs& thumbs = thumbs_[static_cast<size_t>(seat)];
    QZRoleObj* hero = team_.getHero(seat);
    thumbs.begun = 0;
    if (!hero || !thumbs.wish) continue;
    if (hero->castSkill(thumbs.wish)) thumbs.begun = std::exchange(thumbs.wish, 0);
    if ((thumbs.wishLasts -= frame()) <= 0) thumbs.wish = 0;
  }
}

/// He goes for the nearest one, and sticks to him for a while.
void Referee::chooseTargets() {
  constexpr uint32_t kSticks = 150;
  using Field = QZGameFieldDetectionDelegate;
  QZGameObj* boss = team_.find(Frame::FOE);
  if (!boss || boss->isDead() || (index_ % kSticks && QZGameObj::isFightable(boss->getTargetOfHatred()))) return;
  boss->setTargetOfHatred(field_.seekNearestTarget(boss->getPosition(), Field::PLAYER_SIDE | Field::ALIVE, nullptr));
}

// --- What is told

Frame& Referee::say(uint16_t kind, uint32_t object) {
  return says_.emplace_back(Frame{.kind = kind, .index = index_, .object = object});
}

uint16_t Referee::kindOf(const QZGameObj& one, const Told& before, bool begins) {
  constexpr float kFar = 1e6;
  if (begins) return Frame::CASTS;
  const Point now = one.getVelocity();
  if (now.y > 0 && now.y > before.velocity.y) return Frame::JUMPS;
  if (now == Point{} && before.velocity != now) return Frame::STOPS;
  if (one.hasDestination() && now.x != 0 && std::abs(one.getDestinationPosition().x) < kFar) return Frame::GOES_TO;
  return one.getState() == QZRoleObj::RUNNING ? Frame::RUNS : Frame::MOVES;
}

void Referee::lookAtAll() {
  for (QZGameObj* one : team_.getAll()) look(*one);
}

/// Says how he is when that has changed in a way that nobody could expect, and from time to time anyway.
void Referee::look(QZGameObj& one) {
  const uint32_t object = team_.numberOf(&one);
  const bool isHero = object < Frame::FOE;
  const unsigned pressed = isHero ? thumbs_[object - Frame::HERO].begun : 0;
  Told& before = told_[object];
  const Told now{one.getState(), one.getCurrSkillID(), one.getVelocity(), one.getHP(), one.getMP()};
  const bool begins = pressed || (now.skill && now.skill != before.skill);
  const bool turns = now.velocity.x != before.velocity.x || now.velocity.y > before.velocity.y;
  if (!begins && !turns && now.state == before.state && now.hp == before.hp && index_ % kOften) return;
  Frame& frame = say(kindOf(one, before, begins), object);
  before = now;
  frame.target = team_.numberOf(one.getTargetOfHatred());
  frame.place = sent(one.getPosition());
  frame.velocity = sent(now.velocity);
  frame.state = static_cast<uint8_t>(now.state);
  frame.facing = one.getOrientation() == 1;
  frame.skill = pressed ? pressed : now.skill;
  frame.step = one.getCurrSkillPhase();
  frame.hp = now.hp;
  frame.mp = now.mp;
  if (frame.kind != Frame::GOES_TO) return;
  const Point way = one.getDestinationPosition() - one.getPosition();
  frame.goal = sent(one.getDestinationPosition());
  frame.seconds = std::abs(way.x / now.velocity.x) * ::frame();
}
