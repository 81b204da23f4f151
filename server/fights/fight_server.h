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

/// A game that has come to meet others.
class ClientConnection {
 public:
  /// Duels and teams speak differently; what one says begins with a length or with a type, from 3001 on.
  static constexpr engine::Framing kDuels{8, 0}, kTeams{12, 4};

  virtual ~ClientConnection() = default;
  virtual void send(std::string message) = 0;
  virtual void hangUp() = 0;

  bool isInTeams() const { return framing.head == kTeams.head; }
  uint32_t typeOf(const std::string& message) const { return framing.numberAt(message, isInTeams() ? 0 : 4); }
  using List = std::vector<std::shared_ptr<ClientConnection>>;
  virtual const List& all() const = 0;   ///< who are there, also those who speak differently
  virtual uint16_t getPort() const = 0;  ///< by which he has come in
  virtual double now() const = 0;        ///< seconds; in runs by script the games'
  virtual bool isByScript() const = 0;
  virtual Json::Value findRole(int rid) const = 0;  ///< as the game's server keeps it; null when it knows none

  /// What he is to those whom he meets: each protocol has its own kind.
  struct Part {
    virtual ~Part() = default;
  };
  template <class Kind>
  Kind* as() const {
    return dynamic_cast<Kind*>(part.get());
  }

  std::shared_ptr<Part> part;
  std::string said;  ///< the message that is being heard, whole
  int silence = 0;   ///< seconds since he has said something
  int side = 0;      ///< who he is in a fight, for scripts (network_conditions.h)
  engine::Framing framing{};
};

/// What the lobby does about messages, by what follows their head. Each file in fights/ enters its own, before `main`:
///   const Hears teams(ClientConnection::kTeams, {{3001, signIn}, {3007, leaveRoom}, {Hears::kGone, leaveRoom}});
struct Hears {
  /// Without a message: he has hung up; another second has passed. In runs by script that is one of the games'.
  static constexpr uint32_t kGone = 0, kSecond = 1;
  /// From there on games believe that the lobby speaks. What nobody hears below goes on to all others who have spoken.
  static constexpr uint32_t kOwnTypes = 3000;

  Hears(engine::Framing speech, std::initializer_list<OnMessage<ClientConnection>> own);
  static bool hear(ClientConnection& who, uint32_t type,
                   std::string_view body = {});  ///< false: nobody hears such ones
};

/// Where games meet that fight each other, the stand-in for lobby and game server alike: a port that only this machine
/// reaches, and a thread of its own. A real one must also know that whoever signs in is who he says, and look whether
/// the hero whom he describes is the one in his role.
class FightServer {
 public:
  using FindRole = std::function<Json::Value(int rid)>;
  explicit FightServer(FindRole findRole = {});
  ~FightServer();
  uint16_t getPort() const;

 private:
  struct House;
  std::unique_ptr<House> house_;
};

}  // namespace server
