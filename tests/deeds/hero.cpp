/*
 * Deeds that change the hero himself: his skills, spirit, artifact and name. None needs a
 * preparation, only sometimes items in the bag, and each action calls the manager concerned and
 * returns an empty string or the reason why it couldn't ask.
 */
#include "Classes/heroes/hero.h"

#include "Classes/account/player.h"
#include "Classes/account/store_manager.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/item_ids.h"
#include "tests/deeds/deed.h"

namespace {

constexpr int kSkill = 200;

const Deeds deeds = {
    {"a skill",
     {},
     nullptr,
     [](Node&) { return std::string(QZSkillManager::sharedManager()->learnSkill(kSkill) ? "" : "can't learn"); }},
    {"his skills again",
     {},
     nullptr,
     [](Node&) {
       auto* skills = QZSkillManager::sharedManager();
       // Clearing the skills is handed over as a callback together with its object and not called
       // here. `sent` tells whether the purchase was requested, not whether it has succeeded.
       const bool sent = QZStoreManager::sharedManager()->requestToPurchase(
           QZStoreManager::RESET_SKILLS, {skills, &QZSkillManager::clearInitiativeSkills}, SavedGame::SAVE_ROLE);
       return std::string(sent ? "" : "can't pay");
     }},
    {"poured spirit", {}, nullptr, [](Node&) { return QZKarmaManager::poulSpirit(); }},
    {"a fed artifact",
     {{508501, 5}},
     nullptr,
     [](Node&) {
       return QZArtifactManager::swallowSplit(QZPlayer::player()->getHero()->getRoleInfoDesc().getArtifact());
     }},
    {"another name",
     {{ID_ROLE_RENAME_ITEM_, 1}},
     nullptr,
     [](Node&) { return QZBagManager::sharedManager()->changeRoleName("白露"), std::string(); }},
};

}  // namespace
