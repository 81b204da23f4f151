/*
 * Shows falling clouds between a coloured ground and a tinted layer of air while the next world
 * loads. `tintFromTo` and `setBackgroundColor` need the nodes that `init` creates, and the target
 * colour must be set before the entering transition ends. Then the tint and the target's loading
 * start together, while `update` moves the clouds.
 */
#include "Classes/app/scenes/world_transition_loading_scene.h"

#include "Classes/app/game_states.h"
#include "Classes/lib/random.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

const Creator<Scene> registration(GameStates::SCENE_WORLD_TRANSITION, QZWorldTransitionLoadingScene::create);

constexpr float kTintSeconds = 2;
constexpr Color kDaylight{236, 246, 255};

}  // namespace

void QZWorldTransitionLoadingScene::prepareResFiles() { preloadWindowFiles(); }

bool QZWorldTransitionLoadingScene::init() {
  if (!QZCommonScene::init()) return false;
  ground_ = ColorLayer::create(kDaylight);
  air_ = ColorLayer::create({kWhite, 130});
  lay(*this, {{ground_, at(0, 0)}});
  addClouds(10, .6f, 60, 170);
  // Added after the far clouds and before the nearer ones, so that the air tints only the far
  // layer and the ground.
  lay(*this, {{air_, at(0, 0)}, {GradientLayer::create({kWhite, 0}, {kWhite, 170}), at(0, 0)}});
  addClouds(7, 1.3f, 150, 220);
  addClouds(4, 2.6f, 330, 235);
  text_ = text("", {15, kWhite});
  text_->setOutline(TextOutline{{24, 60, 90}});
  lay(*this, {{text_, at(kBottom, 0, 34)}});
  scheduleUpdate();
  return true;
}

/// Adds one layer of clouds. Nearer clouds are larger and faster.
void QZWorldTransitionLoadingScene::addClouds(int count, float scale, float speed, uint8_t opacity) {
  const Size window = getContentSize();
  for (int i = 0; i < count; ++i) {
    QZSprite* cloud = QZSprite::create("interface/scenes/scene_world_map/world_map_common/world_map_cloud.png");
    cloud->setScale(scale * (.8f + .6f * qzChance()));
    cloud->setFlipX(i % 2);
    cloud->setOpacity(opacity);
    // Each cloud gets a column of its own, which spreads them over the width: with 10 clouds in a
    // width of 500, a chance of .5 puts cloud 3 at 175.
    const float x = window.width * (static_cast<float>(i) + qzChance()) / static_cast<float>(count);
    lay(*this, {{cloud, at(x, window.height * qzChance())}});
    clouds_.push_back({cloud, speed * (.8f + .4f * qzChance())});
  }
}

void QZWorldTransitionLoadingScene::update(float seconds) {
  for (const auto& [cloud, speed] : clouds_) {
    const float outside = cloud->getBoundingBox().size.height / 2;
    float y = cloud->getPosition().y - speed * seconds;
    // A cloud 80 high leaves at -40 and returns 40 above the upper edge, so it is out of sight
    // when it jumps.
    if (y < -outside) y = getContentSize().height + outside;
    cloud->setPositionY(y);
  }
}

void QZWorldTransitionLoadingScene::tintFromTo(Color from, Color to) {
  // Only the start colour is set here; the change to `to` waits until the scene is fully shown.
  air_->setColor(from);
  to_ = to;
}

void QZWorldTransitionLoadingScene::setBackgroundColor(Color color) { ground_->setColor(color); }

void QZWorldTransitionLoadingScene::onEnterTransitionFinished() {
  QZCommonScene::onEnterTransitionFinished();
  air_->runAction(act::tintTo(kTintSeconds, to_));
  if (target_) target_->startLoading();
}

void QZWorldTransitionLoadingScene::updateProgressValue(float progress) {
  text_->setString("正在穿越云海… " + std::to_string(static_cast<int>(progress)) + "%");
}
