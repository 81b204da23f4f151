#pragma once
#include "Classes/heroes/body/role_obj.h"

// A hero's body, of the class that knows his skills. Null when the tables have no such hero.

/// For the player's own hero, and all others who are somebody already.
QZRoleObj* createRole(Hero* hero, Scheduler* scheduler, ActionManager* actionManager = nullptr);
/// Others' heroes, and copies of heroes.
QZRoleObj* createRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager = nullptr);
/// The same hero in another one's shape: he strikes and looks like that one, with his own strength.
QZRoleObj* createRoleInShapeOf(int roleId, Hero* hero, Scheduler* scheduler, ActionManager* actionManager);
/// A new one, at level 1.
QZRoleObj* createRoleByID(int roleId, Scheduler* scheduler = nullptr, ActionManager* actionManager = nullptr);

/// One of each to look at, 1 to 5, which stays until all are released.
QZRoleObj* getDefaultRoleByID(int roleId);
void releaseAllDefaultRole();

using HeroCreator = QZRoleObj* (*)(Hero*, Scheduler*, ActionManager*, const QZRoleData*);
void enterHeroClass(int roleId, HeroCreator creator);
/// Enters who has skills of his own, before `main`:  const HeroClass<QZMonkey> monkey{1};
template <class T>
struct HeroClass {
  explicit HeroClass(int roleId) {
    enterHeroClass(
        roleId,
        [](Hero* hero, Scheduler* scheduler, ActionManager* actionManager, const QZRoleData* record) -> QZRoleObj* {
          return make<T>(hero, scheduler, actionManager, record);
        });
  }
};
