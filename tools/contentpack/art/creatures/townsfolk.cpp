/*
 * Builds the people of the town from one common figure. A table gives each person's colours, face,
 * hair and held object, and a template turns an entry into the functions that paint its pieces.
 * Hair and objects are ordinary drawing functions that the table points to, so a new person needs
 * an entry and perhaps two such functions, but no new body. The last entry is handled apart from
 * the others, since that figure also gets a portrait, a size and a lower pose.
 */
#include "tools/contentpack/art/creatures/kinds.h"

// Who lives in the town: all stand in long robes, and differ in dress, hair and what they hold.

namespace art {
namespace {

using Draw = void (*)(const Pen& pen);

// The entries are compile-time constants that serve as template arguments, so members must be
// things a constexpr object can hold. That is why the drawings are plain function pointers.
struct Person {
  unsigned number;
  Coat robe, trim;
  Look face;
  Draw hair, held;  ///< on top of the head; in the hand
};

constexpr Coat kWhite{0xffffff, 0xc9ccd6}, kBlack{0x5a5266, 0x1d1826}, kJade{0xa6ecc0, 0x2f8f5d};
constexpr Colour kEyes = kShadow;

// The length is how far the tip hangs below y = 0. The moustache is mirrored around x = 3, the
// middle of the slightly turned face: its ends lie at 8.4 and -2.4.
void beard(const Pen& pen, Coat coat, float length) {
  fill(pen, pen.face({{-3, 4.6f}, {8.6f, 4.6f}, {7, 0}, {3.4f, -length}, {0, -1}}, 1.2f), coat);
  for (const float side : {-1.f, 1.f}) fill(pen, pen.stroke({{3 + side, 5.4f}, {3 + side * 5.4f, 3.6f}}, 1.6f), coat);
}

void sageHair(const Pen& pen) {
  beard(pen, kWhite, 12);
  fill(pen, pen.egg(-1, 21.4f, 4, 3.6f), kWhite);
  pen.gold(pen.face({{-5.6f, 17.6f}, {-5, 21.6f}, {-1, 19.6f}, {3, 21.6f}, {3.6f, 17.6f}}, .4f));
}

void merchantHair(const Pen& pen) {
  beard(pen, kBlack, 7);
  // The wings start at x = 9, inside the hat's edge at 10, and are painted before it so that the
  // joint is hidden.
  for (const float side : {-1.f, 1.f})  // the wings of his hat
    fill(pen, pen.face({{side * 9, 16.6f}, {side * 17, 18.6f}, {side * 17, 15.4f}, {side * 9, 14.4f}}, 1), kBlack);
  fill(pen, pen.face({{-10, 12.6f}, {10, 12.6f}, {9, 19.4f}, {4, 21}, {2.6f, 25}, {-6.6f, 25}, {-8.6f, 19}}, 1.4f),
       kBlack);
  pen.gold(pen.block(-10, 12.4f, 20, 2.4f, .8f));
  pen.gold(pen.egg(1, 17, 2.2f, 2.2f));
}

void warriorHair(const Pen& pen) {
  fill(pen, pen.face({{-3, 20}, {-12, 24}, {-17, 12}, {-15, 3}, {-11, 10}, {-8, 17}}, 2), kBlack);
  fill(pen, pen.egg(-2, 20, 4, 3.4f), kBlack);
  pen.solid(pen.block(-5, 17.6f, 6.6f, 2.4f, .8f), 0xff7a5a, 0xa81e14);
}

void fairyHair(const Pen& pen) {
  for (const float side : {-1.f, 1.f}) {
    // Taking a narrow ellipse out of a wide one leaves an open loop of hair. Its centres are at
    // 4.4 and -6.4, because the shift of -1 applies to both sides.
    const Shape loop = pen.egg(side * 5.4f - 1, 21, 4, 5.4f) - pen.egg(side * 5.4f - 1, 21, 1.7f, 3);
    fill(pen, loop, kBlack);
    fill(pen, pen.stroke({{side * 9.4f, 8}, {side * 10, -1}}, 2.6f), kBlack);
  }
  // Five petals, 72 degrees apart, stand around one point, and the golden dot covers the place
  // where they meet.
  for (const float turn : {0.f, 72.f, 144.f, 216.f, 288.f}) {
    const Point petal = onCircle({-6.6f, 15.6f}, 2, turn);
    pen.solid(pen.egg(petal.x, petal.y, 1.7f, 1.7f), 0xffd0dc, 0xf07a9a);
  }
  pen.gold(pen.egg(-6.6f, 15.6f, 1.1f, 1.1f));
}

void elderHair(const Pen& pen) {
  constexpr Coat kBrow{0xfff0dc, 0xf2c49a};
  for (const float side : {-1.f, 1.f})
    fill(pen, pen.egg(1 + side * 11, 9, 3, 4.6f) | pen.egg(1 + side * 10, 13.6f, 3, 4), kWhite);
  // The block removes whatever lies below y = 12, so only the high bald forehead remains of the
  // big ellipse and the face stays free. The flat ellipse added at 13.4 forms the ridge of the
  // brow.
  fill(pen, (pen.egg(1, 17, 9, 10) - pen.block(-20, -10, 40, 22, 0)) | pen.egg(1, 13.4f, 8.4f, 1.8f), kBrow);
  for (const float y : {15.6f, 18.2f})
    pen.flat(pen.stroke({{-2.4f, y}, {1.4f, y + .7f}, {5, y}}, .6f), Colour(0xb8743c, .5f));
  pen.flat(pen.egg(-2, 22, 3.4f, 2), Colour(0xffffff, .5f));
  beard(pen, kWhite, 12.6f);
  for (const float x : {.6f, 3.4f, 5.6f})
    pen.flat(pen.stroke({{x, -1}, {2.6f + x * .2f, -8}}, .6f), Colour(0x9aa0b0, .55f));
  for (const float side : {-1.f, 1.f})  // they hang down beside his eyes
    fill(pen, pen.stroke({{1.8f + side * 1.8f, 11.6f}, {1.8f + side * 6, 12}, {1.8f + side * 9, 7}}, 1.7f), kWhite);
}

void whisk(const Pen& pen) {
  fill(pen, pen.stroke({{0, 3}, {2, -5}}, 1.6f), kLeather);
  fill(pen, pen.face({{1, 2}, {-2, 4}, {-9, -4}, {-11, -13}, {-5, -9}}, 1.4f), kWhite);
}

void ingot(const Pen& pen) {
  pen.drawing.glow(pen.egg(1, -1, 4, 2), Colour(0xfff3a0, .6f), 5 * pen.unit);
  pen.gold(pen.face({{-6, 2.6f}, {-3, -3.4f}, {5, -3.4f}, {8, 2.6f}, {4, 1}, {-2, 1}}, .8f) |
           pen.egg(1, 1.4f, 3.2f, 2.4f));
}

// The origin of a held object is the hand, so the pole reaches both below and above it. Its top,
// at 32.6 + 2.4 = 35, just fits the room that ends at 36 and is shared by all held objects.
void banner(const Pen& pen) {
  fill(pen, pen.stroke({{1, -20}, {1, 32}}, 1.8f), kLeather);
  pen.solid(pen.face({{2, 31}, {21, 28}, {18, 22}, {22, 15}, {2, 14}}, .8f), 0xb98af0, 0x5a2aa0);
  pen.gold(pen.face({{11, 25}, {14, 22}, {11, 19}, {8, 22}}, .4f));
  pen.gold(pen.egg(1, 32.6f, 1.9f, 2.4f));
}

void fan(const Pen& pen) {
  fill(pen, pen.stroke({{1, -4}, {1, 3}}, 1.4f), kLeather);
  pen.solid(pen.egg(1, 8, 5.6f, 5.6f), 0xfffaf0, 0xffd0dc);
  pen.flat(pen.stroke({{-2, 6}, {1, 9}, {4, 8}}, .8f), 0xf07a9a);
  fill(pen, pen.egg(1, 2.6f, 1, 1), kJade);
}

void crook(const Pen& pen) {
  fill(pen, pen.stroke({{1, -21}, {0, -8}, {1.6f, 4}}, 2.6f), kLeather);
  fill(pen, pen.egg(2, 6, 3.8f, 3.2f), kLeather);
  pen.flat(pen.stroke({{0, 5.4f}, {2.4f, 7.6f}, {4, 5.6f}, {2, 4.6f}}, .7f), Colour(0x2a1003, .4f));
  pen.solid(pen.egg(7, -1, 2.2f, 2.1f) | pen.egg(7, -5, 3.3f, 3.2f), 0xffd87a, 0xc8782a);
  // The cords come last, because they have to lie over the staff and the waist of the gourd.
  pen.solid(pen.stroke({{3, 4}, {7, 1}}, .8f) | pen.stroke({{5.4f, -2.6f}, {8.6f, -2.6f}}, 1), 0xff7a5a, 0xa81e14);
}

// The order counts: guider() takes entry 4, and townsfolk() takes 0 to 3 by their index. A new
// person should go at the end, and must be added to one of those functions to appear.
constexpr Person kPeople[] = {
    {600000,
     {0x9fd8e8, 0x2a6a8c},
     kWhite,
     {"", "blue", 0xe4e6ee, 0xffe2c4, Look::none, Look::staff, kEyes},
     sageHair,
     whisk},
    {600004,
     {0xff8a5a, 0xa8201a},
     {kGoldLight, kGoldDark},
     {"", "red", 0x2a2230, 0xf2c49a, Look::none, Look::staff, kEyes},
     merchantHair,
     ingot},
    {600001,
     {0xb98af0, 0x4a2488},
     kSteel,
     {"", "purple", 0x2a2230, 0xffdcb8, Look::none, Look::staff, kEyes},
     warriorHair,
     banner},
    {600005,
     {0xffc4d4, 0xd85a86},
     kWhite,
     {"", "red", 0x3a2a3a, 0xfff0e4, Look::none, Look::staff, kEyes},
     fairyHair,
     fan},
    {900000,
     {0xf0c880, 0x9c6428},
     {0xff9a6a, 0xa83420},
     {"", "orange", 0xe4e6ee, 0xffe2c4, Look::none, Look::staff, kEyes},
     elderHair,
     crook},
};

// The person is a template argument, so each one gets static functions of its own that need no
// captured state. Binding the reference to an element of an array, rather than to a whole object,
// requires C++20.
template <const Person& person>
struct Parts {
  static void shoe(const Pen& pen) { fill(pen, pen.face({{-3, 2}, {3, 2}, {6, -1}, {5, -3}, {-3, -3}}, 1), kBlack); }
  static void body(const Pen& pen) {
    const Shape robe = pen.face({{-5.6f, 15}, {5.6f, 15}, {8, 2}, {11.6f, -15}, {-11.6f, -15}, {-8, 2}}, 2);
    fill(pen, robe, person.robe);
    fill(pen, pen.block(-20, -15, 40, 2.6f, 0) & robe, person.trim);
    fill(pen, pen.face({{1.6f, 2}, {5, 2}, {7.4f, -15}, {1.4f, -15}}, .6f) & robe, person.trim);
    fill(pen, pen.stroke({{-3, 16}, {4.4f, 4}}, 2.2f) & robe, person.trim);
    fill(pen, pen.stroke({{6.4f, 15}, {2, 9}}, 2) & robe, person.trim);
    pen.gold(pen.block(-9, .6f, 18, 2.8f, .8f) & robe);
    fill(pen, pen.egg(3, 2, 1.9f, 1.9f), kJade);
  }
  static void head(const Pen& pen) {
    // The head gets a pen moved up by 9.6 and scaled to .95, but the hair below uses the unchanged
    // pen. Coordinates in the hair functions are therefore those of the piece, not of the head.
    // The hair goes second, as beards and hats lie over the face.
    drawHead({pen.drawing, pen.at(0, 9.6f), pen.unit * .95f, pen.clip}, person.face, 1.7f);
    person.hair(pen);
  }
  static void arm(const Pen& pen) {
    // The colour comes from the face, so hand and head match without an entry of their own.
    pen.solid(pen.egg(0, -11.4f, 2.6f, 2.6f), lighter(person.face.skin), person.face.skin);
    fill(pen, pen.face({{-2.6f, 1.6f}, {2.6f, 1.6f}, {5.4f, -9.6f}, {-5, -11}}, 1.6f), person.robe);
    fill(pen, pen.stroke({{-4.6f, -10.4f}, {5, -9.2f}}, 1.6f), person.trim);
  }
  static void held(const Pen& pen) { person.held(pen); }

  static Creature whole() {
    // The held object is turned by 62 and its arm by -62, so the two cancel out and the object
    // stands upright. It is listed before the arm, whose sleeve then covers part of it.
    return {person.number,
            0,
            {{"far_arm", "body", {4, 13}, {-7, -15, 14, 18}, arm, -50},
             {"far_leg", "", {3, 3}, {-4, -4, 11, 7}, shoe},
             {"leg", "", {-4, 3}, {-4, -4, 11, 7}, shoe},
             {"body", "", {0, 17}, {-13, -16, 26, 33}, body},
             {"head", "body", {0, 15}, {-19, -14, 38, 42}, head},
             {"held", "arm", {0, -11.5f}, {-16, -22, 40, 58}, Parts::held, 62},
             {"arm", "body", {-4, 13}, {-7, -15, 14, 18}, arm, -62}}};
  }
};

}  // namespace

/// The elder who explains the world.
Creature guider() {
  Creature elder = Parts<kPeople[4]>::whole();
  // Scaling all turns by the same factor keeps the staff upright: the arm goes to -34.1 and the
  // staff to 34.1. The far arm goes from -50 to -27.5, and pieces without a turn stay at 0.
  for (Piece& piece : elder.pieces) piece.turn *= .55f;  // lower arms, lest they hide his beard
  elder.portrait = "interface/layers/layer_guide/icon_guider";
  elder.size = 2.5f;
  return elder;
}

std::vector<Creature> townsfolk() {
  return {Parts<kPeople[0]>::whole(), Parts<kPeople[1]>::whole(), Parts<kPeople[2]>::whole(),
          Parts<kPeople[3]>::whole()};
}

}  // namespace art
