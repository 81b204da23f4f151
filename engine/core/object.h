#pragma once
#include <cstdint>

namespace engine {

/// The control block that an object shares with its Weak references.
struct ControlBlock {
  uint32_t watchers = 0;
  bool alive = true;
};

/// Base class of everything that a Weak can refer to. Interfaces derive from it virtually, so that an object with ten
/// interfaces has one control block:  class TextInput : public virtual Watchable { ... };
class Watchable {
 public:
  Watchable() = default;
  Watchable(const Watchable&) {}
  Watchable& operator=(const Watchable&) { return *this; }
  virtual ~Watchable() { endLife(); }

 protected:
  /// Makes every Weak to this object return null from now on.
  void endLife() noexcept;

 private:
  template <class T>
  friend class Weak;
  ControlBlock* watch();
  static void unwatch(ControlBlock* block) noexcept;

  ControlBlock* block_ = nullptr;
};

/// Base class of all reference-counted objects. `make` (make.h) creates one, on the main thread. Only one thread at a
/// time may use an object.
class Object : public virtual Watchable {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  /// Returns the number of references. A new object has one, which the current frame holds.
  uint32_t holders() const { return holders_; }

  /// Returns whether a search in a list treats the objects as equal. Removal always compares identity.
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
