#pragma once
#include <json/forwards.h>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// The guild room as lessons and levels see it. Its manager derives from this and enters itself with a Provider; until
/// then there is no guild.
class GuildTown : public virtual Watchable {
 public:
  virtual bool isVisitingOthersGuildTown() const { return false; }
  /// He can go there without asking: he was there last.
  virtual bool isTownKnown() const { return false; }
  /// From one of its levels. The reply to his report describes the town, too, unless his guild has lost him.
  virtual void cameHome(const Json::Value& /*reply*/) {}
  // Of the player's own guild:
  virtual bool isBuildingNeverBeenConstructed(unsigned /*building*/) const { return true; }
  virtual bool isAllowedToConstructBuilding() const { return false; }
  virtual bool hasAnyBuildingBeingAttacked() const { return false; }
};
