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

/// What managers share that ask the server: the way there and back. They say what differs, in rows.
class RequestSender : public Object, public QZHttpRequestDelegate, public QZErrorHandler {
 public:
  /// How a request differs from the usual one, whose body holds "rid" and what its sender adds, for which a
  /// board shows the waiting indicator, and whose error that board reads out.
  enum Way : unsigned {
    NoRid = 1,        ///< the body says nothing about the player
    UserData = 2,     ///< it brings along what of his data is still to be saved
    Saves = 4,        ///< the reply says what has become of it; alone: it brings parts of it anew
    Waits = 8,        ///< the waiting indicator starts here
    ErrorTip = 16,    ///< the player reads of an error here
    Background = 32,  ///< nobody waits, and failures in a row don't throw the player out
    OwnEnd = 64,      ///< its manager posts what ends the wait

    // What these do happens once: such a request bears a number until it is answered or refused (transactions.h). It
    // always has `UserData` and `Saves`, if it goes to the game's server. What it costs is taken after its step.
    /// It costs him something. The same asked again meanwhile, with the same fields, is no second purchase.
    Spends = 128,
    /// Its reply and its fields say all that it changes. If no answer comes the next town asks again, unseen, and the
    /// step gets null for what it was about. One that `Spends`, too, isn't bought then if it had never reached the
    /// server.
    Grants = 256,
  };

  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;
  /// Ends the wait. Whoever has more to do overrides it, and calls this one, too.
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption, const QZError*) override { return true; }
  /// An error to which the whole game answers: the player is thrown out, say. There is nothing to tell him.
  virtual void errorHandledElsewhere(const QZError*) {}

  /// All rows there are, and who asks them.
  struct Table {
    const std::vector<RequestType>* rows;
    RequestSender& (*asker)();
  };
  static std::vector<Table>& tables();
  struct Found {
    const RequestType* row;  // null when no manager has it
    RequestSender& (*asker)();
  };
  static Found findRow(std::string_view tag, int action);
  /// For a deed that was open when he came into the town. The player doesn't notice, but by what he gets.
  QZHttpRequest* askAgain(const RequestType& row, const Transaction& deed);

  /// Fields of a request: {{"petindex", 1}, {"index", 3}}.
  struct Body {
    Body(std::initializer_list<std::pair<const char*, Json::Value>> fields = {}) {
      for (const auto& [key, value] : fields) all[key] = value;
    }
    Json::Value all{Json::objectValue};
  };
  /// Whether he can pay for such a request, or has done so already and only never heard of it.
  static bool affords(std::string_view tag, const Cost& cost, const Body& fields);

 protected:
  /// A row: by its tag, and by its action where several have that tag.
  struct Which {
    template <std::convertible_to<std::string_view> Text>
    Which(const Text& tag) : tag(tag) {}
    Which(std::string_view tag, const ACTION& action) : tag(tag), action(&action) {}
    std::string_view tag;
    const ACTION* action = nullptr;
  };

  /// Returns whether the row lets the player send the request. If not, a tip says why. `ask` and `buy` check this
  /// themselves: call it first only where something else must be checked or computed before them.
  bool maySendRequest(const Which& which) const { return allowed(which) != nullptr; }
  /// Sends the request of that row with these fields. `about` is passed to the row's handler; the request keeps it
  /// alive. Returns whether something was sent.
  bool sendRequest(const Which& which, const Body& fields = {}, Object* about = nullptr) {
    const RequestType* row = allowed(which);
    return row && askFor(*row, {}, fields.all, about, false);
  }
  /// The same for a price that the player has been told. When he can't pay he reads so, or is offered points, and
  /// nothing is sent: only who says it in other words asks `affords` before. The reply may know better: its "price" (of
  /// a row that `Spends`) is an item, its "point" what he has left.
  bool buy(const Which& which, const Cost& cost, const Body& fields = {}, Object* about = nullptr);
  /// Opens a deed that is asked for later: by `ask` with the same fields, or by the next town.
  void owe(const Which& which, const Body& fields);
  /// What goes along with a request, but doesn't make it another one: "priceversion", "gid". The body has its "action".
  virtual void addTo(Json::Value& /*body*/) {}
  /// What any of its replies may say besides. By now the step is done, and its price taken.
  virtual void taken(const Json::Value& /*reply*/) {}
  /// The same with a body that is complete.
  bool send(const Which& which, Json::Value body, Object* about = nullptr);
  /// What the manager knows without asking, as if the server had just said it.
  void answer(const Which& which, const Json::Value& reply, Object* about = nullptr);

  /// What it has asked so far no longer concerns anybody: neither answers nor errors reach it.
  void forgetAsked() { ++round_; }
  /// It asks no more, and its timers end: they would hold it, and it would go on for a role that has gone.
  void retire();

  virtual const std::vector<RequestType>& asks() const = 0;
  /// Of two rows alike, the second would never be sent.
  void tellDoubledAsks() const;

 private:
  const RequestType* find(const Which& which) const;
  const RequestType* wanted(const Which& which) const;
  const RequestType* allowed(const Which& which) const;
  QZHttpRequest* askFor(const RequestType& row, const Cost& cost, const Json::Value& fields, Object* about,
                        bool unseen);
  QZHttpRequest* send(const RequestType& row, Json::Value body, Object* about, bool unseen);
  void answered(QZNetWorkResponse* response);
  void failed(const RequestType& row, QZError* error, QZHttpRequest* request);
  void take(const RequestType& ask, const Json::Value& reply, QZNetWorkResponse* response);

  unsigned round_ = 0;
  bool retired_ = false;
};

/// How a step has ended: true, or why nothing has happened. True with a reason: that is settled, and cost nothing.
struct Outcome {
  Outcome(bool done) : done(done) {}
  Outcome(const char* why) : done(false), why(why) {}
  operator bool() const { return done; }
  bool done;
  const char* why = "";
};

struct RequestType {
  /// The step is the manager's part: what a good reply changes. It takes the reply and, if it likes, what was asked
  /// (the request's fields, a `const Json::Value&`) and what that was about (`Box<int>*`). When it answers false it has
  /// missed something in the reply, and the player reads `lack`; an `Outcome` may give another reason.
  template <class Manager, class Answer, class... More>
  RequestType(const ACTION& action, std::string_view tag, unsigned ways,
              Answer (Manager::*step)(const Json::Value& reply, More... more), const char* lack = "",
              std::function<bool()> may = {})
      : action(action), tag(tag), ways(ways | impliedBy(ways, action)), lack(lack), may(std::move(may)) {
    take = [step](RequestSender* manager, const Json::Value& reply, const Json::Value& asked,
                  Object* about) -> Outcome {
      (void)asked, (void)about;  // unless the step wants them
      const auto call = [&] { return (static_cast<Manager*>(manager)->*step)(reply, given<More>(asked, about)...); };
      if constexpr (std::is_void_v<Answer>)
        return call(), true;
      else
        return call();
    };
  }

  /// The same for an action that no other file names: its number, and the server's word for it.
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
  std::function<bool()> may;  ///< whether the player may send it; if not, it tells them why. None: always

 private:
  /// The game's server has to know which deeds are open, and all that earlier ones have changed. Another one keeps
  /// nothing.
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

/// The base of a manager that asks the server. Its requests are the rows of a static `kRequests`:
///   const std::vector<RequestType> QZFriendManager::kRequests = {
///       {149, "delfriend", TAG_REQUEST_DEL_FRIEND, ErrorTip, &QZFriendManager::deleted}};
///   bool QZFriendManager::delFriend(int rid) { return sendRequest(TAG_REQUEST_DEL_FRIEND, {{"frid", rid}}, box(rid));
///   }
/// It goes with the player's role, unless it says how long it lives; replies that are still to come reach nobody then.
/// One that asks again and again does so in a timer of the director's scheduler: those end with it.
template <class Manager, GameManager::Until kUntil = GameManager::Until::newRole>
class Feature : public RequestSender, public SharedManager<Manager> {
 public:
  Feature() {
    (void)&kPurged, (void)&kEntered;  // enters it, before `main`
    tellDoubledAsks();
  }
  virtual bool init() { return true; }
  static void purgeSharedManager() {
    if (Manager* last = Manager::existing()) last->retire();
    SharedManager<Manager>::purgeSharedManager();
  }

 protected:
  const std::vector<RequestType>& asks() const override { return Manager::kRequests; }

 private:
  static inline const GameManager kPurged{
      {.until = kUntil, .purge = {GameManager::usual, Feature::purgeSharedManager}}};
  static inline const bool kEntered =
      (RequestSender::tables().push_back(
           {&Manager::kRequests, []() -> RequestSender& { return *Manager::sharedManager(); }}),
       true);
};
