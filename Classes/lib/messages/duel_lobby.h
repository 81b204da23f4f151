#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "Classes/lib/messages/take.h"

// What a game and the lobby for online duels tell each other: a head, and one of these records. Names lie in them
// as `setText` writes them.

namespace duel_lobby {

enum Type : int32_t {
  LOGIN = 3000,          ///< PlayerInfo; → ROOMS
  QUIT_ROOM_TOO = 3001,  ///< as QUIT_ROOM
  CREATE_ROOM = 3002,    ///< NewRoom, there and back
  ENTER_ROOM = 3003,     ///< Wish; → ROOM
  PREPARE = 3004,        ///< Wish, there and back
  START = 3005,          ///< Start, there and back: to both
  ENTER_ANY_ROOM = 3006,
  HOST_FRAME = 3007,       ///< Sender, then a frame of the fight (duel_frames.h)
  DEPUTY_FRAME = 3008,     ///< the same
  ROOMS = 3009,            ///< their number as an int32, then RoomEntry for each
  GAME_LOGIN = 3010,       ///< GameLogin, there and back; from here on these come from the game server
  GAME_LOGOUT = 3011,      ///< the user
  QUIT_ROOM = 3012,        ///< Leaving, there and back
  PLAYER_ENTERED = 3013,   ///< PlayerInRoom
  PLAYER_PREPARED = 3014,  ///< the user
  ROOM = 3015,             ///< RoomPlayers
  REFUSED = 3016,          ///< QZMsgBodyError
  CANCEL = 3017,           ///< Wish, there and back: to all in the room
  REFRESH = 3018,          ///< the user; → ROOMS
  IN_GAME = 3019,          ///< Wish: he is logged into the game server
  ALL_IN_GAME = 3020,      ///< PlayersInGame
  HEARTBEAT = 3021,        ///< nothing but a head
  LATENCY = 3022,          ///< Latency, there and back: to all in the room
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
  int32_t point;  ///< how strong his hero is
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
  int16_t desk, unused2;  ///< -1: there is none
};

/// Of somebody about a desk; `value` is his level, or whether it has worked.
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
  uint32_t ticket;  ///< whoever brings it there may play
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
  int32_t uid, newOwner;  ///< kNobody: as before
};

struct RoomPlayers {
  int32_t uid;  ///< who has asked
  int16_t desk;
  uint16_t result;  ///< its last digit: 1 when he is in; the hundreds: how many are there
  PlayerInRoom players[kSeats];
};
static_assert(sizeof(RoomPlayers) == 328);

struct QZMsgBodyError {
  int32_t reason, code, forbidden;
};

struct PlayersInGame {
  int16_t desk, unused;
  int32_t uids[kSeats];  ///< below 0: nobody
};

struct Latency {
  int32_t latency, uid;
  int16_t desk, unused;
};

/// A whole message. Its length is a multiple of 4.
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
