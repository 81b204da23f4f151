// The speed of behaviour trees, which control pets and AI heroes ten times a second.
#include <benchmark/benchmark.h>

#include "Classes/ai/thinker.h"
#include "Classes/battle/battle_field.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "benchmarks/bars.h"

using namespace BehaviorTree;

namespace {

const Bar kThought{"microseconds for a decision that asks 100 questions", "Trees/thought", "", 3};

/// A fighter whose tree asks two questions for each of 50 skills, and never casts one.
struct Fighter : QZGameObj, Thinker {
  QZGameObj* getTargetOfHatred() const override { return rival; }
  Weak<QZGameObj> rival;
};

Branch answers() {
  Branches all;
  // The order matters: `all` stops at the first part that fails, so a rival out of reach ends the
  // branch after two questions, before the cast.
  for (unsigned skill = 1; skill <= 50; ++skill)
    all.push_back(BehaviorTree::all({no(casts(skill)), within(50), castSkill(static_cast<int>(skill))}));
  // When each branch fails, `any` goes through the whole list: 50 skills with 2 questions make the
  // 100 of the bar.
  return repeat(any(std::move(all)));
}

void thought(benchmark::State& state) {
  constexpr size_t kFighters = 50;
  BattleField field;
  field.setGameLayer(QZGameLayer::createFlat(1000));
  const Ref<QZEnemyData> data(new QZEnemyData);
  // Declared after the field, so they are released before it, while its scheduler and action
  // manager still exist.
  std::vector<Ref<Fighter>> fighters;
  for (size_t i = 0; i < kFighters; ++i) {
    fighters.emplace_back(make<Fighter>(data.get(), field.getFightScheduler(), field.getFightActionManager()));
    // From the second fighter on, the rival is 100 to 4900 away, beyond the 50 that the tree asks
    // for.
    fighters[i]->setPosition({static_cast<float>(i) * 100, 8});
    fighters[i]->rival = fighters.front();
    fighters[i]->setTree(answers());
  }
  // Taken after the setup, so that building the trees doesn't count.
  const double start = ownSeconds();
  for (auto _ : state)
    for (const auto& one : fighters) one->think(*one, .1f);
  const double thoughts = static_cast<double>(state.iterations()) * kFighters;
  // With 2000 iterations, 50 fighters make 100000 decisions, so 0.2 s would give 2 microseconds.
  state.counters[kThought.name] = 1e6 * (ownSeconds() - start) / thoughts;
  field.clear();
  endFrame();
}
BENCHMARK(thought)->Name("Trees/thought")->Iterations(2000)->Repetitions(5);

}  // namespace
