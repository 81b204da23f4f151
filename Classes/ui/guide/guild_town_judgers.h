#pragma once
#include <json/forwards.h>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// Information about the player's guild for lessons and levels. The guild's manager implements this interface and
/// registers itself with a Provider. Without a registered manager, the player has no guild.
class GuildTown : public virtual Watchable {
 public:
  virtual bool isVisitingOthersGuildTown() const { return false; }
  /// Returns whether the player can return to a guild's town without a request: to the one that they visited last.
  virtual bool isTownKnown() const { return false; }
  /// Called when the player returns from one of the guild's levels. The reply describes the town, unless the player is
  /// no longer a member.
  virtual void cameHome(const Json::Value& /*reply*/) {}
  // About the player's own guild:
  virtual bool isBuildingNeverBeenConstructed(unsigned /*building*/) const { return true; }
  virtual bool isAllowedToConstructBuilding() const { return false; }
  virtual bool hasAnyBuildingBeingAttacked() const { return false; }
};
