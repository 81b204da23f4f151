#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// What something costs: so many of a currency, or of a thing.
struct Cost {
  long long amount = 0;
  int item = 0;  ///< its id; 0: points
};

/// The player's currencies as the toolkit knows them. Whoever answers enters himself with a Provider; until
/// then the bag is empty.
class Purse : public virtual Watchable {
 public:
  virtual long long getExploits() const { return 0; }
  virtual long long getAura() const { return 0; }
  virtual long long getSpirit() const { return 0; }

  virtual bool has(const Cost&) const { return true; }
  /// Takes what is there.
  virtual void pay(const Cost&) {}
  /// He has less: points are for sale, of anything else he reads that he lacks it.
  virtual void tellShortage(const Cost&) {}
};
inline Purse& purse() { return Provider<Purse>::getOrNobody(); }
