#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// A vignette: darkens the screen except for a spot in the middle.
class QZFocusedMaskLayer : public Layer {
 public:
  static QZFocusedMaskLayer* createWithMaskOpacity(uint8_t opacity) { return make<QZFocusedMaskLayer>(opacity); }
  bool init() override { return init(255); }
  bool init(uint8_t opacity);
  bool hasColor() const override { return true; }

  /// While this is off, the whole screen is equally dark.
  void setFocuseEnable(bool enabled);
  void setMaskOpacity(uint8_t opacity);
  uint8_t getMaskOpacity() const { return plain_->getOpacity(); }

 private:
  Ref<Layer> plain_;
};
