#pragma once
#include "Classes/heroes/body/role_obj.h"

// Copies: AI heroes created from another player's hero or from a record. They are enemies, and fight as soon as they
// are on a map and have a target. In a duel, a `Duel` makes them fight each other (battle/duels/duel.h).

/// Returns null if the tables lack the hero, and for bosses of a level.
QZRoleObj* createDummyRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler,
                                         ActionManager* actionManager = nullptr);
/// Creates a copy for a duel, with its magic weapon and fashion.
QZRoleObj* createDuelist(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager);
/// Creates the hero of a player on another device. It only follows messages (`PeerMind`), and fights like a player's
/// hero.
QZRoleObj* createFollower(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager);
/// 1 to 5: a hero at level 1. 31 to 35: a copy whose strength depends on the player's gear. 101 to 118: a boss that the
/// server has chosen for this level.
QZRoleObj* createDummyRoleByID(int roleId, Scheduler* scheduler = nullptr, ActionManager* actionManager = nullptr);

/// Notified when an AI hero leaves a town, so that another one can enter.
class QZDummyRoleObjDelegate : public virtual Watchable {
 public:
  virtual void objWillLeaveTown(QZGameObj* copy) = 0;
  virtual void objDidLeaveTown(QZGameObj* copy) = 0;
};
