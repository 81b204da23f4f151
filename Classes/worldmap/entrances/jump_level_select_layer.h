#pragma once
#include "Classes/levels/level_manager.h"
#include "Classes/ui/windows/alert_frame_layer.h"

namespace engine {
class Slider;
}
class CostLine;

/// Asks how far up the tower the player begins, and for what price: it takes the place of the usual question about a
/// level's price. He goes in, or stays out.
class QZJumpLevelSelectLayer : public QZAlertFrameLayer {
 public:
  static QZJumpLevelSelectLayer* create(EnterLevelQueryInfo* query) { return make<QZJumpLevelSelectLayer>(query); }
  using QZAlertFrameLayer::init;
  bool init(EnterLevelQueryInfo* query);

  /// The first floor of a block: 1, 11, 21 …
  int getCurrentSliderValue() const;

 protected:
  void windowWillBeRemoved() override;

 private:
  bool getIsReset() const { return query_->mode == ENTER_RESET; }
  void valueChanged(Object*);
  void jump(Object*);

  Ref<EnterLevelQueryInfo> query_;  // none once he has said yes
  Ref<Slider> slider_;
  Ref<Label> value_;
  Ref<Node> cost_;
};
