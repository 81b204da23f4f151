#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"
#include "engine/core/geometry.h"

namespace engine {
class Node;
}

/// The player's currencies as the toolkit knows them. Whoever answers enters himself with a Provider; until
/// then the bag is empty.
class Purse : public virtual Watchable {
 public:
  virtual long long getExploits() const { return 0; }
  virtual long long getAura() const { return 0; }
  virtual long long getSpirit() const { return 0; }

  /// The window that explains a currency, by its number, at a place of the stage.
  virtual Node* createCurrencyInfo(Point /*place*/, int /*currency*/) { return nullptr; }
};
inline Purse& purse() { return Provider<Purse>::getOrNobody(); }
