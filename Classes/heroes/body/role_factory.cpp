/*
 * Creates the hero object that fits a role id. Hero classes register a creator under their id with
 * enterHeroClass(), and the other creating functions all end in createRoleInShapeOf(), which finds
 * the record and then the creator. One default hero for each id is also cached, until
 * releaseAllDefaultRole() empties the cache.
 */
#include "Classes/heroes/body/role_factory.h"

#include <map>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/lib/game_managers.h"

namespace {

// The map is created on first use, so classes can register during static initialization, whichever
// source file is initialized first.
std::map<int, HeroCreator>& classes() {
  static std::map<int, HeroCreator> registered;
  return registered;
}

std::map<int, Ref<QZRoleObj>>& previews() {
  static std::map<int, Ref<QZRoleObj>> heroes;
  return heroes;
}

const GameManager registration({.until = GameManager::Until::startUp,
                                .purge = {GameManager::usual, releaseAllDefaultRole}});

}  // namespace

QZRoleObj* createRole(Hero* hero, Scheduler* scheduler, ActionManager* actionManager) {
  return hero ? createRoleInShapeOf(hero->getRoleInfoDesc().getRoleID(), hero, scheduler, actionManager) : nullptr;
}

// The shape is passed apart from the hero, so a hero can appear with the record and class of
// another role.
QZRoleObj* createRoleInShapeOf(int id, Hero* hero, Scheduler* scheduler, ActionManager* actionManager) {
  constexpr int kCopies = 30;  // heroes 31 to 35 have the skills of 1 to 5
  const auto* record = gameData().getData<QZRoleData>(static_cast<unsigned>(id));
  if (!record) return nullptr;
  // Role 33 uses the creator of 3, while 36 is looked up as 36. The record passed on is still that
  // of the original id.
  const auto at = classes().find(id > kCopies && id <= kCopies + 5 ? id - kCopies : id);
  // A role with a record but no class of its own becomes a plain QZRoleObj.
  if (at == classes().end()) return make<QZRoleObj>(hero, scheduler, actionManager, record);
  return at->second(hero, scheduler, actionManager, record);
}

// emplace() keeps the first creator if an id is registered twice.
void enterHeroClass(int roleId, HeroCreator creator) { classes().emplace(roleId, creator); }

QZRoleObj* createRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager) {
  return desc ? createRole(Hero::create(desc), scheduler, actionManager) : nullptr;
}

QZRoleObj* createRoleByID(int roleId, Scheduler* scheduler, ActionManager* actionManager) {
  return createRole(Hero::create(roleId), scheduler, actionManager);
}

// Callers with the same id share one hero, which the cache owns. If creation fails, the entry
// stays null and the next call tries again.
QZRoleObj* getDefaultRoleByID(int roleId) {
  Ref<QZRoleObj>& hero = previews()[roleId];
  if (!hero) hero = createRoleByID(roleId);
  return hero;
}

void releaseAllDefaultRole() { previews().clear(); }
