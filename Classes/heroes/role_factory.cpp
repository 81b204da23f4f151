/*
 * Builds the body of a hero, choosing its class by role id. A role id or a description is first
 * turned into a Hero; createRole() then takes the id from that, and createRoleInShapeOf() does the
 * actual work. Default bodies are kept by role id and reused until they are released.
 */
#include "Classes/heroes/role_factory.h"

#include <map>

#include "Classes/app/game_managers.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/kinds/monkey.h"

namespace {

// Gives each class a plain function of the same signature, so that the map can hold them as
// pointers.
template <class T>
QZRoleObj* body(Hero* hero, Scheduler* scheduler, ActionManager* actionManager, const QZRoleData* record) {
  return make<T>(hero, scheduler, actionManager, record);
}

/// Who has skills of his own.
const std::map<int, QZRoleObj* (*)(Hero*, Scheduler*, ActionManager*, const QZRoleData*)> kBodies{{1, body<QZMonkey>}};

std::map<int, Ref<QZRoleObj>>& previews() {
  static std::map<int, Ref<QZRoleObj>> heroes;
  return heroes;
}

const GameManager entered({.until = GameManager::Until::startUp, .purge = {0, releaseAllDefaultRole}});

}  // namespace

QZRoleObj* createRole(Hero* hero, Scheduler* scheduler, ActionManager* actionManager) {
  return hero ? createRoleInShapeOf(hero->getRoleInfoDesc().getRoleID(), hero, scheduler, actionManager) : nullptr;
}

// The id alone decides the record and the class, so a hero can get the shape of another role than
// its own.
QZRoleObj* createRoleInShapeOf(int id, Hero* hero, Scheduler* scheduler, ActionManager* actionManager) {
  constexpr int kCopies = 30;  // 31 to 35 fight like 1 to 5
  const auto* record = QZDataManager::sharedManager()->getData<QZRoleData>(static_cast<unsigned>(id));
  if (!record) return nullptr;
  // Only the class lookup uses the reduced number: id 31 keeps record 31 but gets the class of 1.
  // Id 32 becomes 2, which has no entry and gets a plain QZRoleObj; 36 isn't reduced at all.
  const auto at = kBodies.find(id > kCopies && id <= kCopies + 5 ? id - kCopies : id);
  return (at == kBodies.end() ? body<QZRoleObj> : at->second)(hero, scheduler, actionManager, record);
}

QZRoleObj* createRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager) {
  return desc ? createRole(Hero::create(desc), scheduler, actionManager) : nullptr;
}

QZRoleObj* createRoleByID(int roleId, Scheduler* scheduler, ActionManager* actionManager) {
  return createRole(Hero::create(roleId), scheduler, actionManager);
}

QZRoleObj* getDefaultRoleByID(int roleId) {
  // The lookup inserts an empty entry for a new id, and the reference fills it. If creation fails,
  // the entry stays null, null is returned, and the next call tries again.
  Ref<QZRoleObj>& hero = previews()[roleId];
  if (!hero) hero = createRoleByID(roleId);
  return hero;
}

// Drops the references held here; the next getDefaultRoleByID() builds its body anew.
void releaseAllDefaultRole() { previews().clear(); }
