#pragma once
#include "Classes/heroes/body/role_obj.h"

// These functions create the body of a hero, of the class that has its skills. They return null if the tables lack the
// hero.

/// Creates the body of an existing Hero, such as the player's own.
QZRoleObj* createRole(Hero* hero, Scheduler* scheduler, ActionManager* actionManager = nullptr);
/// Creates the hero of another player, or a copy.
QZRoleObj* createRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager = nullptr);
/// Creates a body with the looks and skills of another hero, but with its own strength.
QZRoleObj* createRoleInShapeOf(int roleId, Hero* hero, Scheduler* scheduler, ActionManager* actionManager);
/// Creates a new hero at level 1.
QZRoleObj* createRoleByID(int roleId, Scheduler* scheduler = nullptr, ActionManager* actionManager = nullptr);

/// Returns a shared hero for display, from 1 to 5. It is kept until `releaseAllDefaultRole`.
QZRoleObj* getDefaultRoleByID(int roleId);
void releaseAllDefaultRole();

using HeroCreator = QZRoleObj* (*)(Hero*, Scheduler*, ActionManager*, const QZRoleData*);
void enterHeroClass(int roleId, HeroCreator creator);
/// Registers the class of a hero before `main`:  const HeroClass<QZMonkey> monkey{1};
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
