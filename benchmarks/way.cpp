// One role from the first level to the last: it plays each level, and the newest again until it is ready for the next.
// It wears the best that it has found, and enhances it when it can pay. A line for each place says how far it got,
// against the hero that content/world/yardstick.json expects there.
//   ./bench Way
#include <benchmark/benchmark.h>

#include <filesystem>

#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/random.h"
#include "engine/draw/device.h"
#include "tests/battle/human_player.h"
#include "tests/folder.h"

namespace {

using G = QZGlobalManager;

/// Back to the map, and into the next one. How it ended.
bool play(LevelRun& run, int level) {
  static bool isThere = true;  // the run begins in the first one
  if (!std::exchange(isThere, false)) {
    G::sharedManager()->setState(G::STATE_TO_WORLD_MAP);
    while (run.getGame().getState() != G::STATE_WORLD_MAP) run.wait();
    G::sharedManager()->gotoPlayLevel(static_cast<unsigned>(level));
    while (run.getGame().getState() != G::STATE_BATTLE) run.wait();
  }
  for (const char* key : {"left", "right", "down", "jump", "attack"}) run.getGame().key(key, false);
  run.wait(1);
  const float start = run.getSeconds();
  HumanPlayer player(run, HumanPlayer::kPractised);
  constexpr float kTooLong = 300;
  while (player.fight() && run.getSeconds() - start < kTooLong) {
  }
  if (std::getenv("TELL"))
    std::fprintf(stderr, "runs %d: %.0f s, lost %.2f, %s, state %d\n", level, run.getSeconds() - start,
                 player.getLostHP(), player.hasFallen() ? "fell" : "won", run.getGame().getState());
  return !player.hasFallen() && run.getSeconds() - start < kTooLong;
}

void wearTheBest(const Hero& hero) {
  for (const auto& item : QZBagManager::Items(bag().getItems())) {
    auto* piece = dynamic_cast<QZEquipItem*>(item.get());
    if (!piece || piece->getEquipData()->equip_require_level > hero.getLevel()) continue;
    const int type = piece->getEquipData()->equip_type;
    const auto worth = [](const QZItem* one) {
      const auto value = [&](const char* key) { return one ? std::max(0.f, one->getAttribute(key)) : 0; };
      return value(STR) + 2 * value(DEF) + .2f * value(HP) + .1f * value(MP);
    };
    if (type <= 2 && worth(piece) > worth(bag().equipedItem(type))) bag().equipItem(piece, false);
  }
}

/// All that his manuals and materials allow.
void forge() {
  for (const auto& item : QZBagManager::Items(bag().getItems())) {
    const auto* manual = dynamic_cast<const QZForgeManualData*>(item->getData());
    if (!manual || bag().getSpirit() < manual->spirit_cost) continue;
    const std::pair<int, unsigned> sources[] = {{static_cast<int>(manual->source_id_1), manual->source_need_1},
                                                {static_cast<int>(manual->source_id_2), manual->source_need_2}};
    const auto has = [](const auto& source) {
      unsigned amount = 0;
      for (const auto& one : bag().allItemsByDataID(static_cast<unsigned>(source.first))) amount += one->getAmount();
      return amount >= source.second;
    };
    if (!std::all_of(std::begin(sources), std::end(sources), has)) continue;
    for (const auto& [id, amount] : sources) bag().removeItemFromBag(id, amount);
    bag().addSpirit(-static_cast<long long>(manual->spirit_cost));
    bag().addItemToBagForcely(createItemByID(static_cast<int>(manual->output_id)));
    bag().removeItemFromBag(item, 1);
  }
}

/// Up to five times, each with the best stone that he has.
void enhance() {
  constexpr int kEnough = 5;
  constexpr unsigned kFirstStone = 502122, kLastStone = 502129;
  for (const int type : {0, 1, 2})
    for (QZEquipItem* piece = bag().equipedItem(type); piece && getItemEnhanceLevel(piece) < kEnough;) {
      const long long price = getItemEnhanceSpiritCost(piece);
      unsigned best = kLastStone;
      while (best >= kFirstStone && !bag().anyItemByDataID(best)) --best;
      if (best < kFirstStone || bag().getSpirit() < price) break;
      const float chance = getStoneProbability(bag().anyItemByDataID(best), getItemEnhanceLevel(piece));
      bag().removeItemFromBag(static_cast<int>(best), 1);
      bag().addSpirit(-price);
      if (qzRandomInRangef(0, 100) < chance) _enhance_impl(piece, 1), bag().itemImproved(piece);
    }
}

void learn() {
  auto& skills = *QZSkillManager::sharedManager();
  for (const auto* all : {&skills.getInitiativeSkills(), &skills.getPassiveSkills()})
    for (const auto& skill : *all) skills.learnSkill(skill->getSkillID());
}

void goTheWay() {
  engine::Device::use(nullptr);
  const Folder folder;
  LevelRun run(700001, folder.folder);
  Hero& hero = run.getFight().getCurRole()->getHero();
  const auto* data = QZDataManager::sharedManager();
  int runs = 0, falls = 0;
  for (const auto* level = data->getData<QZSubLevelData>(700001); level;) {
    const auto* next = data->getData<QZSubLevelData>(level->nextlevelid);
    constexpr int kMostRuns = 8;
    for (int again = 0; again < kMostRuns; ++again, ++runs) {
      falls += !play(run, static_cast<int>(level->id));
      forge(), wearTheBest(hero), enhance(), learn();
      if (!next || hero.getLevel() >= static_cast<int>(next->required_role_level)) break;
    }
    if (!next || next->level_id != level->level_id) {
      std::fprintf(stderr, "%u  %3d runs, %2d falls: level %d, strength %.0f, defence %.0f, HP %.0f, %lld spirit\n",
                   level->level_id.raw(), runs, falls, hero.getLevel(), hero.getSumStr(), hero.getSumDef(),
                   hero.getSumHPBase(), static_cast<long long>(bag().getSpirit()));
      if (std::getenv("TELL"))
        for (const auto& item : bag().getItems())
          std::fprintf(stderr, "runs   has %u %s x%u\n", item->getData()->id.raw(), item->getItemData()->name.c_str(),
                       item->getAmount());
      if (std::getenv("TELL"))
        for (const int type : {0, 1, 2})
          if (const QZEquipItem* piece = bag().equipedItem(type))
            std::fprintf(stderr, "runs   wears %s +%d\n", piece->getEquipData()->name.c_str(),
                         getItemEnhanceLevel(piece));
    }
    level = next;
  }
}

void way(benchmark::State& state) {
  static bool gone = false;
  for (auto _ : state)
    if (!std::exchange(gone, true)) goTheWay();
}
BENCHMARK(way)->Name("Way/whole")->Iterations(1)->Repetitions(1);

}  // namespace
