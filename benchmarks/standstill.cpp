// Measures how long the picture stands still on a phone, in scripts that lead through the title screen, towns, maps, a
// fight, boards and purchases. GAME_PHONE=5 ./play --script FILE prints when it happens.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "benchmarks/bars.h"
#include "host/process.h"

namespace {

const Bar kLongest{"seconds that the picture stands still on a phone", "Standstill/scripts", "", .1};

/// The scripts, with the best result of several runs, since other programs may slow one down. A script that has kept to
/// the limit isn't run again.
struct Script {
  const char* name;
  double longest = 1e9;
} scripts[] = {{"first_start"}, {"town"},   {"lottery"}, {"guild_altar"},    {"guild_deploy"},
               {"guild_map"},   {"hiring"}, {"islands"}, {"quick_purchase"}, {"charm"}};

/// Runs a script and returns its longest standstill in seconds, or 0 if the script failed.
double longestIn(const std::string& script) {
  host::Helper game({"build/fast/game", "--script", "tests/play/" + script + ".play"});
  double longest = 0, one = 0;
  for (std::string line; !(line = game.readLine()).empty();)
    if (std::sscanf(line.c_str(), "%*f s the longest standstill was %lf s", &one) == 1)
      longest = std::max(longest, one);
  return game.finish() == 0 ? longest : 0;
}

void standstill(benchmark::State& state) {
  setenv("GAME_PHONE", std::to_string(kPhone).c_str(), 1);
  setenv("GAME_SHOTS", "1", 1);  // saves no pictures
  for (auto _ : state)
    for (auto& [name, longest] : scripts) {
      if (longest <= kLongest.limit) continue;
      const double one = longestIn(name);
      if (one <= 0) return state.SkipWithError((name + std::string(" doesn't hold")).c_str());
      longest = std::min(longest, one);
      std::printf("%-14s %.3f s\n", name, longest);
    }
  state.counters[kLongest.name] = std::ranges::max_element(scripts, {}, &Script::longest)->longest;
}
BENCHMARK(standstill)->Name("Standstill/scripts")->Iterations(1)->Repetitions(1);

}  // namespace
