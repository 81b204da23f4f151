// The overhead of timers and events, compared with direct calls of the same functions.
#include <benchmark/benchmark.h>

#include <array>

#include "benchmarks/bars.h"
#include "engine/core/events.h"
#include "engine/core/make.h"
#include "engine/time/scheduler.h"

using namespace engine;

namespace {

// The called functions do almost nothing. A look-up by text or a copy in each call would take ten times as long.
constexpr double kMax = 8;
constexpr size_t kObserved = 1000;
const Bar kTimers{"10,000 timers against their calls", "Calls/timers", "Calls/bareTimers", kMax};
const Bar kLambdas{"10,000 timers of lambdas against their calls", "Calls/lambdas", "Calls/bareTimers", kMax};
const Bar kObservers{"1,000 observers against their calls", "Calls/observers", "Calls/bareObservers", kMax};

struct Listener : Object {
  bool init() { return true; }
  void tick(float seconds) { time += seconds; }
  void hear(Object*) { ++heard; }
  float time = 0;
  int heard = 0;
};

/// Returns the objects that all benchmarks here call, so that their positions in memory are the same for each.
const std::vector<Ref<Listener>>& listeners() {
  static const auto all = [] {
    std::vector<Ref<Listener>> made;
    for (int i = 0; i < 10000; ++i) made.emplace_back(make<Listener>());
    endFrame();
    return made;
  }();
  return all;
}

void timers(benchmark::State& state) {
  Ref<Scheduler> scheduler(make<Scheduler>());
  for (Listener* one : listeners()) scheduler->schedule(one, &Listener::tick);
  for (auto _ : state) scheduler->advance(1.f / 30);
}
BENCHMARK(timers)->Name("Calls/timers");

void lambdas(benchmark::State& state) {
  Ref<Scheduler> scheduler(make<Scheduler>());
  const std::array<float, 16> payload{1};
  for (Listener* one : listeners()) scheduler->schedule(one, [=](float seconds) { one->tick(seconds * payload[0]); });
  for (auto _ : state) scheduler->advance(1.f / 30);
}
BENCHMARK(lambdas)->Name("Calls/lambdas");

void bareTimers(benchmark::State& state) {
  void (Listener::*call)(float) = &Listener::tick;
  benchmark::DoNotOptimize(call);
  const auto& all = listeners();
  for (auto _ : state)
    for (Listener* one : all) (one->*call)(1.f / 30);
}
BENCHMARK(bareTimers)->Name("Calls/bareTimers");

void observers(benchmark::State& state) {
  for (size_t i = 0; i < kObserved; ++i) events().observe(listeners()[i].get(), "something happened", &Listener::hear);
  for (auto _ : state) events().post("something happened");
}
BENCHMARK(observers)->Name("Calls/observers");

void bareObservers(benchmark::State& state) {
  void (Listener::*call)(Object*) = &Listener::hear;
  benchmark::DoNotOptimize(call);
  const auto& all = listeners();
  for (auto _ : state)
    for (size_t i = 0; i < kObserved; ++i) (all[i]->*call)(nullptr);
}
BENCHMARK(bareObservers)->Name("Calls/bareObservers");

}  // namespace
