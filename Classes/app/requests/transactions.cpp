#include "Classes/app/requests/transactions.h"

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/app/requests/feature.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "engine/core/log.h"

namespace {

const GameManager roleGoes({.purge = {GameManager::usual, [] { pendingTransactions() = {}; }}});

constexpr long long kLastNumber = 1LL << 53;  // a larger number in a save means that the save is damaged
constexpr size_t kRemembered = 50;            // number of replies that the server remembers for each role

void changed() { savedGame().setSaveFlag(SavedGame::SAVE_DEEDS); }

}  // namespace

PendingTransactions& pendingTransactions() {
  static PendingTransactions open;
  return open;
}

long long PendingTransactions::open(Transaction transaction) {
  const std::string text = jsonText(transaction.body);  // compares texts, because numbers from a save have other types
  for (auto& [number, other] : all_)
    if (other.tag == transaction.tag && other.action == transaction.action && jsonText(other.body) == text) {
      other.cost = transaction.cost;
      return number;
    }
  // At least the server's time, so that numbers stay unique if the player uses several devices.
  last_ = std::max<long long>(last_ + 1, qzGetServerNow());
  all_.emplace(last_, std::move(transaction));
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
  const auto isSentAgain = [](const Transaction& transaction) {
    const RequestType* row = RequestSender::findRow(transaction.tag, transaction.action).row;
    return !row || row->ways & RequestSender::Grants;
  };
  const auto oldest = std::find_if(all_.begin(), all_.end(), [&](const auto& one) { return !isSentAgain(one.second); });
  if (oldest != all_.end() && oldest->first != last_) all_.erase(oldest);
}

std::optional<Transaction> PendingTransactions::settle(long long number) {
  const auto at = all_.find(number);
  if (at == all_.end()) return {};
  Transaction transaction = std::move(at->second);
  all_.erase(at);
  changed();
  return transaction;
}

void PendingTransactions::reopen(long long number, Transaction transaction) {
  all_.emplace(number, std::move(transaction));
  changed();
}

// --- Sending again

void PendingTransactions::fetch() {
  if (!fetching_) fetchAfter(0);
}

void PendingTransactions::fetchAfter(long long number) {
  for (auto at = all_.upper_bound(number); at != all_.end(); ++at) {
    const Transaction& transaction = at->second;
    const auto [row, manager] = RequestSender::findRow(transaction.tag, transaction.action);
    if (!row || !(row->ways & RequestSender::Grants)) continue;
    // The report of a victory must arrive before the request for its prize. Otherwise the server would refuse the
    // prize, and it would be lost.
    const Json::Value& fight = transaction.body["entrytime"];
    const auto isOfThisFight = [&](const auto& other) { return other.second.body["entrytime"] == fight; };
    if (fight && std::any_of(all_.begin(), at, isOfThisFight)) continue;
    fetching_ = manager().sendAgain(*row, transaction);
    return;
  }
}

void PendingTransactions::fetched(const QZHttpRequest* request) {
  if (fetching_.get() != request) return;
  fetching_ = nullptr;
  if (!game().isGoingToBeKickedOut()) fetchAfter(request->getTransaction());
}

// --- Saving

/// Reads the saved transactions. Damaged ones are lost, but the role can still be played.
void PendingTransactions::read(const Json::Value& json) {
  *this = {};
  if (!json.isObject()) return;
  last_ = std::clamp<long long>(getLongValueFromJson(json["last"], 0), 0, kLastNumber);
  for (const Json::Value& saved : json["open"]) {
    const long long number = saved.isObject() ? getLongValueFromJson(saved["deed"], 0) : 0;
    if (number > 0 && saved["body"].isObject())
      all_[number] = {getStringValueFromJson(saved["tag"]),
                      getIntValueFromJson(saved["action"], 0),
                      saved["body"],
                      {getLongValueFromJson(saved["cost"], 0), getIntValueFromJson(saved["currency"], 0)}};
    else
      logError("an open transaction is damaged: " + jsonText(saved));
  }
}

/// Returns the transactions as JSON. An empty list is saved, too: it replaces the server's older list.
Json::Value PendingTransactions::write() const {
  Json::Value json;
  json["last"] = Json::Int64(last_);
  json["open"] = Json::arrayValue;
  for (const auto& [number, transaction] : all_) {
    Json::Value& one = json["open"].append({});
    one["deed"] = Json::Int64(number);
    one["tag"] = transaction.tag;
    one["action"] = transaction.action;
    one["body"] = transaction.body;
    if (!transaction.cost.amount) continue;
    one["cost"] = Json::Int64(transaction.cost.amount);
    one["currency"] = transaction.cost.item;
  }
  return json;
}
