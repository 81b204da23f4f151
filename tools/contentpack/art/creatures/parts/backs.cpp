/*
 * Puts a load or an ornament on a creature's back, chosen by name. Each row of kBacks joins a name
 * to a drawing function, a joint on the body and a room. addBack() looks up the kind's "back" word
 * there and appends one piece that draws with the creature's own colours. Some of the drawings are
 * made here, the others come from the included parts.
 */
#include "tools/contentpack/art/creatures/parts/backs.h"

#include <algorithm>
#include <stdexcept>

#include "tools/contentpack/art/creatures/parts/bandages.h"
#include "tools/contentpack/art/creatures/parts/loads.h"

namespace art {
namespace {

void gear(const Pen& pen, const Dress& d) {
  const Shape wheel = polygon(around(pen.at(0, 0), 27 * pen.unit, 12, 21 * pen.unit), 1.4f * pen.unit);
  fill(pen, wheel - pen.ellipse(0, 0, 13, 13), d.trim);
  // Four bars turned by 0, 45, 90 and 135 degrees make eight spokes. They reach 15 each way and so
  // overlap the rim, whose hole has radius 13.
  for (int i = 0; i < 4; ++i)
    fill(pen, turned(pen.stroke({{0, -15}, {0, 15}}, 3.4f), pen.at(0, 0), 45 * static_cast<float>(i)), darker(d.trim));
  fill(pen, pen.ellipse(0, 0, 5, 5), d.trim);
}

void eclipse(const Pen& pen, const Dress& d) {
  pen.drawing.glow(pen.ellipse(0, 0, 25, 25), d.glow, 9 * pen.unit);
  pen.flat(pen.ellipse(0, 0, 25.6f, 25.6f), mix(d.glow, 0xffffff, .75f));
  // The dark disc is 1.6 smaller than the bright one and shifted by 1.0, so the bright edge is .6
  // wide at the lower right and 2.6 at the upper left.
  pen.flat(pen.ellipse(.8f, -.6f, 24, 24), 0x0c0612);
}

void moon(const Pen& pen, const Dress& d) {
  const Shape disc = pen.ellipse(0, 0, 25, 25);
  pen.drawing.glow(disc, d.glow, 9 * pen.unit);
  pen.solid(disc, mix(d.glow, 0xffffff, .8f), mix(d.glow, 0xffffff, .45f));
  for (const Point crater : {Point{-9, 11}, {6, 15}, {13, 5}, {-16, 0}})
    pen.flat(pen.ellipse(crater.x, crater.y, 3.4f, 3), mix(d.glow, 0xffffff, .4f));
}

/// A cloud below the creature's feet.
void cloud(const Pen& pen, const Dress& d) {
  const Shape shape = pen.ellipse(0, 0, 21, 5) | pen.ellipse(-10, 3, 8, 6) | pen.ellipse(3, 4, 9, 7) |
                      pen.ellipse(14, 2, 7, 5) | pen.face({{-14, 3}, {-31, 4}, {-22, -1}, {-12, -4}}, 1.6f);
  pen.drawing.glow(shape, d.glow, 4 * pen.unit);
  fill(pen, shape, {0xffffff, mix(d.glow, 0xffffff, .55f)});
}

// A room has to hold the glow as well as the shape: the eclipse needs 25 plus 9 and gets 36 on
// each side.
const struct Back {
  std::string_view name;
  void (*draw)(const Pen& pen, const Dress& dress);
  Point joint;
  Rect room;
} kBacks[] = {{"bandages", trailingEnds, {-5, 11}, {-41, -9, 44, 22}},
              {"barrel", barrel, {-3, 13}, {-12, -9, 24, 32}},
              {"cloud", cloud, {1, -9}, {-33, -6, 56, 18}},
              {"drums", drums, {-2, 13}, {-34, -34, 68, 68}},
              {"eclipse", eclipse, {-2, 16}, {-36, -36, 72, 72}},
              {"gear", gear, {-2, 12}, {-29, -29, 58, 58}},
              {"moon", moon, {-2, 16}, {-36, -36, 72, 72}},
              {"sack", sack, {-9, 3}, {-22, -20, 42, 52}},
              {"spider", spiderLegs, {-3, 8}, {-43, -21, 86, 56}},
              {"spines", spines, {-4, 9}, {-44, -10, 60, 56}}};

}  // namespace

void addBack(Pieces& pieces, const Kind& kind, const Dress& dress) {
  const std::string name = kind.word("back");
  // A kind without the word simply carries nothing, while an unknown name throws, so that a slip
  // in a row is noticed.
  if (name.empty()) return;
  const auto* back =
      std::find_if(std::begin(kBacks), std::end(kBacks), [&](const Back& one) { return one.name == name; });
  if (back == std::end(kBacks)) throw std::runtime_error("no creature can carry this on its back: " + name);
  // The piece outlives this call, so the lambda copies the dress. It copies back as a pointer,
  // which stays valid because kBacks is static.
  pieces.push_back({"back", "body", back->joint, back->room, [=](const Pen& pen) { back->draw(pen, dress); }});
}

}  // namespace art
