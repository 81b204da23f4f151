/*
 * Covers the way between two worlds with clouds that rush down and slowly change colour.
 * tintFromTo sets the first colour at once and keeps the second in to_. When the transition into
 * the scene ends, the tint and the loading start together, and updateProgressValue then rewrites
 * the text.
 */
#include "Classes/account/scenes/world_transition_loading_scene.h"

#include "Classes/account/scenes/title_view.h"
#include "Classes/app/game_states.h"
#include "Classes/app/registry.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

const Creator<Scene> entered(GameStates::SCENE_WORLD_TRANSITION, QZWorldTransitionLoadingScene::create);

constexpr float kTintSeconds = 2;

}  // namespace

void QZWorldTransitionLoadingScene::prepareResFiles() { preloadAndAddResFile(kTitleSheet); }

bool QZWorldTransitionLoadingScene::init() {
  if (!QZCommonScene::init()) return false;
  ground_ = ColorLayer::create({12, 20, 30, 255});
  clouds_ = Node::create();
  // Lets the colour of this node reach its sprites, so one tint colours all the clouds.
  clouds_->setCascadeColorEnabled(true);
  clouds_->setContentSize(getContentSize());
  text_ = text("", {14, kWhite});
  lay(*this, {{ground_, at(0, 0)}, {clouds_, at(0, 0)}, {text_, at(kBottom, 0, 40)}});
  for (int i = 0; i < 18; ++i) {  // they rush by
    QZSprite* cloud = picture("u_white_cloud_shading.png");
    // 7 and 5 share no factor with 18, so the remainders take every value from 0 to 17 once. The
    // clouds thus spread over the full width and height without looking like a row; cloud 1 starts
    // at 7/17 and 5/17.
    const float x = getContentSize().width * static_cast<float>(i * 7 % 18) / 17, height = getContentSize().height;
    const float seconds = .8f + .15f * static_cast<float>(i % 5), start = height * static_cast<float>(i * 5 % 18) / 17;
    cloud->setScale(2 + static_cast<float>(i % 4));
    // Falls to 60 below the window, then jumps to 60 above it in the same column.
    cloud->runAction(act::forever(act::sequence({act::moveTo(seconds, {x, -60}), act::place({x, height + 60})})));
    lay(*clouds_, {{cloud, at(x, start)}});
  }
  return true;
}

void QZWorldTransitionLoadingScene::tintFromTo(Color from, Color to) {
  clouds_->setColor(from);
  to_ = to;
}

void QZWorldTransitionLoadingScene::setBackgroundColor(Color color) { ground_->setColor(color); }

void QZWorldTransitionLoadingScene::onEnterTransitionFinished() {
  QZCommonScene::onEnterTransitionFinished();
  // to_ is read here, so a call of tintFromTo after this moment no longer changes where the tint
  // ends.
  clouds_->runAction(act::tintTo(kTintSeconds, to_));
  if (target_) target_->startLoading();
}

void QZWorldTransitionLoadingScene::updateProgressValue(float progress) {
  text_->setString("正在穿越云海… " + std::to_string(static_cast<int>(progress)) + "%");
}
