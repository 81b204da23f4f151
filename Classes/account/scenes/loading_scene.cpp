/*
 * Shows a landscape, one random piece of advice and a progress bar while a place loads. init
 * builds an empty landscape node that getPresentation fills. onEnterTransitionFinished then tells
 * target_ to start, and updateProgressValue puts the progress on the bar.
 */
#include "Classes/account/scenes/loading_scene.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/account/scenes/loading_bar.h"
#include "Classes/app/game_states.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/layout.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

const Creator<Scene> entered(GameStates::SCENE_LOADING, QZLoadingScene::create);

constexpr int kPlaces = 100001;  // towns and maps
constexpr int kLandscapes = 8;
constexpr const char* kAdvice[] = {
    "连续点击攻击键，可以打出连招", "空中也能攻击，跳起来试试吧",       "强化装备能大幅提升战斗力",
    "出战的宠物会和你并肩作战",     "技能的冷却时间到了，图标就会亮起", "每天早上五点，日常任务会刷新",
};

}  // namespace

void QZLoadingScene::prepareResFiles() {
  preloadAndAddResFile("interface/scenes/scene_loading/scene_loading.plist");
  preloadWindowFiles();  // the phone may ring while he waits, and then the game saves
}

bool QZLoadingScene::init() {
  if (!QZCommonScene::init()) return false;
  landscape_ = Node::create();
  bar_ = LoadingBar::create();
  Label* advice = text(kAdvice[lrand48() % std::size(kAdvice)], {13, {255, 240, 200}});
  advice->setOutline(TextOutline{{40, 20, 8}});
  const float width = getContentSize().width;
  lay(*this, {{landscape_, at(kCentre)},
              {ColorLayer::create({20, 12, 6, 150}, {width, 74}), at(0, 0)},
              {advice, at(kBottom, 0, 22)},
              {bar_, at(kBottom, 0, 46)}});
  return true;
}

void QZLoadingScene::getPresentation(int place) {
  // kPlaces gets picture 8. Other places are spread over the pictures by remainder: 10 gives 10 %
  // 8 + 1 = 3, and 7 gives 8.
  const std::string number = std::to_string(place == kPlaces ? kLandscapes : place % kLandscapes + 1);
  auto* land = QZSprite::create("levels/level_static_bg/level_static_" + number + "_bg.png");
  const Size window = getContentSize(), size = land->getContentSize();
  // The larger ratio makes the picture cover the window without gaps. With a window of 480x320 and
  // a picture of 400x320 the scale is 1.2, and the extra height hangs over.
  land->setScale(std::max(window.width / size.width, window.height / size.height));
  // Drops the earlier picture, so a second call replaces it instead of stacking another.
  landscape_->removeAllChildren();
  landscape_->addChild(land);
}

void QZLoadingScene::onEnterTransitionFinished() {
  QZCommonScene::onEnterTransitionFinished();
  if (target_) target_->startLoading();
}

void QZLoadingScene::updateProgressValue(float progress) {
  bar_->setPercentage(progress);
  // The cast cuts off the fraction, so 99.9 still reads 99%.
  bar_->setText("正在前往… " + std::to_string(static_cast<int>(progress)) + "%");
}
