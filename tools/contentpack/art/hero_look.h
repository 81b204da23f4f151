#pragma once
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/thing_pen.h"

namespace art {

/// What tells one hero from another.
struct Look {
  const char *ground, *robe;
  Color hair, skin;
  enum Ears { none, monkey, boar, cat } ears;
  enum Weapon { staff, ringedStaff, hammer, spade, sabre, claws } weapon;
  Color eyes;
  std::pair<Color, Color> shaft;                      ///< of his weapon, from the top down
  std::optional<std::pair<Color, Color>> cloth = {};  ///< what he wears over his own robe
  Crest crest = nullptr;                              ///< his outfit's, on his sleeve
};
/// What his weapon and his skills leave in the air.
struct Light {
  Color glow, trail, core;
};
Light lightOf(const Look& look);
/// Of the hero whose number the name has.
const Look& lookOf(const PictureEntry& wanted);

/// Draws in units of its own around a place, only within the clip.
struct Pen {
  Drawing& drawing;
  Point origin;
  float unit;
  Shape clip;

  Point at(float x, float y) const { return origin + Point{x, y} * unit; }
  Shape ellipse(float x, float y, float width, float height) const {
    return art::ellipse(at(x, y), width * unit, height * unit);
  }
  Shape block(float x, float y, float width, float height, float corner) const {
    return box({at(x, y), {width * unit, height * unit}}, corner * unit);
  }
  Shape stroke(std::initializer_list<Point> path, float width) const {
    std::vector<Point> points;
    for (const Point& p : path) points.push_back(at(p.x, p.y));
    return line(points, width * unit);
  }
  Shape face(std::initializer_list<Point> path, float rounding) const {
    std::vector<Point> points;
    for (const Point& p : path) points.push_back(at(p.x, p.y));
    return polygon(points, rounding * unit);
  }
  void solid(const Shape& shape, Color top, Color bottom) const {
    drawing.solid(
        shape & clip,
        {.top = top, .bottom = bottom, .bevel = unit, .light = .22f, .outlineWidth = std::max(.5f, .35f * unit)});
  }
  void gold(const Shape& shape) const { solid(shape, kGoldLight, kGoldDark); }
  void flat(const Shape& shape, Color colour) const { drawing.fill(shape & clip, colour); }
};

inline Color lighter(Color colour) { return mix(colour, 0xffffff, .3f); }
inline Color darker(Color colour) { return mix(colour, kShadow, .3f); }

/// About 21 units wide. A turned face looks to the right by so much.
void drawHead(const Pen& pen, const Look& look, float turn = 0);

}  // namespace art
