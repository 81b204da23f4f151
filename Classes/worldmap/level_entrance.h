#pragma once
#include "Classes/lib/registry.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

/// The window of a place on the world map that isn't a plain list of levels. Each kind registers itself for the id of
/// its place:
///   LevelEntrance* create() { return make<QZEndlessLevelEntraLayer>(); }
///   const Creator<LevelEntrance> registration(100025, create);
/// It calls its delegate with the id of the level to enter, or with 0 or 2 when it has closed.
class LevelEntrance : public virtual Watchable {
 public:
  /// A window that is also registered for this key is shown even while the place is locked. Otherwise the usual list is
  /// shown.
  static constexpr int whileLocked(int place) { return -place; }

  virtual void setEntranceDelegate(QZWndLayerDelegate* delegate) = 0;
};
