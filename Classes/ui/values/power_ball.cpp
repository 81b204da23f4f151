/*
 * Draws a ball that fills up by moving a tall block of colour upwards inside a stencil. A wavy
 * surface marks the level and is scaled to the width of the ball there. `initWithColorStr` builds
 * the nodes, `updateSpiritPowerBall` places them for each new value, and `onEnter` runs the waves.
 */
#include "Classes/ui/values/power_ball.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "Classes/ui/layout/layout.h"
#include "engine/draw/clipping_node.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

const std::map<std::string_view, ColorA> kLiquids{{"blue", {0, 16, 255}},
                                                  {"grey", {126, 111, 99}},
                                                  {"purple", {204, 51, 153}},
                                                  {"red", {204, 0, 0}},
                                                  {"yellow", {255, 204, 51}}};
constexpr float kBall = 81.5f;  // inner diameter of the glass
constexpr float kLiquid = 188;  // height of the liquid's picture
constexpr int kWaterFrames = 5;

}  // namespace

void QZPowerBall::loadLayerResources() { loadResources("interface/layers/layer_power_ball/layer_power_ball.plist"); }

bool QZPowerBall::initWithColorStr(std::string_view colorName) {
  if (!init()) return false;
  setContentSize({70, 70});
  const std::string color(colorName);
  const auto known = kLiquids.find(color);
  liquid_ = ColorLayer::create(known != kLiquids.end() ? known->second : ColorA(kBlack), {kLiquid, kLiquid});
  surface_ = QZSprite::create(false);
  QZSprite* shape = picture("frm_spirit_pour_stencil.png");
  const Size size = shape->getContentSize();
  shape->setPosition(size.width / 2, size.height / 2);
  auto* inside = ClippingNode::create(shape);
  lay(*inside, {{liquid_, at(0, 0)}, {surface_, at(kBall / 2, 0)}});
  // Shifts the clipped group by half the stencil's size, so that the stencil's middle lies in the
  // centre of the ball.
  lay(*this,
      {{inside, at(kCentre, -size.width / 2, -size.height / 2)}, {picture("frm_spirit_pour_ball.png"), at(kCentre)}});
  updateSpiritPowerBall(0, 1);
  // An unknown colour gets no glow and no waves: `waves_` stays null, which `onEnter` checks.
  if (known == kLiquids.end()) return true;

  QZSprite* glow = picture("frm_spirit_pour_ball_grow_" + color + ".png");
  glow->setScale(2);
  lay(*this, {{glow, at(kCentre), kNoTag, 100}});
  std::vector<SpriteFrame*> waves;
  for (int i = 0; i < kWaterFrames; ++i)
    waves.push_back(spriteFrames().find("frm_spirit_pour_water_ani_" + color + "_" + std::to_string(i) + ".png"));
  waves_ = Animation::create(waves, .2f);
  return true;
}

/// Restarts the animations, since they stop when the node leaves the stage.
void QZPowerBall::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  surface_->stopAllActions();
  if (waves_) surface_->runAction(act::forever(act::animate(waves_)));
}

// A `max` of 0 or less counts as empty. Example: 25 of 100 gives a part of .25 and a level of
// 20.4; the liquid goes to 20.4 - 188 - 2 = -169.6, and the surface gets the scale 2 * sqrt(.25 *
// .75) = .87.
void QZPowerBall::updateSpiritPowerBall(float value, float max) {
  const float part = max > 0 ? std::clamp(value / max, 0.f, 1.f) : 0, level = part * kBall;
  liquid_->setVisible(part > 0);
  surface_->setVisible(part > 0 && part < 1);
  // A full ball puts the liquid at 0, where its height of 188 covers the whole 81.5 of the glass.
  liquid_->setPositionY(part < 1 ? level - kLiquid - 2 : 0);
  surface_->setPositionY(level);
  surface_->setScale(2 * std::sqrt(part * (1 - part)));  // the width of the ball at this height
}
