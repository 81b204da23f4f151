#pragma once
#include "Classes/lib/game.h"

/// The only object of a class. It is created, and its `init` is called, at the first use.
///   class QZDataManager : public Object, public SharedManager<QZDataManager> { … };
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
  /// Returns the object without creating it, or null.
  static T* existing() { return one(); }
  /// Deletes the object. May be called twice. A later `sharedManager` creates a new one.
  static void purgeSharedManager() { const Ref<T> last = std::exchange(one(), nullptr); }

 private:
  static Ref<T>& one() {
    // never deleted, since static objects may still use it at the end of the program
    static auto* const never = new Ref<T>;
    return *never;
  }
};
