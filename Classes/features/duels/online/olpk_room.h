#pragma once
#include <array>
#include <string>

#include "Classes/lib/messages/duel_lobby.h"

/// The player's room, as the lobby describes it. Seat 0 is the host.
class QZOLPKRoomInfo {
 public:
  using PlayerInRoom = duel_lobby::PlayerInRoom;

  struct Player {
    int uid = duel_lobby::kNobody;
    int roleId = 1, level = 1, power = 0, latency = 0;  // latency in milliseconds
    std::string name;
    bool isPrepared = false, isInGame = false;  ///< isInGame: connected to the game server
  };

  bool isAvailable() const { return desk_ >= 0 && getHost(); }
  int getDesk() const { return isAvailable() ? desk_ : duel_lobby::kNobody; }
  /// Returns null for an empty seat.
  const Player* getPlayerInfoBySeate(int seat) const;
  const Player* getPlayerInfoByUID(int uid) const;
  const Player* getHost() const { return getPlayerInfoBySeate(0); }
  bool isHost(int uid) const { return getHost() && getHost()->uid == uid; }
  /// Returns whether all guests are ready. False if there are no guests.
  bool areAllDeputiesGotPrepared() const;
  bool areAllInGame() const;

  void reset() { *this = {}; }
  void open(int desk) { reset(), desk_ = desk; }
  /// Adds a player, or updates the seat of one who is already in the room.
  void enter(const PlayerInRoom& info);
  /// `newHost` moves to seat 0, and is no longer ready; kNobody: the host stays the same.
  void leave(int uid, int newHost);
  void setPrepared(int uid, bool prepared);
  void setInGame(int uid, bool inGame);
  void setLatency(int uid, int latency);
  void leaveGame();            ///< leaves the fight; players who are ready for the next one stay ready
  void resetAllPreparation();  ///< marks all players as neither ready nor connected to the game server

 private:
  Player* find(int uid);

  int desk_ = duel_lobby::kNobody;
  std::array<Player, duel_lobby::kSeats> seats_;
};
