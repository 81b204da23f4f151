/*
 * Collects the registered entries, then runs their init or purge steps sorted by place. Steps with
 * an equal place have no fixed order.
 */
#include "Classes/lib/game_managers.h"

#include <algorithm>
#include <vector>

namespace {

// A local static is created by the first call, so registrations from other .cpp files work in
// whatever order they run.
std::vector<GameManager::Entry>& entries() {
  static std::vector<GameManager::Entry> all;
  return all;
}

template <class Choose>
void run(GameManager::Step GameManager::Entry::*step, Choose choose) {
  std::vector<GameManager::Step> steps;
  for (const auto& entry : entries())
    if ((entry.*step).act && choose(entry)) steps.push_back(entry.*step);
  std::sort(steps.begin(), steps.end(), [](auto& a, auto& b) { return a.place < b.place; });
  for (const auto& one : steps) one.act();
}

}  // namespace

GameManager::GameManager(const Entry& entry) { entries().push_back(entry); }

void GameManager::initAll() {
  run(&Entry::init, [](const Entry&) { return true; });
}

// With startUp, the newRole entries go first, then the startUp ones, and those marked end stay.
void GameManager::purgeAll(Until until) {
  // Purges the managers of the role first, since they may still use the others.
  for (const Until stage : {Until::newRole, Until::startUp, Until::end})
    if (stage <= until) run(&Entry::purge, [&](const Entry& entry) { return entry.until == stage; });
}
