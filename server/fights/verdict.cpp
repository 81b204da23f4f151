#include "server/fights/verdict.h"

#include <cmath>

#include "Classes/lib/messages/joystick_event.h"

namespace server {

using duel::Side;

constexpr float kFight = 60, kAlmost = 1;  // seconds: length of a duel, tolerance of the clocks

static Side sideOf(int seat) { return seat == 0 ? duel::HOST : duel::DEPUTY; }

const OnMessage<Verdict> Verdict::kHears[] = {
    {duel::HP_LEFT, &Verdict::onHp}, {duel::PLACE, &Verdict::onPlace}, {duel::DEED, &Verdict::onDeed}};

void Verdict::onHp(const duel::HP& life) { score_.tell(speaker_, life.hp); }

void Verdict::onPlace(const duel::Place& place) {
  if (std::isfinite(place.x)) players_[speaker_].x = place.x;
}

void Verdict::onDeed(const duel::Deed& deed) {
  if (deed.x != duel::kNowhere) onPlace({deed.x, deed.y, 0, 0});
  if (isStrike(deed.event))
    score_.strikes(speaker_, std::abs(players_[speaker_].x - players_[duel::rivalOf(speaker_)].x));
}

/// Reduces the HP in a frame if a game claims, or has claimed, far more than its saved hero has. Then the hero gets
/// slightly less than it has saved, so that the claim never helps. Each frame counts, since the first one may be
/// honest. The limit is high because an honest player must never lose HP here.
void Verdict::limitHP(int seat, std::string& frame) {
  constexpr double kSurelyTooMuch = 1.5, kBelieved = .95;
  std::string_view rest = frame;
  const auto head = take<duel::Frame>(rest);
  const auto told = take<duel::HP>(rest);
  if (!head || !told || head->kind() != duel::HP_LEFT) return;
  int& excess = players_[sideOf(seat)].excess;
  const double saved = savedHP_[static_cast<size_t>(seat)];
  if (saved > 0 && told->hp > kSurelyTooMuch * saved)
    excess = std::max(excess, told->hp - static_cast<int>(kBelieved * saved));
  if (excess == 0) return;
  std::string limited;
  put(limited, *head), put(limited, duel::HP{std::max(told->hp, excess) - excess});
  frame.replace(0, limited.size(), limited);
}

bool Verdict::heard(int seat, std::string& message, double now, double latency) {
  constexpr int kMaxInASecond = 200;
  const Side side = sideOf(seat);
  Player& player = players_[side];
  now_ = now;
  if (now - player.second >= 1) player.second = now, player.framesInIt = 0;
  if (++player.framesInIt > kMaxInASecond) return false;
  limitHP(seat, message);
  std::string_view bytes = message;
  const auto frame = take<duel::Frame>(bytes);
  if (!frame || winner_) return true;
  // The duel begins with the host's SEED, after the deputy has entered.
  deputyEntered_ |= side == duel::DEPUTY && frame->kind() == duel::ENTERED;
  if (side == duel::HOST && frame->kind() == duel::SEED && deputyEntered_ && !began_) began_ = now;
  if (!began_ || frame->side() != side || !(frame->clock >= player.clock)) return true;
  if (frame->clock > now - began_ + kAlmost) return false;  // honest games start their clock seconds later
  player.clock = frame->clock;
  speaker_ = side;
  if (const auto row = std::ranges::find(kHears, frame->kind(), &OnMessage<Verdict>::type); row != std::end(kHears))
    row->take(*this, bytes);
  if (!settles_ && isOver()) settles_ = now + latency;
  return true;
}

bool Verdict::isOver() const {
  const bool timeIsUp = std::max(players_[duel::HOST].clock, players_[duel::DEPUTY].clock) >= kFight - kAlmost;
  return timeIsUp || score_.of(duel::HOST).hasFallen() || score_.of(duel::DEPUTY).hasFallen();
}

/// Handles a disconnect. The player who disconnects can't win.
void Verdict::gone(int seat) {
  const Side rival = duel::rivalOf(sideOf(seat));
  reported(seat, false);
  if (began_ && !decided() && !isSettled()) winner_ = isOver() && score_.winner() != rival ? duel::NOBODY : rival;
}

void Verdict::reported(int seat, bool asDraw) {
  const Side side = sideOf(seat);
  if (asDraw && began_ && !winner_ && score_.isUnhurt(duel::rivalOf(side))) winner_ = duel::NOBODY;
  players_[side].hasReported = true;
}

std::optional<Side> Verdict::decided() {
  if (winner_ || !isSettled()) return winner_;
  const Side ahead = score_.winner();
  if (ahead == duel::NOBODY || !score_.isUnhurt(ahead) || players_[duel::rivalOf(ahead)].hasReported) winner_ = ahead;
  return winner_;
}

}  // namespace server
