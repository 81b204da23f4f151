#pragma once
#include <array>
#include <string>

#include "Classes/lib/messages/duel_lobby.h"

/// The room that the player is in, as the lobby tells it. He who sits in seat 0 is the host.
class QZOLPKRoomInfo {
 public:
  using PlayerInRoom = duel_lobby::PlayerInRoom;

  struct Player {
    int uid = duel_lobby::kNobody;
    int roleId = 1, level = 1, power = 0, latency = 0;  // latency in milliseconds
    std::string name;
    bool isPrepared = false, isInGame = false;  ///< logged into the game server
  };

  bool isAvailable() const { return desk_ >= 0 && getHost(); }
  int getDesk() const { return isAvailable() ? desk_ : duel_lobby::kNobody; }
  /// Null where nobody sits.
  const Player* getPlayerInfoBySeate(int seat) const;
  const Player* getPlayerInfoByUID(int uid) const;
  const Player* getHost() const { return getPlayerInfoBySeate(0); }
  bool isHost(int uid) const { return getHost() && getHost()->uid == uid; }
  /// At least one, and all of them.
  bool areAllDeputiesGotPrepared() const;
  bool areAllInGame() const;

  void reset() { *this = {}; }
  void open(int desk) { reset(), desk_ = desk; }
  /// Where he has sat before, if he was there already.
  void enter(const PlayerInRoom& info);
  /// `newHost` moves to seat 0, and is no longer prepared; kNobody: it is the same as before.
  void leave(int uid, int newHost);
  void setPrepared(int uid, bool prepared);
  void setInGame(int uid, bool inGame);
  void setLatency(int uid, int latency);
  void leaveGame();            ///< who has got ready for the next one meanwhile stays so
  void resetAllPreparation();  ///< and who is in the game

 private:
  Player* find(int uid);

  int desk_ = duel_lobby::kNobody;
  std::array<Player, duel_lobby::kSeats> seats_;
};
