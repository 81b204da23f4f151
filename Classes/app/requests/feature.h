#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "Classes/app/game_managers.h"
#include "Classes/net/network_manager.h"

/// One kind of request: a row in its manager's table.
struct Ask;

/// What managers share that ask the server: the way there and back. They say what differs, in rows.
class Asker : public Object, public QZHttpRequestDelegate, public QZErrorHandler {
 public:
  /// How a request differs from the usual one, whose body holds "rid" and what its sender adds, for which a
  /// board shows the waiting indicator, and whose error that board reads out.
  enum Way : unsigned {
    NoRid = 1,        ///< the body says nothing about the player
    UserData = 2,     ///< it brings along what of his data is still to be saved
    Saves = 4,        ///< the reply says what has become of it; alone: it brings parts of it anew
    Waits = 8,        ///< the waiting indicator starts here
    ErrorTip = 16,    ///< the player reads of an error here
    Background = 32,  ///< nobody waits, and failures in a row don't throw the player out; always `Once`
    Once = 64,        ///< isn't kept to be sent again after an error
    OwnEnd = 128,     ///< its manager posts what ends the wait
  };

  Asker();

  void requestFinished(QZHttpRequest* request, const HttpResponse& response) override;
  void requestFailed(QZHttpRequest* request, const HttpResponse& response) override;
  /// Ends the wait. Whoever has more to do overrides it, and calls this one, too.
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption, const QZError*) override { return true; }
  /// An error to which the whole game answers: the player is thrown out, say. There is nothing to tell him.
  virtual void errorHandledElsewhere(const QZError*) {}

 protected:
  using Fields = std::initializer_list<std::pair<const char*, Json::Value>>;

  /// A row: by its tag, and by its action where several have that tag.
  struct Which {
    template <std::convertible_to<std::string_view> Text>
    Which(const Text& tag) : tag(tag) {}
    Which(std::string_view tag, const ACTION& action) : tag(tag), action(&action) {}
    std::string_view tag;
    const ACTION* action = nullptr;
  };

  /// Sends the request of that row with these fields. `about` comes back to the row's step; the request holds it.
  /// True, as boards ask whether something was sent; false when there is no such row.
  bool ask(const Which& which, Fields fields = {}, Object* about = nullptr);
  /// The same with a body that is complete.
  bool send(const Which& which, Json::Value body, Object* about = nullptr);
  /// What the manager knows without asking, as if the server had just said it.
  void answer(const Which& which, const Json::Value& reply, Object* about = nullptr);

  /// What it has asked so far no longer concerns anybody: neither answers nor errors reach it.
  void forgetAsked() { ++round_; }
  /// It asks no more, and its timers end: they would hold it, and it would go on for a role that has gone.
  void retire();

  virtual const std::vector<Ask>& asks() const = 0;
  /// Of two rows alike, the second would never be sent.
  void tellDoubledAsks() const;

 private:
  const Ask* find(const Which& which) const;
  const Ask* wanted(const Which& which) const;
  bool send(const Ask& row, Json::Value body, Object* about);
  void answered(QZNetWorkResponse* response);
  void failed(const Ask& row, QZError* error, QZHttpRequest* request);
  void sentAgain(Object* response);
  void take(const Ask& ask, const Json::Value& reply, QZNetWorkResponse* response);

  unsigned round_ = 0;
  bool retired_ = false;
};

struct Ask {
  /// The step is the manager's part: what a good reply changes. It takes the reply and, if it likes, what the request
  /// was about. One that answers false has missed something in the reply; the player then reads `lack`.
  template <class Manager, class Answer, class... About>
  Ask(const ACTION& action, std::string_view tag, unsigned ways,
      Answer (Manager::*step)(const Json::Value& reply, About*... about), const char* lack = "")
      : action(action), tag(tag), ways(ways & Asker::Background ? ways | Asker::Once : ways), lack(lack) {
    take = [step](Asker* manager, const Json::Value& reply, Object* about) {
      (void)about;  // unless the step wants it
      const auto call = [&] { return (static_cast<Manager*>(manager)->*step)(reply, dynamic_cast<About*>(about)...); };
      if constexpr (std::is_void_v<Answer>)
        return call(), true;
      else
        return call();
    };
  }

  ACTION action;
  std::string_view tag;
  unsigned ways;
  const char* lack;
  std::function<bool(Asker* manager, const Json::Value& reply, Object* about)> take;
};

/// The base of a manager that asks the server. Its requests are the rows of a static `kAsks`:
///   const std::vector<Ask> QZFriendManager::kAsks = {
///       {QZ_ACTION_DEL_FRIEND, TAG_REQUEST_DEL_FRIEND, Waits | ErrorTip | Once, &QZFriendManager::friendDeleted}};
///   bool QZFriendManager::delFriend(int rid) { return ask(TAG_REQUEST_DEL_FRIEND, {{"frid", rid}}, box(rid)); }
/// It goes with the player's role, unless it says how long it lives; replies that are still to come reach nobody then.
/// One that asks again and again does so in a timer of the director's scheduler: those end with it.
template <class Manager, GameManager::Until kUntil = GameManager::Until::newRole>
class Feature : public Asker, public SharedManager<Manager> {
 public:
  Feature() {
    (void)&kPurged;  // enters it, before `main`
    tellDoubledAsks();
  }
  virtual bool init() { return true; }
  static void purgeSharedManager() {
    if (Manager* last = Manager::existing()) last->retire();
    SharedManager<Manager>::purgeSharedManager();
  }

 protected:
  const std::vector<Ask>& asks() const override { return Manager::kAsks; }

 private:
  static inline const GameManager kPurged{
      {.until = kUntil, .purge = {GameManager::usual, Feature::purgeSharedManager}}};
};
