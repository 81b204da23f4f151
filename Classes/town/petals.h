#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// Petals that the wind blows across the window.
class Petals : public Node {
 public:
  static Petals* create() { return make<Petals>(); }
  bool init() override;
};
