/*
 * Builds the town in steps while the loading screen shows their progress. Pictures are loaded
 * first, then the ground with the player's hero, the other heroes and the menu, and finally the
 * boards that are kept ready. Later steps use what earlier ones have stored in the scene, above
 * all `town_`, so their order matters. If the ground or the hero can't be made, the step reports
 * the failure and returns false.
 */
#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/game_states.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/lib/failure.h"
#include "Classes/town/petals.h"
#include "Classes/town/town_scene.h"
#include "engine/stage/director.h"

// Builds the town behind the loading screen.

namespace {

// Registers the scene's creator during static initialization, before any state asks for it.
const Creator<Scene> entered(GameStates::SCENE_TOWN, QZTownScene::create);

constexpr unsigned kHomeTown = 100901;
// The values are consecutive, so petals (7001) are drawn over the town (7000) and the menu (7002)
// over both.
enum Z { TOWN = 7000, PETALS, POP_MENU };

/// Boards that are made along with the town, so that they open at once.
constexpr struct {
  // Lies between 77, the menu's step, and the final 100, and rises from entry to entry.
  float progress;
  BOARD_ENUM board;
} kKeptBoards[] = {{78, BOARD_BAG},     {79, BOARD_ARTIFACT}, {80, BOARD_GUILD}, {81, BOARD_ALCHEMY},
                   {82, BOARD_CHAT},    {83, BOARD_MAIL},     {84, BOARD_STORE}, {87, BOARD_MAGIC_WEAPONS},
                   {90, BOARD_ROLE},    {93, BOARD_SKILLS},   {96, BOARD_PETS},  {97, BOARD_GUILD_ENTRANCE},
                   {98, BOARD_OPTIONS}, {99, BOARD_RECHARGE}};

}  // namespace

std::vector<StepwiseScene::Step> QZTownScene::loadingSteps() {
  std::vector<Step> steps{{6, {"levels/map_objects"}},
                          {12, {"interface/window_com"}},
                          {20, {"interface/scenes/scene_town"}},
                          {21, {"interface/role_avatar"}},
                          {36, {"interface/components"}},
                          {39, {"interface/ui_texts"}},
                          {42, {"interface/layers/layer_guide"}},
                          {75, {}, [this] { return loadHomeTown(); }},
                          {76, {}, [this] { return invitePassersBy(); }},
                          {77, {}, [this] { return loadPopMenu(); }}};
  for (const auto& [progress, board] : kKeptBoards)
    if (BoardPlace::exists(board))
      steps.push_back({progress, {}, [this, kind = board] {
                         // `kind` is a copy, because the step runs long after the loop has ended.
                         boards_.keep(kind);
                         return true;
                       }});
  steps.push_back({100});
  return steps;
}

bool QZTownScene::loadHomeTown() {
  town_ = QZHomeTownLayer::createWithLevelData(QZDataManager::sharedManager()->getData<QZLevelData>(kHomeTown));
  role_ = createRole(QZPlayer::player()->getHero(), scheduler_, actionManager_);
  // Checked before anything is added to the scene, as all that follows uses both.
  if (!town_ || !role_) {
    reportFailure(AfterFailure::worldMap, "村庄加载失败,将返回大地图");
    return false;
  }
  town_->setCameraDelegate(this);
  town_->setTouchEnabled(true);
  addChild(town_, TOWN);
  addChild(Petals::create(), PETALS);

  role_->setDelegate(this);
  role_->addSpriteToTown(town_, {24, 60});
  role_->awake();
  role_->setGravityEffectEnabled(false);
  role_->setIsOnTerra(true);
  role_->setOrientation(1);
  role_->setStateInTown(QZRoleObj::IDLE);
  // Reads the name at each call, so the same function serves for the first display and after a
  // renaming.
  const auto showName = [this](Object*) {
    role_->getRoleSprite()->setRoleName(QZPlayer::player()->getCurrentRoleName());
  };
  showName(nullptr);
  events().observe(this, QZ_EVENT_ROLE_RENAME, showName);
  role_->getRoleSprite()->setRoleNameVisible(true);
  // Until this is set, `touchBegan` ignores taps, so the hero can't be sent off before it is fully
  // set up.
  town_->setRoleInTown(role_);
  return true;
}

bool QZTownScene::invitePassersBy() {
  // Dereferences `town_`, so `loadHomeTown` must have succeeded.
  passersBy_ = new PassersBy(*town_, scheduler_, actionManager_);
  passersBy_->invite(QZLoginManager::sharedManager()->getDummyRoleList());
  return true;
}

bool QZTownScene::loadPopMenu() {
  // Row ends go into `pictures` but not into `tags`, so `tags` has one entry per real button, in
  // the same order.
  std::vector<std::string> pictures;
  std::vector<int> tags;
  bool any = false;
  for (const MenuButton& button : menuButtons()) {
    if (!button.picture) {
      pictures.push_back(QZPopMenuLayer::END_OF_BTN_FILES_NAME);
    } else if ((!button.isOpen || button.isOpen()) && BoardPlace::exists(button.board)) {
      // A button is left out if its module is closed at this moment or its board doesn't exist.
      pictures.push_back(button.picture);
      tags.push_back(button.board);
      any = true;
    }
  }
  // A town without a menu is valid, so loading goes on and `popMenu_` stays null.
  if (!any) return true;
  popMenu_ = QZPopMenuLayer::createWithSpreadStyle(QZPopMenuLayer::POP_LEFT | QZPopMenuLayer::POP_DOWN, pictures,
                                                   "btn_pop_menu.png", this);
  const auto buttons = popMenu_->getAllButtons();
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->setTag(tags[i]);
    buttons[i]->getCore()->setTag(tags[i]);
  }
  const Size window = director().getWinSize();
  // The place scales with the window: in one of 960 by 640 the menu is at (902, 580).
  popMenu_->setPosition(window.width * 451 / 480, window.height * 290 / 320);
  popMenu_->enableMaskBack(true);
  addChild(popMenu_, POP_MENU);
  return true;
}
