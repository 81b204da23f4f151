/*
 * Keeps every duel from its start until its result is fetched, in one list behind one mutex. The
 * fights' side calls `begin`, then `heard` and `gone` as frames arrive and connections end; the
 * actions' side calls `reported` and `takeEnded`. What decides a duel is its `Verdict`, and the
 * code here finds the right duel and seat for it and translates its decision into a result for
 * each player.
 */
#include "server/fights/duel_records.h"

#include <algorithm>
#include <deque>
#include <mutex>

#include "server/fights/verdict.h"

namespace server {

// Defined here and not in the header, so that other files can hold a duel but can't reach its
// verdict without the lock. The index in `uids` is the seat: 0 for the host, 1 for the deputy.
struct DuelRecords::Duel {
  std::array<int, 2> uids;
  Verdict verdict;
};

namespace {

// Protects the list and the verdicts in it, including those of duels already removed from the list
// but still held by a room. It isn't recursive, so the public functions mustn't call each other.
std::mutex guard;

// Call it with `guard` held. The oldest duel comes first.
std::deque<std::shared_ptr<DuelRecords::Duel>>& all() {
  static std::deque<std::shared_ptr<DuelRecords::Duel>> kept;
  return kept;
}

}  // namespace

// When 1000 duels are kept, the oldest is dropped and its result is never returned by `takeEnded`.
// A room that still holds it can go on using it, since ownership is shared.
std::shared_ptr<DuelRecords::Duel> DuelRecords::begin(std::array<int, 2> uids, std::array<double, 2> savedHP) {
  constexpr size_t kMax = 1000;  // some duels never end
  const std::lock_guard lock(guard);
  if (all().size() == kMax) all().pop_front();
  return all().emplace_back(std::make_shared<Duel>(Duel{uids, Verdict(savedHP)}));
}

bool DuelRecords::heard(Duel& duel, int seat, std::string& frame, double now, double latency) {
  const std::lock_guard lock(guard);
  return duel.verdict.heard(seat, frame, now, latency);
}

void DuelRecords::gone(Duel& duel, int seat) {
  const std::lock_guard lock(guard);
  duel.verdict.gone(seat);
}

// Searches from the newest duel backwards, since a player may have older ones that aren't counted
// yet. The verdict learns just whether the player reported a draw, not whether they claim to have
// won or lost. A report without a matching duel is ignored.
void DuelRecords::reported(int uid, Result result) {
  const std::lock_guard lock(guard);
  // Gives 2 if the player isn't in the duel: with `uids` {7, 9}, 7 gives 0, 9 gives 1 and 5 gives
  // 2.
  const auto seatIn = [&](const auto& one) { return std::ranges::find(one->uids, uid) - one->uids.begin(); };
  const auto last = std::find_if(all().rbegin(), all().rend(), [&](const auto& one) { return seatIn(one) < 2; });
  if (last != all().rend()) (*last)->verdict.reported(static_cast<int>(seatIn(*last)), result == DRAWN);
}

std::vector<DuelRecords::Ended> DuelRecords::takeEnded() {
  const std::lock_guard lock(guard);
  std::vector<Ended> ended;
  // Collecting and removing happen in one pass under the lock, so no duel is returned twice.
  // Undecided ones stay for a later call.
  std::erase_if(all(), [&](const auto& one) {
    const auto winner = one->verdict.decided();
    if (!winner) return false;
    // If the host wins, the results are {WON, LOST}; if nobody does, both are DRAWN.
    const auto resultOf = [&](duel::Side side) {
      return *winner == duel::NOBODY ? DRAWN : *winner == side ? WON : LOST;
    };
    ended.push_back({one->uids, {resultOf(duel::HOST), resultOf(duel::DEPUTY)}});
    return true;
  });
  return ended;
}

}  // namespace server
