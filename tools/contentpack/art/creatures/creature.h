#pragma once
#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A part of a creature. Creatures are drawn facing right.
struct Piece {
  const char* name;
  const char* on;  ///< parent part; "" = the creature's position
  Point joint;     ///< pivot, in the parent's coordinates
  Rect room;       ///< bounds, relative to the pivot
  std::function<void(const Pen& pen)> draw;
  float turn = 0;       ///< degrees, clockwise
  bool hidden = false;  ///< only visible while a motion shows it; then it fades out

  /// Returns the bounds including the outline and round corners.
  Rect area() const {
    constexpr float kRim = 4;
    return {room.minX() - kRim, room.minY() - kRim, room.size.width + 2 * kRim, room.size.height + 2 * kRim};
  }
};

struct Creature {
  unsigned number;
  float middle;                                 ///< height of the frames' centre above the ground
  std::vector<Piece> pieces;                    ///< from back to front
  float size = 1;                               ///< scale
  std::string portrait{};                       ///< file of the skeleton for a talking face, which faces right
  std::string plan{};                           ///< the plan whose motions it uses, in addition to those for all
  std::map<std::string, std::string> skills{};  ///< the motion for each skill
  std::string place{};                          ///< file and line of its row
};

// Parts that several creatures have, for a common style.

struct Coat {
  Color light, dark;
};
constexpr Coat kSteel{0xe6ecf2, 0x7a8796}, kLeather{0xb9763c, 0x5d3216}, kBone{0xfff8e4, 0xd2bd90};

inline void fill(const Pen& pen, const Shape& shape, Coat coat) { pen.solid(shape, coat.light, coat.dark); }
struct Eye {
  float x, y, size;
};
/// Draws angry eyes.
void stare(const Pen& pen, std::span<const Eye> eyes, Color white = 0xffffff, Color pupil = 0x2a1003);
/// Draws closed eyes over the open ones, while the creature is hurt.
void wince(const Pen& pen, std::span<const Eye> eyes, Coat skin);
inline Piece winceOn(const char* head, std::function<void(const Pen& pen)> draw) {
  return {"wince", head, {}, {-15, -7, 32, 28}, std::move(draw), 0, true};
}
void fang(const Pen& pen, float x, float y, float length);  ///< points down, or up if the length is negative
/// Draws a flash before an attack, as a warning.
void glint(const Pen& pen);
inline Piece glintOn(const char* part, Point place) {
  return {"glint", part, place, {-14, -14, 28, 28}, glint, 0, true};
}

/// Draws a curved horn.
void horn(const Pen& pen, Point root, Point bend, Point tip, float width, Coat coat = kBone);

// The trails of attacks; each is about as long as `length`.
constexpr Color kRage(0xff5a3c);
void slash(const Pen& pen, float length, Color glow);  ///< a crescent, open to the left
void thrust(const Pen& pen, float length, Color glow);
void burst(const Pen& pen, float length, Color glow);  ///< rising from the ground

}  // namespace art
