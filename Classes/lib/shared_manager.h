#pragma once
#include "Classes/lib/game.h"

/// The one T of the game: made, and its `init` run, when somebody first asks for it.
///   class QZFriendManager : public Object, public SharedManager<QZFriendManager> { … };
template <class T>
class SharedManager {
 public:
  static T* sharedManager() {
    if (!one()) {
      one() = new T;
      one()->init();
    }
    return one();
  }
  /// Null while there is none: for whoever must not make it.
  static T* existing() { return one(); }
  /// May come twice: the second finds nothing, and makes nothing. Who asks afterwards gets a new one.
  static void purgeSharedManager() { const Ref<T> last = std::exchange(one(), nullptr); }

 private:
  static Ref<T>& one() {
    static auto* const never = new Ref<T>;  // outlives the program's other ends
    return *never;
  }
};
