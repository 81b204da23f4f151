// Checks which pets can be caught: those that enemies drop, but no perfect ones.
#include "tools/contentpack/checks/checks.h"

namespace contentpack {
namespace {

/// Returns the enemies that may be perfect pets: pets of the last stage, which bosses summon, and everything in the
/// gangs of levels.
std::set<unsigned> perfectFoes(const Tables& tables) {
  constexpr int kLastStage = 4;
  std::set<unsigned> foes;
  for (const Json::Value& pet : tables["pet"])
    if (pet["stage"].asInt() == kLastStage) foes.insert(pet["id"].asUInt());
  tables.forEachRow("sublevel", [&](const std::string&, const Json::Value& level) {
    for (const Json::Value& section : level["sec"])
      for (const Json::Value& wave : section["wave"])
        for (const Json::Value& gang : wave) {
          foes.insert(gang["id"].asUInt());
          for (const Json::Value& drawn : gang["random_enemy_id_list"]) foes.insert(drawn.asUInt());
        }
  });
  return foes;
}

/// Returns the pets that enemies drop. `drop_info` also has other numbers, which do no harm here.
std::set<unsigned> leftByFoes(const Tables& tables) {
  std::set<unsigned> left;
  for (const Json::Value& enemy : tables["enemy"])
    for (const Json::Value& one : enemy["drop_info"])
      if (one.isUInt()) left.insert(one.asUInt());
  return left;
}

}  // namespace

void checkPets(const Tables& tables, Problems& problems) {
  const std::set<unsigned> foes = perfectFoes(tables), left = leftByFoes(tables);
  tables.forEachRow("pet", [&](const std::string& name, const Json::Value& pet) {
    const bool isCaught = pet["can_be_catched"].asBool();
    if (isCaught && foes.contains(pet["id"].asUInt()))
      problems.push_back(tables.problem("pet", name, "can_be_catched: it is perfect where one meets it"));
    if (!isCaught && left.contains(pet["id"].asUInt()))
      problems.push_back(tables.problem("pet", name, "can_be_catched: an enemy leaves it, but nobody gets it"));
  });
}

}  // namespace contentpack
