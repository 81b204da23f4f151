// Pets that are only met as perfect foes, and that somebody could catch.
#include "tools/contentpack/checks/checks.h"

namespace contentpack {
namespace {

/// Those of the last stage are called by bosses; others may come with a level's gangs.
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

}  // namespace

void checkPets(const Tables& tables, Problems& problems) {
  const std::set<unsigned> foes = perfectFoes(tables);
  tables.forEachRow("pet", [&](const std::string& name, const Json::Value& pet) {
    if (pet["can_be_catched"].asBool() && foes.contains(pet["id"].asUInt()))
      problems.push_back(tables.problem("pet", name, "can_be_catched: it is perfect where one meets it"));
  });
}

}  // namespace contentpack
