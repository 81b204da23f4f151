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

/// A fault to inject into the reply to an action, or into a download.
struct Fault {
  std::optional<Json::Value> reply;               ///< replaces the real reply; the request has no effect
  std::function<void(Json::Value& reply)> spoil;  ///< changes the real reply; only for tests
  int status = 200;
  std::optional<std::string> body;  ///< replaces the encrypted body
  std::string hold;                 ///< delay of the reply in seconds of frame time, or "forever" (http_client.h)
  bool gzip = false;                ///< compresses the body
  Reply::ConnectionFault connectionFault = Reply::ConnectionFault::none;
  int times = std::numeric_limits<int>::max();  ///< number of requests that get the fault
};

/// The stand-in for the game's server. It implements the protocol and its actions, and stores accounts and roles. It is
/// for play and tests, and no model for a real server: it checks no permissions, and believes all that a game reports
/// about its player.
/// Scripts send it POST requests: a fault as JSON (`readFault`) to "/fault/ACTION" or "/fault/all", and what a role is
/// to have to "/role". Payment services send the number of a paid order to "/paid".
class GameServer {
 public:
  /// Stores accounts and roles in `file`. Without a file they are lost with the server.
  explicit GameServer(const std::string& file = {}) : world_(file) { world_.setFightPort(fights_.getPort()); }

  const std::string& getUrl() const { return http_.getUrl(); }

  /// Offers a file for download with a plain GET: an update package, or "/manifest", which lists the packages. At
  /// first, the manifest is empty.
  void publish(const std::string& path, std::string bytes);

  // --- For tests
  /// Injects a fault into one action; an empty name stands for all.
  void injectFault(const std::string& action, Fault fault);
  void clearFaults();
  void give(const Json::Value& gift);  ///< changes the newest role, as scripts do with "/role"
  bool pay(const std::string& order);  ///< marks an order as paid, as a payment service does
  /// Returns the latest requests, decrypted and in order: of one action, or of all.
  std::vector<Json::Value> receivedRequests(const std::string& action = {}) const;

 private:
  Reply handle(const Request& request);
  Reply fetch(const std::string& path);
  Fault takeFault(const std::string& action);
  Json::Value findRole(int rid);

  mutable std::mutex guard_;  // the server's thread handles requests, other threads call the functions above
  World world_;
  std::map<std::string, Fault> faults_;
  std::deque<Json::Value> received_;
  std::map<std::string, std::string> files_{{"/manifest", R"({"data":[],"resource":[]})"}};
  FightServer fights_{[this](int rid) { return findRole(rid); }};
  HttpServer http_{[this](const Request& request) { return handle(request); }};  // last: its thread uses the others
};

}  // namespace server
