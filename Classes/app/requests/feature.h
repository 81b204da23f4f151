#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "Classes/app/requests/network_manager.h"
#include "Classes/lib/game_managers.h"
#include "Classes/ui/values/purse.h"

/// One kind of request: a row in its manager's table.
struct RequestType;
struct Transaction;

/// Base class of managers that send requests. Their tables describe the requests, one in each row (`RequestType`).
class RequestSender : public Object, public QZHttpRequestDelegate, public QZErrorHandler {
 public:
  /// Options of a request. Without any, its body has "rid" and the sender's fields. The board that sends it shows the
  /// waiting indicator and the errors.
  enum Way : unsigned {
    NoRid = 1,        ///< the body has no "rid"
    UserData = 2,     ///< the body contains the player's unsaved data
    Saves = 4,        ///< the reply may renew parts of the player's data; with UserData, it also confirms the save
    Waits = 8,        ///< shows the waiting indicator
    ErrorTip = 16,    ///< shows an error as a tip
    Background = 32,  ///< no waiting indicator, and failures in a row don't kick the player out
    OwnEnd = 64,      ///< the manager itself ends the waiting indicator

    // Transactions: requests that take effect only once. Each has a number until it is answered or refused
    // (transactions.h). Those to the game server always have `UserData` and `Saves`. The price is taken after the
    // manager has handled the reply.
    /// The request costs something. Repeating it with the same fields before the reply isn't a second purchase.
    Spends = 128,
    /// The request gives the player something. If no reply comes, it is sent again in the background when the player
    /// enters a town. So its handler may only need the reply and the fields: `about` is null then. With `Spends`, the
    /// second attempt buys nothing, if the first one never reached the server.
    Grants = 256,
  };

  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;
  /// Shows the error if the request's row has `ErrorTip`, and ends the waiting indicator. Overrides usually call this
  /// function, too.
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption, const QZError*) override { return true; }
  /// Called for an error that the whole game handles, such as a kick-out. It needs no message here.
  virtual void errorHandledElsewhere(const QZError*) {}

  /// A manager's table of requests, and a function that returns the manager.
  struct Table {
    const std::vector<RequestType>* rows;
    RequestSender& (*manager)();
  };
  static std::vector<Table>& tables();
  struct Found {
    const RequestType* row;  // null if no manager has such a row
    RequestSender& (*manager)();
  };
  static Found findRow(std::string_view tag, int action);
  /// Sends an open transaction again, without a waiting indicator or error message.
  QZHttpRequest* sendAgain(const RequestType& row, const Transaction& transaction);

  /// Fields of a request: {{"petindex", 1}, {"index", 3}}.
  struct Body {
    Body(std::initializer_list<std::pair<const char*, Json::Value>> fields = {}) {
      for (const auto& [key, value] : fields) all[key] = value;
    }
    Json::Value all{Json::objectValue};
  };
  /// Returns whether the player can pay for the request, or has sent it before without getting a reply.
  static bool affords(std::string_view tag, const Cost& cost, const Body& fields);

 protected:
  /// Identifies a row by its tag. If several rows have that tag, the action is needed, too.
  struct Which {
    template <std::convertible_to<std::string_view> Text>
    Which(const Text& tag) : tag(tag) {}
    Which(std::string_view tag, const ACTION& action) : tag(tag), action(&action) {}
    std::string_view tag;
    const ACTION* action = nullptr;
  };

  /// Returns whether the row lets the player send the request. If not, a tip says why. `sendRequest` and `buy` check
  /// this themselves: only call it if something else must be checked or computed before them.
  bool maySendRequest(const Which& which) const { return allowed(which) != nullptr; }
  /// Sends the request of that row with these fields. `about` is passed to the row's handler; the request keeps it
  /// alive. Returns whether something was sent.
  bool sendRequest(const Which& which, const Body& fields = {}, Object* about = nullptr) {
    const RequestType* row = allowed(which);
    return row && sendRow(*row, {}, fields.all, about, false);
  }
  /// Sends a request that costs something. If the player can't pay, a tip says so or points are offered, and nothing is
  /// sent. To show another message, check `affords` before. The reply can correct the price (its "price", if the row
  /// `Spends`) and the remaining points (its "point").
  bool buy(const Which& which, const Cost& cost, const Body& fields = {}, Object* about = nullptr);
  /// Opens a transaction that is sent later: by `sendRequest` with the same fields, or when the player enters a town.
  void owe(const Which& which, const Body& fields);
  /// Adds fields that don't make it a different request, such as "priceversion" or "gid". The body already has its
  /// "action".
  virtual void addTo(Json::Value& /*body*/) {}
  /// Called after each reply that has taken effect, to read fields that any reply may have. The request's handler has
  /// run, and its price is paid.
  virtual void taken(const Json::Value& /*reply*/) {}
  /// Sends a request whose body is already complete.
  bool send(const Which& which, Json::Value body, Object* about = nullptr);
  /// Handles a reply that the manager has created itself, as if it came from the server.
  void answer(const Which& which, const Json::Value& reply, Object* about = nullptr);

  /// Ignores the replies and errors of all earlier requests.
  void forgetAsked() { ++round_; }
  /// Prevents further requests, and ends all timers. Otherwise they would keep the manager alive, though its role is
  /// gone.
  void retire();

  virtual const std::vector<RequestType>& getRequests() const = 0;
  /// Logs rows with the same tag and action. The second of them would never be found.
  void logDuplicateRows() const;

 private:
  const RequestType* find(const Which& which) const;
  const RequestType* findOrLog(const Which& which) const;
  const RequestType* allowed(const Which& which) const;
  QZHttpRequest* sendRow(const RequestType& row, const Cost& cost, const Json::Value& fields, Object* about,
                         bool inBackground);
  QZHttpRequest* send(const RequestType& row, Json::Value body, Object* about, bool inBackground);
  void answered(QZNetWorkResponse* response);
  void failed(const RequestType& row, QZError* error, QZHttpRequest* request);
  void take(const RequestType& row, const Json::Value& reply, QZNetWorkResponse* response);

  unsigned round_ = 0;
  bool retired_ = false;
};

/// Result of a request's handler: true, or false with a reason for the player. True with a reason means that the
/// transaction is closed, but cost nothing.
struct Outcome {
  Outcome(bool done) : done(done) {}
  Outcome(const char* why) : done(false), why(why) {}
  operator bool() const { return done; }
  bool done;
  const char* why = "";
};

struct RequestType {
  /// `step` is the handler of a successful reply, a member function of the manager. It takes the reply and, if needed,
  /// the request's fields (`const Json::Value&`) and what the request was about (`Box<int>*`). If it returns false, the
  /// reply was incomplete: the player reads `lack`, or the reason in an `Outcome`.
  template <class Manager, class Answer, class... More>
  RequestType(const ACTION& action, std::string_view tag, unsigned ways,
              Answer (Manager::*step)(const Json::Value& reply, More... more), const char* lack = "",
              std::function<bool()> may = {})
      : action(action), tag(tag), ways(ways | impliedBy(ways, action)), lack(lack), may(std::move(may)) {
    take = [step](RequestSender* manager, const Json::Value& reply, const Json::Value& asked,
                  Object* about) -> Outcome {
      (void)asked, (void)about;  // unused if the step doesn't take them
      const auto call = [&] { return (static_cast<Manager*>(manager)->*step)(reply, given<More>(asked, about)...); };
      if constexpr (std::is_void_v<Answer>)
        return call(), true;
      else
        return call();
    };
  }

  /// A row whose action no other file uses: the action's number, and its name in the request's body.
  template <class Step>
  RequestType(int code, const char* word, std::string_view tag, unsigned ways, Step step, const char* lack = "",
              std::function<bool()> may = {})
      : RequestType(ACTION{code, word}, tag, ways, step, lack, std::move(may)) {}

  bool isTransaction() const { return ways & (RequestSender::Spends | RequestSender::Grants); }

  ACTION action;
  std::string_view tag;
  unsigned ways;
  const char* lack;
  std::function<Outcome(RequestSender* manager, const Json::Value& reply, const Json::Value& asked, Object* about)>
      take;
  std::function<bool()> may;  ///< whether the player may send it; if not, it shows why. Empty: always

 private:
  /// Returns the options that a transaction needs. The game server must know all earlier changes and open transactions.
  /// Other servers don't store them.
  static unsigned impliedBy(unsigned ways, const ACTION& action) {
    const bool isTransaction = ways & (RequestSender::Spends | RequestSender::Grants);
    return isTransaction && action.server == ACTION::gameServer ? RequestSender::UserData | RequestSender::Saves : 0;
  }
  template <class Part>
  static Part given(const Json::Value& asked, Object* about) {
    if constexpr (std::is_pointer_v<Part>)
      return dynamic_cast<Part>(about);
    else
      return asked;
  }
};

/// Base class of managers that send requests. The requests are the rows of a static `kRequests`:
///   const std::vector<RequestType> QZFriendManager::kRequests = {
///       {149, "delfriend", TAG_REQUEST_DEL_FRIEND, ErrorTip, &QZFriendManager::deleted}};
///   bool QZFriendManager::delFriend(int rid) { return sendRequest(TAG_REQUEST_DEL_FRIEND, {{"frid", rid}}); }
/// The manager is purged with the player's role, unless `kUntil` says otherwise. Then its open replies are ignored. For
/// regular requests, use a timer of the director's scheduler: it ends with the manager.
template <class Manager, GameManager::Until kUntil = GameManager::Until::newRole>
class Feature : public RequestSender, public SharedManager<Manager> {
 public:
  Feature() {
    (void)&kPurged, (void)&kRegistered;  // creates these static members, which register the manager before `main`
    logDuplicateRows();
  }
  virtual bool init() { return true; }
  static void purgeSharedManager() {
    if (Manager* last = Manager::existing()) last->retire();
    SharedManager<Manager>::purgeSharedManager();
  }

 protected:
  const std::vector<RequestType>& getRequests() const override { return Manager::kRequests; }

 private:
  static inline const GameManager kPurged{
      {.until = kUntil, .purge = {GameManager::usual, Feature::purgeSharedManager}}};
  static inline const bool kRegistered =
      (RequestSender::tables().push_back(
           {&Manager::kRequests, []() -> RequestSender& { return *Manager::sharedManager(); }}),
       true);
};
