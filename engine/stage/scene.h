#pragma once
#include "engine/stage/node.h"

namespace engine {

/// The root node of everything on stage. The director shows one scene at a time.
class Scene : public Node {
 public:
  static Scene* create() { return make<Scene>(); }
  Scene();
};

}  // namespace engine
