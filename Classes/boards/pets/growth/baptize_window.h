#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class QZBoardFrameLayer;

/// The page on which a pet is born anew, in a window of its own.
class QZPetBaptizeLayer : public QZAlertFrameLayer {
 public:
  /// Over that board, about its pet.
  static QZPetBaptizeLayer* create(QZBoardFrameLayer* board) { return make<QZPetBaptizeLayer>(board); }
  using QZAlertFrameLayer::init;
  bool init(QZBoardFrameLayer* board);
};
