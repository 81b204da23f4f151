#include "Classes/account/player.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/lib/app_config.h"
#include "Classes/world/objects/movable_spr.h"

// Enemies come in gangs, and are ready before anybody sees them.

/// For who makes enemies: this one comes in the boss's place, as strong as the hero, and nobody else.
static int wantedFoe() {
  const std::string foe = appConfig().get("foe");
  return foe.empty() ? 0 : std::atoi(foe.c_str());
}

static const GangMember enemies(300, 999, [](int id, int level, bool isMain) -> QZGameObj* {
  if (const int foe = wantedFoe()) {
    if (!isMain) return nullptr;
    id = foe;
    if (const Hero* hero = QZPlayer::player()->getHero()) level = hero->getLevel();
  }
  QZEnemyObj* enemy = QZEnemyFactory::sharedFactory()->createEnemy(static_cast<unsigned>(id));
  if (!enemy) return nullptr;
  enemy->setLevel(static_cast<unsigned>(level));
  enemy->getSprite(true);
  return enemy;
});
