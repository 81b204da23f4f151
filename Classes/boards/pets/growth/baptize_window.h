#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class QZBoardFrameLayer;

/// A window with the page to rejuvenate a pet.
class QZPetBaptizeLayer : public QZAlertFrameLayer {
 public:
  /// Creates a window about the selected pet of `board`, which must be a PetBoard.
  static QZPetBaptizeLayer* create(QZBoardFrameLayer* board) { return make<QZPetBaptizeLayer>(board); }
  using QZAlertFrameLayer::init;
  bool init(QZBoardFrameLayer* board);
};
