#pragma once
#include <cstdint>

namespace engine {

/// Whether a watched thing still lives; shared by the thing and the Weak handles that watch it.
struct Pulse {
  uint32_t watchers = 0;
  bool alive = true;
};

/// Anything that a Weak handle can watch. Interfaces derive from it virtually, so an object that
/// implements ten of them still has one life:  struct TipDelegate : virtual Watchable { ... };
class Watchable {
 public:
  Watchable() = default;
  Watchable(const Watchable&) {}
  Watchable& operator=(const Watchable&) { return *this; }
  virtual ~Watchable() { endLife(); }

 protected:
  /// From here on every Weak handle to this object answers null.
  void endLife() noexcept;

 private:
  template <class T>
  friend class Weak;
  Pulse* watch();
  static void unwatch(Pulse* pulse) noexcept;

  Pulse* pulse_ = nullptr;
};

/// The base of all that is counted. Owners hold it by Ref; nobody else counts. `make` (make.h)
/// creates one. Main thread only.
class Object : public virtual Watchable {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  /// How many owners it has; a new object's first one is the frame that made it.
  uint32_t holders() const { return holders_; }

  /// What a search in a list calls equal. Removal always goes by identity.
  virtual bool isEqual(const Object* other) const { return this == other; }

 private:
  template <class T>
  friend class Ref;
  void hold() { ++holders_; }
  void drop() noexcept {
    if (--holders_ == 0) die();
  }
  void die() noexcept;

  uint32_t holders_ = 0;
};

}  // namespace engine
