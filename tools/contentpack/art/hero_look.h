#pragma once
#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/thing_pen.h"

namespace art {

/// The look of a hero: colours, weapon and outfit.
struct Look {
  const char *ground, *robe;
  Color hair, skin;
  enum Ears { none, monkey, boar, cat } ears;
  enum Weapon { staff, ringedStaff, hammer, spade, sabre, claws } weapon;
  Color eyes;
  std::pair<Color, Color> shaft;                      ///< colours of the weapon, from top to bottom
  std::optional<std::pair<Color, Color>> cloth = {};  ///< colours of clothes over the hero's own robe
  Crest crest = nullptr;                              ///< sign of the outfit on the sleeve
};
/// Colours of the trails of attacks and skills.
struct Light {
  Color glow, trail, core;
};
Light lightOf(const Look& look);
/// Returns the look of the hero whose number the name contains.
const Look& lookOf(const PictureEntry& wanted);

/// Draws in its own units around an origin, within a clipping shape.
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

/// Draws a head, about 21 units wide. `turn` turns the face to the right.
void drawHead(const Pen& pen, const Look& look, float turn = 0);

}  // namespace art
