#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// A price: an amount of a currency or an item.
struct Cost {
  long long amount = 0;
  int item = 0;  ///< the item's id; 0 = points
};

/// Interface through which UI code knows the player's currencies. The bag registers itself with a Provider. Without it,
/// all amounts are 0.
class Purse : public virtual Watchable {
 public:
  virtual long long getExploits() const { return 0; }
  virtual long long getAura() const { return 0; }
  virtual long long getSpirit() const { return 0; }

  virtual bool has(const Cost&) const { return true; }
  /// Takes the price, or what is left if the player has less.
  virtual void pay(const Cost&) {}
  /// The player has too little: offers to buy points, or shows a tip for anything else.
  virtual void tellShortage(const Cost&) {}
};
inline Purse& purse() { return Provider<Purse>::getOrNobody(); }
