#pragma once
#include <json/value.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/ui/values/purse.h"

class QZHttpRequest;

/// An open request whose row has `Spends` or `Grants` (feature.h). The server carries it out only once. If it is sent
/// again with the same number, its idempotency key, the server repeats the first reply.
struct Transaction {
  std::string tag;  ///< saved; finds the row again, together with `action`, even in a later version
  int action = 0;
  Json::Value body;  ///< the sender's fields
  Cost cost = {};    ///< the price that was shown to the player
};

/// The open transactions of the current role. They are saved in the same write as everything that their replies change.
/// So the player has paid and got something, or neither: even if replies are lost, the game is killed, or the player
/// goes on with another phone.
class PendingTransactions {
 public:
  /// Opens a transaction and returns its number. If the same transaction is already open, returns the existing number.
  long long open(Transaction transaction);
  /// Closes a transaction, after it was answered or refused, and returns it. Returns `nullopt` if it was already
  /// closed: then its reply must not change anything again.
  std::optional<Transaction> settle(long long number);
  /// Opens a transaction again, because its reply couldn't be processed.
  void reopen(long long number, Transaction transaction);
  bool empty() const { return all_.empty(); }
  bool has(std::string_view tag, const Json::Value& body) const;

  /// Sends all open transactions that grant something again, in the background and one after another. Called when the
  /// player enters a town, or returns from a fight for an island.
  void fetch();
  /// Called when a transaction's request has returned. If it was sent by `fetch`, sends the next one, even after an
  /// error.
  void fetched(const QZHttpRequest* request);

  void read(const Json::Value& json);
  Json::Value write() const;

 private:
  void fetchAfter(long long number);
  void forgetOldest();

  std::map<long long, Transaction> all_;  // by number
  long long last_ = 0;
  Weak<QZHttpRequest> fetching_;
};

PendingTransactions& pendingTransactions();
