/*
 * Keeps the eggs hidden in each level and those that were broken but not yet saved. Server replies
 * feed analyseLevelEasterEggs, which fills levelEggs_. Breaking an egg takes it out of there, adds
 * its number to brokenEggs_ and flags the levels for saving; the save writes the numbers as
 * "eggdata" and then clears them.
 */
#include "Classes/levels/eggs/easter_egg_helper.h"

#include "Classes/account/role_data.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/json.h"
#include "Classes/net/common_fields.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "engine/core/log.h"

namespace {

const ReplyField hidden([](const Json::Value& reply) {
  if (reply.isMember("lveastereggs")) easterEggs().analyseLevelEasterEggs(reply["lveastereggs"]);
});
const RoleMember broken({.key = "eggdata",
                         .flag = SavedGame::SAVE_LEVELS,
                         .write = [] { return easterEggs().getLastBrokenEggsJson(); },
                         .saved = [] { easterEggs().clearLastBrokenEggs(); }});

}  // namespace

const std::vector<RequestType> QZLevelEasterEggHelper::kRequests;

void QZLevelEasterEggHelper::analyseLevelEasterEggs(const Json::Value& byLevel) {
  if (!byLevel.isObject()) return;
  for (const std::string& name : byLevel.getMemberNames()) {
    const int level = getIntValueFromJson(name, 0);
    // A value that isn't an array is replaced by null, over which the loop runs zero times.
    for (const Json::Value& json : byLevel[name].isArray() ? byLevel[name] : Json::Value()) {
      const Ref<QZLevelEasterEgg> egg = fresh<QZLevelEasterEgg>();
      Problems problems;
      QZLevelEasterEgg::fields().read(json, *egg, problems);
      for (const std::string& problem : problems) logError("an egg in level " + (name + problem));
      // The server may still list an egg whose breaking hasn't been saved, so broken ones are
      // skipped and don't reappear.
      if (problems.empty() && !brokenEggs_[level].contains(egg->getEggID())) levelEggs_[level][egg->getEggID()] = egg;
    }
  }
}

void QZLevelEasterEggHelper::markCurLevelEggBroken(int egg) {
  const auto* fight = QZGameSceneProtocol::running();
  markLevelEasterEggBroken(fight ? static_cast<int>(fight->getLevelId()) : 0, egg);
}

void QZLevelEasterEggHelper::markLevelEasterEggBroken(int level, int egg) {
  brokenEggs_[level].insert(egg);
  levelEggs_[level].erase(egg);
  savedGame().setSaveFlag(SavedGame::SAVE_LEVELS);
}

Json::Value QZLevelEasterEggHelper::getLastBrokenEggsJson() const {
  // The result looks like {"12": [3, 5]}. Levels with an empty set, which the lookup in
  // analyseLevelEasterEggs can create, add no key, and without broken eggs the result is null.
  Json::Value json;
  for (const auto& [level, eggs] : brokenEggs_)
    for (const int egg : eggs) json[std::to_string(level)].append(egg);
  return json;
}
