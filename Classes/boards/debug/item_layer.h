#pragma once
#include <utility>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

class QZItem;

/// For developers: a list of all things there are. "需要" puts one straight into the bag, and the server hears nothing.
class QZDebugLayer : public Layer {
 public:
  static QZDebugLayer* create() { return make<QZDebugLayer>(); }
  bool init() override;
};
