#pragma once
#include <cstdint>

#include "Classes/lib/messages/take.h"

// Messages between the games of a team, their lobby and the referee. A message consists of a `Head`, a `Sender`, and
// the records of its type. Messages to a game have a `Time` in place of the sender. `Frame`s are created and applied in
// battle/teams/.

namespace team {

enum Type : uint32_t {
  // Requests of a game
  ENTER_LOBBY = 3001,  ///< the id of a map
  CREATE_ROOM = 3002,  ///< the id of a map
  QUICK_ENTER = 3003,  ///< the id of a map
  ENTER_ROOM = 3004,   ///< `Place`
  QUIT_ROOM = 3005,    ///< `Place`
  KICK_OUT = 3006,     ///< `Kicked`
  PREPARE = 3007,      ///< uint8_t: whether the player is ready
  START_GAME = 3008,
  LOADING_BEGINS = 3009,
  LOADING_ENDS = 3010,
  GAME_FRAMES = 3100,  ///< `Frames`
  LATENCY = 9998,      ///< uint32_t: milliseconds
  HEARTBEAT = 9999,    ///< only a head; is returned unchanged
  // Messages to a game
  LOBBY = 13001,       ///< uint32_t: the number of rooms that follow
  ROOM = 13002,        ///< `RoomInfo`
  KICKED_OUT = 13006,  ///< like LOBBY
  FRAMES = 13100,      ///< `Frames`
  GAME_ENDS = 13200,   ///< uint32_t: the result; `RoomInfo`
  ERROR = 20000,       ///< uint32_t: an error code
  // Between the lobby and the referee of a room, which isn't a player
  REFEREE = 13300,  ///< to the referee: `RoomInfo`; from the referee: `Leads`
};
/// The environment variable with a secret number, by which the lobby recognises the referees that it has started.
inline constexpr const char* kTicket = "GAME_REFEREE_TICKET";

inline constexpr int kSeats = 4;
inline constexpr float kFightLasts = 60;  ///< maximum duration in seconds

#pragma pack(push, 1)

struct Head {
  uint32_t type, length, version;  ///< `length` includes the head
};
struct Sender {
  uint32_t seconds, microseconds, service, rid;
};
struct Time {
  uint32_t seconds, microseconds;
};

struct Place {
  uint32_t map, room;
};
struct Kicked {
  uint32_t map, rid;
  uint16_t seat;
};

struct Room {
  enum Status : uint8_t { OPEN, FULL, LOADING, FIGHTS };
  uint32_t id, map;
  uint16_t players;
  uint8_t status;
  char name[24];  ///< the host's name
};

/// Followed by a `Player` for each of `room.players`, and then by as many `Looks` as `looks` says.
struct RoomInfo {
  Room room;
  uint32_t host, battle;
  uint16_t looks;
};
struct Player {
  enum State : uint16_t { UNREADY = 1, READY, LOADING, PREPARED };
  uint32_t rid, hero, level, power, room, latency;
  uint16_t seat, state;
  char name[24];
};
struct Looks {
  uint32_t rid, weapon, suit, wing, magicWeapon;
};

struct Leads {
  uint32_t room;
  uint64_t ticket;
};

/// Followed by `Frame`s, which have `bytes` bytes in all.
struct Frames {
  uint32_t battle, bytes;
};

#pragma pack(pop)

struct Vector {
  float x, y;
};

/// Something that happens in a fight. Members that its kind doesn't use are 0.
struct Frame {
  enum Kind : uint16_t {
    ENTERED = 2,  ///< sent by a game: `object` is the seat
    BEGINS = 3,   ///< `seats`: values below 2 mean an empty seat
    ALIVE = 4,    ///< nothing has happened until this frame
    COMES = 5,    ///< an enemy appears: `skill` is the id of its record, `step` its level, `hp` its full HP
    // The current state of an object
    MOVES = 1001,
    STOPS = 1002,
    GOES_TO = 1003,  ///< the object will be at `goal` after `seconds`
    JUMPS = 1004,
    RUNS = 1005,
    CASTS = 1006,  ///< an attack or a skill begins, or its next step
    /// Sent by a game: the player's input. `step` 1: the button was released.
    WANTS = 1007,
  };
  /// The type of an object. The last digit is its seat, or its number among the enemies.
  enum Object : uint32_t { HERO = 10, MAGIC_WEAPON = 20, FOE = 30 };

  uint16_t kind, step;
  uint32_t index;   ///< the event happens before this frame of the fight
  uint32_t object;  ///< the acting object
  uint32_t target;  ///< the opponent of the acting object
  Vector place, velocity, goal;
  float seconds;
  uint32_t skill;
  float hp, mp;
  // The action that a hero has begun, as in `Order` (heroes/body/order.h). `step` and `skill` belong to it, too. `goal`
  // is the target's position.
  int16_t event;  ///< a JOYSTICK_EVENT, or JOYSTICK_NONE without an action; also used for a player's input
  uint16_t flags;
  uint8_t state, facing;
  uint8_t seats[kSeats], unused[2];
};
static_assert(sizeof(Frame) == 68);

static_assert(sizeof(Head) == 12 && sizeof(Sender) == 16 && sizeof(Room) == 35 && sizeof(RoomInfo) == 45);
static_assert(sizeof(Player) == 52 && sizeof(Looks) == 20);

/// Returns a complete message.
template <class... Records>
std::string message(Type type, const Records&... records) {
  constexpr uint32_t kVersion = 1000;
  std::string body, bytes;
  (put(body, records), ...);
  put(bytes, Head{type, static_cast<uint32_t>(sizeof(Head) + body.size()), kVersion});
  return bytes + body;
}

}  // namespace team
