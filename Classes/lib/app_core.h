#pragma once
#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

namespace engine {
class Scene;
}

/// The functions of `app/` that `ui/` and `net/` need. `app/` registers the implementation. Where it isn't linked, the
/// defaults here apply.
class AppCore : public virtual Watchable {
 public:
  /// Shows a short message over the running scene. `swallowsTouch`: the touch that closes it does nothing else.
  virtual void showTip(const std::string&, bool /*swallowsTouch*/ = true) {}
  virtual void playTapSound() {}
  virtual engine::Scene* getRunningScene() const { return nullptr; }
  /// Returns true from the server's kick-out until the login or the start-up begins.
  virtual bool isGoingToBeKickedOut() const { return false; }
  /// Shows the waiting indicator, which blocks all touches until the event is posted.
  virtual void startWaitingUntilEventCome(std::string_view /*event*/) {}
};
inline AppCore& appCore() { return Provider<AppCore>::getOrNobody(); }
