#include "engine/core/object.h"

namespace engine {

Pulse* Watchable::watch() {
  if (!pulse_) pulse_ = new Pulse{1};
  ++pulse_->watchers;
  return pulse_;
}

void Watchable::unwatch(Pulse* pulse) noexcept {
  if (pulse && --pulse->watchers == 0) delete pulse;
}

void Watchable::endLife() noexcept {
  if (!pulse_) return;
  pulse_->alive = false;
  unwatch(pulse_);
  pulse_ = nullptr;
}

void Object::die() noexcept {
  endLife();
  // A destructor may hand `this` around; holding it again must not end its life twice.
  holders_ = 1u << 30;
  delete this;
}

}  // namespace engine
