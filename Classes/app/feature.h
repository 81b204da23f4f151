#pragma once
#include <functional>
#include <utility>
#include <vector>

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
    Saves = 4,        ///< the reply says what has become of that data
    Waits = 8,        ///< the waiting indicator starts here
    ErrorTip = 16,    ///< the player reads of an error here
    Background = 32,  ///< nobody waits, and failures in a row don't throw the player out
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

  /// Sends the request of that tag with these fields. `about` comes back to the row's step; the request holds it.
  /// Always true, as boards ask whether something was sent.
  bool ask(std::string_view tag, Fields fields = {}, Object* about = nullptr);
  /// The same with a body that is complete.
  bool send(std::string_view tag, Json::Value body, Object* about = nullptr);

  /// What it has asked so far no longer concerns anybody: neither answers nor errors reach it.
  void forgetAsked() { ++round_; }

  virtual const std::vector<Ask>& asks() const = 0;

 private:
  const Ask* find(std::string_view tag) const;
  void answered(QZNetWorkResponse* response);
  void sentAgain(Object* response);
  void take(const Ask& ask, const Json::Value& reply, QZNetWorkResponse* response);

  unsigned round_ = 0;
};

struct Ask {
  /// The step is the manager's part: what a good reply changes. It takes the reply and, if it likes, what the request
  /// was about. One that answers false has missed something in the reply; the player then reads `lack`.
  template <class Manager, class Answer, class... About>
  Ask(const ACTION& action, std::string_view tag, unsigned ways,
      Answer (Manager::*step)(const Json::Value& reply, About*... about), const char* lack = "")
      : action(action), tag(tag), ways(ways), lack(lack) {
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
/// When it is purged, replies that are still to come reach nobody.
template <class Manager>
class Feature : public Asker, public SharedManager<Manager> {
 public:
  virtual bool init() { return true; }

 protected:
  const std::vector<Ask>& asks() const override { return Manager::kAsks; }
};
