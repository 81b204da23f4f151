#pragma once
#include <cstdint>

#include "Classes/lib/messages/take.h"

// The frames that the two games of an online duel send each other through the server: a `Frame`, followed by the record
// of its kind. What they say about a hero is about the sender's own.
namespace duel {

enum Side : uint8_t { NOBODY = 0, HOST = 1, DEPUTY = 2 };
constexpr Side rivalOf(Side side) { return side == HOST ? DEPUTY : HOST; }

enum Kind : uint8_t {
  ROLE = 0x10,     ///< describes the hero: `hero` is its number, and `length` bytes of JSON follow the frame
  AIM = 0x20,      ///< a `Target`: the target of the skill that follows
  SYNC = 0x30,     ///< measures the latency: the host sends it, the deputy returns it
  SEED = 0x40,     ///< a `Seed` for random numbers: the fight begins
  ENTERED = 0x50,  ///< the deputy's scene is shown
  HP_LEFT = 0x80,  ///< an `HP`
  PLACE = 0x90,    ///< a `Place`
  DEED = 0xA0,     ///< a `Deed`: an action that the hero has begun
  RECEIPT = 0xB0,  ///< confirms the arrival of the frame with the same `clock`
  PUSH = 0xC0,     ///< a `Push`: an attack moves the hero
  PAIN = 0xD0,     ///< an attack interrupts the hero
  WOUND = 0xE0,    ///< a `Wound`: the damage of an attack
};

constexpr uint8_t typeOf(Kind kind, Side side) {
  return static_cast<uint8_t>(static_cast<unsigned>(kind) | static_cast<unsigned>(side));
}

struct Frame {
  float clock;   ///< seconds since the start of the sender's fight; 0 before it
  uint8_t type;  ///< the kind, two bits that ask for a receipt, and the side in the last two bits
  uint8_t hero;
  uint16_t length;

  Kind kind() const { return static_cast<Kind>(type & 0xf0); }
  Side side() const { return static_cast<Side>(type & 3); }
  bool wantsReceipt() const { return (type & 0xc) == 4; }
};
static_assert(sizeof(Frame) == 8);

constexpr float kNowhere = 3.4028235e38f;  ///< a coordinate that means "no position"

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
