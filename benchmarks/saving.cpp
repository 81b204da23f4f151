// Measures how long a frame takes that saves and uploads the player's progress. That happens after each purchase,
// closed board and fight.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/item.h"
#include "benchmarks/bars.h"
#include "engine/files/disk.h"
#include "engine/files/files.h"
#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "server/game_server.h"
#include "tests/folder.h"

// Replaces the C library's function, to simulate a phone's slow disk.
extern "C" int fsync(int) {
  std::this_thread::sleep_for(std::chrono::milliseconds(30));
  return 0;
}

namespace {

const Bar kSaving{"milliseconds that saving 1,000 pieces of gear holds a phone up", "Saving/gear", "", 100};

void saveGear(benchmark::State& state) {
  constexpr int kPieces = 1000, kCoat = 511101;
  const Folder folder;
  server::GameServer server;
  unsetenv("GAME_DATA_KEY");  // the tables have a key of their own
  setenv("GAME_SERVER", server.getUrl().c_str(), 1);
  files().setWritablePath(folder.folder);
  if (!gameData().loadDataBases()) return state.SkipWithError("no content");
  Json::Value role;
  role["savedata"] = Json::objectValue;
  saves().analyzeAndApplyDataToGame(1, role);
  for (int i = 0; i < kPieces; ++i) bag().addItemToBagForcely(createItemByID(kCoat));
  double best = 1e9;
  for (auto _ : state)
    for (int time = 0; time < 10; ++time) {
      saves().setSaveFlag(SavedGame::SAVE_BAG);
      const auto start = std::chrono::steady_clock::now();
      saves().sendUserDataToServer({});
      best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
      disk().finish();
      for (int frame = 0; frame < 3; ++frame) director().runFrame(0);
    }
  state.counters[kSaving.name] = best * 1000 * kPhone;
  httpClient().close();
  QZGlobalManager::purgeSharedManager();
  QZSaveLoadManager::purgeSharedManager();
  QZDataManager::purgeSharedManager();
}
BENCHMARK(saveGear)->Name("Saving/gear")->Iterations(1);

}  // namespace
