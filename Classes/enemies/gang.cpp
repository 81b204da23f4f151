#include <sstream>

#include "Classes/account/player.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/app_config.h"
#include "Classes/world/objects/movable_spr.h"

// Creates the enemies of gangs. They are loaded before they appear.

static QZGameObj* createEnemy(const GangEnemies& who) {
  QZEnemyObj* enemy = QZEnemyFactory::sharedFactory()->createEnemy(static_cast<unsigned>(who.id));
  if (!enemy) return nullptr;
  enemy->setLevel(static_cast<unsigned>(who.level));
  enemy->getSprite(true);
  return enemy;
}

/// For developers: returns the id of the enemy that appears instead of this one, from the setting "foe" (GAME_FOE). 0:
/// none appears. A single id replaces the boss, and other enemies are left out. With several ids, separated by commas,
/// each gang has the next one.
static int wantedFoe(const std::string& setting, const GangEnemies& who) {
  std::vector<int> foes;
  std::istringstream list(setting);
  for (std::string foe; std::getline(list, foe, ',');) foes.push_back(std::atoi(foe.c_str()));
  if (foes.size() == 1) return who.isMain ? foes[0] : 0;
  static Weak<Scheduler> fight;  // each fight begins with the first id
  static size_t gangs;
  static int stillInGang;
  Scheduler* running = QZEnemyFactory::sharedFactory()->getScheduler();
  if (fight.get() != running) fight = running, gangs = 0, stillInGang = 0;
  if (stillInGang == 0) ++gangs, stillInGang = who.count;
  --stillInGang;
  return foes[(gangs - 1) % foes.size()];
}

static const GangMember enemies(300, 999, [](const GangEnemies& who) -> QZGameObj* {
  const std::string setting = appConfig().get("foe");
  if (setting.empty()) return createEnemy(who);
  GangEnemies wanted = who;
  wanted.id = wantedFoe(setting, who);
  if (!wanted.id) return nullptr;
  if (const Hero* hero = player().getHero()) wanted.level = hero->getLevel();
  return wanted.id >= 300 ? createEnemy(wanted) : GangMember::create(wanted);  // copies and pets
});
