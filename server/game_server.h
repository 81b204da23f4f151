#pragma once
#include <json/value.h>

#include <deque>
#include <functional>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "server/fights/fight_server.h"
#include "server/http_server.h"
#include "server/world.h"

namespace server {

/// How the server treats an action, or a path that is fetched, in place of answering well.
struct Fault {
  std::optional<Json::Value> reply;               ///< this one, and the request has no effect
  std::function<void(Json::Value& reply)> spoil;  ///< changes the good one; only for tests
  int status = 200;
  std::optional<std::string> body;  ///< these very bytes, whether or not they can be deciphered
  std::string hold;                 ///< seconds of frames until the client has it, or "forever" (http_client.h)
  bool gzip = false;                ///< packed on the way
  Reply::ConnectionFault connectionFault = Reply::ConnectionFault::none;
  int times = std::numeric_limits<int>::max();  ///< so many requests; then all is well again
};

/// The stand-in for the game's server: speaks its protocol, knows its actions, and remembers accounts and roles. It is
/// for play and tests, and no model for a real one: it checks nobody's rights, and believes all that a game says about
/// its player.
/// Scripts post to it: a fault, as JSON with the names above, to "/fault/" and the action (or "all"), and what a role
/// is to have to "/role". Carriers post the number of an order that has been paid to "/paid".
class GameServer {
 public:
  /// Keeps them in that file; without one they go with the server.
  explicit GameServer(const std::string& file = {}) : world_(file) { world_.setFightPort(fights_.getPort()); }

  const std::string& getUrl() const { return http_.getUrl(); }

  /// What anybody can fetch with a plain GET: update packages, and "/manifest", which lists them. Without one
  /// there is nothing to update.
  void publish(const std::string& path, std::string bytes);

  // --- For tests
  /// Of all actions when the name is empty.
  void injectFault(const std::string& action, Fault fault);
  void clearFaults();                  ///< no twists any more
  void give(const Json::Value& gift);  ///< to the newest role, as scripts do
  bool pay(const std::string& order);  ///< as a carrier says it
  /// What has been asked last, deciphered, in order; of one action, or of all.
  std::vector<Json::Value> receivedRequests(const std::string& action = {}) const;

 private:
  Reply handle(const Request& request);
  Reply fetch(const std::string& path);
  Fault takeFault(const std::string& action);
  Json::Value findRole(int rid);

  mutable std::mutex guard_;  // the server's thread answers, others ask
  World world_;
  std::map<std::string, Fault> faults_;
  std::deque<Json::Value> heard_;
  std::map<std::string, std::string> files_{{"/manifest", R"({"data":[],"resource":[]})"}};
  FightServer fights_{[this](int rid) { return findRole(rid); }};
  HttpServer http_{[this](const Request& request) { return handle(request); }};  // last: it begins at once
};

}  // namespace server
