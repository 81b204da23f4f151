#pragma once
#include "Classes/heroes/body/role_obj.h"

// Copies: heroes whom nobody steers, made after other players or after a record. They belong to the foes, and fight as
// soon as they stand on a map and have a target. In a duel, a `Duel` sets them at each other (battle/duels/duel.h).

/// Null when the tables have no such hero, and for bosses of a level.
QZRoleObj* createDummyRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler,
                                         ActionManager* actionManager = nullptr);
/// The same for a duel: with his magic weapon, and in his fashion.
QZRoleObj* createDuelist(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager);
/// Whom a player on another device moves: he does nothing by himself (`PeerMind`), and fights like a player's hero.
QZRoleObj* createFollower(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager);
/// 1 to 5 at level 1; 31 to 35, who are as strong as the player; 101 to 118: whom the server sends into this level.
QZRoleObj* createDummyRoleByID(int roleId, Scheduler* scheduler = nullptr, ActionManager* actionManager = nullptr);

/// Sees copies leave a town: then there is room for the next.
class QZDummyRoleObjDelegate : public virtual Watchable {
 public:
  virtual void objWillLeaveTown(QZGameObj* copy) = 0;
  virtual void objDidLeaveTown(QZGameObj* copy) = 0;
};
