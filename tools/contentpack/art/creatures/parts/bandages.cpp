/*
 * Draws strips of linen as light shapes with thin dark strokes for the folds, in three forms that
 * share no state.
 */
#include "tools/contentpack/art/creatures/parts/bandages.h"

namespace art {

void cocoon(const Pen& pen, const Dress& d) {
  // Centred on y 25 with a half-height of 25, the body stands exactly on y 0.
  const Shape body = pen.ellipse(0, 25, 14, 25);
  fill(pen, body, d.skin);
  for (int i = 0; i < 7; ++i) {
    // The bands climb from y 3 to 41.4. Their right ends drop by 3 and rise by 4 in turn, which
    // makes the winding uneven.
    const float y = 6.4f * static_cast<float>(i) + 3, lean = i % 2 ? 4.f : -3.f;
    pen.flat(pen.stroke({{-16, y}, {0, y + lean * .3f - 2}, {16, y + lean}}, 1.1f) & body, d.skin.dark);
  }
  fill(pen, pen.stroke({{-13, 17}, {-20, 11}, {-17, 4}}, 4), d.skin);
  pen.flat(pen.face({{-5, 35}, {9, 37}, {9, 31}, {-4, 30}}, 1.4f) & body, kShadow);
}

void strip(const Pen& pen, const Dress& d) {
  constexpr float kLength = 260, kFold = 13;
  fill(pen, pen.face({{-4, 0}, {4, 0}, {4, kLength}, {-4, kLength}}, 1), d.skin);
  // Folds start at y 5 and come every 13, which gives twenty; the last runs from 252 to 257,
  // inside the length of 260.
  for (float y = 5; y < kLength; y += kFold) pen.flat(pen.stroke({{-4, y}, {4, y + 5}}, 1.1f), d.skin.dark);
}

void trailingEnds(const Pen& pen, const Dress& d) {
  fill(pen, pen.stroke({{0, 6}, {-10, 9}, {-19, 4}, {-29, 8}, {-37, 3}}, 4.4f), d.dark);
  fill(pen, pen.stroke({{0, 1}, {-9, -3}, {-17, 1}, {-26, -5}, {-32, -3}}, 4.8f), d.skin);
  for (const float x : {-8.f, -15.f, -22.f}) pen.flat(pen.stroke({{x - 1, -4}, {x + 1, 2}}, .8f), d.skin.dark);
}

}  // namespace art
