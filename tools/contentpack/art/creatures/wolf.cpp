/*
 * Builds a wolf from separately painted parts. wolf() puts them in a list whose entries give a
 * name, the name of the part it hangs on or an empty string, a place, a rectangle and a painter.
 * The painters draw around an origin of their own, so a part can be placed elsewhere without
 * touching its points.
 */
#include "tools/contentpack/art/creatures/kinds.h"

namespace art {
namespace {

constexpr Coat kFur{0x9aa6bd, 0x4a5470}, kDarkFur{0x6d7890, 0x343c54}, kPale{0xf0f0ee, 0xb6bccb};
constexpr Eye kEyes[] = {{5, 4.6f, 2.2f}};

void paw(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-3.6f, 4}, {3.8f, 4}, {2, -9}, {-1.6f, -9}}, 1.2f), coat);
  fill(pen, pen.egg(1.2f, -10.2f, 3.8f, 2.2f), coat);
}

void tail(const Pen& pen) {
  fill(pen, pen.face({{1, 2.6f}, {-7, 8}, {-16, 10}, {-11, 3}, {-12, 0}, {-5, -2}, {1, -2.6f}}, 1), kFur);
}

void body(const Pen& pen) {
  fill(pen, pen.egg(-4, 0, 14, 7) | pen.egg(7, 1.4f, 9, 8.8f), kFur);
  fill(pen, pen.egg(8, -4, 7, 4.4f) | pen.egg(-2, -5, 8, 2), kPale);
  fill(pen, pen.face({{-14, 4}, {-9, 10}, {-7, 6}, {-2, 12}, {1, 8}, {7, 15}, {12, 8}, {6, 4}, {-6, 3}}, .8f),
       kDarkFur);
}

void head(const Pen& pen) {
  fill(pen, pen.face({{-5, 8}, {-7, 19}, {1, 11}}, .8f), kDarkFur);
  fill(pen, pen.face({{-8, -4}, {-12, -6}, {-7, 3}, {-10, 4}, {-4, 10}, {6, 9}, {9, 0}, {0, -6}}, 1.4f), kFur);
  fill(pen, pen.face({{3, 6}, {17, 2.4f}, {17.6f, -.6f}, {2, -2}}, 1.2f), kFur);
  fill(pen, pen.face({{2, 1}, {17, .6f}, {17, -1.4f}, {1, -2.6f}}, .8f), kPale);
  // The exact comparison with 15 works because x comes from this list of whole numbers, which a
  // float holds exactly.
  for (const float x : {8.f, 11.f, 15.f}) fang(pen, x, -1, x == 15 ? 3.6f : 2.2f);
  fill(pen, pen.face({{-2, 9}, {0, 20}, {6, 9}}, .8f), kFur);
  pen.flat(pen.face({{.2f, 10}, {1, 16}, {4, 9.6f}}, .4f), 0xc98a94);
  pen.flat(pen.egg(17, 2, 2, 1.7f), 0x1d1a26);
  stare(pen, kEyes, 0xffd83a, 0x7a1410);
}

void jaw(const Pen& pen) {
  // The length is negative here and positive in head(), so the two rows of teeth run in opposite
  // directions.
  for (const float x : {8.f, 5.f}) fang(pen, x, .4f, -2.4f);
  fill(pen, pen.face({{-2, 1}, {12, .8f}, {10, -2.4f}, {0, -3.4f}}, .8f), kPale);
}

}  // namespace

Creature wolf() {
  const auto farPaw = [](const Pen& pen) { paw(pen, kDarkFur); };
  const auto nearPaw = [](const Pen& pen) { paw(pen, kFur); };
  // Encloses what paw() draws, which runs from -3.6 to 5 across and from -12.4 to 4 upwards,
  // within -6 to 7 and -13 to 6. Whoever moves a painter's points must check its rectangle too.
  const Rect kPaw{-6, -13, 13, 19};
  return {302,
          30,
          {{"tail", "body", {-15, 2}, {-18, -4, 21, 16}, tail},
           {"far_hind", "", {-8, 12.4f}, kPaw, farPaw},
           {"far_fore", "", {11, 12.4f}, kPaw, farPaw},
           {"hind", "", {-12, 12.4f}, kPaw, nearPaw},
           {"body", "", {0, 15}, {-20, -9, 38, 26}, body},
           {"fore", "", {6, 12.4f}, kPaw, nearPaw},
           {"jaw", "head", {5, -2}, {-4, -5, 18, 10}, jaw},
           {"head", "body", {13, 6}, {-14, -8, 34, 30}, head},
           winceOn("head", [](const Pen& pen) { wince(pen, kEyes, kFur); }),
           {"bite", "", {24, 18}, {-18, -22, 38, 44}, [](const Pen& pen) { slash(pen, 36, kRage); }, 0, true},
           glintOn("head", {1, 14})}};
}

}  // namespace art
