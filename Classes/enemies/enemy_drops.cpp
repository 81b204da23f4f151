#include "Classes/enemies/enemy_drops.h"

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/game_obj_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/hero.h"

namespace {

/// What the level being played gives for it, else what all give.
unsigned getContributedExp(const QZEnemyData& data) {
  const auto& exp = data.contributed_exp;
  const auto at = exp.find(static_cast<int>(QZGlobalManager::sharedManager()->getCurrentLevelId()));
  const auto usual = exp.find(0);
  return at != exp.end() ? at->second.raw() : usual != exp.end() ? usual->second.raw() : 0;
}

}  // namespace

void dropEnemyLoots(QZEnemyObj& enemy, Point) {
  if (Hero* hero = QZPlayer::player()->getHero())
    hero->increaseEXP(static_cast<int>(getContributedExp(*enemy.getEnemyData())) * hero->getExpMultiple());
}
