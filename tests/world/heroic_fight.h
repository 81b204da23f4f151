#pragma once
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "tests/game_tables.h"
#include "tests/world/fight.h"

/// A fight with one of the heroes, and the game's tables.
struct HeroicFight : Fight {
  const GameTables tables;

  explicit HeroicFight(int kind = 1, Point place = {300, 8}) {
    hero = createRoleByID(kind, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, place);
    run(.1f);
  }
  ~HeroicFight() override {
    field.clear();
    hero->cleanup();
    hero = nullptr;
    endFrame();
  }

  /// Creates a record from some columns of its row, and adds it to the tables.
  template <class T>
  static const T* enter(unsigned id, const char* row) {
    const Ref<T> data = record<T>(row, id);
    data->type = T::TABLE;
    gameData().addNewData(data);
    return data;
  }
  size_t count(GAME_ELEMENT_POOL_TYPE pool) {
    return field.getCurElementPoolCluster().getStagedPoolByType(pool).size();
  }

  Ref<QZRoleObj> hero;
};
