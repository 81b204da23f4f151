/*
 * Draws things from the grave: a stitched ghoul's head and its separate jaw, a long arm of bones,
 * a flame-like soul, a mound with reaching hands and a web. Depth comes from the order of the
 * fills, as later shapes cover earlier ones. Bone, skin and glow take their colours from the
 * Dress, so one drawing can serve differently coloured creatures.
 */
#include "tools/contentpack/art/creatures/parts/grave.h"

#include <array>

#include "tools/contentpack/art/creatures/parts/heads.h"

namespace art {

void ghoul(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(-10, 6, 3.6f, 5), d.dark);
  const Shape skull = pen.face({{-11, 0}, {-12, 11}, {-5, 19}, {6, 19}, {13, 12}, {13, 2}, {6, -5}, {-6, -5}}, 3.4f);
  fill(pen, skull, d.skin);
  fill(pen, pen.face({{-13, 20}, {-3, 21}, {-1, 12}, {-5, 7}, {-13, 9}}, 1) & skull, d.pale);
  pen.flat(pen.stroke({{-3, 20}, {-1, 12}, {-5, 7}, {-12, 8.6f}}, .9f) & skull, kShadow);
  for (const auto& [x, y] : {Point{-2, 17}, {-1.6f, 13}, {-4, 9}, {-8.4f, 8}})
    pen.flat(pen.stroke({{x - 2, y - .8f}, {x + 2, y + .8f}}, .8f) & skull, kShadow);
  // The eyes come from the shared head entry and not from a copy here, so sockets and glow follow
  // when that entry changes.
  for (const auto& [x, y, size] : headCalled("ghoul").eyes) {
    pen.flat(pen.ellipse(x, y, size + 1, size + .8f), mix(d.skin.dark, kShadow, .6f));
    pen.drawing.glow(pen.ellipse(x, y, size * .6f, size * .6f), d.glow, 3 * pen.unit);
    pen.flat(pen.ellipse(x, y, size * .7f, size * .7f), mix(d.glow, 0xffffff, .6f));
  }
  pen.flat(pen.face({{-2, 2}, {13, 2.6f}, {11, -3.4f}, {0, -3.6f}}, 1), 0x3a0e16);
  for (const float x : {1.f, 4.6f, 8.2f}) fang(pen, x, 2.2f, 2.6f);
}
void ghoulJaw(const Pen& pen, const Dress& d) {
  // The negative length turns these fangs upward, against the ones in ghoul(). The jaw is filled
  // after them and hides their roots.
  for (const float x : {-3.f, 7.f}) fang(pen, x, 0, -7);
  fill(pen, pen.face({{-7, 1.6f}, {10, 1.4f}, {8, -4}, {-4, -4.4f}}, 1.2f), d.skin);
}

void grasp(const Pen& pen, const Dress& d) {
  // Draws a shaft with two knobs at each end. The widths fall from 5 through 4.6 to 4.2 in the
  // calls below, so the arm narrows toward the hand.
  const auto bone = [&](float from, float to, float width) {
    const Shape ends = pen.ellipse(from, 1, width, width * .8f) | pen.ellipse(from, -1.6f, width, width * .8f) |
                       pen.ellipse(to, 1, width, width * .8f) | pen.ellipse(to, -1.6f, width, width * .8f);
    fill(pen, pen.stroke({{from, 0}, {to, 0}}, width * 1.1f) | ends, d.skin);
  };
  pen.drawing.glow(pen.stroke({{-84, 0}, {68, 0}}, 5), d.glow, 5 * pen.unit);
  bone(-84, -40, 5);
  bone(-34, 10, 4.6f);
  bone(16, 56, 4.2f);
  for (const auto& [bend, tip, far] : {std::array{12.f, 4.f, 76.f}, {6.f, 1.f, 86.f}, {-5.f, -4.f, 84.f}})
    fill(pen, pen.stroke({{60, 0}, {68, bend}, {far, tip}}, 3.8f), d.skin);
}

void soul(const Pen& pen, const Dress& d) {
  const Shape flame =
      pen.face({{-9, 20}, {-13, 32}, {-8, 44}, {-6, 38}, {-1, 56}, {3, 42}, {8, 50}, {12, 34}, {9, 20}, {0, 15}}, 2);
  Color light = d.skin.light;
  // Only this copy of the skin colour is made partly transparent, so that the glow and the
  // background show through the flame.
  light.a = .85f;
  pen.drawing.glow(flame, d.glow, 8 * pen.unit);
  pen.flat(flame, light);
  pen.flat(pen.face({{-6, 20}, {-8, 30}, {0, 42}, {8, 31}, {6, 20}, {0, 17}}, 2), Color(0xfffff0, .6f));
  for (const float x : {-3.4f, 4.f}) pen.flat(pen.ellipse(x, 29, 2.2f, 3), d.skin.dark);
  pen.flat(pen.ellipse(.4f, 22, 2.2f, 2.8f), d.skin.dark);
}

void mound(const Pen& pen, const Dress& d) {
  // The arms are filled before the earth, which then hides their lower ends and makes them seem to
  // rise out of it.
  for (const auto& [x, high, lean] : {std::array{-15.f, 19.f, -4.f}, {-3.f, 30.f, 2.f}, {12.f, 22.f, 5.f}}) {
    fill(pen, pen.stroke({{x, 2}, {x + lean * .4f, high * .6f}, {x + lean, high}}, 3.4f), d.pale);
    // The outer fingers end lower than the middle one. For the arm at x -3 the wrist is at (-1,
    // 30), the middle tip at (-1, 36) and the others at (-5, 34.4) and (3, 34.4).
    for (const float way : {-4.f, 0.f, 4.f})
      fill(pen, pen.stroke({{x + lean, high}, {x + lean + way, high + 6 - std::abs(way) * .4f}}, 1.8f), d.pale);
  }
  pen.drawing.glow(pen.ellipse(0, 4, 24, 7), d.glow, 6 * pen.unit);
  fill(pen, pen.face({{-30, 0}, {-22, 8}, {-11, 9}, {-4, 14}, {6, 10}, {15, 11}, {24, 6}, {30, 0}}, 2), d.skin);
  for (const auto& [x, y, size] : {Eye{-14, 5, 2.4f}, {4, 7, 3}, {17, 4, 2}})
    fill(pen, pen.ellipse(x, y, size, size), d.dark);
}

void web(const Pen& pen, const Dress& d) {
  constexpr int kThreads = 8;
  Shape threads = pen.ellipse(0, 0, 2, 2);
  for (int i = 0; i < kThreads; ++i) {
    const auto at = [i](float reach) { return onCircle({}, reach, 360.f / kThreads * static_cast<float>(i)); };
    // For the last thread this gives 360 degrees, the same direction as the first, which closes
    // the rings.
    const auto next = [i](float reach) { return onCircle({}, reach, 360.f / kThreads * static_cast<float>(i + 1)); };
    threads = threads | pen.stroke({{0, 0}, at(27)}, 1.2f);
    for (const float ring : {9.f, 16.f, 23.f}) {
      // The factor .45 instead of .5 pulls the middle of the thread inward so that it sags. On the
      // ring of 9 it lies about 7.5 from the centre, where a straight thread would pass at 8.3.
      const Point middle = (at(ring) + next(ring)) * .45f;
      threads = threads | pen.stroke({at(ring), middle, next(ring)}, 1);
    }
  }
  // The threads are joined into one shape first, so the glow is laid once and does not build up
  // where they cross.
  pen.drawing.glow(threads, d.glow, 3 * pen.unit);
  pen.flat(threads, d.skin.light);
}

}  // namespace art
