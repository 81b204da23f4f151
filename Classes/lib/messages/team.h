#pragma once
#include <cstdint>

#include "Classes/lib/messages/take.h"

// What teams that fight together tell the lobby and each other. A message is its head, who sends it, and what its type
// says. The numbers of frames stand in battle/teams/, where they are made and followed.

namespace team {

enum Type : uint32_t {
  // What a game asks for
  ENTER_LOBBY = 3001,  ///< a map
  CREATE_ROOM = 3002,  ///< a map
  QUICK_ENTER = 3003,  ///< a map
  ENTER_ROOM = 3004,   ///< `Place`
  QUIT_ROOM = 3005,    ///< `Place`
  KICK_OUT = 3006,     ///< `Kicked`
  PREPARE = 3007,      ///< uint8_t: ready
  START_GAME = 3008,
  LOADING_BEGINS = 3009,
  LOADING_ENDS = 3010,
  GAME_FRAMES = 3100,  ///< `Frames`
  LATENCY = 9998,      ///< uint32_t: milliseconds, there and back
  HEARTBEAT = 9999,    ///< comes back as it is
  // What it hears
  LOBBY = 13001,       ///< uint32_t: so many rooms follow
  ROOM = 13002,        ///< `RoomInfo`
  KICKED_OUT = 13006,  ///< as LOBBY
  FRAMES = 13100,      ///< `Frames`
  GAME_ENDS = 13200,   ///< uint32_t: a result; `RoomInfo`
  ERROR = 20000,       ///< uint32_t: a code
  // Between the lobby and the referee of a room, who is no player
  REFEREE = 13300,  ///< to him: `RoomInfo`; from him: `Leads`
};
/// The lobby leaves a number in this variable, which only the referees that it starts can read.
inline constexpr const char* kTicket = "GAME_REFEREE_TICKET";

inline constexpr int kSeats = 4;
inline constexpr float kFightLasts = 60;  ///< seconds, at most

#pragma pack(push, 1)

struct Head {
  uint32_t type, length, version;  ///< the length counts the head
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
  char name[24];  ///< of its host
};

/// So many `Player`s and then so many `Looks` follow.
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

/// So many bytes of `Frame`s follow.
struct Frames {
  uint32_t battle, bytes;
};

#pragma pack(pop)

struct Vector {
  float x, y;
};

/// Something that happens in a fight. What its kind doesn't need is 0.
struct Frame {
  enum Kind : uint16_t {
    ENTERED = 2,  ///< from a game: `object` is the seat
    BEGINS = 3,   ///< `seats`: below 2 nobody sits there
    ALIVE = 4,    ///< nothing has happened: so far the fight has come
    COMES = 5,    ///< a foe: `skill` is his record, `step` his level, `hp` all that he has
    // How somebody is now, all of him
    MOVES = 1001,
    STOPS = 1002,
    GOES_TO = 1003,  ///< he will be at `goal` in so many seconds
    JUMPS = 1004,
    RUNS = 1005,
    CASTS = 1006,  ///< a blow or a skill begins, or its next step
    /// From a game: what the player wants. `step` 1: he lets go of that button.
    WANTS = 1007,
  };
  /// What an object is; its last digit is its seat, or its number among the foes.
  enum Object : uint32_t { HERO = 10, MAGIC_WEAPON = 20, FOE = 30 };

  uint16_t kind, step;
  uint32_t index;   ///< of the fight's frame, before which it happens
  uint32_t object;  ///< who
  uint32_t target;  ///< whom he fights
  Vector place, velocity, goal;
  float seconds;
  uint32_t skill;
  float hp, mp;
  // What a hero has just begun, as an Order says it: besides `step`, `skill`, and `goal` for where his target stood
  int16_t event;  ///< a JOYSTICK_EVENT; also what a player wants
  uint16_t flags;
  uint8_t state, facing;
  uint8_t seats[kSeats], unused[2];
};
static_assert(sizeof(Frame) == 68);

static_assert(sizeof(Head) == 12 && sizeof(Sender) == 16 && sizeof(Room) == 35 && sizeof(RoomInfo) == 45);
static_assert(sizeof(Player) == 52 && sizeof(Looks) == 20);

/// A whole message.
template <class... Records>
std::string message(Type type, const Records&... records) {
  constexpr uint32_t kVersion = 1000;
  std::string body, bytes;
  (put(body, records), ...);
  put(bytes, Head{type, static_cast<uint32_t>(sizeof(Head) + body.size()), kVersion});
  return bytes + body;
}

}  // namespace team
