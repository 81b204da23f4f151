/*
 * Leads two devices from exchanging heroes to a common start, and leaves the fight's own frames to
 * `PeerFrames`. Received frames enter through `heard`, which picks a handler by kind. After the
 * heroes are known, the guest reports that it has entered, the host sends SYNC, and the guest
 * echoes it. The host then times the round trip and sends a seed, and both sides finish in
 * `agree`.
 */
#include "Classes/features/duels/online/online_duel.h"

#include <cmath>

#include "Classes/account/player.h"
#include "Classes/features/duels/online/peer_hero.h"
#include "Classes/lib/json.h"
#include "Classes/lib/random.h"
#include "engine/time/clock.h"
#include "engine/time/steady_clock.h"

bool OnlineDuel::init(Line line) {
  line_ = std::move(line);
  frames_ = make<PeerFrames>(line_);
  return frames_;
}

void OnlineDuel::heard(std::string_view bytes) {
  std::string_view rest = bytes;
  const auto frame = take<duel::Frame>(rest);
  if (!frame) return;
  switch (frame->kind()) {
    case duel::ROLE:
      return recvRivalRoleInfoDesc(*frame, rest);
    case duel::ENTERED:
      deputyEntered_ |= isHost();
      return;
    case duel::SYNC:
      return isHost() ? recvDeputySyncTime() : recvHostSyncTime();
    case duel::SEED:
      if (const auto seed = take<duel::Seed>(rest)) recvHostSeedTime(seed->seed);
      return;
    default:
      return frames_->take(bytes);
  }
}

template <class... Data>
void OnlineDuel::tell(duel::Kind kind, const Data&... data) const {
  std::string frame;
  put(frame, duel::Frame{0, kind, 0, 0});
  (put(frame, data), ...);
  line_.send(std::move(frame));
}

// --- Exchanging the heroes

void OnlineDuel::tellRole() { tellRole(*player().getHero()); }

void OnlineDuel::tellRole(const Hero& hero) {
  const std::string text = jsonText(describeHero(hero));
  std::string frame;
  put(frame, duel::Frame{0, duel::typeOf(duel::ROLE, frames_->getOwnSide()),
                         static_cast<uint8_t>(hero.getRoleInfoDesc().getRoleID()), static_cast<uint16_t>(text.size())});
  line_.send(frame + text);
}

void OnlineDuel::recvRivalRoleInfoDesc(const duel::Frame& frame, std::string_view text) {
  // The first usable description wins. If it can't be read, `desc` stays null, so a later frame
  // gets another chance.
  if (rival_.desc || frame.side() != duel::rivalOf(frames_->getOwnSide()) || frame.length > text.size()) return;
  // The connection may pad frames with zeros, so `length` marks where the JSON ends.
  const auto told = parseJson(std::string(text.substr(0, frame.length)));
  if (!told) return;
  rival_ = readPeerHero(frame.hero, *told);
  if (rival_.desc) onRivalKnown();
}

// --- Agreeing on the start

void OnlineDuel::deputySendDidEnterOLPKScene() {
  deputyEntered_ = true;
  tell(duel::ENTERED);
}

void OnlineDuel::hostSendSyncTime() {
  syncSent_ = steadyClock();
  tell(duel::SYNC);
}

/// Limits the replies, so that the other device can't make this one exceed the server's limit for messages.
void OnlineDuel::recvHostSyncTime() {
  constexpr int kMax = 10;
  if (!syncDone_ && ++syncsAnswered_ <= kMax) tell(duel::SYNC);
}

/// Sends the seed, and starts half a round trip later, when the other device has it. A slow reply delays the start by
/// half a second at most.
void OnlineDuel::recvDeputySyncTime() {
  // Without a SYNC sent earlier, there is no start time to measure from.
  if (syncDone_ || syncSent_ == 0) return;
  constexpr double kLongest = 1;
  // A round trip of .085 s gives 85, then 42 after the integer division, so the host adds .042 s
  // to its delay.
  const int milliseconds = static_cast<int>(std::lround(std::min(steadyClock() - syncSent_, kLongest) * 1000));
  const auto seed = static_cast<int>(static_cast<int64_t>(wallClock()));
  tell(duel::SEED, duel::Seed{seed});
  agree(seed, static_cast<float>(milliseconds / 2) / 1000);
}

void OnlineDuel::recvHostSeedTime(int seed) {
  // A guest ignores seeds until it has reported its own entry.
  if (!isHost() && deputyEntered_ && !syncDone_) agree(seed, 0);  // only the first seed counts
}

void OnlineDuel::agree(int seed, float later) {
  srand48(seed);
  startDelay_ += later;
  // Set before the callback, so that `isSyncDone` is already true there.
  syncDone_ = true;
  onSyncDone();
}
