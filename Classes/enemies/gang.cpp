#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/world/objects/movable_spr.h"

// Enemies come in gangs, and are ready before anybody sees them.

static const GangMember enemies(300, 999, [](int id, int level, bool) -> QZGameObj* {
  QZEnemyObj* enemy = QZEnemyFactory::sharedFactory()->createEnemy(static_cast<unsigned>(id));
  if (!enemy) return nullptr;
  enemy->setLevel(static_cast<unsigned>(level));
  enemy->getSprite(true);
  return enemy;
});
