// Creates the hero of the current role, and saves it.
#include "Classes/account/hiring.h"
#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_managers.h"

namespace {

/// Creates the hero before all managers, since they may use it.
void create() {
  const int id = login().getCurrentRoleDataID();
  Hero* hero = Hero::create(id);
  hero->getRoleInfoDesc().setRoleName(player().getCurrentRoleName());
  player().setHero(hero);
  QZSkillManager::sharedManager()->init(id);
  QZSkillManager::sharedManager()->setRole(hero);
}

// Passes a function instead of a hero, because this constant is built at program start, long
// before create() sets one. The function looks the hero up when it is called.
const Provider<HeroStats> provided([]() -> HeroStats* { return player().getHero(); });
const GameManager registration({.init = {GameManager::early, create},
                                .purge = {GameManager::usual, QZSkillManager::purgeSharedManager}});

/// The server may change the hero's luck with each save.
const RoleMember luck({.key = "roleluck",
                       .order = 11,
                       .beside = true,
                       .read =
                           [](const Json::Value& luck) {
                             // The result judges only the value: without a hero a numeric luck is
                             // still accepted, but it is stored nowhere.
                             Hero* hero = player().getHero();
                             if (hero && luck.isNumeric()) hero->setLuck(luck.asFloat());
                             return luck.isNumeric();
                           },
                       .renewed = true});

const RoleMember saved({.key = "role",
                        .order = 10,
                        .flag = SavedGame::SAVE_ROLE,
                        .must = Json::objectValue,
                        .example = R"({"rolelv": 1, "roleskill": {}})",
                        .read =
                            [](const Json::Value& json) {
                              // Without a hero this read fails, unlike that of the luck above.
                              Hero* hero = player().getHero();
                              return hero && hero->deserializeFromJsonValue(json);
                            },
                        .write =
                            [] {
                              // Without a hero the result is a null value, not an empty object.
                              const Hero* hero = player().getHero();
                              return hero ? hero->serializedJsonValue() : Json::Value();
                            }});

}  // namespace

// Defined here, since QZPlayer's own file doesn't know the class Hero.
Hero* QZPlayer::getHero() const { return hero_; }
void QZPlayer::setHero(Hero* hero) { hero_ = hero; }

// The hired hero needs both the flag and an existing object. If the flag is set but getHiredHero()
// returns null, the player's own hero fights.
HeroStats& whoFights() {
  HeroStats* hired = hiring().getIsUsingHireRole() ? hiring().getHiredHero() : nullptr;
  return hired ? *hired : playerHero();
}

// The cast gives null for hired stats that aren't a full Hero, and then the player's own hero is
// shown. That one is dereferenced directly, so setHero() must have been called before.
Hero& shownHero() {
  auto* hired = dynamic_cast<Hero*>(hiring().getIsUsingHireRole() ? hiring().getHiredHero() : nullptr);
  return hired ? *hired : *player().getHero();
}

// Follows the same flag as shownHero(), but falls back on the manager's pointer rather than the
// hero's. A hired hero without a skill manager is thus shown with the player's own skills.
QZSkillManager& shownSkills() {
  QZSkillManager* hired = hiring().getIsUsingHireRole() ? hiring().getSkillManager() : nullptr;
  return hired ? *hired : *QZSkillManager::sharedManager();
}
