// Creatures on two legs: fighters, and people in long robes.
#include <cstdlib>

#include "tools/contentpack/art/creatures/parts/backs.h"
#include "tools/contentpack/art/creatures/parts/rarities.h"
#include "tools/contentpack/art/creatures/parts/tails.h"
#include "tools/contentpack/art/creatures/plans/plans.h"

namespace art {
namespace {

constexpr Coat kBoots{0x7a5240, 0x3a2218}, kShoes{0x5a5266, 0x1d1826};

// The origin is the hip. The boot is painted after the trousers and overlaps them from -3.4 to -5.
// Its sole is at -9, and fighter() hangs the legs at height 9, so the feet stand on the ground.
void leg(const Pen& pen, Coat trousers) {
  fill(pen, pen.face({{-4, 3}, {4, 3}, {3.4f, -5}, {-3, -5}}, 1.2f), trousers);
  fill(pen, pen.face({{-3.4f, -3.4f}, {3.6f, -3.4f}, {7, -7}, {6.6f, -9}, {-3.6f, -9}}, 1), kBoots);
}

// The arm hangs straight down from the shoulder at the origin. The hand is centred on (.6, -12),
// the same point that fighter() gives to addTool(); if one changes, the other must follow, or the
// weapon leaves the hand.
void fist(const Pen& pen, Coat sleeve, Coat skin, Coat band) {
  fill(pen, pen.stroke({{0, 0}, {.4f, -10}}, 4.6f), skin);
  fill(pen, pen.ellipse(0, -1, 4.4f, 4.8f), sleeve);
  fill(pen, pen.block(-3, -10, 6, 3, .8f), band);
  fill(pen, pen.ellipse(.6f, -12, 3.2f, 3.1f), skin);
}

void trunk(const Pen& pen, const Dress& d) {
  const Shape shape = pen.face({{-7, 16}, {7, 16}, {9.4f, 8}, {7.4f, -3}, {-7.4f, -3}, {-9.4f, 8}}, 2.2f);
  fill(pen, shape, d.cloth);
  // Intersecting with the trunk trims the lapel to its outline. The skirt in the next line isn't
  // trimmed, as it has to hang below the trunk, down to -7.
  fill(pen, pen.face({{-1, 17}, {8, 17}, {6.6f, 7}, {2, 5}}, 1) & shape, d.pale);
  fill(pen, pen.face({{-8, 1}, {9, 1}, {9, -6}, {5, -4}, {1, -7}, {-3, -4}, {-8.6f, -6}}, 1), darker(d.cloth));
  fill(pen, pen.stroke({{-7, 16}, {7, 3}}, 2.2f) & shape, d.trim);
  pen.gold(pen.block(-9, -.4f, 18, 3, .8f));
}

void sleeve(const Pen& pen, const Dress& d) {
  // The hand comes before the sleeve, whose wide end then covers the wrist.
  fill(pen, pen.ellipse(0, -11.4f, 2.6f, 2.6f), d.skin);
  fill(pen, pen.face({{-2.6f, 1.6f}, {2.6f, 1.6f}, {5.4f, -9.6f}, {-5, -11}}, 1.6f), d.cloth);
  fill(pen, pen.stroke({{-4.6f, -10.4f}, {5, -9.2f}}, 1.6f), d.trim);
}

void gown(const Pen& pen, const Dress& d) {
  const Shape robe = pen.face({{-5.6f, 15}, {5.6f, 15}, {8, 2}, {11.6f, -15}, {-11.6f, -15}, {-8, 2}}, 2);
  fill(pen, robe, d.cloth);
  // The block is far wider than the robe, and the intersection cuts it to fit. The hem so follows
  // the outline even if the robe is made wider.
  fill(pen, pen.block(-20, -15, 40, 2.6f, 0) & robe, d.trim);
  fill(pen, pen.face({{1.6f, 2}, {5, 2}, {7.4f, -15}, {1.4f, -15}}, .6f) & robe, d.trim);
  fill(pen, pen.stroke({{-3, 16}, {4.4f, 4}}, 2.2f) & robe, d.trim);
  fill(pen, pen.stroke({{6.4f, 15}, {2, 9}}, 2) & robe, d.trim);
  pen.gold(pen.block(-9, .6f, 18, 2.8f, .8f) & robe);
  fill(pen, pen.ellipse(3, 2, 1.9f, 1.9f), {0xa6ecc0, 0x2f8f5d});
}

}  // namespace

Pieces fighter(const Kind& kind) {
  // The angles of the arms are named because the arm and the tool in its hand must get the same
  // one.
  constexpr float kArm = -24, kFarArm = -36;
  const Head& head = kind.head("warrior");
  const Dress d = kind.dress(head.usual);
  const Rect arm{-6, -16, 13, 21}, foot{-6, -10, 14, 14};
  const auto farLeg = [d](const Pen& pen) { leg(pen, darker(darker(d.cloth))); };
  const auto nearLeg = [d](const Pen& pen) { leg(pen, darker(d.cloth)); };
  Pieces all;
  addBack(all, kind, d);
  // atoi() gives 0 for text without a number. A count of 9 thus makes a fan of nine tails, while a
  // bare word or a 1 falls through to the single tail below.
  const int tailCount = std::atoi(kind.word("tail").c_str());
  if (tailCount > 1)
    all.push_back({"tail", "body", {-5, 3}, {-38, -38, 60, 76}, [d, tailCount](const Pen& pen) {
                     fan(pen, d.skin, d.trim, tailCount, -45);
                   }});
  else if (kind.words.contains("tail"))
    all.push_back({"tail", "body", {-7, 1}, {-19, -7, 22, 20}, [d](const Pen& pen) { whip(pen, d.skin); }});
  if (kind.words.contains("wings"))
    for (const auto& [name, turn] : {std::pair{"far_wing", 34.f}, {"wing", 0.f}})
      all.push_back({name, "body", {-4, 12}, {-43, -44, 50, 90}, [d](const Pen& pen) { feathers(pen, d); }, turn});
  // Pieces are listed from back to front, so this arm comes before the legs and the body. A parent
  // may stand later in the list than its child, as the body does here.
  all.push_back({"far_arm",
                 "body",
                 {6, 13},
                 arm,
                 [d](const Pen& pen) { fist(pen, darker(d.cloth), d.dark, darker(d.trim)); },
                 kFarArm});
  addTool(all, kind, "off", "far_arm", {.6f, -12}, kFarArm, d);
  all.push_back({"far_leg", "", {4, 9}, foot, farLeg});
  all.push_back({"leg", "", {-4, 9}, foot, nearLeg});
  all.push_back({"body", "", {0, 10}, {-11, -8, 22, 26}, [d](const Pen& pen) { trunk(pen, d); }});
  addFace(all, "body", {0, 15}, kind, head, d);
  // This tool is added before its arm, so the fist closes over the grip. The one in the far hand
  // comes after its arm instead and lies on top of the fist.
  addTool(all, kind, "hand", "arm", {.6f, -12}, kArm, d);
  all.push_back({"arm", "body", {-7, 13}, arm, [d](const Pen& pen) { fist(pen, d.cloth, d.skin, d.trim); }, kArm});
  addBlows(all, 34, 22, d.glow);
  return all;
}

Pieces robe(const Kind& kind) {
  const Head& head = kind.head("sage");
  const Dress d = kind.dress(head.usual);
  // The word scales both arms together: .5 gives -25 and -31 degrees, and 0 lets them hang
  // straight down. stof() throws if the word doesn't begin with a number.
  const float spread = std::stof(kind.word("arms", "1")), farArm = -50 * spread, nearArm = -62 * spread;
  const Rect arm{-7, -15, 14, 18}, foot{-4, -4, 11, 7};
  const auto draw = [d](const Pen& pen) { sleeve(pen, d); };
  const auto shoe = [](const Pen& pen) {
    fill(pen, pen.face({{-3, 2}, {3, 2}, {6, -1}, {5, -3}, {-3, -3}}, 1), kShoes);
  };
  Pieces all;
  addBack(all, kind, d);
  // The shoes come before the gown, which hides their upper part: its hem ends at 17 - 15 = 2,
  // while the shoes reach from 0 to 5.
  all.insert(all.end(), {{"far_arm", "body", {4, 13}, arm, draw, farArm},
                         {"far_leg", "", {3, 3}, foot, shoe},
                         {"leg", "", {-4, 3}, foot, shoe},
                         {"body", "", {0, 17}, {-13, -16, 26, 33}, [d](const Pen& pen) { gown(pen, d); }}});
  addFace(all, "body", {0, 15}, kind, head, d);
  addTool(all, kind, "hand", "arm", {0, -11.5f}, nearArm, d);
  all.push_back({"arm", "body", {-4, 13}, arm, draw, nearArm});
  addBlows(all, 32, 24, d.glow);
  return all;
}

}  // namespace art
