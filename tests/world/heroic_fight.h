#pragma once
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "engine/files/files.h"
#include "tests/world/fight.h"

/// A fight with the first hero, and the game's tables.
struct HeroicFight : Fight {
  HeroicFight() {
    files().setSearchPaths({"build/assets/images/hd"});
    EXPECT_TRUE(QZDataManager::sharedManager()->loadDataBases());
    hero = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {300, 8});
    run(.1f);
  }
  ~HeroicFight() override {
    field.clear();
    hero = nullptr;
    endFrame();
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }

  /// From a few columns of its row; the tables have it from now on.
  template <class T>
  static const T* enter(unsigned id, const char* row) {
    const Ref<T> data = record<T>(row, id);
    data->type = T::TABLE;
    QZDataManager::sharedManager()->addNewData(data);
    return data;
  }
  size_t count(GAME_ELEMENT_POOL_TYPE pool) {
    return field.getCurElementPoolCluster().getStagedPoolByType(pool).size();
  }

  Ref<QZRoleObj> hero;
};
