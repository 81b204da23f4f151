#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// The guild room as the lessons in the guild's town see it. Its manager derives from this and enters itself with a
/// Provider; until then there is no guild.
class GuildTown : public virtual Watchable {
 public:
  virtual bool isVisitingOthersGuildTown() const { return false; }
  // Of the player's own guild:
  virtual bool isBuildingNeverBeenConstructed(unsigned /*building*/) const { return true; }
  virtual bool isAllowedToConstructBuilding() const { return false; }
  virtual bool hasAnyBuildingBeingAttacked() const { return false; }
};
