/*
 * Composes backgrounds, the logo and a ribbon title from pictures. Each background first calls
 * prepare for its size and inheritance, then decorates a panel or a colour layer and places that
 * in itself. The logo and the ribbon title instead use a picture as the parent and attach the
 * decoration to it.
 */
#include "Classes/ui/frames/backgrounds.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

/// Sets a node's size, and lets its children inherit colour and opacity.
void prepare(Node& node, Size size) {
  node.setCascadeColorEnabled(true);
  node.setCascadeOpacityEnabled(true);
  node.setContentSize(size);
}

}  // namespace

bool QZBackgroundSpr::init() {
  const Size window = director().getWinSize();
  prepare(*this, window);
  // The panel is 19 larger than the window each way, so when centred it reaches 9.5 beyond every
  // side and its outermost strip is out of view.
  QZScale9Sprite* panel = patch("frm_board_bg_sec.png", {window.width + 19, window.height + 19});
  lay(*panel, corners("wnd_corner_common.png", 44, 37));
  lay(*this, {{panel, at(kCentre)}});
  return true;
}

bool QZWndBgSpr::init(Size size) {
  prepare(*this, size);
  QZScale9Sprite* panel = patch("wnd_common_bg.png", size);
  lay(*panel, corners("wnd_corner_common.png", 25, 25));
  lay(*this, {{panel, at(kCentre)}});
  return true;
}

bool QZGoldBackgroundSpr::init() {
  prepare(*this, director().getWinSize());
  QZSprite *glow = picture("frm_alchemy_bg_center.png"), *mirrored = picture("bg_flower.png");
  glow->setScale(1.15f);
  // 105 of 255 is about 41 percent, so the gold shows through the glow.
  glow->setOpacity(105);
  mirrored->setScaleX(-1);
  auto* gold = ColorLayer::create({245, 132, 8, 255});
  lay(*gold, {{glow, at(kCentre)},
              {picture("bg_flower.png"), at(kCentre, -170, 120)},
              {mirrored, at(kCentre, 170, 120)},
              {picture("jewl_left_top_corner.png"), at(kTopLeft).by(kTopLeft)},
              {picture("jewl_left_bottom_corner.png"), at(kBottomLeft).by(kBottomLeft)},
              {picture("jewl_right_top_corner.png"), at(kTopRight).by(kTopRight)},
              {picture("jewl_right_bottom_corner.png"), at(kBottomRight).by(kBottomRight)},
              {picture("btn_bg_right_corner_round.png"), at(kBottom).by(kTop)}});
  lay(*this, {{gold, at(0, 0)}});
  return true;
}

bool QZLogoSpr::init() {
  // Without the logo's picture, init fails before it creates the rays.
  if (!initWithSpriteFrameName("logo.png")) return false;
  QZSprite* shine = picture("round_shine.png");
  // 90 degrees in 30 seconds make a full turn in two minutes.
  shine->runAction(act::forever(act::rotateBy(30, 90)));
  // The order -1 draws the rays behind the logo, although they are its child.
  lay(*this, {{shine, at(kCentre), kNoTag, -1}});
  return true;
}

QZSprite* ui::betweenRibbons(std::string_view title) {
  QZSprite *words = picture(title), *right = picture("pk_coloured_ribbon.png");
  right->setFlipX(true);
  // The ribbons lie outside the title, 5 away from its ends. They are its children, so the
  // returned sprite has the size of the title alone.
  lay(*words, {{picture("pk_coloured_ribbon.png"), at(kLeft, -5).by(kRight)}, {right, at(kRight, 5).by(kLeft)}});
  return words;
}
