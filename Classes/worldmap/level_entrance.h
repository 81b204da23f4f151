#pragma once
#include "Classes/lib/registry.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

/// The window of a place on the world map that isn't a plain list of levels. Each kind enters itself by the place's id:
///   const Creator<LevelEntrance> registration(100033, QZChaosGateEntrance::create);
/// It tells its delegate 2 when it has closed, or the id of the level that the player wants to enter.
class LevelEntrance : public virtual Watchable {
 public:
  static constexpr int kAnyOther = 0;  ///< in place of an id
  /// Entered under this, too, it also shows itself while the place is locked. Others leave that to the usual list.
  static constexpr int whileLocked(int place) { return -place; }

  virtual void setEntranceDelegate(QZWndLayerDelegate* delegate) = 0;
};
