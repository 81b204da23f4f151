#pragma once
#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A part of a creature that looks to the right.
struct Piece {
  const char* name;
  const char* on;  ///< the part that it hangs on; "" = the place where it stands
  Point joint;     ///< where it hangs there, and turns
  Rect room;       ///< what it fills, seen from the joint
  std::function<void(const Pen& pen)> draw;
  float turn = 0;       ///< degrees, clockwise
  bool hidden = false;  ///< shows only when a motion says so, and fades

  /// With room for its outline and round corners.
  Rect area() const {
    constexpr float kRim = 4;
    return {room.minX() - kRim, room.minY() - kRim, room.size.width + 2 * kRim, room.size.height + 2 * kRim};
  }
};

struct Creature {
  unsigned number;
  float middle;               ///< of its frames, above the ground
  std::vector<Piece> pieces;  ///< from back to front
  float size = 1;             ///< how much larger it is than it was drawn
  std::string portrait{};     ///< where the skeleton of a face lies that talks to the player; it looks to the right
  std::string plan{};         ///< whose motions it has, beside those of all
  std::map<std::string, std::string> skills{};  ///< which of them each skill shows
  std::string place{};                          ///< where it is described
};

// What several have, so that all look like one game.

struct Coat {
  Color light, dark;
};
constexpr Coat kSteel{0xe6ecf2, 0x7a8796}, kLeather{0xb9763c, 0x5d3216}, kBone{0xfff8e4, 0xd2bd90};

inline void fill(const Pen& pen, const Shape& shape, Coat coat) { pen.solid(shape, coat.light, coat.dark); }
struct Eye {
  float x, y, size;
};
/// They look ahead, and not kindly.
void stare(const Pen& pen, std::span<const Eye> eyes, Color white = 0xffffff, Color pupil = 0x2a1003);
/// Squeezed shut: lies over the open ones while it hurts.
void wince(const Pen& pen, std::span<const Eye> eyes, Coat skin);
inline Piece winceOn(const char* head, std::function<void(const Pen& pen)> draw) {
  return {"wince", head, {}, {-15, -7, 32, 28}, std::move(draw), 0, true};
}
void fang(const Pen& pen, float x, float y, float length);  ///< down from there; a negative one stands
/// Flashes up when it draws back to strike, so that nobody is hit unawares.
void glint(const Pen& pen);
inline Piece glintOn(const char* part, Point place) {
  return {"glint", part, place, {-14, -14, 28, 28}, glint, 0, true};
}

/// Bent and pointed, from its root over a place beside its middle.
void horn(const Pen& pen, Point root, Point bend, Point tip, float width, Coat coat = kBone);

// What blows leave in the air. Each fills about its length.
constexpr Color kRage(0xff5a3c);
void slash(const Pen& pen, float length, Color glow);  ///< a crescent ahead, open to the left
void thrust(const Pen& pen, float length, Color glow);
void burst(const Pen& pen, float length, Color glow);  ///< out of the ground

}  // namespace art
