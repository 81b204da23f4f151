#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/bullets/role_bullet.h"
#include "tests/world/fight.h"

namespace {

using BulletTest = Fight;

struct Lost {
  float time, hp;
};
/// A blow by somebody beside his target, and how much HP that has lost when.
struct Blow {
  const char* what;
  QZBulletObj* (*create)(const QZBulletData*, Scheduler*, ActionManager*);
  const char* row;
  std::vector<Lost> lost;
};
template <class T>
QZBulletObj* a(const QZBulletData* data, Scheduler* scheduler, ActionManager* actionManager) {
  return make<T>(data, scheduler, actionManager);
}
constexpr auto hero = a<QZRoleBulletClose>, enemy = a<QZEnemyBulletClose>;

const Blow kBlows[] = {
    {"one hit",
     hero,
     R"({"effectValue": 10, "collisionDuration": 1, "boudingCount": 1, "boudings": [-40, 0, 80, 40]})",
     {{0, 10}, {2, 10}}},
};

TEST_F(BulletTest, Blows) {
  for (const auto& [what, create, row, lost] : kBlows) {
    SCOPED_TRACE(what);
    const bool byHero = create == hero;
    const Ref<QZGameObj> striker(byHero ? friendAt({100, 8}) : foe({100, 8}));
    const Ref<QZGameObj> target(byHero ? foe({120, 8}) : friendAt({120, 8}));
    run(.1f);
    const auto record = Fight::record<QZBulletData>(row);
    const Ref<QZBulletObj> bullet(create(record, field.getFightScheduler(), field.getFightActionManager()));
    bullet->setLauncher(striker);
    bullet->launch();
    float time = 0;
    for (const auto& [at, hp] : lost) {
      run(at - time);
      time = at;
      EXPECT_EQ(100 - target->getHP(), hp) << "after " << at << " s";
    }
    field.getCurElementPoolCluster().releaseAllPools();
    striker->cleanup();
    target->cleanup();
  }
}

}  // namespace
