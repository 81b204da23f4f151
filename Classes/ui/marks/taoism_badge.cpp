/*
 * Maps a path number to a fixed table of pictures and colours, and shows the picture as the single
 * child of a badge. The table lookup works without a badge, and init and show share it.
 */
#include "Classes/ui/marks/taoism_badge.h"

#include <iterator>

#include "Classes/ui/layout/layout.h"

using namespace ui;

const TaoismLook& taoismLook(int path) {
  // The index is the path, so the order of the entries matters. The table is static because
  // callers get a reference into it.
  static constexpr TaoismLook kLooks[] = {{"", {60, 60, 60}, {1, 1, 1}},
                                          {"frm_karma_taoism_sky.png", {204, 202, 202}, {255, 254, 254}},
                                          {"frm_karma_taoism_magic.png", {161, 22, 174}, {243, 4, 246}},
                                          {"frm_karma_taoism_evil.png", {2, 147, 94}, {12, 226, 118}},
                                          {"frm_karma_taoism_animal.png", {147, 24, 47}, {254, 3, 3}},
                                          {"frm_karma_taoism_ghost.png", {4, 114, 2}, {26, 249, 3}},
                                          {"frm_karma_taoism_human.png", {107, 85, 10}, {250, 155, 5}},
                                          {"frm_karma_taoism_god.png", {144, 139, 9}, {252, 249, 8}},
                                          {"frm_karma_taoism_ethereal.png", {2, 120, 121}, {4, 245, 255}}};
  // With nine entries, 8 gives the last one, while -1, 0 and 9 all give entry 0.
  return kLooks[0 < path && path < std::ssize(kLooks) ? path : 0];
}

bool TaoismBadge::init(int path) {
  setCascadeOpacityEnabled(true);
  show(path);
  return true;
}

void TaoismBadge::show(int path) {
  constexpr float kScale = .8f;
  // Comes before the early return, so that changing to a path without a picture also removes the
  // old sign.
  removeAllChildren();
  const TaoismLook& look = taoismLook(path);
  if (!*look.sign) return;
  QZSprite* sign = picture(look.sign);
  sign->setScale(kScale);
  lay(*this, {{sign, at(0, 0)}});
}
