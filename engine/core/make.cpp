#include "engine/core/make.h"

#include <vector>

namespace engine {
namespace {

// Never destroyed, since the destructors of other globals may still create objects.
std::vector<Ref<Object>>& frameObjects() {
  static auto* objects = new std::vector<Ref<Object>>;
  return *objects;
}

}  // namespace

void holdThisFrame(Ref<Object> object) { frameObjects().push_back(std::move(object)); }

void endFrame() {
  // Destructors may create new objects, which are released, too. The two lists are swapped to reuse their memory.
  static auto* leaving = new std::vector<Ref<Object>>;
  while (!frameObjects().empty()) {
    leaving->swap(frameObjects());
    leaving->clear();
  }
}

}  // namespace engine
