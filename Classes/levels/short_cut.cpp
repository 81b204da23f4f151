#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/application.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "engine/stage/director.h"

namespace {

/// For who works on a level: the game signs in as a guest, makes a hero when there is none, and goes there by itself.
struct ShortCut : Object {
  ShortCut(int level, int hero) : level(level), hero(hero) {}

  void look(float) {
    const GameStates::GLOBAL_STATE state = QZGlobalManager::sharedManager()->getState();
    if (state != asked && goOn(state)) asked = state;
    if (state == GameStates::STATE_BATTLE) director().getScheduler()->cancelAll(this);
  }

  /// False when it has to wait.
  bool goOn(GameStates::GLOBAL_STATE state) const {
    QZLoginManager& login = *QZLoginManager::sharedManager();
    if (state == GameStates::STATE_LOGIN) {
      if (!login.getServer()) return false;
      login.signInAsGuest();
    } else if (state == GameStates::STATE_CREATE_ROLE) {
      const RoleInfo* last = login.getLastRole();
      last ? login.enterWithRole(last->rid) : login.createNewRole(hero, "小石头");
    } else if (state == GameStates::STATE_TOWN) {
      comeSoFar();
      QZLevelManager::sharedManager()->enterLevel(level, 1, ENTER_ANEW);
    }
    return true;
  }

  /// As if he had won all that the level asks for, and learned and grown meanwhile.
  void comeSoFar() const {
    constexpr unsigned kFirstLesson = 900000;
    const auto& data = *QZDataManager::sharedManager();
    const auto* wanted = data.getData<QZSubLevelData>(static_cast<unsigned>(level));
    const auto* place = wanted ? data.getData<QZLevelData>(wanted->level_id) : nullptr;
    for (; wanted && wanted->requirelv; wanted = data.getData<QZSubLevelData>(wanted->requirelv))
      QZLevelManager::sharedManager()->passSubLevel(static_cast<int>(wanted->requirelv.raw()), 1);
    if (QZLevelManager::sharedManager()->isSubLevelPassed(PassedLevel::kFirstId + 1))
      QZPlayer::player()->skipGuideSequence(kFirstLesson);
    Hero& hero = *QZPlayer::player()->getHero();
    if (place) hero.setLevel(std::max(hero.getLevel(), static_cast<int>(place->suggest_role_level)));
  }

  const int level, hero;
  GameStates::GLOBAL_STATE asked = GameStates::STATE_NONE;
};

const bool entered = [] {
  GameApplication::goStraightToLevel = [](int level) {
    const char* hero = std::getenv("GAME_HERO");
    const Ref<ShortCut> way = fresh<ShortCut>(level, hero ? std::atoi(hero) : 1);
    director().getScheduler()->schedule(way.get(), &ShortCut::look, {.interval = .2f});
  };
  return true;
}();

}  // namespace
