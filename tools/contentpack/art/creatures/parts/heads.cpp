/*
 * Paints right-facing heads of animals, monsters and people as stacks of shapes, and keeps one
 * table that ties each name to its draw function, jaw, eyes, measures and colours. headCalled
 * searches that table. Apart from person, the draw functions here look up their own entry again
 * for the eyes, so an eye moves by editing the table, and a renamed entry needs the same name in
 * its draw function. Later shapes cover earlier ones: a far horn or ear comes before the skull, a
 * near one after it. x grows toward the face and y grows upward.
 */
#include "tools/contentpack/art/creatures/parts/heads.h"

#include <algorithm>
#include <stdexcept>

#include "tools/contentpack/art/creatures/parts/grave.h"
#include "tools/contentpack/art/creatures/parts/people.h"
#include "tools/contentpack/art/creatures/parts/rarities.h"

namespace art {
namespace {

// The dark far ear comes first and the near ear after the skull and muzzle, so the skull hides the
// root of one ear and the other stands in front. The jaw is a separate function so that it can
// move on its own.
void wolf(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-5, 8}, {-7, 19}, {1, 11}}, .8f), d.dark);
  fill(pen, pen.face({{-8, -4}, {-12, -6}, {-7, 3}, {-10, 4}, {-4, 10}, {6, 9}, {9, 0}, {0, -6}}, 1.4f), d.skin);
  fill(pen, pen.face({{3, 6}, {17, 2.4f}, {17.6f, -.6f}, {2, -2}}, 1.2f), d.skin);
  fill(pen, pen.face({{2, 1}, {17, .6f}, {17, -1.4f}, {1, -2.6f}}, .8f), d.pale);
  // The values are exact float literals, so the comparison with 15 is reliable: the front fang
  // gets 3.6 and those at 8 and 11 get 2.2. A gentle dress leaves out all three, and wolfJaw does
  // the same for its two.
  for (const float x : {8.f, 11.f, 15.f})
    if (!d.gentle) fang(pen, x, -1, x == 15 ? 3.6f : 2.2f);
  fill(pen, pen.face({{-2, 9}, {0, 20}, {6, 9}}, .8f), d.skin);
  pen.flat(pen.face({{.2f, 10}, {1, 16}, {4, 9.6f}}, .4f), 0xc98a94);
  pen.flat(pen.ellipse(17, 2, 2, 1.7f), 0x1d1a26);
  gaze(pen, d, headCalled("wolf").eyes, 0xffd83a, 0x7a1410);
}
// The upper edge at .8 to 1 lies above the lower edge of the muzzle at -1.4 to -2.6. This overlap
// keeps the mouth free of a gap while the jaw is not turned.
void wolfJaw(const Pen& pen, const Dress& d) {
  // Lower teeth take a negative length, upper teeth a positive one. They start at .4, just under
  // the jaw's upper edge, and come before the fill so that it covers their roots.
  for (const float x : {8.f, 5.f})
    if (!d.gentle) fang(pen, x, .4f, -2.4f);
  fill(pen, pen.face({{-2, 1}, {12, .8f}, {10, -2.4f}, {0, -3.4f}}, .8f), d.pale);
}

// The two horn calls enclose the skull in the drawing order, which gives the head its depth: the
// first horn disappears behind the skull and the second one grows out in front of it.
void bull(const Pen& pen, const Dress& d) {
  horn(pen, {7, 13}, {8, 26}, {22, 27}, 8);
  fill(pen, pen.face({{-8, 6}, {-19, 9}, {-18, 3}, {-8, 1}}, 1.4f), d.skin);
  fill(pen, pen.face({{-9, -4}, {-10, 9}, {-2, 17}, {9, 16}, {14, 7}, {10, -8}, {0, -10}}, 2.4f), d.skin);
  fill(pen, pen.ellipse(10, -6, 10, 7.4f), d.pale);
  pen.flat(pen.ellipse(14, -4, 1.7f, 2.2f) | pen.ellipse(7.4f, -4, 1.5f, 2), 0x5a2a1c);
  // disc and border work in drawing units, unlike the methods of the pen. The centre therefore
  // goes through pen.at, and the radius and the thickness are multiplied by pen.unit; without that
  // the ring would not scale with the head.
  pen.gold(border(disc(pen.at(11.4f, -10), 4.4f * pen.unit), 1.7f * pen.unit));
  horn(pen, {-2, 13}, {-8, 31}, {13, 33}, 9.5f);
  gaze(pen, d, headCalled("bull").eyes, 0xfff0e0, 0xa01410);
}

// The eyes sit on two bumps, one behind the skull and one in front of it. The bumps are at (-4,
// 11) and (7, 11) and the table has the eyes at (-3.4, 11.4) and (8, 11.4), so a bump and its eye
// must be moved together.
void frog(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(-4, 11, 4.6f, 5), d.skin);
  fill(pen, pen.ellipse(1, 5, 13, 8), d.skin);
  fill(pen, pen.ellipse(3, 2, 10.4f, 4.4f), d.pale);
  pen.flat(pen.stroke({{-6, 3.6f}, {2, 2.2f}, {13, 4.6f}}, 1.1f), mix(d.skin.dark, kShadow, .4f));
  fill(pen, pen.ellipse(7, 11, 4.8f, 5), d.skin);
  gaze(pen, d, headCalled("frog").eyes, 0xfff0a0);
}

// The layers run from back to front: mane, far horn, face, near horn, ear, eyes, mouth and teeth.
// The mouth must come before the teeth, which would otherwise vanish under it.
void demon(const Pen& pen, const Dress& d) {
  fill(pen,
       pen.face({{-12, 0}, {-22, 6}, {-15, 9}, {-22, 17}, {-13, 17}, {-14, 26}, {-4, 22}, {4, 27}, {8, 19}, {10, 4}},
                1.4f),
       d.hair);
  horn(pen, {-5, 16}, {-20, 24}, {-9, 39}, 9);
  fill(pen, pen.face({{-12, 1}, {-11, 14}, {-2, 20}, {9, 19}, {15, 10}, {14, -1}, {6, -6}, {-6, -5}}, 3), d.skin);
  horn(pen, {9, 16}, {23, 22}, {15, 37}, 8);
  fill(pen, pen.ellipse(-11, 6, 3.4f, 5), d.skin);
  // stare gets no dress, so d.gentle can't change these eyes. The same holds for the snake and the
  // bomb.
  stare(pen, headCalled("demon").eyes, 0xffe84a, 0xa01410);
  fill(pen, pen.ellipse(7, 5, 3.6f, 2.6f), d.pale);
  pen.flat(pen.face({{-3, 1.4f}, {14, 2}, {11, -4.4f}, {1, -4.6f}}, 1.4f), 0x4a0e16);
  // The two tusks rise from the lower jaw: from -3.6 a length of 7 ends at 3.4, above the mouth's
  // upper edge at 1.4 to 2, so they overlap the face. The short teeth between them hang from 1.6.
  fang(pen, 0, -3.6f, -7);
  fang(pen, 11, -3.4f, -7);
  for (const float x : {4.f, 7.f}) fang(pen, x, 1.6f, 2.4f);
}

void monkey(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(-9, 7, 3.6f, 4), d.skin);
  pen.flat(pen.ellipse(-8.6f, 7, 1.9f, 2.4f), d.pale.light);
  fill(pen, pen.ellipse(0, 8, 10, 9.4f), d.skin);
  // Both ellipses are joined before the fill, so the brow and the muzzle become one patch without
  // an edge where they overlap.
  fill(pen, pen.ellipse(4, 8.6f, 5.6f, 4.8f) | pen.ellipse(5.4f, 4, 6, 4.6f), d.pale);
  gaze(pen, d, headCalled("monkey").eyes);
  pen.flat(pen.stroke({{2.6f, 3}, {6, 2}, {10, 3.4f}}, .9f), 0x7c3a20);
  // The headband comes after the face so that it lies on top. The loose ends in the next step
  // begin at x = -8 to -9, inside the band's left end at -10, and so look tied to it.
  fill(pen, pen.face({{-10, 11}, {9.6f, 13.4f}, {9.8f, 16}, {-9.4f, 14.4f}}, .6f), d.trim);
  fill(pen, pen.face({{-8, 13}, {-17, 16}, {-15, 12}, {-18, 9}, {-9, 11}}, .6f), d.trim);
}

// The ears share one loop and lie behind the skull, since neither needs to stand in front of it.
void bear(const Pen& pen, const Dress& d) {
  for (const float x : {-8.6f, 7.4f}) fill(pen, pen.ellipse(x, 15, 4, 4), d.dark);
  fill(pen, pen.ellipse(0, 7, 12.6f, 10), d.skin);
  // Each patch turns around its own centre, so it tilts without moving; another pivot would shift
  // it away from its eye. The patches must come before gaze: they are at least 3 by 4, the eyes
  // only 1.8, and would cover them.
  pen.flat(turned(pen.ellipse(-1.6f, 7.4f, 3.4f, 4.2f), pen.at(-1.6f, 7.4f), 24), d.dark.dark);
  pen.flat(turned(pen.ellipse(7, 7.4f, 3, 4), pen.at(7, 7.4f), -20), d.dark.dark);
  gaze(pen, d, headCalled("bear").eyes, 0xffe24a);
  pen.flat(pen.ellipse(4.4f, 3.6f, 2, 1.4f), d.dark.dark);
  pen.flat(pen.face({{0, 1.6f}, {8.6f, 1.6f}, {6, -1.4f}, {2, -1.4f}}, .6f), 0x7a1a20);
  fang(pen, 1.8f, 1.6f, 2);
  fang(pen, 6.8f, 1.6f, 2);
}

// The fangs start at the mouth line and have a length of 5, so they reach down to about -4.6, past
// the chin. They stay even with a gentle dress.
void snake(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-8, -3}, {-11, 4}, {-4, 10}, {4, 8}, {16, 4}, {17, 0}, {4, -1}}, 1.8f), d.skin);
  pen.flat(pen.stroke({{3, .6f}, {16, .6f}}, 1), mix(d.skin.dark, kShadow, .4f));
  for (const float x : {10.f, 14.f}) fang(pen, x, .4f, 5);
  stare(pen, headCalled("snake").eyes, 0xffe24a, 0x8a1410);
  fill(pen, pen.face({{-9, 5}, {-16, 8}, {-9, 8.6f}, {-11, 13}, {-4, 9.4f}}, .6f), d.trim);
}
// The tongue belongs to the jaw, so both move together. It comes first so that the jaw covers its
// root at x = 6, while the fork at 15 to 19 sticks out past the jaw's tip at 11.
void snakeJaw(const Pen& pen, const Dress& d) {
  pen.flat(pen.stroke({{6, 0}, {15, -.6f}, {19, 1}}, 1) | pen.stroke({{15, -.6f}, {19, -2.4f}}, 1), 0xe0284a);
  fill(pen, pen.face({{-6, 1.4f}, {11, .6f}, {9, -2.6f}, {-3, -4}}, 1), d.pale);
}

void bird(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-4, 12}, {-13, 19}, {-9, 11}, {-16, 11}, {-8, 6}}, .8f), d.trim);
  fill(pen, pen.ellipse(0, 6, 9.6f, 9.4f), d.skin);
  fill(pen, pen.ellipse(4, 2.4f, 5.6f, 4.4f), d.pale);
  fill(pen, pen.face({{7, 9}, {19, 5}, {20, 1.4f}, {15, 2.6f}, {7, 2.4f}}, .8f), {0xffd04a, 0xc0741a});
  gaze(pen, d, headCalled("bird").eyes, 0xfff0a0, 0x7a1410);
}
// The beak has fixed colours here and in bird, so the dress is not used. A new beak colour has to
// be changed in both functions.
void birdJaw(const Pen& pen, const Dress&) {
  fill(pen, pen.face({{-2, 1}, {8, 1}, {6, -1.6f}, {-1, -2.6f}}, .6f), {0xf0b03a, 0xa05c12});
}

// Both ears and the mane lie behind the skull. The tusks come after the snout, since they grow out
// of its front.
void boar(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-4, 13}, {-12, 17}, {-9, 8}}, .8f) | pen.face({{2, 13}, {3, 20}, {8, 12}}, .8f), d.dark);
  fill(pen, pen.face({{-9, 9}, {-12, 13}, {-4, 16}, {-2, 19}, {3, 15}}, 1), d.hair);
  fill(pen, pen.ellipse(0, 6, 11.4f, 9.6f), d.skin);
  fill(pen, pen.ellipse(10, 3, 6, 5.4f), d.pale);
  pen.flat(pen.ellipse(12, 4, 1.2f, 1.8f) | pen.ellipse(8.6f, 4, 1.1f, 1.7f), kShadow);
  // Each tusk dips and then curves up. For x = 9 it runs from (9, -1) by way of (14, -3) to (15,
  // 6).
  for (const float x : {4.f, 9.f}) horn(pen, {x, -1}, {x + 5, -3}, {x + 6, 6}, 3.6f);
  gaze(pen, d, headCalled("boar").eyes, 0xfff0c0, 0xa01410);
}

void skull(const Pen& pen, const Dress& d) {
  fill(pen, pen.ellipse(0, 9, 10.4f, 9.4f) | pen.face({{-3, 5}, {10, 5}, {9, -1}, {0, -1}}, 1.4f), d.skin);
  // The loop runs over a vector inside the static table, so the reference from headCalled stays
  // valid for the whole loop. A copy returned by value could be gone before the first step.
  for (const auto& [x, y, size] : headCalled("skull").eyes) {
    // The socket is larger than the eye in the table: a size of 2.2 gives 2.75 by 2.97. It must
    // come first, or it would hide the glow and the bright point, which sit .4 further forward.
    pen.flat(pen.ellipse(x, y, size * 1.25f, size * 1.35f), kShadow);
    pen.drawing.glow(pen.ellipse(x + .4f, y, .8f, .8f), d.glow, 2.4f * pen.unit);
    pen.flat(pen.ellipse(x + .4f, y, 1, 1.1f), mix(d.glow, 0xffffff, .7f));
  }
  pen.flat(pen.face({{4, 5.4f}, {6, 5.4f}, {5.2f, 3}}, .2f), kShadow);
  for (const float x : {1.4f, 3.6f, 5.8f, 8.f}) pen.flat(pen.stroke({{x, 1.8f}, {x, -.6f}}, .5f), kShadow);
}
void skullJaw(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-3, 1.6f}, {7, 1.6f}, {5.4f, -2.4f}, {-1.6f, -2.4f}}, 1), d.skin);
}

// The face is only a shadow in the opening, followed by the trim along its edge, which hides the
// border between shadow and cloth. The eyes come last, since the shadow would swallow them.
void hood(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-11, -3}, {-12, 10}, {-7, 19}, {-12, 24}, {1, 21}, {9, 14}, {11, 4}, {8, -4}}, 2.4f), d.cloth);
  pen.flat(pen.ellipse(4, 7, 6.6f, 8), mix(d.cloth.dark, kShadow, .75f));
  fill(pen, pen.stroke({{-3, 18}, {6, 15}, {10.4f, 6}, {8, -2}}, 1.6f), d.trim);
  for (const auto& [x, y, size] : headCalled("hood").eyes) {
    pen.drawing.glow(pen.ellipse(x, y, size, size * .6f), d.glow, 3 * pen.unit);
    // Each eye is a slanted triangle. The eye {2, 8, 2} gives the corners (0, 9.4), (4, 8) and (2,
    // 6.6), with its high corner at the back.
    pen.flat(pen.face({{x - size, y + size * .7f}, {x + size, y}, {x, y - size * .7f}}, .3f),
             mix(d.glow, 0xffffff, .6f));
  }
}

void mummy(const Pen& pen, const Dress& d) {
  const Shape skull = pen.ellipse(0, 8, 10.6f, 11);
  fill(pen, skull, d.skin);
  // The bandages run from -12 to 12, wider than the skull's 10.6, and the intersection trims them
  // to its outline. The wide step from 3.4 to 13.4 leaves room for the dark slit at about 5.6 to
  // 11.4, where the eyes glow.
  for (const float y : {-1.f, 3.4f, 13.4f, 17.f})
    pen.flat(pen.stroke({{-12, y + 1.6f}, {0, y - 1}, {12, y + 1}}, .9f) & skull, d.skin.dark);
  pen.flat(pen.face({{-4, 11.4f}, {10.4f, 11}, {10.6f, 6}, {-3, 5.6f}}, 1.6f) & skull, kShadow);
  for (const auto& [x, y, size] : headCalled("mummy").eyes) {
    pen.drawing.glow(pen.ellipse(x, y, size, size * .8f), d.glow, 3.4f * pen.unit);
    pen.flat(pen.ellipse(x, y, size, size * .8f), mix(d.glow, 0xffffff, .7f));
  }
  fill(pen, pen.face({{-10.6f, 14}, {-15, 27}, {-6, 20}, {0, 30}, {5, 20}, {13, 26}, {10, 13.6f}}, .8f), d.trim);
  fill(pen, pen.ellipse(.4f, 18, 2.4f, 2.6f), {mix(d.glow, 0xffffff, .5f), d.glow});
}

// Both ears come from one outline shifted by x: for -6 the corners are (-10, 12), (-8, 25) and
// (-1, 13). They come before the skull, which covers their lower edges.
void fox(const Pen& pen, const Dress& d) {
  for (const float x : {-6.f, 5.f}) {
    fill(pen, pen.face({{x - 4, 12}, {x - 2, 25}, {x + 5, 13}}, .8f), d.skin);
    pen.flat(pen.face({{x - 1.6f, 13}, {x - .8f, 20}, {x + 2, 13}}, .4f), d.dark.dark);
  }
  fill(pen, pen.ellipse(0, 8, 11, 9) | pen.face({{4, 10}, {16, 4}, {4, 1}}, 1), d.skin);
  fill(pen, pen.face({{-8, 4}, {2, 6}, {15.6f, 4.4f}, {7, .4f}, {-4, -.6f}}, 1.4f), d.pale);
  pen.flat(pen.ellipse(15.6f, 4.6f, 1.6f, 1.3f), kShadow);
  gaze(pen, d, headCalled("fox").eyes, 0xfff0a0, 0x7a1410);
}

void cat(const Pen& pen, const Dress& d) {
  for (const float x : {-6.f, 5.f}) {
    fill(pen, pen.face({{x - 4, 12}, {x - 3, 21}, {x + 4, 14}}, .8f), d.skin);
    pen.flat(pen.face({{x - 2, 13}, {x - 1.8f, 17.6f}, {x + 1.4f, 14}}, .4f), 0xd98a94);
  }
  fill(pen, pen.ellipse(0, 8, 11, 8.6f), d.skin);
  fill(pen, pen.ellipse(5.4f, 4.4f, 4.6f, 3), d.pale);
  // The whiskers leave one point at (7.4, 4.6) and fan out to three heights at x = 15, beyond the
  // skull's edge at 11.
  for (const float y : {2.6f, 4.6f, 6.6f}) pen.flat(pen.stroke({{7.4f, 4.6f}, {15, y}}, .5f), d.pale.light);
  pen.flat(pen.ellipse(6.6f, 6, 1.2f, .9f), 0xd98a94);
  gaze(pen, d, headCalled("cat").eyes, 0xffd83a, kShadow);
}

void stoneHead(const Pen& pen, const Dress& d) {
  horn(pen, {-4, 11}, {-9, 15}, {-8, 20}, 6);
  horn(pen, {7, 11}, {13, 14}, {13, 20}, 6);
  fill(pen, pen.face({{-10, 2}, {-9, 11}, {-2, 15}, {8, 13}, {12, 6}, {10, 0}, {-6, -1}}, 1.6f), d.skin);
  fill(pen, pen.ellipse(-3, 14, 6, 2.6f), d.pale);
  // These eyes use fixed colours instead of d.glow, so a dress can't recolour them. The size in
  // the table sets only their width; the height stays 1.7.
  for (const auto& [x, y, size] : headCalled("stone").eyes) {
    pen.drawing.glow(pen.ellipse(x, y, 1.6f, 1.4f), Color(0xffb52e, .8f), 3 * pen.unit);
    pen.flat(pen.ellipse(x, y, size, 1.7f), 0xfff07a);
    pen.flat(pen.ellipse(x + .8f, y, .8f, 1.1f), 0x7a2410);
  }
  // The brows come after the eyes on purpose. Their inner ends at 8.8 are 1.6 thick and cut into
  // the top of the eyes at 7 + 1.7 = 8.7, which gives the angry look.
  pen.flat(pen.stroke({{-3, 10.6f}, {3, 8.8f}}, 1.6f) | pen.stroke({{6, 8.8f}, {11, 10.4f}}, 1.6f), 0x3a4248);
  pen.flat(pen.face({{0, 3.6f}, {10, 3.8f}, {8, 1}, {2, .8f}}, .6f), 0x2a2c30);
  fang(pen, 3, 1, -2);
  fang(pen, 7.4f, 1, -2);
}

// The ear lies behind the skull, and the far tusk behind the trunk. The skull then covers the root
// of the trunk, and the near tusk comes after all of them.
void elephant(const Pen& pen, const Dress& d) {
  fill(pen, pen.face({{-2, 17}, {-14, 20}, {-21, 10}, {-18, -4}, {-9, -7}, {-2, 2}}, 2.4f), d.skin);
  fill(pen, pen.face({{-5, 13}, {-13, 15}, {-17, 9}, {-14, 0}, {-9, -2}}, 2), d.pale);
  horn(pen, {7, 0}, {17, -12}, {28, -1}, 5);
  fill(pen, pen.stroke({{9, 8}, {15, 4}, {18, -2}, {18, -8}, {21, -12}, {26, -11}}, 6.2f), d.skin);
  // Only the first element names its type. That fixes the type of the list, and the other braces
  // convert to it; without it the loop would not compile.
  for (const auto& [x, y] : {Point{14, 1}, {15.6f, -3.4f}, {15.4f, -8}})
    pen.flat(pen.stroke({{x, y}, {x + 5.4f, y + .6f}}, .8f), mix(d.skin.dark, kShadow, .3f));
  fill(pen, pen.ellipse(2, 9, 11.4f, 11), d.skin);
  fill(pen, pen.face({{-4, 19}, {6, 20.4f}, {12, 15}, {7, 11}, {2, 14}}, 1), d.cloth);
  fill(pen, pen.stroke({{-5, 18}, {2, 13.4f}, {7, 10.4f}, {12.6f, 14.4f}}, 1.8f), d.trim);
  horn(pen, {3, -1}, {12, -14}, {24, -4}, 5.6f);
  gaze(pen, d, headCalled("elephant").eyes, 0xfff0c0, 0xa01410);
}

void flower(const Pen& pen, const Dress& d) {
  constexpr Point kMiddle{4, 6};
  // Nine steps of 40 degrees close the circle. Petal 2 sits at 80 degrees and is turned by 10
  // around its own centre. No petal reaches further than 12 + 7.4 = 19.4 from the middle, so x
  // stays within -15.4 and 23.4, which the room of -16 to 24 in the table must contain.
  for (int i = 0; i < 9; ++i) {
    const Point p = onCircle(kMiddle, 12, 40 * static_cast<float>(i));
    fill(pen, turned(pen.ellipse(p.x, p.y, 7.4f, 5), pen.at(p.x, p.y), 90 - 40 * static_cast<float>(i)), d.cloth);
  }
  fill(pen, pen.ellipse(kMiddle.x, kMiddle.y, 10.4f, 10.4f), d.trim);
  // A gentle flower gets translucent cheeks and a smile instead of the open mouth. Both faces
  // share the eyes below.
  if (d.gentle) {
    pen.flat(pen.ellipse(-2.4f, 5, 2.4f, 1.5f) | pen.ellipse(11, 5, 2.2f, 1.5f), Color(0xff6a7a, .55f));
    pen.flat(pen.stroke({{1, 4}, {2.6f, 1.8f}, {5.6f, 1.8f}, {7.4f, 4}}, 1.2f), 0x7a2a20);
  } else {
    pen.flat(pen.ellipse(5, 2, 7.4f, 5), 0x5a0e26);
    // The upper teeth are 3.4 apart and the lower ones sit near the middle of the gaps, at 1.6, 5
    // and 8.4, so that the two rows interlock.
    for (const float x : {0.f, 3.4f, 6.8f, 10.f}) fang(pen, x, 6, 3.4f);
    for (const float x : {1.6f, 5.f, 8.4f}) fang(pen, x, -2, -3);
  }
  gaze(pen, d, headCalled("flower").eyes, 0xfff0a0, 0x7a1410);
}

// The hair is a template argument because Head::draw is a plain function pointer and can't carry
// data. Each hairstyle thus becomes a function of its own with the right signature.
template <void (*kHair)(const Pen&, Coat)>
void person(const Pen& pen, const Dress& d) {
  const Look face{"", "", mix(d.hair.light, d.hair.dark, .7f), d.skin.light, Look::none, Look::staff, kShadow};
  // The face gets a pen moved to (0, 9.6) and shrunk to 95 percent, with the same drawing and
  // clip. The hair then goes on top with the original pen, so its coordinates count from the
  // origin of the head.
  drawHead({pen.drawing, pen.at(0, 9.6f), pen.unit * .95f, pen.clip}, face, 1.7f);
  kHair(pen, d.hair);
}

// Entries are positional and must follow the field order of Head and, for the colours, of Dress.
// The size evens out large heads: the bull's room is 53 high and .68 brings it to about 36, the
// demon's is 50 and .72 gives 36 as well.
const std::vector<Head>& heads() {
  constexpr Coat kRed{0xff6a4a, 0xa81e14}, kSkin{0xffdcb8, 0xe0a070}, kWhite{0xffffff, 0xc9ccd6},
      kBlack{0x5a5266, 0x1d1826};
  // One room serves all five people, as left, bottom, width and height: x from -19 to 19, y from
  // -14 to 28. It has to hold the official's flaps at 17 on both sides, the elder's forehead up to
  // 27 and his beard down to -12.6.
  const Rect kPerson{-19, -14, 38, 42};
  // person doesn't read these eyes, since drawHead paints the face. Changing them alone leaves the
  // picture as it is.
  const std::vector<Eye> kFace{{-1.7f, 8.3f, 1.6f}, {5.4f, 8.3f, 1.6f}};
  const Dress young{.skin = kSkin, .dark = kSkin, .pale = kSkin, .hair = kBlack};
  const Dress old{.skin = kSkin, .dark = kSkin, .pale = kSkin, .hair = kWhite};
  // Built on the first call and kept until the program ends, so references to entries stay valid.
  // The entries hold copies of the local values above. They store function pointers without
  // calling them; a draw function run in here would come back to this table before it is finished.
  static const std::vector<Head> all{
      {"tiger",
       tiger,
       tigerJaw,
       {{.4f, 8.4f, 2.2f}, {8.4f, 8.4f, 2}},
       {-19, -10, 35, 34},
       {0, -3},
       {-9, 4},
       .9f,
       {{0xffb04a, 0xc85a18}, {0xc87a34, 0x5a2a14}, {0xfffaf0, 0xd8c8b4}}},
      {"bomb",
       bombHead,
       nullptr,
       {{1, 12, 2.6f}, {9.4f, 12, 2.4f}},
       {-14, -5, 32, 43},
       {0, -3},
       {-9, 4},
       1,
       {{0x6a6a7a, 0x1c1a26}, {0x4a4a58, 0x14121c}, {0x9a9aa8, 0x4a4a56}}},
      {"peak",
       peak,
       nullptr,
       {{-.6f, 8, 2.2f}, {7.6f, 8, 2.2f}},
       {-20, -5, 39, 47},
       {0, -2},
       {-9, 4},
       1,
       {{0xa8aeb8, 0x4c5468}, {0x828a98, 0x3a4254}, {0xe0e4ea, 0x98a0b0}}},
      {"wolf",
       wolf,
       wolfJaw,
       {{5, 4.6f, 2.2f}},
       {-14, -8, 34, 30},
       {-1, -5},
       {0, 0},
       .95f,
       {{0x9aa6bd, 0x4a5470}, {0x6d7890, 0x343c54}, {0xf0f0ee, 0xb6bccb}}},
      {"bull",
       bull,
       nullptr,
       {{1, 6.6f, 3}, {9, 6.6f, 2.8f}},
       {-21, -17, 44, 53},
       {1, -9},
       {0, 0},
       .68f,
       {{0xb8704a, 0x5a2a1c}, {0x8a5038, 0x421e16}, {0xf0c09a, 0xb87a58}}},
      {"frog",
       frog,
       nullptr,
       {{-3.4f, 11.4f, 3.1f}, {8, 11.4f, 3.4f}},
       {-14, -5, 30, 27},
       {0, -1},
       {-8, 4},
       .9f,
       {{0x9fdc5a, 0x3f8a2c}, {0x74b845, 0x2c6a24}, {0xf6f2c0, 0xcfc98a}}},
      {"demon",
       demon,
       nullptr,
       {{.6f, 9.4f, 3.8f}, {10.4f, 9.4f, 3.6f}},
       {-25, -9, 47, 50},
       {1, -4},
       {-7, 4},
       .72f,
       {{0xf07a5a, 0x8c1e2a},
        {0xc0503e, 0x661622},
        {0xff9a70, 0xb83a34},
        {0xc8643c, 0x6a2418},
        {0xffd87a, 0xa8702a},
        {0x5a3a6a, 0x241430}}},
      {"monkey",
       monkey,
       nullptr,
       {{2, 8.6f, 2}, {7.4f, 8.6f, 2}},
       {-19, -2, 32, 22},
       {0, 0},
       {-8, 5},
       1,
       {{0xd39a52, 0x7c4a1c}, {0xa06c34, 0x5c3412}, {0xffe2bd, 0xe0a878}, {0x4fb8a8, 0x1d5c62}, kRed}},
      {"bear",
       bear,
       nullptr,
       {{-1, 7.6f, 1.8f}, {7, 7.6f, 1.8f}},
       {-15, -5, 30, 26},
       {0, -1},
       {-8, 5},
       .95f,
       {{0xffffff, 0xc8ccd8}, {0x4c4a5a, 0x1c1a26}, {0xffffff, 0xc8ccd8}}},
      {"snake",
       snake,
       snakeJaw,
       {{4, 5, 2.6f}},
       {-18, -6, 38, 21},
       {-3, -2},
       {-6, 1},
       1,
       {{0xa4e04e, 0x2f8a34}, {0x6fb83c, 0x236a2c}, {0xfbf4b0, 0xd0bc62}, {0xc8643c, 0x6a2418}, kRed}},
      {"bird",
       bird,
       birdJaw,
       {{4.4f, 8, 2.2f}},
       {-17, -4, 39, 25},
       {0, -2},
       {-7, 2},
       1,
       {{0x8ac4e8, 0x2a5a8c}, {0x5c94c0, 0x1e4268}, {0xfffaf0, 0xd8ccb8}}},
      {"boar",
       boar,
       nullptr,
       {{2, 8.4f, 2}, {8.6f, 8.6f, 1.8f}},
       {-14, -6, 34, 28},
       {0, -2},
       {-8, 4},
       .95f,
       {{0xb08a6a, 0x5a3c28}, {0x84644c, 0x40291c}, {0xf4b8a0, 0xb8705c}}},
      {"skull",
       skull,
       skullJaw,
       {{1.4f, 8.6f, 2.2f}, {7.4f, 8.6f, 2}},
       {-12, -3, 25, 23},
       {1, -2},
       {-7, 5},
       1,
       {kBone, {0xc8b890, 0x7a6a4c}, kBone}},
      {"ghoul",
       ghoul,
       ghoulJaw,
       {{1.6f, 9, 2.6f}, {9, 9.6f, 1.8f}},
       {-15, -8, 31, 30},
       {0, -3},
       {-8, 4},
       .95f,
       {{0xb4c48a, 0x56683e}, {0x869a66, 0x3c4c30}, {0xd8c8a0, 0x8a7450}}},
      {"hood",
       hood,
       nullptr,
       {{2, 8, 2}, {7, 8, 1.8f}},
       {-14, -6, 27, 32},
       {0, -2},
       {-8, 4},
       .95f,
       {{0x8a8a92, 0x3a3a44}, {0x5a5266, 0x1d1826}, {0xb8bcd0, 0x5c6078}, {0x8a6ab0, 0x35205c}}},
      {"mummy",
       mummy,
       nullptr,
       {{1.6f, 8.6f, 1.7f}, {7.4f, 8.6f, 1.6f}},
       {-16, -4, 31, 36},
       {0, -2},
       {-8, 4},
       .95f,
       {{0xf2e6c4, 0xa8926a}, {0xc4b48c, 0x7a6648}, {0xfff8e4, 0xd2bd90}}},
      {"fox",
       fox,
       nullptr,
       {{1, 9, 1.9f}, {7, 9, 1.8f}},
       {-13, -3, 32, 30},
       {0, 0},
       {-8, 5},
       .95f,
       {{0xffb45a, 0xe0641e}, {0x9a5028, 0x4a2418}, {0xfff8e6, 0xe8cfa8}}},
      {"cat",
       cat,
       nullptr,
       {{.6f, 9, 2.4f}, {8, 9, 2.2f}},
       {-13, -3, 30, 26},
       {0, 0},
       {-8, 5},
       .95f,
       {kBlack, {0x3a3444, 0x14101e}, {0x8a8098, 0x4a4258}}},
      {"stone",
       stoneHead,
       nullptr,
       {{.6f, 7, 2.2f}, {8, 7, 2.2f}},
       {-12, -3, 26, 24},
       {1, -1},
       {-8, 4},
       1,
       {{0xc2c9c4, 0x5f6a70}, {0x949ea0, 0x454e56}, {0xa8d45a, 0x4f8a34}}},
      {"elephant",
       elephant,
       nullptr,
       {{3, 9.4f, 2}, {9, 9.4f, 1.8f}},
       {-23, -17, 53, 40},
       {0, -2},
       {-7, 4},
       .95f,
       {{0xb8c0d0, 0x5c6480}, {0x8c94a8, 0x424a64}, {0xf0c8c8, 0xb88898}, kRed}},
      {"flower",
       flower,
       nullptr,
       {{0, 11, 2}, {8, 11, 2}},
       {-16, -14, 40, 40},
       {2, -8},
       {-3, 2},
       1,
       {{0x8ac85a, 0x2f7a34}, {0x5c9a44, 0x205a2c}, {0xd8f0a0, 0x8ab04a}, {0xff9ac0, 0xc0285a}}},
      {"sage", person<sageHair>, nullptr, kFace, kPerson, {0, 0}, {-7, 6}, 1, old},
      {"official", person<officialHair>, nullptr, kFace, kPerson, {0, 0}, {-7, 6}, 1, young},
      {"warrior", person<warriorHair>, nullptr, kFace, kPerson, {0, 0}, {-7, 6}, 1, young},
      {"maiden", person<maidenHair>, nullptr, kFace, kPerson, {0, 0}, {-7, 6}, 1, young},
      {"elder", person<elderHair>, nullptr, kFace, kPerson, {0, 0}, {-7, 6}, 1, old}};
  return all;
}

}  // namespace

// The search is linear and exact, and the first of two equal names would win. The draw functions
// call it while painting, so a name that doesn't match throws only when that head is drawn.
const Head& headCalled(const std::string& name) {
  // Comparing with a std::string compares the text, not the pointer in Head::name. Both calls of
  // heads() return the same vector, which the two iterators need.
  const auto at = std::find_if(heads().begin(), heads().end(), [&](const Head& head) { return head.name == name; });
  if (at == heads().end()) throw std::runtime_error("there is no head " + name);
  return *at;
}

}  // namespace art
