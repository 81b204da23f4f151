// Measures how hard the tower is. A casual player climbs nine floors with each of the five heroes, starting at several
// floors. A line has the time for a floor, the lost HP as a share of the hero's HP, and the number of defeats.
//   ./bench Tower
#include <benchmark/benchmark.h>

#include <functional>

#include "Classes/levels/tower/endless_spot_info.h"
#include "benchmarks/apart.h"
#include "benchmarks/bars.h"
#include "engine/draw/device.h"
#include "tests/battle/human_player.h"
#include "tests/folder.h"

namespace {

struct Climb {
  float seconds = 0, lost = 0;
  int floors = 0;
  bool fell = false;
};

Climb climb(int hero, int from) {
  constexpr int kTower = 700097, kFloors = 9;
  constexpr float kTooLong = 1200;
  engine::Device::use(nullptr);
  setenv("GAME_HERO", std::to_string(hero).c_str(), 1);
  setenv("GAME_FLOOR", std::to_string(from).c_str(), 1);
  const Folder folder;
  LevelRun run(kTower, folder.folder, hero);
  HumanPlayer player(run, HumanPlayer::kCasual);
  const auto climbed = [from] { return towerRun()->getCurFloorIndex() - from; };
  while (climbed() < kFloors && run.getSeconds() < kTooLong && player.fight()) continue;
  return {run.getSeconds(), player.getLostHP(), climbed(), player.hasFallen()};
}

/// The first floor, and the share of HP that a hero of level 62 should lose from there on.
constexpr struct {
  int floor;
  float least, most;
} kRows[] = {{1, 0, .4f}, {21, .5f, 1.5f}, {41, 1, 3}, {61, 1, 9}};

void climbAll() {
  constexpr int kHeroes = 5;
  constexpr float kLongestFloor = 60;
  std::vector<std::function<Climb()>> runs;
  for (const auto& row : kRows)
    for (int hero = 1; hero <= kHeroes; ++hero) runs.push_back([=] { return climb(hero, row.floor); });
  const std::vector<Climb> climbs = runApart(runs);
  for (size_t i = 0; i < std::size(kRows); ++i) {
    Climb sum;
    int fell = 0;
    for (size_t hero = 0; hero < kHeroes; ++hero) {
      const Climb& one = climbs[i * kHeroes + hero];
      sum.seconds += one.seconds, sum.lost += one.lost / kHeroes, sum.floors += one.floors, fell += one.fell;
    }
    const float floor = sum.seconds / static_cast<float>(std::max(1, sum.floors));
    const auto& [from, least, most] = kRows[i];
    std::printf("from floor %d  %3.0f s a floor, lost %.2f, fell %d/%d%s%s%s\n", from, floor, sum.lost, fell, kHeroes,
                sum.lost < least ? " too easy" : "", sum.lost > most ? " too hard" : "",
                floor > kLongestFloor ? " time" : "");
  }
}

BENCHMARK(once<climbAll>)->Name("Tower")->Iterations(1)->Repetitions(1);

}  // namespace
