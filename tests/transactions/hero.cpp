/*
 * Covers what changes the hero: learning and resetting skills, pouring spirit, feeding an artifact
 * and taking another name. Most acts pass on a reason for failure, but the one for the name
 * returns an empty string regardless.
 */
#include "Classes/heroes/hero.h"

#include "Classes/account/player.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/store_manager.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kSkill = 200;

const Transactions transactions = {
    {"a skill",
     {},
     nullptr,
     [](Node&) { return std::string(QZSkillManager::sharedManager()->learnSkill(kSkill) ? "" : "can't learn"); }},
    {"a reset of the skills",
     {},
     nullptr,
     [](Node&) {
       auto* skills = QZSkillManager::sharedManager();
       // The reset isn't called here: the store receives it as a callback, together with the part
       // of the saved game concerned. The result tells only whether the purchase could be
       // requested.
       const bool sent = store().requestToPurchase(
           QZStoreManager::RESET_SKILLS, {skills, &QZSkillManager::clearInitiativeSkills}, SavedGame::SAVE_ROLE);
       return std::string(sent ? "" : "can't pay");
     }},
    {"poured spirit", {}, nullptr, [](Node&) { return QZKarmaManager::poulSpirit(); }},
    {"a fed artifact",
     {{508501, 5}},
     nullptr,
     [](Node&) { return QZArtifactManager::swallowSplit(player().getHero()->getRoleInfoDesc().getArtifact()); }},
    {"another name",
     {{ID_ROLE_RENAME_ITEM_, 1}},
     nullptr,
     [](Node&) { return QZBagManager::sharedManager()->changeRoleName("白露"), std::string(); }},
};

}  // namespace
