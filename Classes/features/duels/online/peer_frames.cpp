#include "Classes/features/duels/online/peer_frames.h"

#include <algorithm>
#include <cmath>

#include "Classes/ai_heroes/peer_mind.h"
#include "Classes/heroes/body/order.h"
#include "engine/time/steady_clock.h"

namespace {

constexpr Point kNotGiven{duel::kNowhere, duel::kNowhere};

bool isFinite(Point point) { return std::isfinite(point.x) && std::isfinite(point.y); }

/// Encodes an action in 16 bits: jump number and flags, or attack number and direction, or skill and direction.
constexpr int kStep = 256, kSkill = 10, kFalls = 2;

uint16_t howOf(const Order& order) {
  const int how = order.event == JOYSTICK_JUMP     ? order.step * kStep + (order.flags ? order.flags : kFalls)
                  : order.event == JOYSTICK_ATTACK ? order.step * kStep + order.facing
                  : order.event >= JOYSTICK_SKILL && order.skill ? static_cast<int>(order.skill) * kSkill + order.facing
                                                                 : 0;
  return static_cast<uint16_t>(how);
}

Order readOrder(const duel::Deed& deed) {
  Order order{.event = deed.event, .at = Point{deed.x, deed.y}};
  if (order.at == kNotGiven) order.at = kNoPlace;
  if (deed.event == JOYSTICK_JUMP) {
    order.step = deed.how / kStep;
    order.flags = deed.how % kStep == kFalls ? 0 : deed.how % kStep;
  } else if (deed.event == JOYSTICK_ATTACK) {
    order.step = deed.how / kStep;
    order.facing = deed.how % kStep != 0;
  } else if (isSkillButton(deed.event)) {
    order.event = JOYSTICK_SKILL;
    order.skill = deed.how / kSkill;
    order.facing = deed.how % kSkill != 0;
  }
  return order;
}

}  // namespace

/// Handlers for frames about the rival, which change its copy.
const OnMessage<PeerFrames> PeerFrames::kReaders[] = {
    {duel::AIM, &PeerFrames::onAim},    {duel::HP_LEFT, &PeerFrames::onHp}, {duel::PLACE, &PeerFrames::onPlace},
    {duel::DEED, &PeerFrames::onDeed},  {duel::PUSH, &PeerFrames::onPush},  {duel::PAIN, &PeerFrames::onPain},
    {duel::WOUND, &PeerFrames::onWound}};

bool PeerFrames::init(PeerLine line) {
  line_ = std::move(line);
  own_ = line_.isHost ? duel::HOST : duel::DEPUTY;
  return line_.send && line_.latency;
}

PeerFrames::~PeerFrames() {
  if (hero_) hero_->onOrder = nullptr;
}

void PeerFrames::begin(QZRoleObj& own, QZRoleObj& rival) {
  hero_ = &own;
  rival_ = &rival;
  began_ = steadyClock();
  hero_->onOrder = [this](const Order& order) { tellOrder(order); };
}

float PeerFrames::getLatency() const {
  constexpr float kLongest = 2;  // a limit, since the other device reports its own latency
  return std::clamp(static_cast<float>(line_.latency()) / 1000, 0.f, kLongest);
}

float PeerFrames::getSecondsSinceBegin() const { return static_cast<float>(steadyClock() - began_); }

// --- Actions of the own hero

template <class... Data>
void PeerFrames::tell(duel::Kind kind, const Data&... data) const {
  std::string frame;
  ::put(frame, duel::Frame{clock_, duel::typeOf(kind, own_), 0, 0});
  (::put(frame, data), ...);
  line_.send(std::move(frame));
}

void PeerFrames::tellOrder(const Order& order) {
  if (finished_) return;
  const Point at = order.at == kNoPlace ? kNotGiven : order.at;
  int event = order.event;
  if (event == JOYSTICK_SKILL) {
    ++event;
    for (const auto& [skill, slot] : hero_->getRoleInfoDesc()->getInitiativeSkillList())
      if (skill == static_cast<int>(order.skill)) event = JOYSTICK_SKILL + std::clamp<int>(slot, 1, 5);
  }
  if (order.target != kNoPlace) tell(duel::AIM, duel::Target{order.target.x, order.target.y, 0});
  tell(duel::DEED, duel::Deed{at.x, at.y, static_cast<uint8_t>(event), 0, howOf(order)});
  if (isStrike(event)) score_.strikes(own_, std::abs(order.at.x - rival_->getPosition().x));
}

void PeerFrames::magicWeaponHasCast() { tellOrder({.event = JOYSTICK_MAGIC, .at = hero_->getPosition()}); }

void PeerFrames::tellHP() {
  if (!finished_) score_.tell(own_, static_cast<int>(hero_->getHP()));
  tell(duel::HP_LEFT, duel::HP{static_cast<int32_t>(score_.of(own_).left)});
}

void PeerFrames::tellPlace() {
  const Point place = hero_->getPosition(), speed = hero_->getVelocity();
  if (hero_->isMovingNaturally() && speed.x != 0)
    return tellOrder({.event = speed.x > 0 ? JOYSTICK_RUN_RIGHT : JOYSTICK_RUN_LEFT, .at = place});
  tell(duel::PLACE, duel::Place{place.x, place.y, speed.x, speed.y});
}

// --- Events of both heroes

bool PeerFrames::canObjHPChange(const QZGameObj* fighter, float amount, bool critical) {
  if (fighter == rival_ && !applies_ && !isRivalSilent()) {
    constexpr float kHeavy = .025f;  // share of the HP that a hit counts for at most: the rival may have evaded it
    reckoned_ += std::clamp(amount, 0.f, kHeavy * rival_->getSumHPBase());
  }
  if (fighter == hero_ && amount > 0 && !finished_) tell(duel::WOUND, duel::Wound{amount, critical, {}});
  return fighter != rival_;
}

bool PeerFrames::objWillGetHurt(const QZGameObj* fighter) {
  if (fighter == hero_ && !finished_) tell(duel::PAIN);
  if (fighter == rival_ && !applies_) painsDue_ = std::min(painsDue_ + 1, kMaxPainsDue);
  return fighter != rival_ || applies_;
}

bool PeerFrames::objWillApplyImpulse(const QZGameObj* fighter, const QZImpulse& blow, Point origin, bool mirror,
                                     bool force) {
  const bool moves = blow.strength != Point{} || blow.has(QZImpulse::STOP) || blow.has(QZImpulse::CANCEL_LAST);
  if (fighter == hero_ && !finished_ && moves && (force || hero_->isImpulseAppliable())) {
    const Point from = hero_->getPosition(), speed = hero_->getVelocity();
    tell(duel::PUSH, duel::Push{{from.x, from.y, speed.x, speed.y},
                                duel::kNowhere,
                                duel::kNowhere,
                                blow.strength.x,
                                blow.strength.y,
                                origin.x,
                                origin.y,
                                0,
                                blow.flags,
                                mirror,
                                0});
  }
  return fighter != rival_ || applies_;
}

void PeerFrames::objHPChanged(const QZGameObj* fighter) {
  if (fighter == hero_ && !finished_ && static_cast<int>(hero_->getHP()) != score_.of(own_).left) tellHP();
}

void PeerFrames::finish() {
  if (!finished_) tellHP();
  finished_ = true;
}

/// Returns whether the rival's messages have stopped. The copy then doesn't follow its hero, so hits on it don't count.
bool PeerFrames::isRivalSilent() const {
  constexpr float kLong = .5f;
  return silence_ > kLong;
}

/// Returns whether the rival reports too little damage. Compares the reports with the damage that our attacks should
/// have done.
bool PeerFrames::seemsRivalUnfair() const {
  constexpr int kMoreThanTheServerNeeds = 24;
  constexpr float kMuch = .25f;
  return score_.isUnhurt(duel::rivalOf(own_), kMoreThanTheServerNeeds) && reckoned_ > kMuch * rival_->getSumHPBase();
}

/// Returns the winner. A rival whose reports aren't credible gets a draw at best.
duel::Side PeerFrames::getWinner() const {
  const duel::Side winner = score_.winner();
  return winner == duel::rivalOf(own_) && seemsRivalUnfair() ? duel::NOBODY : winner;
}

// --- Received frames

void PeerFrames::take(std::string_view frame) {
  constexpr size_t kMax = 2000;  // limit for a device that sends too much
  if (waiting_.size() < kMax) waiting_.emplace_back(frame);
}

float PeerFrames::advance(float seconds) {
  constexpr unsigned kSometimes = 5, kFirst = 3;  // in frames: place and HP are repeated, in case the rival ignores one
  constexpr float kFarAhead = .35f, kWithLatency = .5f;
  clock_ += seconds;
  receiptSent_ = false;
  silence_ = waiting_.empty() ? silence_ + seconds : 0;
  for (const std::string& frame : std::exchange(waiting_, {})) apply(frame);
  if (score_.of(duel::rivalOf(own_)).isKnown() && !rival_->isDead())
    rival_->setHP(getRivalsHP());  // undoes changes by effects on this device
  doubted_ = isRivalSilent() || !seemsRivalUnfair() ? 0 : doubted_ + seconds;
  if (frames_++ % kSometimes == 0 && !hero_->getSleep()) tellPlace();
  if (frames_ <= kFirst || frames_ % kSometimes == 1) tellHP();
  // Without this limit, an outdated latency would let both devices move their clocks ahead in turn.
  const float most = std::max(heardClock_, getSecondsSinceBegin() + kWithLatency);
  const float ahead = std::min(heardClock_ + getLatency() / 2, most) - clock_;
  if (heardClock_ == 0 || ahead <= kFarAhead) return 0;
  clock_ += ahead;
  return ahead;
}

/// Checks the sender's clock: it must never go back, and may only be ahead by as much as latency and a late start
/// explain.
bool PeerFrames::isNew(const duel::Frame& frame, const std::string& bytes) {
  constexpr float kStartedLater = 5;  // this device may have stood still during the countdown
  if (frame.side() != duel::rivalOf(own_) || !(frame.clock >= heardClock_)) return false;
  if (frame.clock > getSecondsSinceBegin() + getLatency() + kStartedLater) return false;
  if (frame.clock > heardClock_) heardAtIt_.clear();
  heardClock_ = frame.clock;
  if (std::find(heardAtIt_.begin(), heardAtIt_.end(), bytes) != heardAtIt_.end()) return false;
  heardAtIt_.push_back(bytes);
  return true;
}

void PeerFrames::apply(const std::string& bytes) {
  std::string_view rest = bytes;
  const auto frame = ::take<duel::Frame>(rest);
  if (!frame || !isNew(*frame, bytes)) return;
  const auto reader = std::ranges::find(kReaders, frame->kind(), &OnMessage<PeerFrames>::type);
  if (reader == std::end(kReaders)) return;
  applies_ = true;
  reader->take(*this, rest);
  applies_ = false;
  if (!frame->wantsReceipt() || std::exchange(receiptSent_, true)) return;
  std::string receipt;
  ::put(receipt, duel::Frame{frame->clock, duel::RECEIPT, 0, 0});
  line_.send(std::move(receipt));
}

void PeerFrames::onAim(const duel::Target& target) { aim_ = {target.x, target.y}; }

float PeerFrames::getRivalsHP() const {
  return std::min(static_cast<float>(score_.of(duel::rivalOf(own_)).left), rival_->getSumHPBase());
}

void PeerFrames::onHp(const duel::HP& life) {
  if (!score_.of(duel::rivalOf(own_)).isKnown()) believe(life.hp);
  score_.tell(duel::rivalOf(own_), life.hp);
  const float left = getRivalsHP();
  if (rival_->isDead() || (left > 0 && left == rival_->getHP())) return;
  rival_->setHP(left);
  QZGameObjDelegate* fight = rival_->getDelegate();
  if (left <= 0 && rival_->setState(QZGameObj::DYING) && fight) fight->objKilledByAttacker(rival_, nullptr);
  if (fight) fight->objHPChanged(rival_);
}

/// Accepts the reported maximum HP within limits, since titles and other bonuses aren't part of the description.
void PeerFrames::believe(int32_t full) {
  constexpr float kMaxMore = 1, kLess = .5f;
  const float reckoned = rival_->getSumHPBase();
  RolePropPlus& extra = rival_->getRoleInfoDesc()->getExtraPropPlus();
  extra.hpBase += std::clamp(static_cast<float>(full) - reckoned, -reckoned * kLess, reckoned * kMaxMore);
}

void PeerFrames::put(const duel::Place& place) {
  constexpr float kFastest = 60;  // points per frame
  if (!isFinite({place.x, place.y}) || !isFinite({place.speedX, place.speedY})) return;
  rival_->setPosition({place.x, place.y});
  rival_->setVelocity({std::clamp(place.speedX, -kFastest, kFastest), std::clamp(place.speedY, -kFastest, kFastest)});
}

void PeerFrames::onPlace(const duel::Place& place) {
  if (!isFinite({place.x, place.y}) || rival_->isDead()) return;
  if (place.speedX == 0 && rival_->isMovingNaturally()) rival_->stopPacing();
  rival_->follow({.at = {place.x, place.y}});
  if (rival_->isFloatingNaturally()) put(place);
}

/// Returns whether the rival's hero can already carry out this order. Attacks are timed by the sender's clock, since
/// several frames may arrive at once. The hyper gauge of the copy also fills here, but more slowly. `QZRoleObj::follow`
/// checks the cooldowns of skills.
bool PeerFrames::hasTimeFor(const Order& order) {
  constexpr float kTooEarly = 1, kSurelyFull = .25f;  // honest games are at most .3 seconds early
  if (order.event == JOYSTICK_HYPER)
    return !rival_->getHyperEnabled() && rival_->getHyperEnergy() >= QZRoleObj::getHyperEnergyBase() * kSurelyFull;
  return order.event != JOYSTICK_ATTACK || strikesUntil_ <= heardClock_ + kTooEarly;
}

void PeerFrames::onDeed(const duel::Deed& deed) {
  Order order = readOrder(deed);
  if (!isFinite(order.at) || finished_) return;
  if (order.event == JOYSTICK_MAGIC) {
    auto* weapon = static_cast<PeerMind*>(rival_->getMind())->getMagicWeapon();
    if (!weapon || !weapon->canBeCastInPK()) return;
    const float mp = rival_->getMP();
    rival_->setMP(std::max(mp, weapon->getMpRequired()));  // the copy may have slightly less than the hero
    if (!weapon->castSkill()) rival_->setMP(mp);
    return;
  }
  if (!hasTimeFor(order)) return;
  if (order.event == JOYSTICK_SKILL && aim_ != kNotGiven && isFinite(aim_)) order.target = aim_;
  if (order.event == JOYSTICK_SKILL) aim_ = kNotGiven;
  if (!rival_->follow(order) || order.event != JOYSTICK_ATTACK) return;
  blowBegan_ = std::max(strikesUntil_, heardClock_);
  strikesUntil_ = blowBegan_ + rival_->getBlowSeconds(order);
}

void PeerFrames::onPush(const duel::Push& push) {
  const QZImpulse blow{push.flags, {push.strengthX, push.strengthY}};
  const Point origin{push.originX, push.originY};
  if (!isFinite(blow.strength) || !isFinite(origin) || rival_->isDead()) return;
  put(push.from);
  rival_->applyImpulse(blow, origin, push.mirrored != 0, true);
}

/// Being hurt ends the rival's attack, so that the next one may begin earlier. This only counts if the own hero has hit
/// the copy. Otherwise a modified game could report pain before each attack, and attack three times as fast.
void PeerFrames::onPain() {
  constexpr float kHurt = .3f;
  if (painsDue_ > 0) --painsDue_, strikesUntil_ = std::min(strikesUntil_, std::max(blowBegan_, heardClock_) + kHurt);
  if (rival_->isDead()) return;
  rival_->interruptAnySkillCastingForcibly();
  rival_->setState(QZGameObj::HURT, true);
}

void PeerFrames::onWound(const duel::Wound& wound) {
  constexpr float kMax = 1e7f;
  if (0 < wound.amount && wound.amount < kMax && !rival_->isDead())
    rival_->showWound(wound.amount, wound.critical != 0);
}
