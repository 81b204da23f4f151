// How fast whole levels can be played when nobody watches.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "Classes/heroes/body/role_obj.h"
#include "benchmarks/bars.h"
#include "engine/draw/device.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

const Bar kLevels{"seconds for 50 seconds of the busiest sample fight", "Levels/play", "", 1};

void play(benchmark::State& state) {
  engine::Device& screen = engine::Device::current();
  engine::Device::use(nullptr);
  double slowest = 0;
  for (auto _ : state)
    for (const int level : {700001, 700002}) {
      const Folder folder;
      LevelRun run(level, folder.folder);
      QZRoleObj& hero = *run.getFight().getCurRole();
      const double start = ownSeconds();
      while (run.fight()) hero.setHP(hero.getSumHPBase());  // he sees all that there is
      slowest = std::max(slowest, 50 * (ownSeconds() - start) / run.getSeconds());
    }
  engine::Device::use(&screen);
  state.counters[kLevels.name] = slowest;
}
BENCHMARK(play)->Name("Levels/play")->Iterations(1)->Repetitions(1);

}  // namespace
