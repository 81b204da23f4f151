#pragma once
#include <json/value.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/ui/values/purse.h"

class QZHttpRequest;

/// Something that the player pays for or is to get, until he has heard that it is done: a request whose row `Spends` or
/// is `Grants` (feature.h). The server carries it out once; whoever asks again under the same number (its idempotency
/// key) hears the same.
struct Transaction {
  std::string tag;  ///< saved: with the action it finds its row again, in later versions, too
  int action = 0;
  Json::Value body;  ///< what its sender has put into it
  Cost cost = {};    ///< as the player was told
};

/// The open deeds of the role in play. They are saved with it, in one write with all that an answer changes. So he has
/// paid and got it, or neither: though answers get lost, the game is killed, or he goes on with another phone.
class PendingTransactions {
 public:
  /// Its number, which is a new one unless the same deed is open already.
  long long open(Transaction deed);
  /// It has been answered or refused. Nothing when that had happened before: then an answer changes nothing any more.
  std::optional<Transaction> settle(long long number);
  /// That was no answer after all.
  void reopen(long long number, Transaction deed);
  bool empty() const { return all_.empty(); }
  bool has(std::string_view tag, const Json::Value& body) const;

  /// Asks for all that he is owed, unseen, one after another. Each town does so when he comes in.
  void fetch();
  /// Such a request is back. If the server has `decided` about it, the next one goes out.
  void fetched(const QZHttpRequest* request, bool decided);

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
