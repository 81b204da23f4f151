/*
 * Fills the place of the town with a plain scene: the title view, the figure of the current role's
 * hero, and above it the role's name and level. The constant at the end ties SCENE_TOWN to this
 * class, so entering that state creates it. There is little to load, so the progress that it
 * reports to its delegate is simply counted up.
 */
#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/scenes/common_scene.h"
#include "Classes/account/scenes/title_view.h"
#include "Classes/app/game_states.h"
#include "Classes/app/registry.h"
#include "Classes/app/scene_roles.h"
#include "Classes/heroes/hero.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// Where the player's hero stands as long as there is no town: its scene enters itself under the same tag, and
/// this file goes.
class BareTownScene : public QZCommonScene, public QZLoadingTarget {
 public:
  static BareTownScene* create() { return make<BareTownScene>(); }

  bool init() override {
    if (!QZCommonScene::init()) return false;
    const QZLoginManager& login = *QZLoginManager::sharedManager();
    // The hero is read without a check, so the player's data must be loaded before this scene is
    // created.
    const std::string level = "Lv." + std::to_string(QZPlayer::player()->getHero()->getLevel());
    const auto label = [](const std::string& words, float size) {
      Label* label = text(words, {size, kWhite});
      label->setOutline(TextOutline{{40, 20, 8}});
      return label;
    };
    lay(*this, {{TitleView::create(), at(0, 0)},
                {picture("role_figure_" + std::to_string(login.getCurrentRoleDataID()) + ".png"), at(kCentre, 0, -20)},
                {label(login.getCurrentRoleName(), 18), at(kCentre, 0, 105)},
                {label(level, 14), at(kCentre, 0, 85)}});
    return true;
  }

  void startLoading() override { getScheduler()->schedule(this, &BareTownScene::load, Timing{}); }

 protected:
  void prepareResFiles() override {
    preloadAndAddResFile(kTitleSheet);
    preloadAndAddResFile("interface/scenes/scene_create_role/scene_create_role.plist");
    for (const char* common : {"components", "window_com", "ui_texts"})  // for windows and tips
      preloadAndAddResFile("interface/" + std::string(common) + "/" + common + ".plist");
  }

 private:
  // Each call adds 5, so the twentieth reaches 100. The schedule is cancelled in that same call,
  // so 100 is reported once.
  void load(float) {
    done_ += 5;
    if (done_ >= 100) getScheduler()->cancel(this, &BareTownScene::load);
    getProgressDelegate()->updateProgressValue(done_);
  }

  float done_ = 0;
};

const Creator<Scene> entered(GameStates::SCENE_TOWN, BareTownScene::create);

}  // namespace
