#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// The player's currencies as the toolkit knows them. Whoever answers enters himself with a Provider; until
/// then the bag is empty.
class Purse : public virtual Watchable {
 public:
  virtual long long getExploits() const { return 0; }
  virtual long long getAura() const { return 0; }
  virtual long long getSpirit() const { return 0; }
};
inline Purse& purse() { return Provider<Purse>::getOrNobody(); }
