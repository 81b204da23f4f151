/*
 * Draws the shared backdrop: a land picture that covers the window, three clouds and the health
 * notice.
 */
#include "Classes/account/scenes/title_view.h"

#include "Classes/lib/shell/gapp_helper.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

using namespace ui;

namespace {

constexpr Color kOnClouds{56, 78, 112};

/// Creates a cloud that crosses the window again and again.
Node* driftingCloud(float height, float scale, float seconds) {
  QZSprite* cloud = picture("u_white_cloud_shading.png");
  // The cloud's scaled width, used as the distance beyond both edges so that the jump back isn't
  // seen.
  const float width = director().getWinSize().width, outside = cloud->getContentSize().width * scale;
  cloud->setScale(scale);
  cloud->runAction(
      act::forever(act::sequence({act::moveTo(seconds, {width + outside, height}), act::place({-outside, height})})));
  return cloud;
}

}  // namespace

bool TitleView::init() {
  setContentSize(director().getWinSize());
  QZSprite* land = picture("login_bg.png");
  cover(*land);
  // Each cloud's height is given twice and must agree, or its first run would slope.
  lay(*this, {{land, at(kBottom).by(kBottom)},
              {driftingCloud(250, 1.6f, 70), at(60, 250)},
              {driftingCloud(205, 1, 110), at(330, 205)},
              {driftingCloud(170, 2.2f, 45), at(200, 170)},
              {text(QZGAPPHelper::getHealthyNoticeInTwoLines(), {9, kOnClouds}), at(kBottom, 0, 14)}});
  return true;
}
