#pragma once
#include <cstdint>

#include "Classes/lib/messages/take.h"

// The frames of an online duel, which two games send each other through the game server. Each tells of the sender's own
// hero: a `Frame`, then what its kind has.
namespace duel {

enum Side : uint8_t { NOBODY = 0, HOST = 1, DEPUTY = 2 };
constexpr Side rivalOf(Side side) { return side == HOST ? DEPUTY : HOST; }

enum Kind : uint8_t {
  ROLE = 0x10,     ///< who he is: the hero's number, and a text of so many bytes behind the frame
  AIM = 0x20,      ///< a `Target`: whom the skill is meant for that comes next
  SYNC = 0x30,     ///< the host asks, the deputy answers: so long are two ways
  SEED = 0x40,     ///< a `Seed`: both begin
  ENTERED = 0x50,  ///< the deputy stands on the stage
  HP_LEFT = 0x80,  ///< a `HP`
  PLACE = 0x90,    ///< a `Place`
  DEED = 0xA0,     ///< a `Deed`: what he has begun
  RECEIPT = 0xB0,  ///< a frame with its clock has arrived
  PUSH = 0xC0,     ///< a `Push`: a blow moves him
  PAIN = 0xD0,     ///< a blow stops him
  WOUND = 0xE0,    ///< a `Wound`: what a blow takes
};

constexpr uint8_t typeOf(Kind kind, Side side) {
  return static_cast<uint8_t>(static_cast<unsigned>(kind) | static_cast<unsigned>(side));
}

struct Frame {
  float clock;   ///< seconds of the sender's fight; 0 before it
  uint8_t type;  ///< kind, then 01 in two bits for who wants a receipt, and the side in the last two
  uint8_t hero;
  uint16_t length;

  Kind kind() const { return static_cast<Kind>(type & 0xf0); }
  Side side() const { return static_cast<Side>(type & 3); }
  bool wantsReceipt() const { return (type & 0xc) == 4; }
};
static_assert(sizeof(Frame) == 8);

constexpr float kNowhere = 3.4028235e38f;  ///< as a coordinate

struct Target {
  float x, y;
  int32_t value;
};
struct Seed {
  int32_t seed;
};
struct HP {
  int32_t hp;
};
struct Place {
  float x, y, speedX, speedY;
};
struct Deed {
  float x, y;
  uint8_t event, unused;  ///< a JOYSTICK_EVENT
  uint16_t how;
};
struct Push {
  Place from;
  float sourceX, sourceY;
  float strengthX, strengthY;
  float originX, originY, value;
  uint16_t flags;
  uint8_t mirrored, unused;
};
struct Wound {
  float amount;
  uint8_t critical, unused[3];
};
static_assert(sizeof(Deed) == 12 && sizeof(Push) == 48 && sizeof(Wound) == 8);

}  // namespace duel
