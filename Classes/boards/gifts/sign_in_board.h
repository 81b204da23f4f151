#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class QZScrollView;
namespace engine {
class BitmapLabel;
}

/// What there is for each day of the month on which the player comes, and how many he has come. That he looks is
/// enough: a stamp falls on today's.
class QZSignInBoardLayer final : public QZGoldAlertFrameLayer {
 public:
  static QZSignInBoardLayer* create() { return make<QZSignInBoardLayer>(); }
  bool init() override;
  void loadLayerResources() override;
  void onEnter() override;

 private:
  void update();
  void showDays();

  Ref<Label> month_;
  Ref<BitmapLabel> count_;
  Ref<QZScrollView> grid_;
};
