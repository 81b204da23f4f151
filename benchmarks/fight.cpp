// A crowded fight: who moves, who flies, who hits whom.
#include <benchmark/benchmark.h>

#include <chrono>

#include "Classes/data/bullet_data.h"
#include "Classes/data/game_obj_data.h"
#include "Classes/heroes/role_obj.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_field.h"
#include "benchmarks/bars.h"

namespace {

constexpr int kFighters = 200, kBullets = 400;
const Bar kFrame{"milliseconds for a frame of 200 fighters and 400 bullets", "Fight/crowded", "", 2};

/// Half of the bullets fly from left to right through the crowd, the others to the left.
void crowded(benchmark::State& state) {
  BattleField field;
  field.setGameLayer(QZGameLayer::createFlat(4000));
  const Ref<QZEnemyData> enemy(new QZEnemyData);
  enemy->base_hp = 1e6f;
  enemy->gravity_effect = -.6f;
  enemy->pace_len = 1;
  std::vector<Ref<QZGameObj>> crowd;
  for (int i = 0; i < kFighters; ++i) {
    auto* one = make<QZGameObj>(enemy.get(), field.getFightScheduler(), field.getFightActionManager());
    one->setGroupIndex(2);
    one->setGroupIndexOfTarget(i % 2 ? 1 : 2);
    field.placeEnemy(one, {100 + 15 * static_cast<float>(i), 8});
    crowd.emplace_back(one);
  }
  const Ref<QZBulletData> arrow(new QZBulletData);
  arrow->bulletType = QZBulletObj::INVISIBLE | QZBulletObj::HURTS;
  arrow->effectValue = 10;
  arrow->boudingCount = 1;
  arrow->boudings = {{-10, -10, 20, 20}};
  arrow->movingVec = {-.5f, 0};
  arrow->movingDuration = arrow->collisionDuration = kWithoutEnd;
  arrow->aniRepeatTimes = -1;
  for (int i = 0; i < kBullets; ++i) {
    auto* bullet = make<QZEnemyBulletProjectile>(arrow.get(), field.getFightScheduler(), field.getFightActionManager());
    bullet->setLauncher(crowd[static_cast<size_t>(i / 2)]);
    bullet->launch();
  }
  for (int frame = 0; frame < 30; ++frame) field.advance(1.f / 30);  // until the fight is on
  endFrame();
  using Clock = std::chrono::steady_clock;
  const auto start = Clock::now();
  for (auto _ : state) {
    const size_t turn = static_cast<size_t>(state.iterations()) % kFighters;
    crowd[turn]->moveToDestinationNaturally({2000, 8});
    field.advance(1.f / 30);
    endFrame();
  }
  const std::chrono::duration<double, std::milli> taken = Clock::now() - start;
  const auto& flying = field.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS);
  if (flying.size() != kBullets || crowd[20]->getHP() == enemy->base_hp) state.SkipWithError("nobody was hit");
  state.counters[kFrame.name] = taken.count() / static_cast<double>(state.iterations());
}
BENCHMARK(crowded)->Name("Fight/crowded");

}  // namespace
