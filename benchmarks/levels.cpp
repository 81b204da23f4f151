// The speed of whole levels without drawing, and the memory that they leave behind.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <array>
#include <unordered_map>

#include "Classes/app/global_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "benchmarks/apart.h"
#include "benchmarks/bars.h"
#include "engine/draw/device.h"
#include "tests/battle/level_run.h"
#include "tests/folder.h"

namespace {

const Bar kLevels{"seconds for 50 seconds of the busiest sample fight", "Levels/play", "", .05};
const Bar kPictures{"pictures in memory after ten levels against one", "Levels/leave", "", 1.05};
const Bar kHeap{"other memory after ten levels against one", "Levels/leave", "", 1.05};

using Figures = std::array<double, 2>;

Figures play() {
  engine::Device::use(nullptr);
  double slowest = 0;
  for (const int level : {700001, 700002}) {
    const Folder folder;
    LevelRun run(level, folder.folder);
    QZRoleObj& hero = *run.getFight().getCurRole();
    const double start = ownSeconds();
    constexpr float kEnough = 100;
    while (run.getSeconds() < kEnough && run.fight()) hero.setHP(hero.getSumHPBase());  // keeps the hero alive
    slowest = std::max(slowest, 50 * (ownSeconds() - start) / run.getSeconds());
  }
  return {slowest, 0};
}

void playApart(benchmark::State& state) {
  for (auto _ : state) state.counters[kLevels.name] = runApart<Figures>({play})[0][0];
}
BENCHMARK(playApart)->Name("Levels/play")->Iterations(1)->Repetitions(1);

/// Draws nothing, but counts the memory of all textures.
class MemoryCounter final : public engine::Device {
 public:
  uint32_t newTexture(int width, int height, const uint8_t* pixels) override {
    const uint32_t id = Device::newTexture(width, height, pixels);
    bytes_ += sizes_[id] = 4.0 * width * height;
    return id;
  }
  void deleteTexture(uint32_t id) override { bytes_ -= std::exchange(sizes_[id], 0); }
  double getBytes() const { return bytes_; }

 private:
  std::unordered_map<uint32_t, double> sizes_;
  double bytes_ = 0;
};

/// Enters ten levels, with the world map in between. Returns the memory of textures and of the heap, each compared with
/// that after the first level.
Figures leave() {
  using G = QZGlobalManager;
  static MemoryCounter memory;  // static, since some textures are deleted when the program ends
  engine::Device::use(&memory);
  const Folder folder;
  LevelRun run(700001, folder.folder);
  double pictures = 0, heap = 0, used = 0;
  for (int visit = 0; visit < 10; ++visit) {
    if (visit > 0) {
      game().gotoPlayLevel(700001 + static_cast<unsigned>(visit) % 3);
      while (run.getGame().getState() != G::STATE_BATTLE) run.wait();
    }
    for (int frame = 0; frame < 300; ++frame) run.fight();
    game().setState(G::STATE_TO_WORLD_MAP);
    while (run.getGame().getState() != G::STATE_WORLD_MAP) run.wait();
    run.wait(3);
    used = static_cast<double>(mallinfo2().uordblks);
    if (visit == 0) pictures = memory.getBytes(), heap = used;
  }
  return {memory.getBytes() / pictures, used / heap};
}

void leaveApart(benchmark::State& state) {
  for (auto _ : state) {
    const auto [pictures, heap] = runApart<Figures>({leave})[0];
    state.counters[kPictures.name] = pictures;
    state.counters[kHeap.name] = heap;
  }
}
BENCHMARK(leaveApart)->Name("Levels/leave")->Iterations(1)->Repetitions(1);

}  // namespace
