#include "engine/core/object.h"

namespace engine {

ControlBlock* Watchable::watch() {
  if (!block_) block_ = new ControlBlock{1};
  ++block_->watchers;
  return block_;
}

void Watchable::unwatch(ControlBlock* block) noexcept {
  if (block && --block->watchers == 0) delete block;
}

void Watchable::endLife() noexcept {
  if (!block_) return;
  block_->alive = false;
  unwatch(block_);
  block_ = nullptr;
}

void Object::die() noexcept {
  endLife();
  // The destructor may create a Ref to `this`. Releasing it must not delete the object a second time.
  holders_ = 1u << 30;
  delete this;
}

}  // namespace engine
