#include "Classes/account/player.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/app_config.h"
#include "Classes/world/objects/movable_spr.h"

// Enemies come in gangs, and are ready before anybody sees them.

static QZGameObj* createEnemy(const GangEnemies& who) {
  QZEnemyObj* enemy = QZEnemyFactory::sharedFactory()->createEnemy(static_cast<unsigned>(who.id));
  if (!enemy) return nullptr;
  enemy->setLevel(static_cast<unsigned>(who.level));
  enemy->getSprite(true);
  return enemy;
}

/// For who makes fighters: this one comes in the boss's place, as strong as the hero, and nobody else.
static int wantedFoe() {
  const std::string foe = appConfig().get("foe");
  return foe.empty() ? 0 : std::atoi(foe.c_str());
}

static const GangMember enemies(300, 999, [](const GangEnemies& who) -> QZGameObj* {
  const int foe = wantedFoe();
  if (!foe) return createEnemy(who);
  if (!who.isMain) return nullptr;
  GangEnemies wanted = who;
  wanted.id = foe;
  if (const Hero* hero = QZPlayer::player()->getHero()) wanted.level = hero->getLevel();
  return foe >= 300 ? createEnemy(wanted) : GangMember::create(wanted);  // another room knows him
});
