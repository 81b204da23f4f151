#include "engine/core/make.h"

#include <vector>

#include "engine/core/made_objects.h"

namespace engine {
namespace {

uint64_t made = 0;

// Never destroyed: objects may still be made while the program's other globals go.
std::vector<Ref<Object>>& frameObjects() {
  static auto* objects = new std::vector<Ref<Object>>;
  return *objects;
}

}  // namespace

void holdThisFrame(Ref<Object> object) {
  frameObjects().push_back(std::move(object));
  ++made;
}

uint64_t countMadeObjects() { return made; }

void endFrame() {
  // Dying objects may make new ones, which go too. The two lists swap, so that a steady frame
  // allocates nothing.
  static auto* leaving = new std::vector<Ref<Object>>;
  while (!frameObjects().empty()) {
    leaving->swap(frameObjects());
    leaving->clear();
  }
}

}  // namespace engine
