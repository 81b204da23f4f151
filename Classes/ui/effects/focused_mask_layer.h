#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

/// A vignette: it darkens the screen, but for a clear spot in the middle that draws the eye.
class QZFocusedMaskLayer : public Layer {
 public:
  static QZFocusedMaskLayer* createWithMaskOpacity(uint8_t opacity) { return make<QZFocusedMaskLayer>(opacity); }
  bool init() override { return init(255); }
  bool init(uint8_t opacity);
  bool hasColor() const override { return true; }

  /// Off, it is equally dark everywhere.
  void setFocuseEnable(bool enabled);
  void setMaskOpacity(uint8_t opacity);
  uint8_t getMaskOpacity() const { return plain_->getOpacity(); }

 private:
  Ref<Layer> plain_;
};
