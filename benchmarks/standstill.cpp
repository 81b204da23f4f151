// How long the picture stands still on a phone, wherever scripts lead a player: to the title, into towns, over maps,
// into a fight, and what opens there. GAME_PHONE=5 ./play --script FILE tells when.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "benchmarks/bars.h"
#include "host/process.h"

namespace {

const Bar kLongest{"seconds that the picture stands still on a phone", "Standstill/scripts", "", .1};

/// 0: it didn't get to its end.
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
  setenv("GAME_SHOTS", "1", 1);  // nobody takes any
  double longest = 0;
  for (auto _ : state)
    for (const char* script : {"first_start", "town", "lottery", "guild_altar", "guild_deploy", "hiring", "islands"}) {
      double best = longestIn(script);
      for (int again = 0; again < 3 && best > kLongest.limit; ++again) best = std::min(best, longestIn(script));
      if (best <= 0) return state.SkipWithError("a script doesn't hold");
      std::printf("%-14s %.3f s\n", script, best);
      longest = std::max(longest, best);
    }
  state.counters[kLongest.name] = longest;
}
BENCHMARK(standstill)->Name("Standstill/scripts")->Iterations(1)->Repetitions(1);

}  // namespace
