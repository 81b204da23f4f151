#include "Classes/app/requests/transactions.h"

#include <algorithm>

#include "Classes/app/requests/feature.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "engine/core/log.h"

namespace {

const GameManager roleGoes({.purge = {GameManager::usual, [] { pendingTransactions() = {}; }}});

constexpr long long kLastNumber = 1LL << 53;  // a larger number in a save means that the save is damaged
constexpr size_t kRemembered = 50;            // how many replies the server remembers for each role

void changed() { savedGame().setSaveFlag(SavedGame::SAVE_DEEDS); }

}  // namespace

PendingTransactions& pendingTransactions() {
  static PendingTransactions open;
  return open;
}

long long PendingTransactions::open(Transaction deed) {
  const std::string text = jsonText(deed.body);  // compares texts, because numbers from a save have other types
  for (auto& [number, other] : all_)
    if (other.tag == deed.tag && other.action == deed.action && jsonText(other.body) == text) {
      other.cost = deed.cost;
      return number;
    }
  // At least the server's time, so that numbers stay unique if the player uses several devices.
  last_ = std::max<long long>(last_ + 1, qzGetServerNow());
  all_.emplace(last_, std::move(deed));
  if (all_.size() > kRemembered) forgetOldest();
  changed();
  return last_;
}

bool PendingTransactions::has(std::string_view tag, const Json::Value& body) const {
  const std::string text = jsonText(body);
  return std::any_of(all_.begin(), all_.end(),
                     [&](const auto& one) { return one.second.tag == tag && jsonText(one.second.body) == text; });
}

/// Removes the oldest transaction that isn't sent again automatically.
void PendingTransactions::forgetOldest() {
  const auto isOwed = [](const Transaction& deed) {
    const RequestType* row = RequestSender::findRow(deed.tag, deed.action).row;
    return !row || row->ways & RequestSender::Grants;
  };
  const auto oldest = std::find_if(all_.begin(), all_.end(), [&](const auto& one) { return !isOwed(one.second); });
  if (oldest != all_.end() && oldest->first != last_) all_.erase(oldest);
}

std::optional<Transaction> PendingTransactions::settle(long long number) {
  const auto at = all_.find(number);
  if (at == all_.end()) return {};
  Transaction deed = std::move(at->second);
  all_.erase(at);
  changed();
  return deed;
}

void PendingTransactions::reopen(long long number, Transaction deed) {
  all_.emplace(number, std::move(deed));
  changed();
}

// --- Sending again

void PendingTransactions::fetch() {
  if (!fetching_) fetchAfter(0);
}

void PendingTransactions::fetchAfter(long long number) {
  for (auto at = all_.upper_bound(number); at != all_.end(); ++at) {
    const auto [row, asker] = RequestSender::findRow(at->second.tag, at->second.action);
    if (!row || !(row->ways & RequestSender::Grants)) continue;
    fetching_ = asker().askAgain(*row, at->second);
    return;
  }
}

void PendingTransactions::fetched(const QZHttpRequest* request, bool decided) {
  if (fetching_.get() != request) return;
  fetching_ = nullptr;
  if (decided) fetchAfter(request->getTransaction());
}

// --- Saving

/// Reads the saved transactions. Damaged ones are lost, but the role can still be played.
void PendingTransactions::read(const Json::Value& json) {
  *this = {};
  if (!json.isObject()) return;
  last_ = std::clamp<long long>(getLongValueFromJson(json["last"], 0), 0, kLastNumber);
  for (const Json::Value& deed : json["open"]) {
    const long long number = deed.isObject() ? getLongValueFromJson(deed["deed"], 0) : 0;
    if (number > 0 && deed["body"].isObject())
      all_[number] = {getStringValueFromJson(deed["tag"]),
                      getIntValueFromJson(deed["action"], 0),
                      deed["body"],
                      {getLongValueFromJson(deed["cost"], 0), getIntValueFromJson(deed["currency"], 0)}};
    else
      logError("an open deed is broken: " + jsonText(deed));
  }
}

/// Returns the transactions as JSON. An empty list is saved, too: it replaces the server's older list.
Json::Value PendingTransactions::write() const {
  Json::Value json;
  json["last"] = Json::Int64(last_);
  json["open"] = Json::arrayValue;
  for (const auto& [number, deed] : all_) {
    Json::Value& one = json["open"].append({});
    one["deed"] = Json::Int64(number);
    one["tag"] = deed.tag;
    one["action"] = deed.action;
    one["body"] = deed.body;
    if (!deed.cost.amount) continue;
    one["cost"] = Json::Int64(deed.cost.amount);
    one["currency"] = deed.cost.item;
  }
  return json;
}
