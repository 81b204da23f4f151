/*
 * Builds four plans: beast, hopper, flier and worm. A plan picks a head and its colours, lists
 * pieces from back to front, and lets `addFace` and `addBlows` append the head and the attack
 * trails. A piece hangs from the one it names, or stands in the creature's own space if that name
 * is empty; the parent may come later in the list, as the body does after its tail. The drawing
 * functions run after the plan has returned, so they capture the dress by value.
 */
#include <cstdlib>

#include "tools/contentpack/art/creatures/parts/backs.h"
#include "tools/contentpack/art/creatures/parts/tails.h"
#include "tools/contentpack/art/creatures/plans/plans.h"

namespace art {
namespace {

// Draws a leg down from its joint: the foot's ellipse ends at -10.2 - 2.2 = -12.4. `beast` puts
// the joint 12.4 high, so the sole rests on the ground.
void paw(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-3.6f, 4}, {3.8f, 4}, {2, -9}, {-1.6f, -9}}, 1.2f), coat);
  fill(pen, pen.ellipse(1.2f, -10.2f, 3.8f, 2.2f), coat);
}

void hide(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(-4, 0, 14, 7) | pen.ellipse(7, 1.4f, 9, 8.8f), d.skin);
  fill(pen, pen.ellipse(8, -4, 7, 4.4f) | pen.ellipse(-2, -5, 8, 2), d.pale);
  if (!d.gentle)  // raised hair
    fill(pen, pen.face({{-14, 4}, {-9, 10}, {-7, 6}, {-2, 12}, {1, 8}, {7, 15}, {12, 8}, {6, 4}, {-6, 3}}, .8f),
         d.dark);
}

void saddle(const Pen& pen, const Dress& d) {
  // Must be the same two ellipses as in `hide`, since the cloth and its hem are cut to this
  // outline; if the body changed alone, the saddle would stick out or fall short.
  const Shape back = pen.ellipse(-4, 0, 14, 7) | pen.ellipse(7, 1.4f, 9, 8.8f);
  fill(pen, pen.face({{-9, 10}, {4, 11}, {5, -4}, {-8, -4}}, 1.4f) & back, d.cloth);
  fill(pen, pen.stroke({{-8.6f, -3.4f}, {4.8f, -3.4f}}, 1.8f) & back, d.trim);
}

// `way` is 1 or -1 and mirrors x, so one outline serves for both wings. The rooms in `flier`
// mirror with it: x -3 to 36 for the far wing, -36 to 3 for the near one.
void wing(const Pen& pen, float way, Coat coat, Coat rib) {
  const auto at = [&](float x, float y) { return Point{x * way, y}; };
  fill(pen,
       pen.face({at(0, 4), at(6, 13), at(19, 18), at(33, 8), at(26, 7), at(25, -2), at(18, 3), at(14, -5), at(8, 0),
                 at(0, -4)},
                .8f),
       coat);
  for (const Point tip : {at(25, -1), at(14, -4)}) pen.flat(pen.stroke({at(7, 11), tip}, 1), coat.dark);
  fill(pen, pen.stroke({at(0, 1), at(7, 12), at(19, 17), at(32, 8)}, 2.2f), rib);
}

void breast(const Pen& pen, const Dress& d) {
  for (const float x : {-4.f, 3.f}) fill(pen, pen.stroke({{x, -8}, {x + 1, -12}, {x + 3.4f, -13}}, 1.8f), d.trim);
  fill(pen, pen.face({{-6, 2}, {-16, -4}, {-14, -9}, {-4, -7}}, 1), d.dark);
  fill(pen, pen.ellipse(0, -1, 10, 9.4f), d.skin);
  fill(pen, pen.ellipse(3, -3, 6.4f, 5.6f), d.pale);
}

/// A folded hind leg.
void haunch(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-3, -6}, {11, -6}, {7, -2.6f}, {0, -2}}, .8f), coat);
  fill(pen, pen.ellipse(0, 0, 6.4f, 5.4f), coat);
}
void shin(const Pen& pen, Coat coat) {
  fill(pen, pen.stroke({{0, 1}, {1, -6}}, 3.6f), coat);
  fill(pen, pen.face({{-2, -8}, {6.4f, -8}, {3, -5}, {-1, -5}}, .8f), coat);
}
void squat(const Pen& pen, const Dress& d) {
  const Shape trunk = pen.ellipse(-3, 0, 13, 8.4f) | pen.ellipse(4, 1, 8, 8);
  fill(pen, trunk, d.skin);
  fill(pen, pen.ellipse(5, -4, 11, 5) & trunk, d.pale);
  for (const auto& [x, y, size] : {Eye{-11, 3, 1.9f}, {-6, 5.4f, 2.3f}, {-3, .6f, 1.6f}})
    pen.flat(pen.ellipse(x, y, size, size * .8f) & trunk, d.dark.dark.withAlpha(.6f));
}
/// A leaf worn as a hat.
void leaf(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-13, -1}, {-7, 5}, {1, 7.4f}, {9, 5}, {14, -1}, {6, .6f}, {1, -1}, {-5, .6f}}, 1), d.cloth);
  for (const float x : {-8.f, 1.f, 9.f}) pen.flat(pen.stroke({{1, 6.4f}, {x, 1}}, .7f), d.cloth.dark);
  fill(pen, pen.stroke({{1, 6.6f}, {-1, 11}}, 1.8f), d.trim);
}
void tongue(const Pen& pen, const Dress&) {
  fill(pen, pen.stroke({{0, 0}, {34, 0}}, 2.6f) | pen.ellipse(35, .6f, 3.6f, 3), {0xff9ab0, 0xd0325a});
}

void coil(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-12, 1}, {-20, 3}, {-27, 9}, {-19, 8}, {-10, 8}}, 1), d.dark);
  fill(pen, pen.ellipse(0, 4.4f, 16, 5), d.dark);
  fill(pen, pen.ellipse(-1, 9, 12.6f, 4.8f), d.skin);
  fill(pen, pen.ellipse(0, 13, 8.6f, 4), d.skin);
  for (const float x : {-9.f, -3.f, 3.f, 9.f})
    pen.flat(pen.ellipse(x, 4.6f, 1.6f, 2.4f), mix(d.dark.dark, kShadow, .3f));
}

void neck(const Pen& pen, const Dress& d) {
  // The segment reaches from -3 to 12 while the next one is joined at 7, so neighbours overlap and
  // a bend shows no gap.
  const Shape shape = pen.face({{-5, -3}, {-4.6f, 12}, {4.6f, 12}, {5, -3}}, 2.4f);
  fill(pen, shape, d.skin);
  fill(pen, pen.block(1, -3, 6, 16, 0) & shape, d.pale);
  for (const float y : {1.f, 5.f, 9.f}) pen.flat(pen.stroke({{1.4f, y}, {5, y}}, .7f) & shape, d.pale.dark);
}

// The word is either a number or a name: `atoi` gives 0 for a name or no word, so "9" makes a fan
// of nine and "whip" goes on to the single tails. "1", a missing word and an unknown name end as a
// brush, without an error.
Piece tailOf(const Kind& kind, const Dress& d) {
  const std::string word = kind.word("tail");
  const int count = std::atoi(word.c_str());
  const Coat tip = kind.words.contains("trim") ? d.trim : d.pale;
  if (count > 1)
    return {"tail", "body", {-13, 3}, {-38, -12, 52, 50}, [=](const Pen& pen) { fan(pen, d.skin, tip, count, 5); }};
  const auto draw = word == "curl" ? curl : word == "whip" ? whip : brush;
  return {"tail", "body", {-15, 2}, {-18, -7, 21, 19}, [d, draw](const Pen& pen) { draw(pen, d.skin); }};
}

}  // namespace

Pieces beast(const Kind& kind) {
  const Head& head = kind.head("wolf");
  const Dress d = kind.dress(head.usual);
  const Rect foot{-6, -13, 13, 19};
  const bool isRidden = kind.words.contains("cloth");
  const auto farPaw = [d](const Pen& pen) { paw(pen, d.dark); };
  const auto nearPaw = [d](const Pen& pen) { paw(pen, d.skin); };
  Pieces all;
  addBack(all, kind, d);
  // The far legs and the near hind leg come before the body and are partly hidden by it; the near
  // foreleg comes after and lies in front.
  all.insert(all.end(), {tailOf(kind, d),
                         {"far_hind", "", {-8, 12.4f}, foot, farPaw},
                         {"far_fore", "", {11, 12.4f}, foot, farPaw},
                         {"hind", "", {-12, 12.4f}, foot, nearPaw},
                         {"body",
                          "",
                          {0, 15},
                          {-20, -9, 38, 26},
                          [d, isRidden](const Pen& pen) {
                            hide(pen, d);
                            if (isRidden) saddle(pen, d);
                          }},
                         {"fore", "", {6, 12.4f}, foot, nearPaw}});
  addFace(all, "body", {13, 6}, kind, head, d, 1, true);
  addBlows(all, 30, 18, d.glow);
  return all;
}

Pieces hopper(const Kind& kind) {
  const Head& head = kind.head("frog");
  const Dress d = kind.dress(head.usual);
  const Rect thigh{-8, -7, 20, 14}, foot{-4, -9, 12, 13};
  // Joint heights match the drawings: the haunch reaches down 6 and the shin 8, so the feet meet
  // the ground at 0.
  Pieces all{{"far_hind", "", {-2, 6}, thigh, [d](const Pen& pen) { haunch(pen, d.dark); }},
             {"far_fore", "", {9, 8}, foot, [d](const Pen& pen) { shin(pen, d.dark); }},
             {"body", "", {0, 10}, {-17, -9, 31, 19}, [d](const Pen& pen) { squat(pen, d); }},
             {"tongue", "head", {12, 3}, {-2, -4, 42, 9}, [d](const Pen& pen) { tongue(pen, d); }, 0, true},
             {"hind", "", {-8, 6}, thigh, [d](const Pen& pen) { haunch(pen, d.skin); }},
             {"fore", "", {4, 8}, foot, [d](const Pen& pen) { shin(pen, d.skin); }}};
  addFace(all, "body", {6, 4}, kind, head, d);
  if (kind.words.contains("cloth"))
    all.push_back({"hat", "head", {-1, 16}, {-14, -2, 29, 15}, [d](const Pen& pen) { leaf(pen, d); }, -8});
  addBlows(all, 28, 14, d.glow);
  return all;
}

Pieces flier(const Kind& kind) {
  const Head& head = kind.head("bird");
  const Dress d = kind.dress(head.usual);
  // The default equals this plan's `middle` in the table of plans, so the body flies at the
  // frames' centre; the word moves the body but not that centre.
  const float high = std::stof(kind.word("high", "44"));
  Pieces all{
      {"far_wing", "body", {4, 2}, {-3, -8, 39, 30}, [d](const Pen& pen) { wing(pen, 1, darker(d.dark), d.dark); }}};
  // The lowest angle depends on the count to keep the tails 18 degrees apart: five give 105 - 72 =
  // 33, and the fan steps 33, 51, 69, 87, 105. The piece's turn of -75 then brings them to between
  // -42 and 30.
  if (const int count = std::atoi(kind.word("tail").c_str()); count > 1)
    all.push_back(
        {"tail",
         "body",
         {-6, -3},
         {-38, -38, 60, 76},
         [d, count](const Pen& pen) { fan(pen, d.skin, d.trim, count, 105 - 18 * static_cast<float>(count - 1)); },
         -75});
  all.push_back({"body", "", {0, high}, {-18, -15, 30, 26}, [d](const Pen& pen) { breast(pen, d); }});
  addFace(all, "body", {3, 3}, kind, head, d, .9f);
  // Comes after the face, so the near wing passes in front of the head.
  all.push_back({"wing", "body", {-5, 2}, {-36, -8, 39, 30}, [d](const Pen& pen) { wing(pen, -1, d.dark, d.skin); }});
  addBlows(all, 26, 26, d.glow);
  return all;
}

Pieces worm(const Kind& kind) {
  const Head& head = kind.head("snake");
  const Dress d = kind.dress(head.usual);
  const Rect part{-7, -5, 14, 19};
  const auto draw = [d](const Pen& pen) { neck(pen, d); };
  // A chain of joints: the neck starts at the middle of the top coil, 13 high, and the head hangs
  // from the nape. A turn carries over to what hangs from a piece, so -16, 14 and 14 add up to 12
  // at the nape.
  Pieces all{{"coil", "", {-4, 0}, {-30, -2, 48, 21}, [d](const Pen& pen) { coil(pen, d); }},
             {"neck", "", {-4, 13}, part, draw, -16},
             {"throat", "neck", {0, 7}, part, draw, 14},
             {"nape", "throat", {0, 7}, part, draw, 14}};
  addFace(all, "nape", {0, 9}, kind, head, d, 1, true);
  addBlows(all, 44, 20, d.glow);
  return all;
}

}  // namespace art
