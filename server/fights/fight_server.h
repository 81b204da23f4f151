#pragma once
#include <json/value.h>

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/messages/on_message.h"
#include "engine/net/framing.h"

namespace server {

/// The connection of a game that meets other games.
class ClientConnection {
 public:
  /// Duels and team fights have different protocols. The first bytes of a game show its protocol: for duels a length,
  /// for teams a type from 3001 on.
  static constexpr engine::Framing kDuels{8, 0}, kTeams{12, 4};

  virtual ~ClientConnection() = default;
  virtual void send(std::string message) = 0;
  virtual void hangUp() = 0;

  bool isInTeams() const { return framing.head == kTeams.head; }
  uint32_t typeOf(const std::string& message) const { return framing.numberAt(message, isInTeams() ? 0 : 4); }
  using List = std::vector<std::shared_ptr<ClientConnection>>;
  virtual const List& all() const = 0;   ///< all connections, also those with the other protocol
  virtual uint16_t getPort() const = 0;  ///< port of the server
  virtual double now() const = 0;        ///< seconds; in scripted runs the games' time
  virtual bool isByScript() const = 0;
  virtual Json::Value findRole(int rid) const = 0;  ///< as the server has saved it; null if it is unknown

  /// State of a connection. Each protocol derives its own.
  struct Part {
    virtual ~Part() = default;
  };
  template <class Kind>
  Kind* as() const {
    return dynamic_cast<Kind*>(part.get());
  }

  std::shared_ptr<Part> part;
  std::string received;  ///< the current message, with its head
  int silence = 0;       ///< seconds since the last message
  int side = 0;          ///< number of the player in a fight, for scripts (network_conditions.h)
  engine::Framing framing{};
};

/// Registers the message handlers of a file in fights/. They get what follows a message's head.
///   const Hears teams(ClientConnection::kTeams, {{QUIT_ROOM, leaveRoom}, {Hears::kGone, leave}});
struct Hears {
  /// Events without a message: the connection has ended; a second has passed. In scripted runs, that is 30 frames.
  static constexpr uint32_t kGone = 0, kSecond = 1;
  /// Types from this one on are for the server. Others without a handler are forwarded to all games with the same
  /// protocol.
  static constexpr uint32_t kOwnTypes = 3000;

  Hears(engine::Framing speech, std::initializer_list<OnMessage<ClientConnection>> own);
  static bool hear(ClientConnection& client, uint32_t type,
                   std::string_view body = {});  ///< false if no handler is registered
};

/// The stand-in for the servers where games meet for duels and team fights. It has a free port of the loopback
/// interface, and a thread of its own. A real server must also check that players are who they claim to be, and that
/// their hero is the one in their role.
class FightServer {
 public:
  using FindRole = std::function<Json::Value(int rid)>;
  explicit FightServer(FindRole findRole = {});
  ~FightServer();
  uint16_t getPort() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace server
