#pragma once
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "tests/game_tables.h"
#include "tests/world/fight.h"

/// A fight between a boss of the packed game and a hero that stands still. `begin` starts each fight on a new map.
struct BossFight : Fight {
  const GameTables tables;

  static constexpr float kFrame = 1.f / 30;

  ~BossFight() override { end(); }
  void end() {
    field.clear();
    boss = nullptr, hero = nullptr;
  }
  void begin(unsigned kind, float heroX, float cameraHeight, bool isMain) {
    end();
    field.setGameLayer(QZGameLayer::createFlat(1600));
    field.getCurGameLayer()->setCameraPosition({800, cameraHeight}, 0);
    hero = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {heroX, 8});
    boss = QZEnemyFactory::sharedFactory()->createEnemy(kind, field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(boss, {800, 8}, isMain);
  }

  Ref<QZRoleObj> hero;
  Ref<QZEnemyObj> boss;
};
