#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "Classes/lib/messages/take.h"

// Messages between a game and the lobby for online duels: a head, and one of these records. Names in records are
// written by `setText`. The comments below name the record of each type, and after an arrow the type of the reply.
// GAME_LOGIN, GAME_LOGOUT and the frames use a second connection, to the game server.

namespace duel_lobby {

enum Type : int32_t {
  LOGIN = 3000,            ///< QZMsgBodyPlayerInfo; → ROOMS
  QUIT_ROOM_TOO = 3001,    ///< same meaning as QUIT_ROOM
  CREATE_ROOM = 3002,      ///< NewRoom, in both directions
  ENTER_ROOM = 3003,       ///< Wish; → ROOM
  PREPARE = 3004,          ///< Wish, in both directions
  START = 3005,            ///< Start, in both directions: if the fight begins, the reply goes to both players
  ENTER_ANY_ROOM = 3006,   ///< Wish; → ROOM
  HOST_FRAME = 3007,       ///< Sender, then a frame of the fight (duel_frames.h)
  DEPUTY_FRAME = 3008,     ///< Sender, then a frame of the fight (duel_frames.h)
  ROOMS = 3009,            ///< the number of rooms as an int32, then a RoomEntry for each
  GAME_LOGIN = 3010,       ///< GameLogin, in both directions
  GAME_LOGOUT = 3011,      ///< the user's id, in both directions
  QUIT_ROOM = 3012,        ///< Leaving, in both directions
  PLAYER_ENTERED = 3013,   ///< PlayerInRoom
  PLAYER_PREPARED = 3014,  ///< the user's id
  ROOM = 3015,             ///< RoomPlayers
  REFUSED = 3016,          ///< QZMsgBodyError
  CANCEL = 3017,           ///< Wish, in both directions: the reply goes to all players in the room
  REFRESH = 3018,          ///< the user's id; → ROOMS
  IN_GAME = 3019,          ///< Wish: the player has signed in to the game server
  ALL_IN_GAME = 3020,      ///< PlayersInGame
  HEARTBEAT = 3021,        ///< only a head
  LATENCY = 3022,          ///< Latency, in both directions: the reply goes to all players in the room
};

constexpr int32_t kNobody = -1;
constexpr int kSeats = 4;

struct Head {
  int32_t length, type;
};

struct QZMsgBodyPlayerInfo {
  int32_t uid;
  char name[32];
  int32_t rank, score;
  int16_t nameLength, unused;
  int32_t roleId, level;
  int32_t point;  ///< the hero's fighting power
  int32_t won, lost, drawn;
};
static_assert(sizeof(QZMsgBodyPlayerInfo) == 72);

struct PlayerInRoom {
  QZMsgBodyPlayerInfo player;
  int16_t seat, unused;
  int32_t latency;  ///< milliseconds
};
static_assert(sizeof(PlayerInRoom) == 80);

struct RoomEntry {
  enum State : int16_t { WAITING, FULL, FIGHTING };
  int16_t capacity, state;
  int32_t desk, levelLimit;
  char owner[40];
  int32_t ownerLevel;
};
static_assert(sizeof(RoomEntry) == 56);

struct NewRoom {
  int32_t uid;
  uint16_t capacity, unused;
  int32_t levelLimit;
  int16_t desk, unused2;  ///< -1: none
};

/// A request about a room (`desk`). `value` is the player's level if they want to enter; in replies, whether the
/// request has succeeded.
struct Wish {
  int32_t uid;
  uint16_t desk, value;
};

struct Start {
  enum Result : uint16_t { GO = 1, TOO_FEW, NOT_PREPARED };
  int32_t uid;
  uint16_t desk, result;
  char address[16];  ///< of the game server
  uint16_t port, unused;
  uint32_t ticket;  ///< a password for the game server
};
static_assert(sizeof(Start) == 32);

struct GameLogin {
  int32_t uid;
  uint32_t ticket;
  int32_t accepted;
};

#pragma pack(push, 2)
struct Sender {
  int32_t uid;
  uint16_t desk;
};
#pragma pack(pop)
static_assert(sizeof(Sender) == 6);

struct Leaving {
  int32_t uid, newOwner;  ///< the new owner of the room, or kNobody if that hasn't changed
};

struct RoomPlayers {
  int32_t uid;  ///< the sender of the request; kNobody if ENTER_ANY_ROOM has found no room
  int16_t desk;
  uint16_t result;  ///< last digit: 1 if the player has entered; hundreds: the number of players in the room
  PlayerInRoom players[kSeats];
};
static_assert(sizeof(RoomPlayers) == 328);

struct QZMsgBodyError {
  int32_t reason, code, forbidden;
};

struct PlayersInGame {
  int16_t desk, unused;
  int32_t uids[kSeats];  ///< below 0: nobody on this seat is in the game
};

struct Latency {
  int32_t latency, uid;
  int16_t desk, unused;
};

/// Returns a complete message. Its length is a multiple of 4.
template <class... Records>
std::string message(Type type, const Records&... records) {
  std::string bytes;
  put(bytes, Head{0, type});
  (put(bytes, records), ...);
  bytes.resize((bytes.size() + 3) / 4 * 4);
  const auto length = static_cast<int32_t>(bytes.size());
  std::copy_n(reinterpret_cast<const char*>(&length), sizeof length, bytes.begin());
  return bytes;
}

}  // namespace duel_lobby
