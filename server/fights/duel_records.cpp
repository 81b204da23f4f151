#include "server/fights/duel_records.h"

#include <algorithm>
#include <deque>
#include <mutex>

#include "server/fights/verdict.h"

namespace server {

struct DuelRecords::Duel {
  std::array<int, 2> uids;  // 0: he has heard how it has ended
  Verdict verdict = {};
};

namespace {

std::mutex guard;

std::deque<std::shared_ptr<DuelRecords::Duel>>& all() {
  static std::deque<std::shared_ptr<DuelRecords::Duel>> kept;
  return kept;
}

}  // namespace

std::shared_ptr<DuelRecords::Duel> DuelRecords::begin(std::array<int, 2> uids) {
  constexpr size_t kMost = 1000;  // some never ask
  const std::lock_guard lock(guard);
  if (all().size() == kMost) all().pop_front();
  return all().emplace_back(std::make_shared<Duel>(Duel{uids}));
}

bool DuelRecords::heard(Duel& duel, int seat, std::string_view frame, double now, double latency) {
  const std::lock_guard lock(guard);
  return duel.verdict.heard(seat, frame, now, latency);
}

void DuelRecords::gone(Duel& duel, int seat) {
  const std::lock_guard lock(guard);
  duel.verdict.gone(seat);
}

std::vector<DuelRecords::Result> DuelRecords::takeNews(int uid) {
  const std::lock_guard lock(guard);
  std::vector<Result> news;
  for (const auto& one : all()) {
    const auto own = std::ranges::find(one->uids, uid);
    const auto winner = own == one->uids.end() ? std::nullopt : one->verdict.decided();
    if (!winner) continue;
    const duel::Side side = own == one->uids.begin() ? duel::HOST : duel::DEPUTY;
    news.push_back(*winner == duel::NOBODY ? DRAWN : *winner == side ? WON : LOST);
    *own = 0;
  }
  std::erase_if(all(), [](const auto& one) { return one->uids == std::array{0, 0}; });
  return news;
}

}  // namespace server
