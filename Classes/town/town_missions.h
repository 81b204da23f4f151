#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// What the towns ask about missions. Their manager derives from this and enters itself with a Provider; until then
/// nobody has any to give.
class TownMissions : public virtual Watchable {
 public:
  virtual bool isAnyTownMissionComplete() const = 0;
  virtual bool isAnyGuildMissionComplete() const = 0;
  virtual void checkAllMissionCondition() = 0;
};
inline TownMissions* townMissions() { return Provider<TownMissions>::get(); }
