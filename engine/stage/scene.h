#pragma once
#include "engine/stage/node.h"

namespace engine {

/// What fills the window: the root of all that is on stage. The director shows one at a time.
class Scene : public Node {
 public:
  static Scene* create() { return make<Scene>(); }
  Scene();
};

}  // namespace engine
